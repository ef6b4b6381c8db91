/*
 * Runs useSpecification against a stubbed fetch, so that a test decides when, in which order and
 * with what the shop answers. Requests other than those for the goods detail queue up in pending,
 * where requestFor finds them by path and sku_id. The host in open starts with specification 1 and
 * takes over what refresh brings, since later choices build on the goods shown. The cases cover
 * overtaken answers, choices in two groups, failures, and results that lead to another screen.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { readAs } from '@/platform/json'
import { typed } from '@/services/endpoint'
import { request } from '@/services/request'
import { noGoodsRecord, promotionInfo } from '../detailContract'
import type { PromotionReload, SkuGoods, SkuRecord } from './modes'
import { ordinary, prepareSku } from './prepareSku'
import { useSpecification } from './useSpecification'

/** Requests wait here for their answer. */
let pending: {
  address: string
  sku_id: string | null
  answer: (data: unknown, code?: number) => void
  lose: () => void
}[] = []

// A fresh queue keeps requestFor from finding a request that an earlier test left unanswered.
beforeEach(() => {
  pending = []
  vi.stubGlobal(
    'fetch',
    (address: string, { body }: { body: string }) =>
      new Promise((resolve, reject) => {
        const sku_id = new URLSearchParams(body).get('sku_id')
        // The shop's clock stands at 1000 in every answer, so an end_time of 999 has passed and
        // one of 2000 has not.
        const answer = (data: unknown, code = 0) =>
          resolve(new Response(JSON.stringify({ code, timestamp: 1000, data })))
        // The detail answers at once, with a label that names its own sku_id. Tests can tell by it
        // which specification the label on the screen belongs to.
        if (address.endsWith('/api/goodssku/detail'))
          answer({ promotion_label: `of ${sku_id}`, goods_sku_detail: {} })
        else pending.push({ address, sku_id, answer, lose: () => reject(new TypeError('Failed to fetch')) })
      }),
  )
})

/** A value of a specification, which leads to `sku_id`. */
const value = (sku_id: number, spec_id = '1', spec_value_name = '') => ({
  sku_id,
  spec_id,
  spec_value_name,
  image: '',
  selected: false,
  disabled: false,
})

/** A screen with goods, which takes over what the selector brings. */
function open(fields: object, promotion?: PromotionReload<SkuRecord>) {
  const goods_sku_detail = readAs({ sku_id: 1, goods_id: 5, stock: 9, ...fields }, noGoodsRecord)
  const prepared = prepareSku({ timestamp: 1000, data: { goods_sku_detail } }, ordinary)
  if (!prepared) throw new Error('no goods')
  const host: { goods: SkuGoods } = { goods: { ...prepared, ...fields } }
  // Writing the goods back matters: without it, skuId would fall back to the old specification
  // once the choice has loaded.
  const refresh = vi.fn((goods: SkuGoods) => (host.goods = goods))
  const commission = vi.fn()
  const specification = useSpecification(
    () => host.goods,
    () => promotion,
    { refresh, changed: vi.fn(), commission },
  )
  return { ...specification, host, refresh, commission }
}

/**
 * Polls until the request has been sent, as the composable may only send it after an earlier
 * answer. The path tells apart the requests that one specification causes.
 */
const requestFor = (sku_id: number, path = '/api/goodssku/info') =>
  vi.waitUntil(() => pending.find((one) => one.address.endsWith(path) && one.sku_id === String(sku_id)))

test('the last chosen specification wins, whichever answer comes last', async () => {
  const { choose, host, skuId, isLoading, refresh, commission } = open({ promotion_label: 'wholesale' })
  void choose(value(2))
  void choose(value(3))
  const [second, third] = [await requestFor(2), await requestFor(3)]
  // The newer choice is answered first and the older one last, so an implementation that shows
  // whatever arrives would end with specification 2.
  third.answer({ sku_id: 3, stock: 4 })
  ;(await requestFor(3, '/fenxiao/api/goods/detail')).answer({ commission_money: '3' })
  ;(await requestFor(2, '/fenxiao/api/goods/detail')).answer({ commission_money: '2' })
  second.answer({ sku_id: 2 })
  await vi.waitUntil(() => commission.mock.lastCall)

  expect(refresh).toHaveBeenCalledOnce()
  // The label comes from the detail of specification 3 and replaces the wholesale one that the
  // goods had before.
  expect(host.goods).toMatchObject({ sku_id: 3, stock: 4, promotion_label: 'of 3' })
  expect(commission).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ commission_money: '3' }))
  expect([skuId.value, isLoading.value]).toEqual([3, false])
})

test('a chosen specification keeps its id, which the shop needn’t repeat', async () => {
  const { choose, host } = open({})
  void choose(value(2))
  ;(await requestFor(2)).answer({ stock: 4 })
  await vi.waitUntil(() => host.goods.stock === 4)
  expect(host.goods.sku_id).toBe(2)
})

test('choices in two groups are both kept, however quickly they are made', async () => {
  const { choose, isSelected, isLoading, host } = open({})
  void choose(value(12, '1', '白色'))
  void choose(value(21, '2', '100只'))
  // Both count as selected at once, although only the first is being loaded.
  expect([isSelected(value(12, '1', '白色')), isSelected(value(21, '2', '100只'))]).toEqual([true, true])
  // In the record of 12, 100只 leads to 22 rather than to the 21 it had when tapped. The second
  // choice is therefore found again by its name and group, and 21 is never requested.
  const amounts = [value(12, '2', '50只'), value(22, '2', '100只')]
  const goods_spec_format = [{ spec_name: '数量', value: amounts }]
  ;(await requestFor(12)).answer({ sku_id: 12, goods_spec_format })
  ;(await requestFor(22)).answer({ sku_id: 22 })
  await vi.waitUntil(() => !isLoading.value)
  expect(host.goods.sku_id).toBe(22)
  expect(pending.some(({ sku_id }) => sku_id === '21')).toBe(false)
})

test('a customer who chooses again in one group keeps the choice in the other', async () => {
  const { choose, isLoading, host } = open({})
  void choose(value(12, '1', '白色'))
  void choose(value(21, '2', '100只'))
  // The new colour takes the first place and loads at once, which makes the answer for 12
  // outdated. The waiting 100只 stays behind it and becomes 23 through the record of 13.
  void choose(value(13, '1', '蓝色'))
  const amounts = [value(13, '2', '50只'), value(23, '2', '100只')]
  const goods_spec_format = [{ spec_name: '数量', value: amounts }]
  ;(await requestFor(13)).answer({ sku_id: 13, goods_spec_format })
  ;(await requestFor(23)).answer({ sku_id: 23 })
  await vi.waitUntil(() => !isLoading.value)
  expect(host.goods.sku_id).toBe(23)
})

test.each([
  ['lost', ({ lose }: (typeof pending)[number]) => lose()],
  ['refused', ({ answer }: (typeof pending)[number]) => answer(null, -1)],
])('a %s answer changes neither the specification nor the screen', async (_, end) => {
  const { choose, skuId, isLoading, refresh } = open({})
  const screen = topScreen.value
  void choose(value(2))
  // The chosen id shows before any answer. After a failure the choices are emptied, and skuId
  // falls back to the 1 of the unchanged goods.
  expect([skuId.value, isLoading.value]).toEqual([2, true])
  end(await requestFor(2))
  await vi.waitUntil(() => !isLoading.value)
  expect(skuId.value).toBe(1)
  expect(refresh).not.toHaveBeenCalled()
  expect(topScreen.value).toBe(screen)
})

test('the shop can name a different specification, and a promotion that is over leads to the ordinary goods', async () => {
  const path = '/seckill/api/seckillgoods/info'
  const info = promotionInfo(path, noGoodsRecord, typed<{ sku_id: number }>())
  const { choose, host } = open(
    {},
    { reload: (_, sku_id) => request(info, { sku_id }), price: ({ seckill_price }) => seckill_price },
  )
  // The first answer names specification 4, so requestSku asks the promotion again with that id.
  void choose(value(2))
  ;(await requestFor(2, path)).answer({ type: 'again', sku_id: 4 })
  ;(await requestFor(4, path)).answer({
    goods_sku_detail: { sku_id: 4, seckill_price: '5.00', end_time: 999 },
  })
  await vi.waitUntil(() => host.goods.sku_id === 4)
  // The goods are refreshed with the promotion's price first; only then does the end_time of 999
  // lead away from the promotion.
  expect(host.goods.show_price).toBe('5.00')
  await vi.waitUntil(() => topScreen.value.query.sku_id === '4', { timeout: 5000 })
  expect(topScreen.value.path).toBe('/pages/goods/detail/detail')
})

test('a size that can only be ordered in advance opens on the screen for that', async () => {
  const { choose, refresh } = open({})
  void choose(value(8))
  ;(await requestFor(8)).answer({ promotion_type: 'presale', presale_id: 5, end_time: 2000 })
  await expect
    .poll(() => topScreen.value)
    .toMatchObject({
      path: '/promotionpages/presale/detail/detail',
      query: { id: '5', sku_id: '8' },
    })
  // A presale leaves before refresh is called, so the goods on the old screen stay as they were.
  expect(refresh).not.toHaveBeenCalled()
})

test('a promotion without an end still runs when another size is chosen', async () => {
  // The notice is shared between tests, so a title left by an earlier one must go before its
  // absence can prove anything.
  notice.title = ''
  const path = '/topic/api/topicgoods/info'
  const info = promotionInfo(path, noGoodsRecord, typed<{ sku_id: number }>())
  const { choose, isLoading, host } = open(
    {},
    { reload: (_, sku_id) => request(info, { sku_id }), price: () => '5.00' },
  )
  void choose(value(2))
  ;(await requestFor(2, path)).answer({ sku_id: 2 })
  // The answer has no end_time, which must not be taken for an end that has passed.
  await vi.waitUntil(() => !isLoading.value)
  expect([host.goods.sku_id, notice.title]).toEqual([2, ''])
})
