// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { agentDetail } from '../../../src/features/orders/contract'
import { evaluateOrder } from '../../../src/features/orders/evaluationContract'
import { applyForRefund, calculateRefund, cancelRefund } from '../../../src/features/orders/refund/contract'
import { formatCents } from '../../../src/services/money'
import { goodsNamed, mainSku } from '../../catalogue/catalogue'
import { createShop } from '../../shop'
import { codeOf } from '../deliveryRecord'
import { canEvaluate } from '../evaluation'
import { moveOn } from '../moves'
import type { Order } from '../order'
import { moveRefund } from './life'
import { keptOf } from './refund'

/**
 * The tests change orders, wallets and carts, so each gets a new shop and none depends on what
 * another left behind.
 */
let shop: ReturnType<typeof createShop>
beforeEach(() => {
  shop = createShop()
})

/**
 * Posts a form to the shop as a logged-in member, calling `fetch` directly without a server.
 * Numbers become text on the way, so `refund_type: 1` arrives as '1'. A refusal comes back as an
 * answer with a negative `code`, not as an exception, so callers have to look at the code.
 */
async function send(path: string, fields: Record<string, string | number>, username = 'kangning') {
  const member = shop.state.members.find((other) => other.username === username) ?? expect.fail(username)
  const texts = Object.entries(fields).map(([name, value]) => [name, String(value)])
  const body = new URLSearchParams([...texts, ['token', shop.state.logIn(member)]])
  const response = await shop.fetch(new Request(`http://shop${path}`, { method: 'POST', body }))
  const answer: { code: number; message: string; data: unknown } = await response.json()
  return answer
}

/**
 * `expect.fail` throws, so a missing order ends the test here and the result needs no check for
 * undefined.
 */
const orderWith = (fits: (order: Order) => boolean) =>
  shop.state.orders.of(101).find(fits) ?? expect.fail('no such order')

/**
 * The order has to be free of refunds on every line, and paid in the app, so that `toBalance`
 * gives the whole refund to the balance.
 */
const refundable = () =>
  orderWith(
    ({ status, settlement, lines, delivery }) =>
      status === 'shipped' &&
      delivery.type === 'express' &&
      settlement.is_pay === 1 &&
      lines.every(({ refunds }) => !refunds),
  )

test('a refund takes back the points and growth that the goods had earned', async () => {
  const order = refundable()
  // These are plain numbers read before the order moves on, so later bookings can't change them.
  // `moveOn` is the one for orders, not the step for refunds in `life.ts`.
  const { point, growth } = shop.state.wallets.of(order.buyer)
  moveOn(shop.state, order)
  expect(shop.state.wallets.of(order.buyer).growth).toBeGreaterThan(growth)
  for (const { order_goods_id } of order.lines) {
    const reason = { refund_type: 1, refund_reason: '质量问题' }
    expect(await send(applyForRefund.path, { ...reason, order_goods_id })).toMatchObject({ code: 0 })
    // One step is enough: without a return, an applied refund goes straight to `payBack`, which
    // settles the rewards of a completed order again.
    moveRefund(shop.state, new URLSearchParams({ order_goods_id: String(order_goods_id) }))
  }
  expect(shop.state.wallets.of(order.buyer)).toMatchObject({ point, growth })
})

test('what was paid from the balance goes back to it, even if the rest was paid outside the app', async () => {
  const { wallets, orders, payments } = shop.state
  const { buyer } = refundable()
  // Books the difference, which may be negative, so that the balance is 1000 cents whatever it was
  // before.
  wallets.book(buyer, {
    account: 'balance_money',
    from_type: 'withdraw',
    type_tag: 0,
    amount: 1000 - wallets.balanceOf(buyer),
  })
  const { sku_id } = mainSku(goodsNamed('复方丹参片'))
  const delivery = '{"delivery_type":"express"}'
  await send('/api/ordercreate/create', { sku_id, num: 5, delivery, is_balance: 1, settle_type_id: 19 })
  const order = orders.all.at(-1)
  expect(order?.money).toMatchObject({ balance_money: 1000 })
  expect(wallets.balanceOf(buyer)).toBe(0)
  payments.settle(order?.out_trade_no)
  const order_goods_id = order?.lines[0]?.order_goods_id ?? 0
  // Both refunds together cover the 5 units. Each gives the balance at most what is left of the
  // 1000 cents: if the first came to 900, the second would add 100, and the rest would count as
  // paid outside the app.
  for (const refund_num of [2, 3]) {
    const refund_goods = JSON.stringify([{ order_goods_id, refund_num }])
    await send(applyForRefund.path, { refund_type: 1, refund_reason: '质量问题', refund_goods })
    moveRefund(shop.state, new URLSearchParams({ order_goods_id: String(order_goods_id) }))
  }
  // `payBack` closes an order that isn't completed once no line has units left.
  expect(order?.status).toBe('closed')
  expect(wallets.balanceOf(buyer)).toBe(1000)
})

test('the last refund of an order that was never sent includes the freight and all remaining points', async () => {
  const { wallets, orders, payments, carts } = shop.state
  const { buyer } = refundable()
  for (const name of ['复方丹参片', '缬沙坦胶囊']) carts.put(buyer.member_id, mainSku(goodsNamed(name)), 2)
  const cart_ids = carts.linesOf(buyer.member_id).map(({ cart_id }) => cart_id)
  const delivery = '{"delivery_type":"express"}'
  const { point } = wallets.of(buyer)
  await send('/api/ordercreate/create', { cart_ids: cart_ids.join(), delivery, is_point: 1 })
  const order = orders.all.at(-1) ?? expect.fail('no order')
  payments.settle(order.out_trade_no)
  const { order_money, delivery_money } = order.money
  // Without freight, the sums below would come out right even if it were never refunded.
  expect(delivery_money).toBeGreaterThan(0)

  const before = wallets.balanceOf(buyer)
  const [first, last] = order.lines.map(({ order_goods_id }) => order_goods_id)
  const goods = [first, last].map((order_goods_id) => ({ order_goods_id, refund_num: 2 }))
  const refund_goods = JSON.stringify(goods)
  const reason = { refund_type: 1, refund_reason: '其他' }
  // The two lines are all of the order, so the calculation includes the freight and gives the full
  // order money.
  expect(await send(calculateRefund.path, { refund_goods })).toMatchObject({ data: formatCents(order_money) })
  await send(applyForRefund.path, { ...reason, refund_goods })
  // When both lines are applied for at once, the freight falls to the second refund, because only
  // then are all units asked for. Withdrawing that one leaves the first with just what was paid
  // for its line.
  await send(cancelRefund.path, { order_goods_id: last ?? 0 })
  moveRefund(shop.state, new URLSearchParams({ order_goods_id: String(first) }))
  expect(wallets.balanceOf(buyer) - before).toBe(order.lines[0]?.paid)
  // Now these are the last units, so this refund takes the freight and every point that rounding
  // down left over from the first. It exceeds what was paid for the line, which `keptOf` evens out
  // to 0.
  await send(applyForRefund.path, { ...reason, order_goods_id: last ?? 0 })
  moveRefund(shop.state, new URLSearchParams({ order_goods_id: String(last) }))
  expect(wallets.balanceOf(buyer) - before).toBe(order_money)
  expect(wallets.of(buyer).point).toBe(point)
  // So nobody earns anything on the order.
  expect(order.lines.map(keptOf)).toEqual([0, 0])
})

// In the second case each entry would be valid alone; it is the repeated line that is refused.
test.each([
  ['half a unit', [0.5]],
  ['a line twice', [1, 1]],
  ['less than nothing', [-1]],
])('%s can’t be refunded', async (_, units) => {
  const [line] = refundable().lines
  const goods = units.map((refund_num) => ({ order_goods_id: line?.order_goods_id, refund_num }))
  const fields = { refund_type: 1, refund_reason: '质量问题', refund_goods: JSON.stringify(goods) }
  expect((await send(applyForRefund.path, fields)).code).toBeLessThan(0)
  // `applyFor` creates the array with the first refund, so undefined shows that none was begun.
  expect(line?.refunds).toBeUndefined()
})

test('only the buyer gets the codes of an order, and strangers can’t see a paid order', async () => {
  const order = orderWith(({ delivery, status }) => delivery.type === 'store' && status === 'shipped')
  const seenBy = (username: string) => send(agentDetail.path, { order_id: order.order_id }, username)
  expect(JSON.stringify(await seenBy('kangning'))).toContain(codeOf(order))
  expect(await seenBy('xinyuan')).toMatchObject({ code: -1, data: null })
  // Being the payer is what opens the order to the other member; the same request was refused just
  // before.
  order.payer = shop.state.members.find(({ username }) => username === 'xinyuan')
  const seen = await seenBy('xinyuan')
  expect(seen).toMatchObject({ code: 0, data: { order_no: order.order_no } })
  expect(JSON.stringify(seen)).not.toContain(codeOf(order))
})

test('an evaluation is saved as a whole or not at all', async () => {
  const order = orderWith((each) => canEvaluate(each) && each.lines.length > 1)
  const evaluate = (scores: number, images = '') => {
    const entries = order.lines.map(({ order_goods_id }, index) => ({
      order_goods_id,
      scores: index ? scores : 5,
      content: '好',
      images,
    }))
    return send(evaluateOrder.path, {
      order_id: order.order_id,
      goods_evaluate: JSON.stringify(entries),
    })
  }
  const refusals = [await evaluate(0), await evaluate(4.5), await evaluate(5, 'https://example.com/a.png')]
  expect(refusals.map(({ code }) => code < 0)).toEqual([true, true, true])
  expect(order.lines.some(({ review }) => review)).toBe(false)
  // The same order can still be evaluated, so the refused attempts haven't used up its evaluation.
  expect((await evaluate(4)).code).toBe(0)
})
