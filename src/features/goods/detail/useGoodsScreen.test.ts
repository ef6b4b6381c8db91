/*
 * Runs `useGoodsScreen` in a bare app and checks how it handles loads that overlap, fail or find
 * nothing. `open` replaces the loading with promises that the test answers itself, so it can act
 * between a request and its answer. The tests then look at the record, the addresses asked for and
 * the top screen.
 */
import { createApp, type App } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readAs } from '@/platform/json'
import { push, topScreen } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { noGoodsRecord } from '../detailContract'
import type { PromotionReload, SkuRecord } from '../sku/modes'
import { ordinaryScreen } from './ordinaryScreen'
import type { GoodsScreenRules } from './screenRules'
import { useGoodsScreen } from './useGoodsScreen'

/**
 * `open` sets this and the hook below unmounts it, so a test that doesn't call `open` would
 * unmount an earlier app.
 */
let app: App
beforeEach(() => {
  // Everything but the goods stays unanswered.
  vi.stubGlobal('fetch', () => new Promise(() => undefined))
})
afterEach(() => app.unmount())

const replyWith = <Data>(data: Data) => {
  return { code: 0, message: '', timestamp: 1000, answered: true, lost: false, data }
}

/** Opens a goods screen. Each of its loads is answered by `answer`. */
function open(rules: Partial<GoodsScreenRules>, query = {}) {
  // Holds the loads in the order they were made, each with the ids it asked for and the function
  // that answers it.
  const loads: { ids: object; answer: (goods?: object) => void }[] = []
  const load: GoodsScreenRules['load'] = (ids) =>
    new Promise((resolve) => {
      const answer = (goods?: object) => {
        // Without goods the reply still succeeds but has no `goods_sku_detail`, which is how
        // missing goods look.
        const goods_sku_detail = goods && readAs(goods, noGoodsRecord)
        resolve(replyWith({ goods_sku_detail }))
      }
      loads.push({ ids, answer })
    })
  const path = rules.route ?? ordinaryScreen.route
  // The composable isn't given the query, so the screen has to be in place before `setup` runs.
  push({ path, query })
  let screen: ReturnType<typeof useGoodsScreen> | undefined
  app = createApp({
    setup() {
      // `load` comes last so that no rules can replace it.
      screen = useGoodsScreen({ ...ordinaryScreen, ...rules, load })
      return () => undefined
    },
  })
  app.mount(document.createElement('div'))
  if (!screen) throw new Error('no screen')
  return { ...screen, loads }
}

test('a promotion that is over leads to the same goods at the usual price', async () => {
  const { loads, returnRoute } = open(
    {
      route: '/promotionpages/groupbuy/detail/detail',
      ids: { sku_id: 'sku_id', groupbuy_id: 'id' },
      returnIds: ['groupbuy_id', 'sku_id'],
      over: () => '活动已结束',
    },
    { scene: 'id-12&m-7' },
  )
  expect(loads[0]?.ids).toEqual({ groupbuy_id: '12', sku_id: '0' })
  // The end equals the timestamp of the reply, 1000, so the promotion has no time left. The goods
  // also bring the `sku_id` 30 that the QR code lacked, and the return address takes it over from
  // '0'.
  loads[0]?.answer({ sku_id: 30, end_time: 1000 })
  const back = '/promotionpages/groupbuy/detail/detail?groupbuy_id=12&sku_id=30'
  await vi.waitUntil(() => returnRoute.value === back)
  await vi.waitUntil(() => topScreen.value.path === ordinaryScreen.route, { timeout: 2000 })
  expect(topScreen.value.query).toEqual({ sku_id: '30' })
})

test('a specification and a group stay when they are chosen while the goods are loading again', async () => {
  let answer: (reply: Reply<Partial<SkuRecord>>) => void = () => undefined
  const reload = vi.fn((_goods: object, _sku_id: number) => {
    return new Promise<Parameters<typeof answer>[0]>((resolve) => (answer = resolve))
  })
  // The price depends on the group, so 19.90 at the end shows that the group was there when the
  // price was worked out.
  const price = ({ group_id }: SkuRecord) => (group_id ? '19.90' : '18.90')
  const skuRules: PromotionReload<SkuRecord> = { reload, price }
  const { loads, record, chooseGroup } = open({ skuRules }, { sku_id: '1' })
  loads[0]?.answer({ sku_id: 1 })
  await vi.waitUntil(() => record.data)

  // Not awaited, because the load stays open until the test answers it. Specification 2 is chosen
  // in the meantime.
  void record.load()
  if (record.data) record.data = { ...record.data, sku_id: 2 }
  loads[1]?.answer({ sku_id: 1 })
  // The answer is about specification 1, but 2 is now chosen, so 2 must be asked for separately.
  // The group is chosen while that second request is open.
  await vi.waitUntil(() => reload.mock.lastCall?.[1] === 2)
  chooseGroup(5)
  answer(replyWith({ sku_id: 2 }))
  await vi.waitUntil(() => !record.busy)
  expect(record.data).toMatchObject({ sku_id: 2, group_id: 5, show_price: '19.90' })
  // The next load has to ask for the chosen specification, not for the one the screen was opened
  // with.
  void record.load()
  expect(loads[2]?.ids).toEqual({ sku_id: '2' })
})

test.each([
  ['refuses to show it again', { code: -1, message: '系统繁忙' }],
  ['has no record of it', { code: 0, data: undefined }],
])('the chosen specification stays if the shop %s', async (_, refusal) => {
  // Each refusal overrides part of a successful reply: one has an error code, the other succeeds
  // without data.
  const reload = () => Promise.resolve({ ...replyWith(undefined), ...refusal })
  const skuRules: PromotionReload<SkuRecord> = { reload, price: () => '18.90' }
  const { loads, record } = open({ skuRules }, { sku_id: '1' })
  loads[0]?.answer({ sku_id: 1, sku_name: '250g' })
  await vi.waitUntil(() => record.data)
  if (record.data) record.data = { ...record.data, sku_id: 2, sku_name: '500g' }
  void record.load()
  // This load answers with the first specification again. As the reload for 2 brings nothing, the
  // record must keep 2 instead of falling back to 1.
  loads[1]?.answer({ sku_id: 1, sku_name: '250g' })
  await vi.waitUntil(() => !record.busy)
  expect(record.data).toMatchObject({ sku_id: 2, sku_name: '500g' })
})

test('each show counts as a visit, however often the goods are loaded meanwhile', async () => {
  const counted = vi.fn()
  vi.stubGlobal('fetch', (address: string) => {
    if (address.includes('modifyclicks')) counted()
    return new Promise(() => undefined)
  })
  const { loads, record } = open({}, { sku_id: '1' })
  // Answers the latest load. Each call uses another stock, so the wait ends when that very answer
  // has reached the record.
  const answer = async (stock: number) => {
    loads.at(-1)?.answer({ sku_id: 1, stock })
    await vi.waitUntil(() => record.data?.stock === stock)
  }
  await answer(5)
  void record.load()
  await answer(4)
  expect(counted).toHaveBeenCalledTimes(1)
  // Stands for the customer coming back to the page. It must also start a new load, since the
  // previous one is already answered and couldn't bring a stock of 3.
  document.dispatchEvent(new Event('visibilitychange'))
  await answer(3)
  expect(counted).toHaveBeenCalledTimes(2)
})

test('goods that don’t exist lead to the home screen', async () => {
  const { loads } = open({}, { sku_id: '9' })
  loads[0]?.answer()
  await vi.waitUntil(() => topScreen.value.path === '/pages/index/index/index')
})
