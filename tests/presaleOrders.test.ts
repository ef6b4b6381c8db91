/*
 * Plays a customer's or salesman's way through a presale order in a browser: booking, deposit,
 * rest, refund, closing and deletion. The tests tap through the pages and then compare what is
 * shown with the state of the shop, which they also change directly to set up a situation. An
 * order taken from that state is a live object, so a test that picked it up before a payment can
 * read its new status afterwards. Answers that are held back, lost or refused along the way check
 * that the pages find out the truth by themselves.
 */
import { expect, test } from 'vitest'
import { presales } from '../shop/catalogue/offers/presales.ts'
import { closePresale } from '../shop/promotions/presale/orders.ts'
import { shanghaiTime, timeText, useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'

const app = useApp()

const orders = '/promotionpages/presale/order_list/order_list'
/**
 * The text may stand anywhere in the card, and the first match wins. The tests mostly pass an
 * order number, so waiting for such a card to be detached means that no card in the list shows
 * that number any more.
 */
const card = (text: string) => app.page.getByRole('article').filter({ hasText: text }).first()
const buttonIn = (text: string, name: string) => card(text).getByRole('button', { name })
/**
 * Searches afresh at each call and returns the first order that has the status at that moment.
 * Once an order is paid or closed, the same call finds another one or none, so tests keep the
 * result in a variable beforehand.
 */
const presaleOf = (status: string) => app.shop.state.presales.find((presale) => presale.status === status)
const numberOf = (status: string) => presaleOf(status)?.order_no ?? ''

test('a paid deposit can’t be paid again, nor its order closed, before the shop has heard of the payment', async () => {
  const { page, shop } = app
  // The test answers this request itself, so it never reaches the shop. The order stays unpaid
  // there until the payment is settled by hand below, while the customer has already seen the
  // payment succeed.
  await app.context.route('**/_shop/pay?*', (route) => route.fulfill({ status: 204 }))
  const presale = presaleOf('unpaid')
  const order_no = numberOf('unpaid')
  await app.openAs('jiren', `${orders}?status=0`)
  await buttonIn(order_no, '支付定金').tap()
  await page.getByText('支付金额15.00元').waitFor()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByRole('heading', { name: '支付确认中' }).waitFor()

  await page.goBack()
  await card(order_no).getByText('支付确认中').waitFor()
  // The text about the pending confirmation doesn't prove that the buttons are gone, so both are
  // counted together until neither is left.
  await expect.poll(() => buttonIn(order_no, '支付定金').or(buttonIn(order_no, '关闭订单')).count()).toBe(0)
  // Nothing is tapped or reloaded after this, so the page has to notice by itself that the order
  // no longer belongs among the unpaid ones.
  shop.state.payments.settle(presale?.out_trade_no)
  await card(order_no).waitFor({ state: 'detached' })
  await page.getByRole('tab', { name: '待付尾款' }).tap()
  await card(order_no).waitFor()
})

test('a customer who is too late to pay a deposit is told, and sees that the order is closed', async () => {
  const presale = presaleOf('unpaid') ?? expect.fail('no order')
  await app.openAs('jiren', orders)
  await buttonIn(presale.order_no, '支付定金').tap()
  await app.button('确认支付').waitFor()
  // Closes the order while the payment is already open on the phone. The page still offers to pay,
  // and learns the truth from its next request.
  closePresale(app.shop.state, presale)
  await app.button('确认支付').tap()
  await app.told('订单已关闭')
  await card(presale.order_no).getByText('已关闭').waitFor()
})

/** Books some goods, always the same, but cancels the payment. */
async function book(username = 'jiren') {
  const { page, shop } = app
  // The search has the same result at each call, which is what makes several bookings share their
  // goods and differ in little but the order number.
  const offer = presales.find(({ presale_num }) => presale_num >= 20)
  const seed = JSON.stringify({ presale_id: offer?.id, sku_id: offer?.lines[0]?.sku.sku_id, num: 3 })
  // An init script runs before the page's own scripts, so the payment page finds the goods in the
  // storage as soon as it starts. It runs again at later navigations of this page too.
  await page.addInitScript((text) => localStorage.setItem('presaleOrderCreateData', text), seed)
  await app.openAs(username, '/promotionpages/presale/payment/payment')
  // The label depends on whether a salesman or the customer orders. Accepting both lets the two
  // tests below share this helper.
  await page.getByRole('button', { name: /^(代客提交|提交订单)$/ }).tap()
  await app.button('确认支付').tap()
  await app.button('取消').tap()
  await page.waitForURL('**/otherpages/pay/result/result**')
  // The new order is the last one in the list, which holds only after the result page has been
  // reached and as long as bookings run one after the other.
  return shop.state.presales.at(-1) ?? expect.fail('no order')
}

/**
 * Needs an order that is still in the list of unpaid ones. It ends with either result, because a
 * caller may have kept the news of the payment from the shop.
 */
async function payDeposit(order_no: string) {
  await app.page.goto(`${orders}?status=0`)
  await buttonIn(order_no, '支付定金').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await app.page.getByText(/支付(成功|确认中)/).waitFor()
}

test('a customer with several orders for the same goods pays the deposit of the chosen one', async () => {
  const { shop } = app
  // The phone repeats the trade number of the only order, in case the cancelled payment was made after all.
  const only = await book()
  // With this request refused, the payment can go through only with the trade number that the
  // phone already has.
  shop.state.faults.set('/presale/api/order/paydeposit', { kind: 'refuse', message: '系统繁忙' })
  // The shop only hears of this payment after the customer has booked the same goods again.
  await app.context.route('**/_shop/pay?*', (route) => route.fulfill({ status: 204 }), { times: 1 })
  await payDeposit(only.order_no)
  shop.state.faults.clear()

  // The two calls run in turn, not at once, so the first order really is the older one.
  const [first, second] = [await book(), await book()]
  shop.state.payments.settle(only.out_trade_no)
  await payDeposit(first.order_no)
  // The first payment was settled by hand and the second one went to the chosen order. Had the
  // phone mixed up the two later orders, their statuses would be swapped.
  expect([only.status, first.status, second.status]).toEqual(['booked', 'booked', 'unpaid'])
  // The list below the result only has unpaid orders.
  await app.button('查看订单').tap()
  await app.reads('春季新采菊花 250g ￥42.00 ×3 共3件商品 待付尾款：￥82.00', card(first.order_no))
})

test('a salesman whose customers have booked the same goods pays the deposit of the right one', async () => {
  const { shop } = app
  const bind = (username: string) =>
    shop.state.staff.bindings.set(app.memberOf('linxiao').member_id, app.memberOf(username).member_id)
  const bookFor = (username: string) => {
    bind(username)
    return book('linxiao')
  }
  const [first, second] = [await bookFor('jiren'), await bookFor('kangning')]
  // The last booking left the salesman bound to the second customer, so he has to return to the
  // first one before paying that order.
  bind('jiren')
  await payDeposit(first.order_no)
  expect([first.status, second.status]).toEqual(['booked', 'unpaid'])
})

const detail = '/promotionpages/presale/order_detail/order_detail'
/** An order whose rest can be paid now. */
const openPresale = () =>
  app.shop.state.presales.find(({ status, offer }) => status === 'booked' && offer.is_deposit_back)

/** Sets the customer's balance. */
function setBalance(cents: number) {
  const { wallets } = app.shop.state
  const buyer = app.memberOf('jiren')
  // Books the difference instead of overwriting the balance. Going from 500 to 2000 cents books
  // 1500, and going down books a negative amount.
  const amount = cents - wallets.balanceOf(buyer)
  wallets.book(buyer, { account: 'balance', amount, from_type: 'order', type_tag: 0 })
}

test('the balance pays as much of a presale order’s rest as it can, and a provider takes what is missing', async () => {
  const { page } = app
  setBalance(2000)
  const presale = openPresale()
  // The two times lie on either side of midnight in Shanghai, so a page that used another time
  // zone would show a wrong date below. The worth of 15.50 against a deposit of 10.00 gives the
  // gain of 5.50.
  Object.assign(presale ?? {}, {
    create_time: shanghaiTime('2026-03-05T23:30'),
    pay_deposit_time: shanghaiTime('2026-03-06T00:05'),
    worth: 1550,
  })
  // The balance has paid a part of the deposit.
  const discounts = { promotion_money: 1010, coupon_money: 505, point_money: 101, balance_money: 305 }
  // Amounts are in cents. The rest is set directly and not worked out from the discounts, so the
  // total read at the end is 10.00 + 70.50 = 80.50.
  Object.assign(presale?.draft.money ?? {}, discounts, { delivery_money: 1250, final_money: 7050 })
  await app.openAs('jiren', `${detail}?order_id=${presale?.id}`)
  await app.button('支付尾款').tap()
  await page.getByText('可用¥20.00').waitFor()
  const consent = page.getByRole('switch', { name: '余额抵扣' })
  // A customer who thinks again about paying also decides about the balance anew.
  await consent.tap()
  await page.goBack()
  await consent.waitFor({ state: 'hidden' })
  await app.button('支付尾款').tap()
  await page.getByText('可用¥20.00').waitFor()
  expect(await consent.isChecked()).toBe(false)
  const due = (presale?.draft.money.final_money ?? 0) / 100
  // The switch goes on, off and on again: 70.50 − 20.00 = 50.50, then 70.50, then 50.50. It has to
  // end switched on for the steps below.
  for (const money of [due - 20, due, due - 20]) {
    await consent.tap()
    await page.getByText(`支付金额${money.toFixed(2)}元`).waitFor()
  }
  await app.button('确认支付').tap()
  await app.button('取消').tap()
  await app.button('查看订单').tap()
  const order = card(presale?.order_no ?? '')
  // Although the payment was cancelled, the balance's 20.00 still counts towards the order, so
  // 50.50 is left and the switch isn't needed again.
  await order.getByText(`待付尾款：￥${(due - 20).toFixed(2)}`).waitFor()
  await order.getByRole('button', { name: '支付尾款' }).tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(presale).toMatchObject({ status: 'completed', final: { balance: 2000 } })
  await app.button('查看订单').tap()
  await order.getByText('已完成').waitFor()
  await order.getByRole('button', { name: '查看详情' }).tap()
  await app.reads(
    '订单详情 已完成 智能分药盒 七格 ￥68.00 ×1 ' +
      `订单编号： ${presale?.order_no} 复制 创建时间： 2026-03-05 23:30:00 ` +
      '定金支付方式： 在线支付 定金支付时间： 2026-03-06 00:05:00 尾款支付方式： 在线支付 尾款支付时间：',
  )
  // The balance used is its part of the deposit plus its part of the rest: 3.05 + 20.00 = 23.05.
  await app.reads(
    '阶段一：付定金（已付） ￥10.00 阶段二：付尾款（已付） ￥70.50 商品金额 ￥68.00 定金膨胀 -￥5.50 运费 ￥12.50 ' +
      '优惠 -￥10.10 优惠券 -￥5.05 积分抵扣 -￥1.01 合计： ￥80.50 使用余额 ￥23.05',
  )
  await isClear(page)
})

test.each([orders, detail])('on %s the rest can be paid as soon as its time has come', async (screen) => {
  const { page } = app
  const presale = openPresale() ?? expect.fail('no presale')
  // The time is in whole seconds, and rounding down puts the start between three and four seconds
  // ahead. The page thus opens too early and must enable the button without being reloaded.
  presale.schedule.pay_start_time = Math.floor(Date.now() / 1000) + 4
  await app.openAs('jiren', `${screen}?order_id=${presale.id}&status=1`)
  const pay = screen === orders ? buttonIn(presale.order_no, '支付尾款') : app.button('支付尾款')
  await expect.poll(() => pay.isEnabled()).toBe(true)
  await app.reads(`尾款支付结束时间：${timeText(presale.schedule.pay_end_time)}`)
  // The balance only pays for customers who want it to.
  await pay.tap()
  await page.getByText('支付金额68.00元').waitFor()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(presale).toMatchObject({ status: 'completed', final: { balance: 0 } })
})

test('a balance that loads late can pay the whole rest, and the customer hears of it even if the answer is lost', async () => {
  const { page, shop } = app
  const presale = openPresale()
  const due = presale?.draft.money.final_money ?? 0
  // The 500 cents on top are what must be left at the end, which shows that exactly the rest was
  // taken, and once.
  setBalance(due + 500)
  // Has to be set up before the page opens, as the balance may be requested right away. The
  // payment can then be opened before the balance is known.
  const account = await app.holdAnswer('/api/memberaccount/info')
  await app.openAs('jiren', `${detail}?order_id=${presale?.id}`)
  await app.button('支付尾款').tap()
  await app.button('确认支付').waitFor()
  account.release()
  await page.getByRole('switch', { name: '余额抵扣' }).tap()
  await page.getByText('支付金额0.00元').waitFor()
  await app.loseAnswer('/presale/api/order/payFinal')
  await app.button('确认支付').tap()
  await page.getByText('支付成功').waitFor()
  expect(presale).toMatchObject({ status: 'completed', final: { balance: due } })
  expect(shop.state.wallets.balanceOf(app.memberOf('jiren'))).toBe(500)
})

test('a customer asks for a deposit back, closes an unpaid order and deletes it', async () => {
  const { page, shop } = app
  // Picks the opposite kind of offer to the one in openPresale, since the deposit can be asked
  // back here.
  const refundable = shop.state.presales.find(
    ({ status, offer }) => status === 'booked' && !offer.is_deposit_back,
  )
  const order_no = refundable?.order_no ?? ''
  // The customer asks again, after a refusal.
  Object.assign(refundable ?? {}, { refund_status: -1 })
  Object.assign(refundable?.schedule ?? {}, { pay_start_time: shanghaiTime('2098-03-05T08:00') })
  await app.openAs('jiren', orders)
  await app.reads(
    '共1件商品 待付尾款：￥34.00 尾款开始支付时间：2098-03-05 08:00:00 退定金 支付尾款',
    card(order_no),
  )
  await app.reads('共1件商品 待付定金：￥15.00 关闭订单 支付定金', card(numberOf('unpaid')))
  await app.reads('￥68.00 ×1 共1件商品 合计：￥78.00 查看详情', card(numberOf('completed')))
  await isClear(page)
  await app.seesPictures()
  // The poll waits until the cards of the previous tab have made way for the one order with this
  // status; reading sooner could meet the old list.
  for (const [name, status] of [
    ['待付款', 'unpaid'],
    ['已完成', 'completed'],
    ['已关闭', 'closed'],
  ] as const) {
    await page.getByRole('tab', { name }).tap()
    await expect.poll(() => page.getByRole('article').allInnerTexts()).toHaveLength(1)
    await app.reads(`订单号：${numberOf(status)} ${name}`)
  }
  await page.getByRole('tab', { name: '全部' }).tap()
  await app.loseAnswer('/presale/api/order/refundDeposit')
  await buttonIn(order_no, '退定金').tap()
  await page.getByText('您确定要退定金吗？').waitFor()
  await app.button('确定').tap()
  await card(order_no).getByText('退款中').waitFor()
  await expect.poll(() => buttonIn(order_no, '支付尾款').isDisabled()).toBe(true)

  const unpaid = numberOf('unpaid')
  // The second round can find the button again only if declining in the first round left the order
  // open.
  for (const answer of ['取消', '确定']) {
    await buttonIn(unpaid, '关闭订单').tap()
    await page.getByText('您确定要关闭该订单吗？').waitFor()
    await app.button(answer).tap()
  }
  await card(unpaid).getByText('已关闭').waitFor()
  await card(unpaid).getByRole('button').first().tap()
  await page.waitForURL(`**${detail}?*`)
  const remove = async () => {
    await app.button('删除订单').tap()
    await page.getByText('您确定要删除该订单吗？').waitFor()
    await app.button('确定').tap()
  }
  await page.route('**/presale/api/order/delete', (route) => route.abort(), { times: 1 })
  await app.button('删除订单').waitFor()
  // The delete request is dropped and this refusal keeps the page from checking the order, so it
  // can't tell what happened. Waiting for the button first keeps the page's initial loading from
  // using up the one refusal.
  shop.state.faults.set('/presale/api/order/detail', { kind: 'refuse', message: '系统繁忙', times: 1 })
  await remove()
  await app.told('暂时无法确认是否已成功')
  await app.loseAnswer('/presale/api/order/delete')
  await remove()
  await page.waitForURL(`**${orders}`)
  // Another order has to show first. In a list that is still loading, the deleted one would be
  // missing anyway.
  await card(order_no).waitFor()
  await card(unpaid).waitFor({ state: 'detached' })
  // The details of the deleted order aren't below.
  await app.button('返回').tap()
  await page.waitForURL('**/pages/index/index/index')

  // With these, there are two pages. One order is deleted.
  const rows = page.getByRole('article')
  for (let id = 901; refundable && id <= 910; id++) shop.state.presales.push({ ...refundable, id })
  await page.goto(orders)
  await rows.nth(9).scrollIntoViewIfNeeded()
  // The deleted order stays in the shop's array but not in the customer's list, hence one row
  // fewer.
  await expect.poll(() => rows.count()).toBe(shop.state.presales.length - 1)
})
