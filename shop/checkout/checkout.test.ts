// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ordinaryOrder, type PaymentGoods } from '../../src/features/checkout/contract'
import { readAs } from '../../src/platform/json'
import { toCents } from '../../src/services/money'
import { goodsNamed, mainSku } from '../catalogue/catalogue'
import { moveOrder } from '../orders/moves'
import { moveRefund } from '../orders/refund/life'
import { createShop } from '../shop'

type Fields = Record<string, string | number>
/**
 * The tests read `code` as 0 for success and -1 for a refusal. `data` differs by request, so each
 * test has to narrow or convert it itself.
 */
interface Answer {
  code: number
  message: string
  data: unknown
}

let shop: ReturnType<typeof createShop>
let customer: ReturnType<typeof member>
/** How many orders there were before the test. */
let earlier: number

/**
 * Reads `shop` when called, so it works only once `beforeEach` has created one. A misspelt
 * username throws here instead of failing later as an undefined member.
 */
const member = (username: string) => {
  const found = shop.state.members.find((other) => other.username === username)
  if (!found) throw new Error(`no member ${username}`)
  return found
}

// The clock is faked before the shop is created, so that whatever the shop reads from it at its
// start is the same in each run. Months count from 0, so 11 is December. Timers other than those
// listed stay real. At 10 o'clock, `slotAt` gives flash-sale slot 2, on which the prices in these
// tests depend.
beforeEach(() => {
  // A Tuesday morning, when the shop delivers.
  vi.useFakeTimers({ now: new Date(2026, 11, 1, 10), toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  shop = createShop()
  customer = member('kangning')
  earlier = shop.state.orders.all.length
})
afterEach(() => vi.useRealTimers())

/**
 * Logs the member in for a fresh token with each request and passes the form straight to the
 * shop's handler, without a network. The host in the URL is there because `Request` needs an
 * absolute one.
 */
async function send(path: string, fields: Fields, username = 'kangning') {
  const texts = Object.entries(fields).map(([name, value]) => [name, String(value)])
  const body = new URLSearchParams([...texts, ['token', shop.state.logIn(member(username))]])
  const response = await shop.fetch(new Request(`http://shop${path}`, { method: 'POST', body }))
  const answer: Answer = await response.json()
  return answer
}

/**
 * Relies on new orders being added at the end of the list. Closed orders are still found here.
 */
const created = () => shop.state.orders.all.slice(earlier)
const sku = (name: string) => mainSku(goodsNamed(name))
const buy = (name: string, num: number) => ({ sku_id: sku(name).sku_id, num })
const byExpress = { delivery: '{"delivery_type":"express"}' }
/**
 * `fields` is spread last, so a test can replace the express delivery with one of its own, such as
 * pickup at a store.
 */
const create = (fields: Fields, username?: string) =>
  send('/api/ordercreate/create', { ...byExpress, ...fields }, username)

test('a purchase from the cart becomes one order and leaves the cart', async () => {
  const ibuprofen = sku('布洛芬缓释胶囊')
  const before = shop.state.stock.of(ibuprofen)
  await send('/api/cart/add', buy('布洛芬缓释胶囊', 3))
  await send('/api/cart/add', buy('缬沙坦胶囊', 1))
  const [line] = shop.state.carts.linesOf(101)

  // Names just the first of the two cart lines, so the other must survive. The second attempt is
  // refused because its line has already left the cart.
  const order = { cart_ids: line?.cart_id ?? 0 }
  expect(await create(order)).toMatchObject({ code: 0 })
  expect(await create(order)).toMatchObject({ code: -1 })
  expect(created()).toHaveLength(1)
  expect(shop.state.carts.linesOf(101).map((rest) => rest.sku.goods.name)).toEqual(['缬沙坦胶囊'])
  expect(shop.state.stock.of(ibuprofen)).toBe(before - 3)
})

test('sizes of the same goods share the limit of its special price', async () => {
  const { skus, name } = goodsNamed('铝碳酸镁咀嚼片')
  for (const { sku_id } of skus) await send('/api/cart/add', { sku_id, num: 30 })
  const cart_ids = shop.state.carts.linesOf(101).map(({ cart_id }) => cart_id)
  await create({ cart_ids: cart_ids.join() })
  // True stands for the catalogue price. The special price has a limit of 30 units for the goods
  // as a whole: the first size uses up all 30, so the 30 of the second size are charged in full.
  const prices = created()[0]?.lines.map(({ charges, sku }) =>
    charges.map(({ price }) => price === sku.price),
  )
  expect(prices, name).toEqual([[false], [true]])
})

// The reduction for this category gives two coupons of type 7 and one of type 9, hence 3.
// Returning a single unit of the five forfeits them all.
test.each([
  ['keeps the whole order gets', 0, 3],
  ['has returned something doesn’t get', 1, 0],
])('a customer who %s the coupons that a full reduction promises', async (_, refund_num, coupons) => {
  const before = shop.state.coupons.of(101).length
  await create(buy('深海鱼油软胶囊', 5))
  moveOrder(shop.state, new URLSearchParams({ to: 'paid' }))
  const order_goods_id = created()[0]?.lines[0]?.order_goods_id ?? 0
  // The refund has to be finished before the order is completed below, as the coupons are counted
  // after that.
  if (refund_num) {
    const refund_goods = JSON.stringify([{ order_goods_id, refund_num }])
    await send('/api/orderrefund/refund', { refund_type: 1, refund_reason: '其他', refund_goods })
    moveRefund(shop.state, new URLSearchParams({ order_goods_id: String(order_goods_id) }))
  }
  moveOrder(shop.state, new URLSearchParams({ to: 'completed' }))
  expect(shop.state.coupons.of(101).length - before).toBe(coupons)
})

test('orders paid together are not paid again once one of them is paid', async () => {
  const { payments } = shop.state
  await create(buy('缬沙坦胶囊', 2))
  await create(buy('缬沙坦胶囊', 3))
  const [one, other] = created()
  const order_ids = `${one?.order_id},${other?.order_id}`
  // Each call opens another payment for the same two orders and returns its id. Settling the first
  // must make the second worthless, which `settle` reports with false.
  const payTogether = async () => String((await send('/api/order/pay', { order_ids })).data)
  const [early, late] = [await payTogether(), await payTogether()]
  expect(payments.settle(early)).toBe(true)
  expect(created().map(({ status }) => status)).toEqual(['paid', 'paid'])
  expect(payments.settle(late)).toBe(false)
})

test('of the members who open the payment of somebody else’s order, only the one who paid can still see it', async () => {
  const { payments } = shop.state
  await create(buy('缬沙坦胶囊', 2))
  const order_id = created()[0]?.order_id ?? 0
  const open = async (username: string) =>
    String((await send('/api/order/agentPay', { order_ids: order_id, openid: 'o1' }, username)).data)
  const sees = async (username: string) => (await send('/api/order/agentDetail', { order_id }, username)).code
  const [paid, unpaid] = [await open('jiren'), await open('baihe')]
  expect(payments.settle(paid)).toBe(true)
  expect(created()[0]?.status).toBe('paid')
  expect([await sees('jiren'), await sees('baihe')]).toEqual([0, -1])
  expect(payments.settle(unpaid)).toBe(false)
})

test('a paid order stays paid, and buying the same goods again creates a new order', async () => {
  const { data } = await create(buy('缬沙坦胶囊', 2))
  shop.state.payments.settle(String(data))
  // The same payment is settled twice on purpose: the repetition must not add a second "paid"
  // event, nor may a timer that fires within the next hour add another status.
  shop.state.payments.settle(String(data))
  vi.advanceTimersByTime(3_600_000)
  expect(created()[0]?.events.map(({ status }) => status)).toEqual(['unpaid', 'paid'])
  expect((await create(buy('缬沙坦胶囊', 2))).data).not.toBe(data)
})

test('an unpaid order closes after a while and gives everything back', async () => {
  const { stock, wallets, coupons, payments, orders } = shop.state
  // Earlier unpaid orders close first.
  vi.advanceTimersByTime(orders.autoClose * 1000)
  // The wallet is copied, so that `before` keeps its figures even if later bookings change the
  // object in place.
  const standing = () => ({
    stock: stock.of(sku('布洛芬缓释胶囊')),
    wallet: { ...wallets.of(customer) },
    coupons: coupons.usable(101).length,
  })
  const spent = { from_type: 'withdraw', type_tag: 1 } as const
  // Booked before `before` is taken, so that it doesn't count as a difference. The order draws on
  // points, balance and a coupon, yet something must be left to pay, or it wouldn't stay unpaid
  // and close.
  wallets.book(customer, { ...spent, account: 'balance_money', amount: -800_000 })
  const before = standing()
  const [coupon] = coupons.usable(101)
  const choices = { is_point: 1, is_balance: 1, coupon: JSON.stringify({ coupon_id: coupon?.coupon_id }) }
  // Orders the entire stock, so that it drops to exactly 0 and its return is easy to see.
  const { data } = await create({ ...buy('布洛芬缓释胶囊', before.stock), ...choices })
  expect(standing()).toMatchObject({ stock: 0, coupons: before.coupons - 1 })
  vi.advanceTimersByTime(orders.autoClose * 1000)
  expect(created()[0]?.status).toBe('closed')
  expect(standing()).toEqual(before)
  expect(payments.settle(String(data))).toBe(false)
})

test('goods that must stay cold can’t be sent everywhere, and the order needs a recipient for them', async () => {
  const { addresses } = shop.state
  const [, faraway] = addresses.of(101, 1)
  if (faraway) addresses.makeDefault(faraway)
  const cold = buy('益生菌冻干粉', 1)
  expect(await send('/api/ordercreate/verifyarea', cold)).toMatchObject({
    code: -1,
    data: { error_code: 10 },
  })
  // Ordinary goods pass at the same address, which shows that the refusal above is due to the cold
  // goods and not to the address.
  expect(await send('/api/ordercreate/verifyarea', buy('缬沙坦胶囊', 9))).toMatchObject({ code: 0 })

  const pickup = {
    delivery: '{"delivery_type":"store","store_id":1}',
    member_address: '{"mobile":"13800000101"}',
  }
  expect(await create({ ...cold, ...pickup })).toMatchObject({ code: -1, message: '请输入冷链收货人' })
  const form_data = JSON.stringify({ form_id: 1, form_data: [{ val: '周康宁' }] })
  expect(await create({ ...cold, ...pickup, form_data })).toMatchObject({ code: 0 })
})

/**
 * Maps the goods bought to the extra goods chosen with them. The first step of this trade-up needs
 * 10 units, so the 9 ordered below are one short.
 */
const tradeUp = {
  freeGoodsMap: JSON.stringify({
    [goodsNamed('复方感冒灵颗粒').goods_id]: [goodsNamed('口服补液盐散').goods_id],
  }),
}

// Rows without a code expect `data` to be null. The explicit `undefined` keeps the place of the
// code so that a username can follow.
test.each<[string, Fields, code?: number, username?: string]>([
  ['more than there is', buy('布洛芬缓释胶囊', 241), 1],
  ['less than a pack', buy('氨咖黄敏胶囊', 5), 1],
  ['less than the shop sends', { ...buy('对乙酰氨基酚片', 1), delivery: '{"delivery_type":"store"}' }, 11],
  ['a coupon that can’t be used', { ...buy('缬沙坦胶囊', 9), coupon: '{"coupon_id":99}' }, 11],
  ['a trade-up that is out of reach', { ...buy('复方感冒灵颗粒', 9), ...tradeUp }],
  ['goods outside the business scope', buy('甘精胰岛素注射液', 1)],
  ['goods before the approval', buy('布洛芬缓释胶囊', 9), undefined, 'xinyuan'],
  ['goods that only come with others', buy('鼻炎康片', 9)],
])('refuses %s', async (_, fields, error_code, username) => {
  const { code, data } = await create(fields, username)
  expect({ code, data }).toEqual({ code: -1, data: error_code ? { error_code } : null })
  expect(created()).toEqual([])
})

/** What the app's checkout shows for a line, from the fields that it uses. */
function shownAmount(line: PaymentGoods) {
  const { num, goods_min, goods_limit, is_discount, get_goods_free } = line
  // Plain lines start from `original_price`, and the limit decides whether part of them is
  // reduced. Discounted lines fall back to `price`, both below the minimum and beyond the limit.
  const isPlain = !is_discount || get_goods_free
  const price = toCents(line.price)
  const rest = toCents(isPlain ? line.original_price : line.price)
  if (isPlain ? !goods_limit : num < goods_min) return price * num
  // A limit of 0 means none. With a limit of 50, 70 units count as 50 at the discount price and 20
  // at the other one.
  const limited = goods_limit && num > goods_limit ? goods_limit : num
  return toCents(line.discount_price) * limited + rest * (num - limited)
}

test('the lines of a checkout show what the goods cost, whatever the offer and quantity', async () => {
  const goods = [
    '布洛芬缓释胶囊',
    '玻璃酸钠滴眼液',
    '黄芪片',
    '碳酸钙D咀嚼片',
    '维生素C片',
    '当归片',
    '复方感冒灵颗粒',
  ]
  for (const name of [...goods, '藿香正气口服液', '布地奈德鼻喷雾剂']) {
    // The quantities fall on both sides of the offers' thresholds. Vitamin C, for instance, is
    // reduced from 10 units and for at most 50: 7 is too few, 12 is reduced throughout and 70 is
    // split.
    for (const num of [1, 2, 7, 12, 70]) {
      const { data } = await send('/api/ordercreate/payment', buy(name, num))
      const { goods_money, shop_goods_list } = readAs(data, ordinaryOrder.payment.data) ?? {}
      // Adds up all lines, not just the one asked for, because goods that are tied to the main
      // ones come as lines of their own.
      const shown = shop_goods_list?.goods_list.reduce((sum, line) => sum + shownAmount(line), 0)
      expect(shown, `${name} x ${num}`).toBe(toCents(goods_money))
    }
  }
})
