/*
 * Follows the settings of a block through `readAs`, `goodsQuery` and `askForGoods` to the request
 * that leaves the page. A replaced `fetch` records address and body and answers with an empty
 * list. Each row lays its source over leftover settings, so a field of another source that slips
 * into the request makes the comparison fail.
 */
import { expect, test, vi } from 'vitest'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { askForGoods, goodsQuery } from './blockGoods'

const ordinary = '/api/goodssku/pagecomponents'
/** Settings that the page editor keeps from a source that was chosen before. */
const former = { label_id: '2', categoryId: '3', goodsId: ['5', '7'], promotionType: 2, goodsCount: 4 }

// In the last row the source is empty, so the number 2 must not lead to the discount goods.
test.each([
  ['label', 0, ordinary, { page_size: '4', label_id: '2' }],
  ['category', 0, ordinary, { page_size: '4', category_id: '3', category_level: '1' }],
  ['diy', 0, ordinary, { page_size: '0', goods_id_arr: '5,7' }],
  ['activity', 1, '/seckill/api/seckillgoods/page', { page_size: '4' }],
  ['activity', 2, '/discount/api/Discount/page', { page_size: '4' }],
  ['activity', 3, '/getfree/api/getfree/page', { page_size: '4' }],
  ['', 2, ordinary, { page_size: '4' }],
])(
  'a block with the source “%s” (%i) asks for its own goods',
  async (sources, promotionType, path, fields) => {
    const sent: string[] = []
    vi.stubGlobal('fetch', (address: string, { body }: { body?: string }) => {
      sent.push(`${address}?${body}`)
      return Promise.resolve(new Response('{"code":0,"data":{"list":[]}}'))
    })
    await askForGoods(goodsQuery(readAs({ ...former, sources, promotionType }, blockSettings.GoodsList)))
    // Joined with `?`, address and body parse as one URL, which puts the sent fields into
    // `searchParams` as text.
    const { pathname, searchParams } = new URL(sent[0] ?? '', 'http://shop.test')
    // `goodsQuery` doesn't set these fields, so they are left out of the comparison.
    for (const name of ['app_type', 'app_type_name', 'token', 'store_id']) searchParams.delete(name)
    expect(pathname.replace('//', '/')).toBe(path)
    expect(Object.fromEntries(searchParams)).toEqual({ page: '1', ...fields })
  },
)
