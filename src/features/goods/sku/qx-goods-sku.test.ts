/*
 * Mounts the real selector with prepared goods and works it as a customer would, through its
 * buttons and its quantity field. The shop is a stubbed `fetch` that answers by address, and
 * `open` notes the `num` of each addition to the cart. Results are read from the page and from
 * `notice`, which the tests share, so some clear its title before they wait for a new one. What
 * depends on an answer is polled, while a plain redraw only needs `nextTick`.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick, onMounted, useTemplateRef } from 'vue'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { beginLogin, endLogin } from '@/services/session'
import { noGoodsRecord } from '../detailContract'
import type { QuantityRules } from '../quantity'
import { buyNow, joinCart, type SkuMode, type SkuRecord, type SkuSelector } from './modes'
import { ordinary, prepareSku } from './prepareSku'
import GoodsSku from './qx-goods-sku.vue'

/** Opens the selector. The cart holds some of the goods already, though the shop may refuse to count them. */
function open(fields: object, held = 0, mode: SkuMode = joinCart, isCounted = true) {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const added: (string | null)[] = []
  // The held pieces belong to another specification of the same goods, 71 instead of 70, and still
  // count towards the limit. The row of goods 8 must not: with it, 9 + 2 would exceed the limit of
  // 10 in the first test.
  const rows = [
    { goods_id: 7, sku_id: 71, num: held },
    { goods_id: 8, sku_id: 80, num: 1 },
  ]
  vi.stubGlobal('fetch', async (address: string, { body }: { body?: string } = {}) => {
    // With a failed count, the rows of the cart list are the only answer that tells how many are
    // held.
    if (address.includes('/cart/goodsnum'))
      return Response.json(isCounted ? { code: 0, data: held } : { code: -1 })
    if (address.includes('/cart/goodslists')) return Response.json({ code: 0, data: rows })
    if (address.includes('/cart/add')) added.push(new URLSearchParams(body).get('num'))
    return Response.json({ code: 0, data: 1 })
  })
  const goods_sku_detail = readAs(
    { goods_id: 7, sku_id: 70, unit: '盒', stock: 100, ...fields },
    noGoodsRecord,
  )
  const goodsDetail =
    prepareSku({ timestamp: 1000, data: { goods_sku_detail } }, ordinary) ?? expect.fail('no goods')
  // Replaced during `setup` by a function that reaches the mounted selector, so that a test can
  // open it again later.
  let show = (_: SkuMode) => {}
  const page = mount({
    setup() {
      const selector = useTemplateRef<SkuSelector<SkuRecord>>('selector')
      show = (opened) => selector.value?.show(opened)
      // The template ref is only filled once the component is mounted; an earlier call would do
      // nothing.
      onMounted(() => show(mode))
      return () => h(GoodsSku, { ref: 'selector', goodsDetail })
    },
  })
  return { page, added, show }
}

test.each([true, false])(
  'a limit for each order also counts what the cart holds; counted by the shop: %s',
  async (isCounted) => {
    const { page, added } = open({ is_limit: 1, limit_type: 1, max_buy: 10 }, 8, joinCart, isCounted)
    await nextTick()
    const tap = async (name: string) => {
      const buttons = [...page.querySelectorAll('button')]
      buttons.find((button) => (button.ariaLabel ?? button.textContent.trim()) === name)?.click()
      await nextTick()
    }
    // The quantity begins at 1 and two taps make it 3. With the 8 in the cart that is 11, above
    // the limit of 10, so nothing may be sent. One tap back gives 2, which fits exactly.
    for (const name of ['增加', '增加', '加入购物车']) await tap(name)
    await expect.poll(() => notice.title).toBe('该商品每次最多购买10盒')
    expect(added).toEqual([])
    for (const name of ['减少', '加入购物车']) await tap(name)
    await expect.poll(() => notice.title).toBe('加入购物车成功')
    expect(added).toEqual(['2'])
  },
)

const promotion = (bounds: Partial<QuantityRules>): SkuMode => ({
  quantity: '兑换数量',
  bounds: () => bounds,
})

// `steps` joins the labels of the enabled buttons, so an empty text means that neither can be
// tapped. A discount's minimum of 2 only decides the price, so fewer can still be chosen. A
// promotion's minimum of 3 stays in the field even with a stock of 2, and the order button is
// disabled instead.
test.each<[string, SkuMode, object, title: string, num: string, steps: string, button: string]>([
  ['ordinary goods', joinCart, { min_buy: 5 }, '购买数量', '5', '减少增加', '加入购物车'],
  [
    'goods at a discount',
    buyNow,
    { goods_min: 2, goods_limit: 9 },
    '购买数量(2盒起售，限购9盒)',
    '2',
    '减少增加',
    '立即购买',
  ],
  [
    'goods at a discount for one quantity',
    buyNow,
    { goods_min: 5, goods_limit: 5 },
    '购买数量(5盒起售，限购5盒)',
    '5',
    '减少增加',
    '立即购买',
  ],
  [
    'goods at a discount from the first piece on',
    buyNow,
    { goods_min: 1, goods_limit: 9 },
    '购买数量(限购9盒)',
    '1',
    '增加',
    '立即购买',
  ],
  ['the only piece', promotion({ max: 1 }), {}, '兑换数量(限购1盒)', '1', '', '立即抢购'],
  ['a promotion for several', promotion({ min: 3 }), {}, '兑换数量(3盒起售)', '3', '减少增加', '立即抢购'],
  [
    'fewer than a promotion asks for',
    promotion({ min: 3 }),
    { stock: 2 },
    '兑换数量(3盒起售)',
    '3',
    '',
    '库存不足 disabled',
  ],
  [
    'exactly as many as a promotion asks for',
    promotion({ min: 3 }),
    { stock: 3 },
    '兑换数量(3盒起售)',
    '3',
    '减少增加',
    '立即抢购',
  ],
  ['a limit for each', promotion({ limitNumber: 4 }), {}, '兑换数量(每人限购4盒)', '1', '增加', '立即抢购'],
])('the selector of %s offers what can be had', async (_, mode, fields, title, num, steps, text) => {
  const { page } = open(fields, 0, mode)
  await nextTick()
  const quantity = page.querySelector('.goods-sku__quantity')
  // Spaces and line breaks of the template don't matter here.
  expect(quantity?.querySelector('h3')?.textContent.replace(/\s/g, '')).toBe(title)
  expect(quantity?.querySelector('input')?.value).toBe(num)
  const enabled = [...(quantity?.querySelectorAll('button:enabled') ?? [])]
  expect(enabled.map(({ ariaLabel }) => ariaLabel).join('')).toBe(steps)
  const button = page.querySelector<HTMLButtonElement>('.goods-sku__foot button')
  expect(`${button?.textContent.trim()}${button?.disabled ? ' disabled' : ''}`).toBe(text)
})

test('while the goods are on their way into the cart, neither their size nor their quantity can be changed', async () => {
  const { page } = open({})
  await nextTick()
  let lose = () => {}
  // The executor runs at once, so `lose` already rejects this promise when the test calls it.
  // Until then the addition stays under way for as long as the test needs.
  const answer = new Promise<Response>((_, reject) => (lose = () => reject(new TypeError('Failed to fetch'))))
  // Stubbed only after `open`, whose own stub would answer the addition immediately.
  vi.stubGlobal('fetch', (address: string) =>
    address.includes('/cart/add') ? answer : Promise.resolve(Response.json({ code: 0, data: 0 })),
  )
  const button = page.querySelector<HTMLButtonElement>('.goods-sku__foot button')
  // jsdom has no `inert`, so Vue writes it as a text.
  const state = () => [page.querySelector('.goods-sku__body')?.getAttribute('inert'), button?.disabled]
  expect(state()).toEqual(['false', false])
  button?.click()
  await expect.poll(state).toEqual(['true', true])
  lose()
  // The same choice can be tried again.
  await expect.poll(state).toEqual(['false', false])
})

test('a customer who chooses a size that isn’t part of the promotion reads so at once', async () => {
  const sizes = [70, 71].map((sku_id) => ({ spec_id: '1', sku_id, spec_value_name: `${sku_id}g` }))
  // The selector opens with specification 70, which is allowed, so no notice may appear before 71
  // is tapped.
  const refusal = (_: object, sku_id: number) => (sku_id === 70 ? '' : '该规格未参与活动')
  notice.title = ''
  const mode = { ...promotion({}), refusal }
  const { page } = open({ goods_spec_format: [{ spec_name: '规格', value: sizes }] }, 0, mode)
  await nextTick()
  expect(notice.title).toBe('')
  page.querySelectorAll<HTMLElement>('.specifications__value')[1]?.click()
  await expect.poll(() => notice.title).toBe('该规格未参与活动')
})

test('a quantity that was too large for a promotion is back when the goods are bought without it', async () => {
  const { page, show } = open({})
  await nextTick()
  const field = page.querySelector('input') ?? expect.fail('no field')
  field.value = '30'
  // Setting `value` from a script fires no event, so the change has to be reported by hand.
  field.dispatchEvent(new Event('change'))
  const quantities = []
  // The selector is shown again without being closed. The limit of 5 may only cap what is
  // displayed; if it overwrote the typed 30, the second mode would show 5 as well.
  for (const mode of [promotion({ max: 5 }), joinCart]) {
    show(mode)
    await nextTick()
    quantities.push(field.value)
  }
  expect(quantities).toEqual(['5', '30'])
})

test('a customer who opens the selector again finds the chosen quantity, not the least one', async () => {
  const { page, show } = open({ goods_min: 2, goods_limit: 9 })
  await nextTick()
  const field = page.querySelector('input') ?? expect.fail('no field')
  field.value = '7'
  field.dispatchEvent(new Event('change'))
  for (const mode of [joinCart, buyNow]) {
    page.querySelector<HTMLElement>('[aria-label=关闭]')?.click()
    await nextTick()
    show(mode)
    await nextTick()
    // The field's value alone wouldn't prove that the dialog has opened again.
    expect(page.querySelector('[role=dialog]')?.ariaHidden).toBe('false')
    expect(field.value).toBe('7')
  }
})

test('an addition that got lost is sent again, if the cart only holds what it did before', async () => {
  const { page } = open({ min_buy: 2 })
  await nextTick()
  const added: (string | null)[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: { body?: string } = {}) => {
    // The cart count is 5 before and after the failure, which tells that the lost addition never
    // arrived.
    if (!address.includes('/cart/add')) return Response.json({ code: 0, data: 5 })
    added.push(new URLSearchParams(body).get('num'))
    if (added.length === 1) throw new TypeError('Failed to fetch')
    return Response.json({ code: 0, data: 1 })
  })
  const button = page.querySelector<HTMLButtonElement>('.goods-sku__foot button')
  notice.title = ''
  button?.click()
  await expect.poll(() => notice.title).not.toBe('')
  expect(notice.title).not.toBe('加入购物车成功')
  // The button is disabled while an addition is under way, so a second click before this point
  // would have no effect.
  await expect.poll(() => button?.disabled).toBe(false)
  button?.click()
  await expect.poll(() => notice.title).toBe('加入购物车成功')
  // Both attempts carry the least quantity, 2, so the retry neither drops nor doubles anything.
  expect(added).toEqual(['2', '2'])
})
