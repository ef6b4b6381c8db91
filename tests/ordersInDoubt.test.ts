/*
 * Takes a customer through checkout while order creation or payment is delayed, refused or cut
 * off, and checks that doubt about one order never leads to an unwanted second one. Faults come
 * from two sides: browser routes break the connection, while entries in the shop's state make the
 * shop itself answer badly or late. The page's messages show what the customer learns, and
 * newOrders shows what the shop really holds. Faults, held answers and request listeners must be
 * in place before the tap or page load that triggers the request, and the fake clock is installed
 * before the checkout opens.
 */
import { expect, onTestFinished, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { closeOrder } from '../shop/orders/life.ts'
import { useApp } from './support/app.ts'
import { checkout, useCheckoutSteps } from './support/checkout.ts'

const app = useApp()
const { buy, isAskedForTotal, lost, newOrders, total } = useCheckoutSteps(app)

test('an order whose answer got lost is found at once and paid', async () => {
  const { page } = app
  await buy('复方丹参片', 2)
  await app.loseAnswer('/api/ordercreate/create')
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  // A single order shows that the payment used the order found after the loss, not a repeated
  // submission.
  expect(newOrders()).toHaveLength(1)
})

/** The next order arrives, but its answer gets lost, and from then on the shop is too busy to list orders. */
const loseOrder = () =>
  app.page.route(
    '**/api/ordercreate/create',
    async (route) => {
      // Fetching passes the request on, so the shop really creates the order; the abort further
      // down then makes the page see a broken connection.
      await route.fetch()
      const busy = { json: { code: -1, message: '系统繁忙' } }
      // This route is set before the abort, so a lookup started by the failure already meets the
      // busy answer. It has no limit on its uses and lasts until a test removes or overrides it.
      await app.page.route('**/api/order/lists', (list) => list.fulfill(busy))
      await route.abort()
    },
    { times: 1 },
  )

test('an order from the cart can’t be changed while nobody knows whether the shop has it', async () => {
  const { page, shop } = app
  shop.state.carts.put(app.memberOf('kangning').member_id, mainSku(goodsNamed('复方丹参片')), 12)
  // The clock must be installed before the page loads, so that the page's own timers run on it and
  // can be skipped forward later.
  await page.clock.install()
  await app.openAs('kangning', '/pages/goods/cart/cart')
  await page.getByRole('button', { name: /结算/ }).tap()
  await loseOrder()
  await app.button('提交订单').tap()
  // The wait starts before the confirming tap and is awaited after it, so a quick failure can't
  // slip by unnoticed.
  const isLost = lost()
  await app.button('确认支付').tap()
  await isLost
  // For 20 seconds, the shop might still be creating the order.
  await page.clock.fastForward(21_000)
  await page.getByText('暂时无法确认订单是否已提交').waitFor()
  await app.button('知道了').tap()
  // Imitates the customer returning to the app. The list is still busy, so the order stays in
  // doubt and the delivery choice stays locked.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByText('订单可能已提交').waitFor()
  await expect.poll(() => app.button('门店自提').isDisabled()).toBe(true)
  // From here lookups reach the shop again. The route for creating orders has already used up its
  // one time, so only the list has to be freed.
  await page.unroute('**/api/order/lists')
  await app.button('查询订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(newOrders()).toHaveLength(1)
})

test('a customer who has looked for an order in doubt may order again, and hears of it once the shop can say', async () => {
  const { page, shop } = app
  await page.clock.install()
  await buy('复方丹参片', 2)
  // Cash on delivery has no confirmation step: the tap on the submit button sends the order, so
  // the wait for the loss has to start before that tap.
  await page.getByText('货到付款').tap()
  await loseOrder()
  const isLost = lost()
  await app.button('提交订单').tap()
  await isLost
  await page.clock.fastForward(21_000)
  await app.button('查看记录').tap()
  await page.waitForURL('**/pages/order/list/list')
  await page.goBack()
  await page.getByText('货到付款').tap()
  // The refusal shows that a new order was really sent: its message can only appear if submitting
  // is no longer blocked by the doubt about the first order.
  shop.state.faults.set('/api/ordercreate/create', { kind: 'refuse', message: '商品库存不足', times: 1 })
  await app.button('提交订单').tap()
  await app.told('商品库存不足')

  // Now the shop can list orders, so the next tap finds the first order and announces it instead
  // of sending another. The count therefore stays at 1 until the customer submits once more.
  await page.unroute('**/api/order/lists')
  await app.button('提交订单').tap()
  await page.getByText('上一笔订单已提交').waitFor()
  await app.button('知道了').tap()
  expect(newOrders()).toHaveLength(1)
  await app.button('提交订单').tap()
  await app.told('交易成功')
  expect(newOrders()).toHaveLength(2)
})

test('an order that never reached the shop must be confirmed again, at its current price', async () => {
  const { page, shop } = app
  const goods = mainSku(goodsNamed('复方丹参片'))
  // The number is copied out before the route below changes the goods, since it serves both to
  // raise the price and to restore it.
  const { price } = goods
  const balance = () => shop.state.wallets.balanceOf(app.memberOf('kangning'))
  const before = balance()
  await page.clock.install()
  await buy('复方丹参片', 2)
  const sum = await total()
  await app.button('提交订单').tap()
  // The balance covers the whole sum, so a wrong deduction for the lost order would show up in the
  // final comparison of balances.
  await page.getByRole('switch', { name: '余额抵扣' }).tap()
  await page.getByText('支付金额0.00元').waitFor()
  // The goods belong to the catalogue that the tests share, so the price is put back even if an
  // expectation fails.
  onTestFinished(() => void Object.assign(goods, { price }))
  await page.route(
    '**/api/ordercreate/create',
    async (route) => {
      // The price rises while the request is under way, and the request is then aborted without
      // being fetched. The shop never gets the order, and the total first shown is out of date.
      Object.assign(goods, { price: price + 500 })
      await route.abort()
    },
    { times: 1 },
  )
  const isLost = lost()
  await app.button('确认支付').tap()
  await isLost
  // For 20 seconds, the shop might still be creating the order.
  await page.clock.fastForward(21_000)
  await app.told('订单未提交成功')
  await expect.poll(total).not.toBe(sum)
  // Submitting has to ask for the new total again. Until the customer confirms it, there is no
  // order and the balance is untouched.
  await app.button('提交订单').tap()
  await isAskedForTotal()
  expect(newOrders()).toEqual([])
  expect(balance()).toBe(before)
})

test.each([
  ['在线支付', '', '立即支付', 'unpaid'],
  ['在线支付', '余额抵扣', '支付成功', 'paid'],
  ['货到付款', '', '全部', 'unpaid'],
])(
  'if the page is reloaded while the shop makes the order (%s%s), the customer then sees %s',
  async (settlement, balance, shown, status) => {
    const { page, shop } = app
    await buy('复方丹参片', 2)
    await page.getByText(settlement).tap()
    // The delay leaves time to reload before the shop answers. With one use allowed, the fault
    // disappears once the request has met it, which is what the poll for an empty set of faults
    // relies on.
    shop.state.faults.set('/api/ordercreate/create', { kind: 'late', delay: 1500, times: 1 })
    await app.button('提交订单').tap()
    if (balance) {
      await page.getByRole('switch', { name: balance }).tap()
      await page.getByText('支付金额0.00元').waitFor()
    }
    if (settlement === '在线支付') await app.button('确认支付').tap()
    // The shop has been asked.
    await expect.poll(() => shop.state.faults.size).toBe(0)
    await page.reload()
    await page.getByText(shown, { exact: true }).first().waitFor()
    expect(newOrders()).toMatchObject([{ status }])
  },
)

test('a customer who leaves an order in doubt hears of it before ordering again, even when submitting at once', async () => {
  const { page } = app
  await buy('复方丹参片', 2)
  await page.getByText('货到付款').tap()
  await loseOrder()
  const isLost = lost()
  await app.button('提交订单').tap()
  await isLost
  await page.goto('about:blank')
  // Playwright tries the newest matching route first, so this one overrides the busy answer that
  // loseOrder left behind and lets lookups through to the shop.
  await page.route('**/api/order/lists', (list) => list.continue())
  // Two lookups of the same address are held apart: one made when the checkout opens, the other
  // made by submitting.
  const forSubmit = await app.holdAnswer('/api/order/lists')
  const forOpening = await app.holdAnswer('/api/order/lists')
  await page.goto(`${checkout}?again=1`)
  await page.getByText('货到付款').tap()
  await app.button('提交订单').tap()
  // Both lookups are pending at this point. Releasing the one from the opening first makes the
  // announcement appear while the submission is still waiting for its own answer.
  await forSubmit.asked
  forOpening.release()
  await page.getByText('上一笔订单已提交').waitFor()
  // The submission gets its answer while the announcement is open. It must not go on to order by
  // itself, so the shop still has one order afterwards.
  forSubmit.release()
  await app.button('知道了').tap()
  expect(newOrders()).toHaveLength(1)
  await app.button('提交订单').tap()
  await app.told('交易成功')
  expect(newOrders()).toHaveLength(2)
})

test('a customer whose order failed while the app was closed is told once, before the next order', async () => {
  const { page } = app
  await page.clock.install()
  await buy('复方丹参片', 2)
  await page.getByText('货到付款').tap()
  const sent = page.waitForRequest('**/api/ordercreate/create')
  // The handler neither continues nor aborts the request, so it hangs and the shop never hears of
  // the order.
  await page.route('**/api/ordercreate/create', () => undefined, { times: 1 })
  await app.button('提交订单').tap()
  await sent
  await page.goto('about:blank')
  // 100 seconds pass while the app is closed, well beyond the 20 seconds in which the shop might
  // still be creating the order, so it can now be called failed.
  await page.clock.fastForward(100_000)
  const forOpening = await app.holdAnswer('/api/order/lists')
  await page.goto(`${checkout}?again=1`)
  await forOpening.asked
  await page.getByText('货到付款').tap()
  await app.button('提交订单').tap()
  await page.getByText('上一笔订单未提交成功').waitFor()
  // Listening starts before the release, or the answer could arrive unseen. It reaches the page
  // while the message is already open and must not cause a second one; the tap on a tab at the end
  // would be blocked by it.
  const answer = page.waitForResponse('**/api/order/lists')
  forOpening.release()
  await answer
  await app.button('继续提交').tap()
  await app.told('交易成功')
  expect(newOrders()).toHaveLength(1)
  // Nothing covers the result.
  await page.getByRole('tab', { name: '待付款' }).tap()
})

test('an order whose login ended before the payment can be paid after the next login', async () => {
  const { page } = app
  await buy('复方丹参片', 2)
  const ended = { json: { code: -10009, message: '登录失效' } }
  // Only the first request for the payment details reports the ended login. By then the order
  // exists, so the new login has to lead back to its payment.
  await page.route('**/api/pay/info', (route) => route.fulfill(ended), { times: 1 })
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('确定').tap()
  await app.logIn('kangning')
  await app.button('立即支付').waitFor()
  expect(newOrders()).toHaveLength(1)
})

test.each([
  ['got lost', '/api/pay/pay', 'rubbish', '网络异常'],
  ['the shop couldn’t find at first', '/api/pay/info', 'refuse', '系统繁忙'],
] as const)('an order whose payment %s can still be paid', async (_, path, kind, told) => {
  const { page, shop } = app
  shop.state.faults.set(path, { kind, times: 1 })
  await buy('复方丹参片', 2)
  await app.button('提交订单').tap()
  const confirm = app.button('确认支付')
  // The double click checks that a hasty second tap on the confirmation doesn't create another
  // order.
  await confirm.dblclick()
  await app.told(told)
  await page.getByText('订单已提交，请完成支付').waitFor()
  await expect.poll(() => app.button('门店自提').isDisabled()).toBe(true)
  // The order already exists, so submitting again takes the customer to its payment; the count at
  // the end stays at 1.
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(newOrders()).toHaveLength(1)
})

test('an order whose payment hasn’t begun can still be paid, or leads to the other orders if it was closed', async () => {
  const { page, shop } = app
  await buy('复方丹参片', 2)
  // The request is aborted before it reaches the shop, so the order exists but its payment hasn't
  // begun.
  await page.route('**/api/pay/pay', (route) => route.abort(), { times: 1 })
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.told('网络异常')
  await expect.poll(() => app.button('提交订单').isEnabled()).toBe(true)
  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  // The listener is set before the page is told of the return. Awaiting the answer makes sure that
  // this check is over before the customer submits again.
  const answer = page.waitForResponse('**/api/pay/info')
  await comeBack()
  await answer
  await app.button('提交订单').tap()
  await app.button('确认支付').waitFor()
  await page.goBack()
  await app.button('确认支付').waitFor({ state: 'detached' })

  const [order] = newOrders()
  // Closes the order directly in the shop's state, so the page can learn of it only by asking
  // again, which the next return to the app makes it do.
  if (order) closeOrder(shop.state, order)
  await comeBack()
  await page.getByRole('alert').getByText('支付单不存在或已关闭').waitFor()
  await app.button('查看订单').tap()
  await page.waitForURL('**/pages/order/list/list')
  await page.getByText('已关闭').first().waitFor()
})

test('a reload during the payment doesn’t order again', async () => {
  const { page, shop } = app
  // Without a limit on its uses, this keeps every payment attempt from reaching the shop, so the
  // order stays unpaid through the reloads.
  await page.route('**/api/pay/pay', (route) => route.abort())
  // The reload doesn't need the member's record either.
  shop.state.faults.set('/api/member/info', { kind: 'refuse', message: '账号资料有误' })
  await buy('复方丹参片', 2)
  await page.reload()
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.told('网络异常')
  await page.reload()
  await app.button('立即支付').waitFor()
  // After a weekend.
  await page.clock.setFixedTime(Date.now() + 3 * 24 * 3_600_000)
  // The page's clock is now 3 × 24 × 3,600,000 = 259,200,000 ms ahead, and the unpaid order must
  // still be offered for payment.
  await app.endBrowser()
  await app.button('立即支付').waitFor()
  expect(newOrders()).toHaveLength(1)
})

test('a customer who submits in two tabs at once orders once, and isn’t told that the order has failed', async () => {
  const { page, context, shop } = app
  await buy('复方丹参片', 2)
  await page.getByText('货到付款').tap()
  const other = await context.newPage()
  await other.goto(checkout)
  await other.getByText('货到付款').tap()
  // Holds the first tab's submission at the calculation, before it sends its order, so that the
  // other tab can overtake it.
  const { asked, release } = await app.holdAnswer('/api/ordercreate/calculate')
  await app.button('提交订单').tap()
  await asked

  shop.state.faults.set('/api/ordercreate/create', { kind: 'late', delay: 1500, times: 1 })
  const sent = other.waitForRequest('**/api/ordercreate/create')
  await other.getByRole('button', { name: '提交订单' }).tap()
  await sent
  // From now on, the first tab must not send its own order.
  let questions = 0
  // Counts the first tab's requests to create an order: a matching address adds 1, others add 0.
  page.on('request', (request) => (questions += Number(request.url().endsWith('/create'))))
  release()
  await app.told('上一次提交还在确认中')
  await other.waitForURL('**/pages/order/list/list')
  expect(questions).toBe(0)
  expect(newOrders()).toHaveLength(1)
})

/** Opens a checkout in another tab, which announces the order from this one. */
async function hearOfItElsewhere(note: string, list = '/pages/order/list/list') {
  // Pages of one browser context share their storage, so the new tab can know of an order
  // submitted in the first.
  const other = await app.context.newPage()
  await other.goto(checkout)
  await app.reads(
    `上一笔订单已提交，本次尚未提交 ${note}如仍需要本次订单，请提交。`,
    other.getByRole('dialog'),
  )
  await other.getByRole('button', { name: '查看订单' }).tap()
  await other.waitForURL(`**${list}`)
  await other.close()
}

test('an order that another tab has already announced isn’t called failed if its answer gets lost', async () => {
  const { page } = app
  // A salesman finds it among the orders of the customers.
  const list = '/tosubcontract/customerorder/list/list'
  await buy('复方丹参片', 2, 'linxiao')
  await page.getByText('货到付款').tap()
  const made = page.waitForRequest('**/api/ordercreate/create')
  const answer = await app.holdAnswer('/api/ordercreate/create')
  await app.button('代客提交').tap()
  await made
  // The shop must have the order before the other tab opens, or that tab would find nothing to
  // announce. The first tab's answer is still held.
  await expect.poll(() => newOrders().length).toBe(1)
  await hearOfItElsewhere('', list)
  answer.lose()
  await page.waitForURL(`**${list}`)
  expect(newOrders()).toHaveLength(1)
})

test('after another tab has announced an order, a reload of its checkout leads to the payment', async () => {
  const { page } = app
  await buy('复方丹参片', 2)
  await page.route('**/api/pay/pay', (route) => route.abort())
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.told('网络异常')
  await hearOfItElsewhere('上一笔订单如未付款，请到订单中支付。')
  await page.reload()
  await page.waitForURL('**/otherpages/pay/index/index?code=*')
  expect(newOrders()).toHaveLength(1)

  await app.endBrowser()
  await app.button('立即支付').waitFor()
  const link = page.url()
  // A colleague has paid the order under a new trade number.
  for (const order of newOrders()) order.status = 'paid'
  await app.button('立即支付').tap()
  await app.told('订单有变化，请查看订单')
  await page.waitForURL('**/pages/order/list/list')
  // The link doesn't let a different member pay the order.
  await app.openAs('jiren', link)
  await page.getByText('支付金额').waitFor()
  // Counting doesn't wait for anything, so the amount has to be visible first; otherwise a page
  // still loading would pass as well.
  expect(await app.button('立即支付').count()).toBe(0)
})

test('after a refused order the customer can order again, even while the shop can’t list any orders', async () => {
  const { page, shop } = app
  shop.state.faults.set('/api/order/lists', { kind: 'refuse', message: '系统繁忙' })
  // A refusal is a definite answer: no order was made. The next submission must therefore not
  // depend on the list, which keeps failing for the whole test.
  shop.state.faults.set('/api/ordercreate/create', { kind: 'refuse', message: '商品库存不足', times: 1 })
  await buy('复方丹参片', 2)
  await page.getByText('货到付款').tap()
  await app.button('提交订单').tap()
  await app.told('商品库存不足')
  await app.button('提交订单').tap()
  await app.told('交易成功')
  expect(newOrders()).toHaveLength(1)
})
