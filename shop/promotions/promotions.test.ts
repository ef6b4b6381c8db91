// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toCents } from '../../src/services/money'
import { goodsNamed, mainSku } from '../catalogue/catalogue'
import { lineFor, type Offer } from '../catalogue/offers/offer'
import type { CheckoutKind, Seed } from '../checkout/kind'
import { buy } from '../checkout/routesFor'
import { isWaiting } from '../orders/order'
import { createState, type ShopState } from '../state'
import { baleCheckout } from './bale/checkout'
import { bargainCheckout } from './bargain/checkout'
import { groupbuyCheckout } from './groupbuy/checkout'
import { endGroups } from './groups/groups'
import { pinfanCheckout } from './pinfan/checkout'
import { pinfans } from './pinfan/offers'
import { pintuanCheckout } from './pintuan/checkout'
import { pintuans } from './pintuan/offers'
import { pointCheckout } from './point/checkout'
import { presaleCheckout } from './presale/checkout'
import { endPresales, payRest } from './presale/orders'
import { seckillCheckout } from './seckill/checkout'

/** A shop without any earlier orders. */
let shop: ShopState
// The clock is faked before the shop is created, so that times and timers set up by createState
// follow it too. Just the date and the timeouts are faked.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 11, 1, 10), toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  shop = createState()
})
// Going back to real timers also drops timeouts that are still pending, so a booking from one test
// can't close itself during the next.
afterEach(() => vi.useRealTimers())

const memberCalled = (username: string) => {
  const member = shop.members.find((other) => other.username === username)
  if (!member) throw new Error(`no member ${username}`)
  return member
}

/**
 * The seed is spread over these defaults in order, so a test can pay from the balance by passing
 * is_balance as '1'.
 */
const choices = { delivery: '{"delivery_type":"express"}', is_balance: '0' }

/** Orders without paying. */
function order(kind: CheckoutKind, seed: Seed & Partial<typeof choices>, username = 'jiren') {
  const visitor = memberCalled(username)
  return buy({ shop, visitor, member: () => visitor, fields: { ...choices, ...seed } }, kind)
}

/** Orders and pays. */
function purchase(...wish: Parameters<typeof order>) {
  // Settling stands for the customer's payment going through, after which the order is looked up
  // by its trade number. Presales don't fit here: their first payment is just the deposit, and no
  // order exists until the rest is paid.
  const { out_trade_no } = order(...wish)
  shop.payments.settle(out_trade_no)
  const bought = shop.orders.all.find((other) => other.out_trade_no === out_trade_no)
  if (!bought) throw new Error('no order')
  return bought
}

const offerOf = <Each extends Offer>(offers: Each[], name: string) => {
  const offer = offers.find(({ goods }) => goods.name === name)
  if (!offer) throw new Error(`no offer of ${name}`)
  return offer
}
/**
 * A group_id of 0 joins no existing group, so paying starts a new one.
 */
const place = (offer: Offer, group_id = 0, num = 1) => ({
  pintuan_goods_id: String(lineFor(offer).id),
  group_id: String(group_id),
  num: String(num),
})
const balanceOf = (username: string) => shop.wallets.balanceOf(memberCalled(username))
/**
 * Promotions keep a stock of their own beside that of the goods, and both have to change together.
 */
const stockOf = (offer: Offer) => {
  const line = lineFor(offer)
  return [shop.stock.of(line), shop.stock.of(line.sku)]
}

test('a full group rebate sells to the winner alone, and the loser gets the money back and a reward', () => {
  const offer = offerOf(pinfans, '板蓝根颗粒')
  const before = { stock: stockOf(offer), jiren: balanceOf('jiren'), kangning: balanceOf('kangning') }
  const first = purchase(pinfanCheckout, place(offer, 0, 5))
  expect(isWaiting(first)).toBe(true)
  const second = purchase(pinfanCheckout, place(offer, first.group?.group_id, 5), 'kangning')
  expect(second.group).toBe(first.group)

  // Either customer may win, so the roles are read from the status after the second payment has
  // filled the group.
  const [winner, loser] = first.status === 'paid' ? [first, second] : [second, first]
  expect([winner.status, isWaiting(winner), loser.status]).toEqual(['paid', false, 'closed'])
  const reward = toCents(offer.reward.balance_money)
  // Adding up both customers makes the check independent of who lost. Neither used the balance to
  // pay, so all that was gained is the loser's refund and reward.
  const gained = balanceOf('jiren') + balanceOf('kangning') - before.jiren - before.kangning
  expect(gained).toBe(loser.money.pay_money + reward)
  expect(shop.wallets.entriesOf(loser.buyer, ['balance_money'])[0]).toMatchObject({
    from_type: 'pinfan',
    type_tag: loser.order_id,
    amount: reward,
  })
  // Both customers ordered 5, but the loser's are returned, so the stock falls by 5 and not by 10.
  expect(stockOf(offer)).toEqual(before.stock.map((count) => count - 5))
})

test('a group that doesn’t fill up in time gives back the goods and all money, including that from the balance', () => {
  const offer = offerOf(pintuans, '枸杞子')
  const before = { stock: stockOf(offer), balance: balanceOf('jiren') }
  const paid = purchase(pintuanCheckout, { ...place(offer), is_balance: '1' })
  expect(paid.money.balance_money).toBeGreaterThan(0)
  vi.advanceTimersByTime(24 * 3_600_000)
  // The second call proves that a group which has already failed isn't paid back twice.
  endGroups(shop)
  endGroups(shop)
  expect([paid.group?.status, paid.status]).toEqual(['failed', 'closed'])
  // The refund goes to the balance, including what was paid by other means. With a balance of 3000
  // cents and an order of 5000, pay_money is 2000 and the balance ends at 5000, which is 2000 more
  // than before.
  expect(balanceOf('jiren') - before.balance).toBe(paid.money.pay_money)
  expect(stockOf(offer)).toEqual(before.stock)
})

test('when two customers pay for the last place in a group, the second one starts a new group', () => {
  const offer = offerOf(pintuans, '川贝枇杷膏')
  const group = shop.groups.find((other) => other.offer === offer)
  const wish = place(offer, group?.group_id)
  // Both orders are made before either is paid, so both still find the place free. Payment decides
  // who gets it, in the order of settling.
  const [one, other] = [order(pintuanCheckout, wish), order(pintuanCheckout, wish, 'kangning')]
  for (const { out_trade_no } of [one, other]) shop.payments.settle(out_trade_no)
  const [first, second] = shop.orders.all.slice(-2).map((each) => each.group)
  expect(first).toBe(group)
  expect([first?.status, second?.status, second?.members.length]).toEqual(['complete', 'running', 1])
  // A full group is refused when ordering, and so is joining a group that the customer belongs to
  // already.
  expect(() => order(pintuanCheckout, wish, 'kangning')).toThrow('该拼团已满员或已结束')
  expect(() => order(pintuanCheckout, place(offer, second?.group_id), 'kangning')).toThrow('自己的团')
})

const box = goodsNamed('智能分药盒')
const booking = { presale_id: String(box.goods_id), sku_id: String(mainSku(box).sku_id), num: '2' }

test('a presale is paid in two parts, and a refund can’t return more than these', () => {
  const { out_trade_no } = order(presaleCheckout, booking)
  const [presale] = shop.presales
  if (!presale) return
  // The deposit isn't paid yet, so the rest can't be either.
  expect(() => payRest(shop, presale, false)).toThrow('当前不能支付尾款')
  shop.payments.settle(out_trade_no)
  const rest = payRest(shop, presale, true)
  // Asking again continues the same payment instead of opening a second one, which would take the
  // balance twice.
  expect(payRest(shop, presale, true)).toBe(rest)
  shop.payments.settle(rest)
  const { money, lines = [], status } = presale.order ?? {}
  expect(status).toBe('paid')
  expect(money?.order_money).toBe(presale.deposit + presale.draft.money.final_money)
  // The single line has to carry the reduced price too. Otherwise its paid amount would exceed
  // what the customer gave for the goods, and a refund of the line would return too much.
  expect(lines[0]?.paid).toBe((money?.order_money ?? 0) - (money?.delivery_money ?? 0))
})

test('a presale that isn’t paid in time gives back the goods, and the deposit if the terms say so', () => {
  const test = goodsNamed('流感抗原检测试剂')
  const seed = { presale_id: String(test.goods_id), sku_id: String(mainSku(test).sku_id), num: '1' }
  const before = { balance: balanceOf('jiren'), stock: shop.stock.of(mainSku(test)) }
  for (const each of [booking, seed]) shop.payments.settle(order(presaleCheckout, each).out_trade_no)
  // Two weeks take both bookings past the end of their payment period. The timers set by book fire
  // on the way, but closePresale leaves bookings with a paid deposit alone.
  vi.advanceTimersByTime(14 * 24 * 3_600_000)
  endPresales(shop)
  expect(shop.presales.map(({ status }) => status)).toEqual(['closed', 'closed'])
  // Just the second booking's deposit comes back. The first offer has is_deposit_back set, for
  // which endPresales closes the booking without returning it.
  expect(balanceOf('jiren') - before.balance).toBe(shop.presales[1]?.deposit)
  expect(shop.stock.of(mainSku(test))).toBe(before.stock)
})

const idOf = (name: string) => String(mainSku(goodsNamed(name)).sku_id)
/**
 * The checkout expects the chosen goods as JSON text, each with its id and number.
 */
const bale = (...chosen: [string, number][]) => ({
  bale_id: '1',
  sku_list_json: JSON.stringify(chosen.map(([name, num]) => ({ sku_id: idOf(name), num }))),
})

// The table is built while the tests are being collected, before beforeEach has run, so its seeds
// may use the offers and the catalogue but not shop. Each reason needs to be just a part of the
// message.
test.each<[string, CheckoutKind, Seed, reason: string]>([
  ['more than an order may have', pintuanCheckout, place(offerOf(pintuans, '枸杞子'), 0, 6), '最多购买5'],
  ['more than the promotion has', pintuanCheckout, place(offerOf(pintuans, '弹性绷带'), 0, 3), '库存不足'],
  ['too little', groupbuyCheckout, { groupbuy_id: '3', sku_id: idOf('复方感冒灵颗粒'), num: '19' }, '20盒起'],
  ['somebody else’s bargain', bargainCheckout, { launch_id: '4' }, '砍价活动不存在'],
  [
    'a flash sale at another time',
    seckillCheckout,
    {
      seckill_id: String(goodsNamed('苯磺酸氨氯地平片').goods_id),
      sku_id: idOf('苯磺酸氨氯地平片'),
      num: '1',
    },
    '活动已结束',
  ],
  ['a broken bale', baleCheckout, bale(['医用纱布块', 2]), '任选3件'],
  ['goods that don’t belong in the bale', baleCheckout, bale(['乳清蛋白粉', 3]), '未参与'],
])('refuses %s', (_, kind, seed, reason) => {
  expect(() => order(kind, seed)).toThrow(reason)
})

test('a customer who has used up the limit of a flash sale pays the usual price', () => {
  const { goods, price, sku_id } = mainSku(goodsNamed('维生素C片'))
  const buy = (num: number) =>
    purchase(seckillCheckout, {
      seckill_id: String(goods.goods_id),
      sku_id: String(sku_id),
      num: String(num),
    })
  // An order that exceeds what remains of the limit is refused as a whole, not split between two
  // prices, and uses up none of the limit.
  expect(() => buy(51)).toThrow('最多还可购买50瓶')
  // The reduced price is rounded for each unit before multiplying. For a price of 999 cents that
  // is 699, so 50 cost 34950, whereas rounding the total would give 34965.
  expect(buy(50).money.goods_money).toBe(50 * Math.round(price * 0.7))
  expect(buy(3).money.goods_money).toBe(3 * price)
})

test('an exchange that isn’t paid gives back the points, the balance and the goods', () => {
  const buyer = memberCalled('kangning')
  const protein = mainSku(goodsNamed('乳清蛋白粉'))
  // Copies the wallet's values together with the stock, so that a snapshot stays as it was while
  // the shop changes.
  const standing = () => ({ ...shop.wallets.of(buyer), stock: shop.stock.of(protein) })
  // Two of the first offer cost 2000 points each, so these 4000 make sure that the exchange can be
  // afforded.
  shop.wallets.book(buyer, { account: 'point', amount: 4000, from_type: 'signin', type_tag: 1 })
  const before = standing()
  const { out_trade_no } = order(pointCheckout, { id: '1', num: '2', is_balance: '1' }, 'kangning')
  expect(standing()).toMatchObject({ point: before.point - 4000, stock: before.stock - 2 })
  // Two pieces cost 78 yuan, more than this customer's balance, so all of it is used and the rest
  // stays unpaid.
  expect(shop.wallets.balanceOf(buyer)).toBe(0)
  vi.advanceTimersByTime(shop.orders.autoClose * 1000)
  expect(standing()).toEqual(before)
  // A payment that arrives after the closing is turned down, so it can't revive an exchange whose
  // points were returned.
  expect(shop.payments.settle(out_trade_no)).toBe(false)
  // Offer 16 costs 200 points, so 50 pieces need 10000. Its stock of 50 would suffice, which
  // leaves the points as the reason.
  expect(() => order(pointCheckout, { id: '16', num: '50' }, 'kangning')).toThrow('积分不足')
})

test('a bargain can be bought once, and again only if its order was closed', () => {
  const wish = { launch_id: '2' }
  const { out_trade_no } = order(bargainCheckout, wish)
  // The first order isn't paid yet but already uses up the bargain. Once it closes by itself, the
  // bargain is free again.
  expect(() => order(bargainCheckout, wish)).toThrow('已购买过')
  vi.advanceTimersByTime(shop.orders.autoClose * 1000)
  expect(order(bargainCheckout, wish).out_trade_no).not.toBe(out_trade_no)
})

test('the goods of a bale cost its price to the cent', () => {
  // Six pieces at three to a bale make two bales, 59.80 yuan in all. The price is spread over
  // three different goods, and their rounded shares still have to add up to exactly 5980 cents.
  const { lines } = purchase(baleCheckout, bale(['复方感冒灵颗粒', 2], ['医用纱布块', 3], ['热敷贴', 1]))
  expect(lines.reduce((sum, { paid }) => sum + paid, 0)).toBe(2 * toCents(29.9))
})
