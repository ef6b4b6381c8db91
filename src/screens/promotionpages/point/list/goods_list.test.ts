/*
 * Walks through one search for goods paid with points and reads the result from the last request
 * sent, not from the order of the rows. Each step builds on the one before, so the words, the
 * category and the sorting carry over from tap to tap.
 */
import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import GoodsList from './goods_list.vue'

test('a customer finds goods for points by words, and sorts them both ways', async () => {
  const { shows, tap, enter, sentTo } = openScreen(
    GoodsList,
    '/promotionpages/point/list/goods_list?keyword=粉&category_id=5',
    {
      'goods/page': { list: [{ id: 8, name: '乳清蛋白粉', point: 2000, stock: 5 }] },
      'goodscategory/tree': [],
    },
  )
  // Starts a new poll at each use, since the request follows the tap with a delay.
  const asked = () => expect.poll(() => sentTo('goods/page').at(-1))
  await shows('乳清蛋白粉')
  await asked().toMatchObject({ keyword: '粉', category_id: '5', order: '', type: '1' })
  await tap('积分')
  await asked().toMatchObject({ order: 'point', sort: 'asc' })
  // The same button again turns the direction round.
  await tap('积分')
  await asked().toMatchObject({ order: 'point', sort: 'desc' })
  await enter('请输入商品关键词', '枸杞')
  await tap('搜索')
  // New words keep the sorting; the general order below clears it and keeps the words.
  await asked().toMatchObject({ keyword: '枸杞', order: 'point', sort: 'desc' })
  await tap('综合')
  await asked().toMatchObject({ keyword: '枸杞', order: '', sort: '' })
  await tap('乳清蛋白粉 2000积分 库存5')
  expect(topScreen.value).toMatchObject({ path: '/promotionpages/point/detail/detail', query: { id: '8' } })
})
