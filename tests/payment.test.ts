/*
 * Follows payments from the button on an order or a recharge to the result, including cancelled,
 * failed, lost, late and closed ones. The helpers bring a customer to the choice of how to pay
 * (`openPayment`) or one step further (`payOrder`), and both return the trade number, by which a
 * test can alter, settle or close the payment in the shop. What the provider reports and what the
 * shop knows are controlled separately, and most cases are about the two disagreeing. Routes,
 * faults and init scripts have to be set before the step they affect.
 */
import { expect, test } from 'vitest'
import { isInvoiced } from '../shop/orders/invoices.ts'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'
import { misfits } from './support/misfits.ts'

const app = useApp()

/**
 * Looks the order up anew on each call. A payment that fails leaves the order unpaid, so a test
 * can call this again afterwards and get the same id.
 */
const unpaidOrder = () =>
  app.shop.state.orders.of(app.memberOf('kangning').member_id).find(({ status }) => status === 'unpaid')

/** Opens the screen for an order that is still to be paid, and its payment. */
async function openPayment() {
  const { payments } = app.shop.state
  const order_id = unpaidOrder()?.order_id
  const order = { pay_money: '88.00', pay_body: '药品订单', order_type: 3, order_id }
  const code = payments.open(order, () => undefined)
  // As if the customer came from the checkout.
  const kept = JSON.stringify([{ out_trade_no: code, time: Date.now() }])
  await app.page.addInitScript((text) => {
    // An init script runs on every load, reloads included. Without this check, a reload would
    // overwrite what the app has stored since, and the tests that reload would start from a false
    // state.
    if (localStorage.getItem('payments')) return
    localStorage.setItem('payments', text)
    // The last payment was for something else.
    localStorage.setItem('paySource', '"recharge"')
  }, kept)
  await app.openAs('kangning', `/otherpages/pay/index/index?code=${code}`)
  await app.button('立即支付').tap()
  return code
}

/**
 * Tests usually go on from here by tapping the provider's answer: 成功, 失败, 取消 or 未知.
 */
async function payOrder() {
  const code = await openPayment()
  await app.button('确认支付').tap()
  return code
}

test('a customer recharges any amount and finds it in the records', async () => {
  const { page, shop } = app
  const wallet = shop.state.wallets.of(app.memberOf('kangning'))
  // The balance is converted to a number first, or the `+ 50` below would append digits to a
  // string.
  const before = Number(wallet.balance_money)
  await app.openAs('kangning', '/otherpages/recharge/list/list')
  await app.button('其他金额').tap()
  await app.button('充值').tap()
  await app.told('请输入充值金额')
  // The leading zero is dropped: 0, 5, 0 gives 50.
  for (const digit of ['0', '5', '0']) await app.button(digit).tap()
  await page.getByText('售价50元').waitFor()
  await app.button('充值').tap()
  await page.getByText('支付金额50.00元').waitFor()
  // Taps both ways in turn. The later one has to win, so alipay is expected in the request.
  for (const name of ['微信支付', '支付宝支付']) await page.getByRole('radio', { name }).tap()
  const begun = page.waitForRequest('**/api/pay/pay')
  await app.button('确认支付').tap()
  expect((await begun).postData()).toContain('pay_type=alipay')
  // The provider can't say whether it was paid, so the customer tries again.
  await app.button('未知').tap()
  await app.button('重新支付').tap()
  await page.getByRole('radio', { name: '支付宝支付' }).tap()
  await app.button('确认支付').tap()
  await app.button('成功').waitFor()
  // The result is known without the shop.
  shop.state.faults.set('/api/pay/info', { kind: 'refuse', message: '系统繁忙' })
  await app.button('成功').tap()

  await page.getByText('支付成功').waitFor()
  // There were two attempts, but the wallet has grown by 50 and not by 100.
  expect(Number(wallet.balance_money)).toBe(before + 50)
  // The fault has no `times`, so it would go on refusing until it is cleared here.
  shop.state.faults.clear()
  await app.button('充值记录').tap()
  await page.getByText('充值成功').first().waitFor()
  await page.getByText('￥50.00').waitFor()
  // Neither result is left below.
  await page.goBack()
  await page.waitForURL('**/otherpages/recharge/list/list')
})

test.each([
  ['取消', '您已取消支付'],
  ['失败', '支付失败,失败原因: 银行卡余额不足'],
])('a payment that ends with %s leads to its order', async (end, words) => {
  const { page, shop } = app
  const code = await payOrder()
  await app.button(end).waitFor()
  // The shop marks a payment that has begun.
  Object.assign(shop.state.payments.infoOf(code), { pay_status: 1 })
  await app.button(end).tap()
  // A customer who cancels gets a passing message, while a failure with its reason has to be
  // confirmed. Both then lead to the same result.
  if (end === '取消') await app.told(words)
  else {
    await page.getByText(words).waitFor()
    await app.button('确定').tap()
  }
  // The shop's mark alone would leave the result open, as in the next test. Here the provider's
  // answer is known, so the payment is called failed.
  await app.reads('支付结果 支付失败 查看订单 回到首页')
  await page.locator('img[src*="pay_fail"]').waitFor()
  await app.button('查看订单').tap()
  await page.waitForURL(`**/detail_local_delivery?order_id=${unpaidOrder()?.order_id}`)
  await page.goBack()
  await page.waitForURL('**/otherpages/pay/index/index?*')
})

test('a payment that was interrupted by a reload can be made again', async () => {
  const { page, shop } = app
  const code = await openPayment()
  // The shop marks a payment that has begun.
  Object.assign(shop.state.payments.infoOf(code), { pay_status: 1 })
  await app.button('确认支付').tap()
  await app.button('成功').waitFor()
  // The provider's answer is lost with the reload. All that is left is a payment marked as begun,
  // so the app offers both to pay again and to ask again.
  await page.reload()
  await app.button('重新支付').waitFor()
  await app.reads(
    '支付结果待确认 商家尚未收到付款。如已付款，请稍候，结果将自动显示；如未付款，可重新支付 重新支付 刷新结果 查看订单',
  )
  await isClear(page)
  await page.goBack()
  await app.button('立即支付').waitFor()
  await isClear(page)
})

// A busy channel is a clear failure. A trade number that is already in use leaves open whether
// money has moved, so the result must stay undecided.
test.each([
  ['支付通道繁忙', '支付失败'],
  // Somebody may already have paid with this trade number.
  ['商户订单号重复', '支付结果待确认'],
])(
  'a payment that the shop marks as begun, but refuses with %s, isn’t called paid',
  async (message, name) => {
    const { page, shop } = app
    const code = await openPayment()
    Object.assign(shop.state.payments.infoOf(code), { pay_status: 1 })
    shop.state.faults.set('/api/pay/pay', { kind: 'refuse', message })
    await app.button('确认支付').tap()
    await app.told(message)
    await page.getByRole('heading', { name }).waitFor()
  },
)

test('a payment that was closed elsewhere isn’t offered again, and leads to the orders', async () => {
  const { page, shop } = app
  const isClosed = () => page.getByRole('alert').getByText('支付单不存在或已关闭').waitFor()
  const code = await payOrder()
  await app.button('成功').waitFor()
  // Closed while the provider is still open, so that its 成功 arrives for a payment that the shop no
  // longer accepts.
  shop.state.payments.close(code)
  await app.button('成功').tap()
  await app.button('确定').tap()
  await page.waitForURL('**/pay/result/result?*')
  await isClosed()
  // Leads to the list of orders, whereas a failed payment leads to its own order.
  await app.button('查看订单').tap()
  await page.waitForURL('**/pages/order/list/list')

  await page.goBack()
  // The message has to be seen first. On a screen that is still loading, the missing button would
  // prove nothing.
  await isClosed()
  await expect.poll(() => app.button('立即支付').count()).toBe(0)
})

test('a link to a payment that the shop doesn’t know leads to the home screen', async () => {
  const { page } = app
  // Code 0 stands for success, so this isn't a refusal: the answer merely holds no payment, and
  // the app has to notice that from the data.
  await page.route('**/api/pay/info', (route) => route.fulfill({ json: { code: 0, data: null } }))
  await app.openAs('kangning', '/otherpages/pay/index/index?code=1')
  await app.told('未获取到支付信息！')
  await page.waitForURL('**/pages/index/index/index')
})

test('a customer reads that the shop takes no payments yet', async () => {
  const { page } = app
  await page.route('**/api/pay/type*', (route) =>
    route.fulfill({ json: { code: 0, data: { pay_type: '' } } }),
  )
  // Confirming without a way to pay must stop within the app, so this list is expected to stay
  // empty.
  const begun = app.sentTo('/api/pay/pay')
  await openPayment()
  await page.getByText('平台尚未配置支付方式！').waitFor()
  await app.button('确认支付').tap()
  await app.told('请选择支付方式！')
  expect(begun).toEqual([])
})

test('a browser without a payment service says so', async () => {
  await app.context.addInitScript(() => delete window.paymentService)
  await payOrder()
  await app.page.getByText('请在手机客户端中支付').waitFor()
})

test('after a lost request, the customer can still pay the same order, but only once', async () => {
  const { page } = app
  // Only the first request is lost. The second one reaches the shop under the same trade number.
  await page.route('**/api/pay/pay', (route) => route.abort(), { times: 1 })
  await payOrder()
  await app.told('网络异常')
  await app.button('立即支付').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  await page.goBack()
  await page.getByText('已支付', { exact: true }).waitFor()
  // Read after 已支付 has appeared, so the count of 0 belongs to a screen that has loaded.
  expect(await app.button('立即支付').count()).toBe(0)
})

test('a customer who tries again after the shop couldn’t find a payment isn’t led away from it', async () => {
  const { page, shop } = app
  shop.state.faults.set('/api/pay/info', { kind: 'refuse', message: '系统繁忙', times: 1 })
  // If the shop doesn't say how it takes payments, customers can try all ways.
  shop.state.faults.set('/api/pay/type', { kind: 'refuse', message: '系统繁忙' })
  await app.openAs('kangning', '/pages/order/list/list?status=waitpay')
  // Without `exact`, the name would also match longer ones such as 确认支付.
  const pay = page.getByRole('button', { name: '支付', exact: true })
  await pay.tap()
  await app.button('确认支付').tap()
  await app.told('系统繁忙')
  await pay.tap()
  // Gives the first failure time to do whatever it may have put off, such as leaving the screen.
  // The second attempt must still be open afterwards.
  await page.waitForTimeout(1600)
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
})

test('a sum that has changed meanwhile must be confirmed again', async () => {
  const { page, shop } = app
  const code = await openPayment()
  await page.getByText('药品订单').waitFor()
  await page.getByText('￥88.00', { exact: true }).waitFor()
  await page.getByText('支付金额88.00元').waitFor()
  await page.getByRole('radio', { name: '支付宝支付' }).tap()
  const begun = app.sentTo('/api/pay/pay')
  // The sum changes in the shop while the customer still sees 88.00, so confirming has to compare
  // the two before anything is paid.
  Object.assign(shop.state.payments.infoOf(code), { pay_money: '90.00' })
  await app.button('确认支付').tap()
  await app.told('支付金额有变化，请重新确认')
  await page.getByText('支付金额90.00元').waitFor()
  await page.getByText('支付金额88.00元').waitFor({ state: 'detached' })
  expect(await page.getByRole('radio', { name: '支付宝支付' }).isChecked()).toBe(true)
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  // The way to pay stays chosen.
  expect(begun).toMatchObject([{ pay_type: 'alipay' }])
})

test('a payment that the shop hears of late isn’t shown as failed, and then brings the promised reward', async () => {
  const { page, shop } = app
  const value = { point_num: 88, growth_num: 8, coupon_list: [{}, {}], return_point_status: 'complete' }
  // The route below builds its answer on each request, so changing `is_use` or `value` later
  // changes the next answer without a new route.
  let is_use = 0
  await page.route('**/memberconsume/api/config/info*', (route) =>
    route.fulfill({ json: { code: 0, data: { is_use, value } } }),
  )
  // The request ends here and doesn't reach the shop. The customer's side reports success, but the
  // shop doesn't count the payment as made until `settle` is called.
  await page.route('**/_shop/pay?*', (route) => route.fulfill({ status: 204 }))
  const asked = app.sentTo('/memberconsume/api/config/info')
  const code = await payOrder()
  await app.button('成功').tap()
  await app.reads('支付确认中 正在等待商家确认，结果将自动显示，请勿重复支付 查看订单 回到首页')
  await page.goBack()
  await app.reads('￥88.00 药品订单 支付确认中，请勿重复支付')
  await page.goForward()
  // Makes sure that the app has asked while rewards were still off. Those that appear later then
  // prove that it asks again once the payment is settled.
  await expect.poll(() => asked.length).toBeGreaterThan(0)
  is_use = 1
  shop.state.payments.settle(code)
  await app.reads('支付成功 ￥88.00 查看订单 回到首页 恭喜获得以下奖励')
  await page.locator('img[src*="pay_success"]').waitFor()
  await page.getByAltText('猜你喜欢').waitFor()
  await page.getByText('注：订单完成后即可获得').waitFor()
  // Puts the name and the number of a row on one line: a break between 积分 and 88 becomes a single
  // space. For coupons, the number is the length of `coupon_list`.
  const rewards = async () => {
    const rows = page.getByRole('listitem').filter({ hasText: /^(积分|成长值|优惠券)/ })
    return (await rows.allInnerTexts()).map((text) => text.split(/\s+/).join(' '))
  }
  expect(await rewards()).toEqual(['积分 88', '成长值 8', '优惠券 2'])
  expect(asked.at(-1)).toMatchObject({ out_trade_no: code })

  // A reward of 0 and an empty list get no row, so one of three is left. The status picks the
  // note: `complete` promises the reward after completion, `receive` after delivery is confirmed.
  Object.assign(value, { growth_num: 0, coupon_list: [], return_point_status: 'receive' })
  await page.reload()
  await page.getByText('注：订单收货后即可获得').waitFor()
  expect(await rewards()).toEqual(['积分 88'])
  // With `pay`, the rewards can be looked at right away, so each gets a button that leads to its
  // own screen.
  Object.assign(value, { growth_num: 8, coupon_list: [{}], return_point_status: 'pay' })
  await page.reload()
  await app.button('查看积分').waitFor()
  await isClear(page)
  for (const [name, path] of [
    ['积分', 'point_detail/point_detail'],
    ['成长值', 'level/level'],
    ['优惠券', 'coupon/coupon'],
  ]) {
    await app.button(`查看${name}`).tap()
    await page.waitForURL(`**/otherpages/member/${path}`)
    await page.goBack()
  }
  // The shop has stopped granting rewards.
  is_use = 0
  await page.reload()
  // Waits until the answer about rewards should be in, or their absence could be read too early.
  await page.waitForLoadState('networkidle')
  await page.getByText('支付成功').waitFor()
  expect(await page.getByText('恭喜获得以下奖励').count()).toBe(0)
  await app.button('回到首页').tap()
  await page.waitForURL((url) => url.pathname === '/pages/index/index/index')
})

test('the payment mini program gets what the shop sends', async () => {
  const { page } = app
  // The empty entries after the commas must not become ways to pay.
  await page.route('**/api/pay/type*', (route) =>
    route.fulfill({ json: { code: 0, data: { pay_type: 'wechatpaytwo,,' } } }),
  )
  await page.route('**/api/pay/pay', (route) =>
    route.fulfill({ json: { code: 0, data: { mchOrderNo: 'A1', sign: 'b/c' } } }),
  )
  // `pay` always fails here, so only the mini program can bring the payment further. Its path is
  // written into the page, where the test can read it as text.
  await page.addInitScript(() => {
    window.paymentService = {
      pay: () => Promise.reject(new Error()),
      launchMiniProgram: ({ path }) => Promise.resolve(void document.body.append(path)),
      scene: 1001,
    }
  })
  const begun = app.sentTo('/api/pay/pay')
  const out_trade_no = await payOrder()
  await page.getByText('pages/index/index?mchOrderNo=A1&sign=b/c').waitFor()
  // `scene` is the number 1001 in the service, and arrives in the request as a string.
  expect(begun).toMatchObject([{ out_trade_no, pay_type: 'wechatpaytwo', is_matched: '0', scene: '1001' }])
  await page.getByText('支付中...').waitFor({ state: 'detached' })
})

test('an outside payment page opens after a question, and the app waits for its result', async () => {
  const { page, shop, context } = app
  await context.route('https://pay.example.com/**', (route) => route.fulfill({ body: 'cashier' }))
  const code = shop.state.payments.open({ pay_money: '5.00', pay_body: '药品订单' }, () => undefined)
  // Encoded because the address has a query of its own, which would otherwise mix with that of the
  // app.
  const address = encodeURIComponent('https://pay.example.com/?id=1')
  await page.goto(`/otherpages/pay/wx_pay/wx_pay?out_trade_no=${code}&wx_alipay=${address}`)
  await page.getByText('即将前往 pay.example.com').waitFor()
  await app.button('确定').tap()
  await page.getByText('cashier').waitFor()

  await page.goBack()
  // Even after a reload, the customer isn't led there again.
  await page.reload()
  await page.getByRole('link', { name: '前往支付' }).waitFor()
  // As long as the payment hasn't arrived, the app stays here and asks again.
  const asked = app.sentTo('/api/pay/status')
  // More than one request shows that the app keeps asking by itself. That is also how it notices
  // the settled payment below, without a tap.
  await expect.poll(() => asked.length).toBeGreaterThan(1)
  await isClear(page)
  expect(page.url()).toContain('/wx_pay/wx_pay')
  expect(await page.getByText('即将前往').count()).toBe(0)
  shop.state.payments.settle(code)
  await page.getByText('支付成功').waitFor()
})

test('the messaging app, which can’t open a payment page, leads to the phone’s browser', async () => {
  const { page } = app
  await page.addInitScript(() => {
    // The old value is read before the property is replaced, so the browser's own name stays in
    // front of the added one.
    Object.defineProperty(navigator, 'userAgent', { value: `${navigator.userAgent} MicroMessenger/8.0` })
  })
  const address = encodeURIComponent('https://pay.example.com/?id=1')
  await page.goto(`/otherpages/pay/wx_pay/wx_pay?out_trade_no=1&wx_alipay=${address}`)
  await page.getByText('点击右上角跳转到浏览器打开').waitFor()
  expect(await page.getByRole('link', { name: '前往支付' }).count()).toBe(0)
})

test('a customer finds the invoice of a completed order as the tax office knows it', async () => {
  const { page, shop } = app
  // `findLast` takes the latest order with an invoice, which is expected as the first card on the
  // screen.
  const order = shop.state.orders.of(app.memberOf('kangning').member_id).findLast(isInvoiced)
  if (!order) throw new Error('no invoice')
  // Event times are in seconds, while Date takes milliseconds. The Swedish locale writes a day as
  // year-month-day.
  const day = new Date((order.events.at(-1)?.time ?? 0) * 1000).toLocaleDateString('sv')
  await app.openAs('kangning', '/tosubcontract/invoicelist/team/team')
  const card = page.getByRole('article').first()
  // The expected texts are derived from the order. With id 12 and a `pay_money` of 8800, the
  // number is 26000012 and the sum 88.00. The delivery number swaps the first two characters of
  // `order_no` for CK.
  await expect
    .poll(async () => (await card.innerText()).split(/\n+/))
    .toEqual([
      '发票代码：044002600111',
      `发票号码：${26_000_000 + order.order_id}`,
      `开票金额：${(order.money.pay_money / 100).toFixed(2)}`,
      `开票日期：${day}`,
      `出库单号：CK${order.order_no.slice(2)}`,
      '图片：',
    ])
  await app.reads(/^发票列表 /)
  await isClear(page)
  await expect.poll(() => misfits(page)).toEqual([])
  const picture = card.getByAltText('发票')
  // Invoices of any shape are shown whole.
  expect(await picture.evaluate((image) => getComputedStyle(image).objectFit)).toBe('contain')
  await picture.tap()
  const preview = page.getByRole('dialog', { name: '图片预览' })
  await preview.locator(`img[src*="${26_000_000 + order.order_id}"]`).waitFor()
  await app.button('关闭预览').tap()
  // The ninth invoice from the end has to be found after scrolling to the last card. If the
  // customer had fewer, the test would wait for number 26000000 and fail.
  const older = shop.state.orders.of(order.buyer.member_id).filter(isInvoiced).at(-9)
  await page.getByRole('article').last().scrollIntoViewIfNeeded()
  await page.getByText(`发票号码：${26_000_000 + (older?.order_id ?? 0)}`).waitFor()
})
