/*
 * Plays payments in a browser while keeping apart what the provider knows and what the shop has
 * heard. Buttons on the provider's sheet choose how a payment ends, and the route set before each
 * test swallows the provider's notice to the shop. An order therefore stays unpaid there until a
 * test calls `settle` with a trade number. In the time between, the tests check that the app
 * remembers the payment across screens, reloads and logins, and that it neither repeats it unasked
 * nor calls it failed when that isn't known. Small helpers bring a test to the payment sheet,
 * through the provider or back from its app.
 */
import { beforeEach, expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { useApp } from './support/app.ts'

const app = useApp()

const list = '/pages/order/list/list'
/**
 * The locator is looked up anew at each use, so it follows reloads and updates of the list.
 * Because of `first()`, waiting for it to be detached succeeds only when no card with this text is
 * left.
 */
const card = (text: string) => app.page.getByRole('article').filter({ hasText: text }).first()
/**
 * The first of these buttons opens the details of the order, which several tests rely on.
 */
const buttonsOf = (text: string) => card(text).getByRole('button')

/**
 * Reads the shop's own state, not the screen. The filter runs at the time of the call, so an order
 * must be picked before it is settled, or it is no longer among the results.
 */
const unpaidOf = (username: string) =>
  app.shop.state.orders.of(app.memberOf(username).member_id).filter(({ status }) => status === 'unpaid')

/** The provider takes the money, but the shop hears of it only when the test says so. */
beforeEach(() => app.context.route('**/_shop/pay?*', (route) => route.fulfill({ status: 204 })))

/**
 * Needs the payment sheet to be open, and ends on the result screen. The heading there says that
 * the payment is being confirmed, because the shop hasn't been told yet.
 */
async function pay() {
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  // The list below may already show the same words.
  await app.page.waitForURL('**/pay/result/result?*')
  await app.page.getByRole('heading', { name: '支付确认中' }).waitFor()
}

test('a paid order can’t be paid again or closed before the shop has heard of the payment', async () => {
  const { page, shop } = app
  // Taken before the payment, while the order still counts as unpaid. It is the one shown with
  // 板蓝根颗粒, whose card must vanish once this order is settled.
  const order = unpaidOf('kangning').at(-1)
  await app.openAs('kangning', `${list}?status=waitpay`)
  // `exact` keeps out buttons whose longer names merely contain 支付.
  await card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).tap()
  await pay()

  const isWaiting = async () => {
    // `allTextContents` doesn't wait for anything, so the card must have reached its new state
    // before the names of its buttons are read.
    await card('板蓝根颗粒').getByText('支付确认中').waitFor()
    const names = await buttonsOf('板蓝根颗粒').allTextContents()
    expect(names.filter((name) => /支付|关闭/.test(name))).toEqual([])
  }
  await page.goBack()
  await isWaiting()
  // After a reload nothing is left in the page's memory, so the list has to know of the payment
  // from somewhere that lasts.
  await page.reload()
  await isWaiting()
  await buttonsOf('板蓝根颗粒').first().tap()
  await page.waitForURL('**/detail/detail?*')
  await page.getByText('支付确认中').waitFor()
  await expect.poll(() => app.button('支付').count()).toBe(0)
  await expect.poll(() => app.button('关闭订单').count()).toBe(0)

  // The details are still open when the shop hears of the payment. They must change on their own,
  // without a reload.
  shop.state.payments.settle(order?.out_trade_no)
  await page.getByRole('heading', { name: '待发货' }).waitFor()
  await page.goBack()
  await card('板蓝根颗粒').waitFor({ state: 'detached' })
})

test('several orders paid together are found in their list, and can’t be paid again before the shop hears of it', async () => {
  const { page, shop } = app
  // The orders belong to two customers, so the joint payment goes across accounts.
  const orders = [...unpaidOf('kh106'), ...unpaidOf('kh107')]
  await app.openAs('kangning', '/tosubcontract/membersalControl/menberprderlist/list?id=5&status=waitpay')
  const tick = (order_no = '') => page.getByLabel(`选择订单 ${order_no}`)
  async function payTogether() {
    for (const { order_no } of orders) await tick(order_no).check()
    await app.button('合并付款').tap()
  }
  // The first joint payment is cancelled and the second one succeeds. Ticking the orders again in
  // between shows that a cancelled payment leaves them free to be paid.
  await payTogether()
  await app.button('确认支付').tap()
  await app.button('取消').tap()
  // This leads back to the list where the orders were chosen.
  await app.button('查看订单').tap()
  await page.getByRole('tab', { name: '待付款', selected: true }).waitFor()
  await payTogether()
  await pay()

  await app.button('查看订单').tap()
  // Once they are paid, they would be missing under the tab for unpaid orders.
  await page.getByRole('tab', { name: '全部', selected: true }).waitFor()
  await page.getByRole('tab', { name: '待付款' }).tap()
  for (const { order_no } of orders) {
    await card(order_no).getByText('支付确认中').waitFor()
    // Without its checkbox, an order can't be put into another joint payment.
    await expect.poll(() => tick(order_no).count()).toBe(0)
  }
  // One trade number is settled, yet every card must go, because orders that are paid together
  // share that number.
  shop.state.payments.settle(orders[0]?.out_trade_no)
  for (const { order_no } of orders) await card(order_no).waitFor({ state: 'detached' })
})

test('payments of single orders aren’t mixed up if the list has no trade numbers', async () => {
  const { page, shop } = app
  // With this flag set, the lists come without trade numbers, so the app has to match payments to
  // orders in another way.
  shop.state.isOnlySure = true
  const orders = [...unpaidOf('kh106'), ...unpaidOf('kh107')].slice(0, 2)
  await app.openAs('linxiao', '/tosubcontract/customerorder/list/list?status=waitpay')
  for (const { order_no } of orders) {
    await card(order_no).getByRole('button', { name: '支付', exact: true }).tap()
    await pay()
    await page.goBack()
    await card(order_no).getByText('支付确认中').waitFor()
  }
  // Settling the first payment must remove its own card and leave the second one waiting. A mix-up
  // would show in either of the two checks.
  shop.state.payments.settle(orders[0]?.out_trade_no)
  await card(orders[0]?.order_no ?? '').waitFor({ state: 'detached' })
  await card(orders[1]?.order_no ?? '')
    .getByText('支付确认中')
    .waitFor()
})

test('a payment in a mini program isn’t called failed, and its orders are only paid or closed after a warning', async () => {
  const { page, shop } = app
  await page.route('**/api/pay/type*', (route) =>
    route.fulfill({ json: { code: 0, data: { pay_type: 'wechatpaytwo' } } }),
  )
  // An init script runs before the page's own scripts on every load, so the service is there when
  // the app looks for it, also after navigation.
  await page.addInitScript(() => {
    window.paymentService = {
      // Paying directly fails, while launching the mini program succeeds at once without any word
      // on the payment. The app therefore can't know how it ended.
      pay: () => Promise.reject(new Error()),
      launchMiniProgram: () => Promise.resolve(),
    }
  })
  // Collects the trade number of each request that begins a payment. `get` gives null if a request
  // has none, hence the type.
  const begun: (string | null)[] = []
  page.on('request', (request) => {
    if (!request.url().includes('/api/pay/pay')) return
    begun.push(new URLSearchParams(request.postData() ?? '').get('out_trade_no'))
  })
  const orders = [...unpaidOf('kh106'), ...unpaidOf('kh107')]
  await app.openAs('kangning', '/tosubcontract/membersalControl/menberprderlist/list?id=5&status=waitpay')
  for (const { order_no } of orders) await page.getByLabel(`选择订单 ${order_no}`).check()
  await app.button('合并付款').tap()
  await app.button('确认支付').tap()
  await expect.poll(() => begun.length).toBe(1)
  await page.getByText('支付中...').waitFor({ state: 'detached' })
  // Called without a name, this merely tells the page that it is visible again. No outcome is
  // reported, so the payment stays unclear.
  await comeBack()
  await app.button('重新支付').tap()
  await app.button('确认支付').tap()
  // The second request must carry the same trade number as the first, so that repeating an unclear
  // payment doesn't open another one beside it.
  await expect.poll(() => begun).toEqual([begun[0], begun[0]])
  await page.getByText('支付中...').waitFor({ state: 'detached' })
  await comeBack()
  await page.getByRole('heading', { name: '支付结果待确认' }).waitFor()
  await page.goBack()

  // The orders were paid together, but the warnings must also come up when one of them is paid or
  // closed alone.
  const { order_no = '' } = orders[0] ?? {}
  await card(order_no).getByRole('button', { name: '支付', exact: true }).tap()
  await app.button('确认支付').tap()
  await page.getByText('您已发起过一次付款').waitFor()
  await app.button('暂不支付').tap()
  await card(order_no).getByRole('button', { name: '关闭订单' }).tap()
  await page.getByText('如已付款请勿关闭').waitFor()
  await app.button('取消').tap()
  // Neither warning was accepted, so no further payment may have begun since the two above.
  expect(begun).toHaveLength(2)
  shop.state.payments.settle(begun[0] ?? '')
  await card(order_no).waitFor({ state: 'detached' })
})

test.for([1, 2])(
  'if a colleague has paid the first of %i orders, the unclear payment for them can’t be repeated',
  async (count) => {
    const { page, shop } = app
    const orders = [...unpaidOf('kh106'), ...unpaidOf('kh107')].slice(0, count)
    await app.openAs('kangning', '/tosubcontract/membersalControl/menberprderlist/list?id=5&status=waitpay')
    for (const { order_no } of orders) await page.getByLabel(`选择订单 ${order_no}`).check()
    await app.button('合并付款').tap()
    // The listener is set up before the tap, as the answer might otherwise pass unnoticed. It is
    // awaited afterwards.
    const info = page.waitForResponse('**/api/pay/info')
    await app.button('确认支付').tap()
    // This answer dates from when the orders were unpaid. It is replayed below to keep the shop's
    // word on the old trade number unchanged.
    const json = await (await info).json()
    await app.button('未知').tap()
    await app.button('重新支付').waitFor()
    // The colleague pays under a new trade number, so the shop still calls the old number unpaid.
    await page.route(/\/api\/pay\/(info|status)/, (route) => route.fulfill({ json }))
    // The payment answers are frozen by now, so the app can't learn of this from the trade number
    // and has to look at the orders themselves.
    shop.state.payments.settle(orders[0]?.due)

    let isBegun = false
    await page.route('**/api/pay/pay', (route) => {
      isBegun = true
      // `fallback` hands the request on to the next handler, so watching it doesn't change what
      // happens.
      return route.fallback()
    })
    await app.button('重新支付').tap()
    await app.button('确认支付').tap()
    await app.told('订单有变化，请查看订单')
    // The button is enabled again once the try has ended. Looking at `isBegun` any earlier could
    // pass before a request had the chance to go out.
    await expect.poll(() => app.button('重新支付').isEnabled()).toBe(true)
    expect(isBegun).toBe(false)
  },
)

/**
 * Stops at the open payment sheet, before anything is confirmed. As it goes through `openAs`, it
 * also serves to log in again.
 */
async function beginPayment() {
  await app.openAs('kangning', `${list}?status=waitpay`)
  await card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).tap()
}

test('an unclear payment can be repeated even if the shop doesn’t say whether the order has changed', async () => {
  const { shop } = app
  await beginPayment()
  await app.button('确认支付').tap()
  await app.button('未知').tap()
  // The order can't be checked for changes while this address gives no answer. The fault has no
  // `times`, so it lasts through the whole repeated payment.
  shop.state.faults.set('/api/order/detail', { kind: 'silent' })
  await app.button('重新支付').tap()
  await pay()
})

test('a payment stays in doubt if the login ends while the member repeats it', async () => {
  const { page, shop } = app
  await beginPayment()
  await app.button('确认支付').tap()
  await app.button('未知').tap()
  // The refusal comes once, so the login that follows can work normally. It strikes while the app
  // checks the order, before the payment is repeated.
  shop.state.faults.set('/api/order/detail', { kind: 'refuse', message: '登录失效', code: -10009, times: 1 })
  await app.button('重新支付').tap()
  await app.button('确认支付').tap()
  await page.getByText('登录失效').waitFor()
  await beginPayment()
  // A different provider is chosen on purpose. Had the doubt been forgotten along with the login,
  // the sheet of that provider would open without a question.
  await page.getByRole('radio', { name: '支付宝支付' }).tap()
  await app.button('确认支付').tap()
  // This button belongs to the question whether to pay again, so seeing it shows that the first
  // payment is still remembered as unclear.
  await app.button('继续支付').waitFor()
})

test('a paid customer card isn’t sold again before the shop has heard of the payment', async () => {
  const { page, shop } = app
  // Counts the purchases that the app creates. A second entry would mean that the card was about
  // to be sold twice.
  const creations: string[] = []
  page.on('request', (request) => {
    if (request.url().includes('/ordercreate/create')) creations.push(request.url())
  })
  const buy = '/otherpages/member/card_buy/card_buy'
  await app.openAs('kangning', buy)
  await app.button('立即开通 ￥3.90/周').tap()
  await pay()
  // The result screen carries the trade number as `code` in its address, which is what `settle`
  // needs later.
  const code = new URL(page.url()).searchParams.get('code') ?? ''
  await app.button('客户卡').tap()

  await page.goto(buy)
  // In place of the offer to buy, the button names the pending payment and leads back to its
  // result.
  await app.button('支付确认中').tap()
  await page.getByRole('heading', { name: '支付确认中' }).waitFor()
  // Checked after the second visit to the offer, when a second purchase would already have been
  // created.
  expect(creations).toHaveLength(1)
  shop.state.payments.settle(code)
  await page.getByText('支付成功').waitFor()
  await app.button('客户卡').waitFor()
})

test('a new group is listed as soon as the shop has heard of the payment', async () => {
  const { page, shop } = app
  await app.openAs('kangning', '/promotionpages/pintuan/detail/detail?pintuan_id=2')
  await page.getByRole('button', { name: '发起拼团' }).tap()
  await app.button('立即抢购').tap()
  await app.button('提交订单').tap()
  await pay()

  await page.goto('/promotionpages/pintuan/my_spell/my_spell')
  // The payment has gone through at the provider, but the list stays empty until the shop confirms
  // it. The group must then appear without a reload.
  await page.getByText('暂无拼团订单').waitFor()
  shop.state.payments.settle(shop.state.orders.all.at(-1)?.out_trade_no)
  await card('川贝枇杷膏').waitFor()
})

test('an order that was paid elsewhere leaves the list of unpaid ones', async () => {
  const { page, shop } = app
  await app.openAs('kangning', `${list}?status=waitpay`)
  await card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).tap()
  // The amount shows that the sheet has opened for an order that was still unpaid. Settling it
  // earlier could remove the card before it is tapped.
  await page.getByText('支付金额').waitFor()
  shop.state.payments.settle(unpaidOf('kangning').at(-1)?.out_trade_no)
  await app.button('确认支付').tap()
  // Confirming must end in this message instead of the provider's sheet, and the list behind has
  // to drop the order.
  await app.told('订单已支付或已关闭')
  await card('板蓝根颗粒').waitFor({ state: 'detached' })
})

test('a customer who is asked whether to pay again sees the result if the first payment has succeeded meanwhile', async () => {
  const { page, shop } = app
  await app.openAs('kangning', `${list}?status=waitpay`)
  async function payBy(provider: string) {
    await card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).tap()
    await page.getByRole('radio', { name: provider }).tap()
    await app.button('确认支付').tap()
  }
  await payBy('微信支付')
  await app.button('未知').tap()
  await app.button('重新支付').waitFor()
  // Read from the result screen before leaving it, since the address is gone after going back.
  const tradeNo = new URL(page.url()).searchParams.get('code') ?? ''
  await page.goBack()
  await payBy('支付宝支付')
  await app.button('继续支付').waitFor()
  shop.state.payments.settle(tradeNo)
  // After settling, an answer with `pay_status` 2 means that the app has been told of the success.
  // Waiting for it makes sure that the question is answered after that, not before.
  await page.waitForResponse(async (answer) => (await answer.text()).includes('"pay_status":2'))
  // The customer agrees to pay again, but must land on the result of the first payment and not at
  // the second provider.
  await app.button('继续支付').tap()
  await page.getByText('支付成功').waitFor()
})

/** Orders something, up to the provider's sheet. */
async function beginOrder() {
  // The checkout reads what is to be bought from the browser's storage. Placing it there skips the
  // walk through goods and cart.
  const seed = JSON.stringify({ sku_id: mainSku(goodsNamed('复方丹参片')).sku_id, num: 2 })
  // The script runs on every page load, so the seed is also there again after a reload.
  await app.page.addInitScript((text) => localStorage.setItem('orderCreateData', text), seed)
  await app.openAs('kangning', '/copyPage/order/payment/payment')
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').waitFor()
}

/** The user comes back from the provider's app, which may report at once how the payment went. */
const comeBack = (end?: string) =>
  app.page.evaluate((name) => {
    // The test's page never really goes to the background, so the event is sent by hand. Sending
    // it and clicking in the same call leaves the app no pause in between.
    document.dispatchEvent(new Event('visibilitychange'))
    const buttons = [...document.querySelectorAll<HTMLElement>('dialog button')]
    // Without a name nothing matches, as the text of a button is never undefined, and the sheet
    // stays open.
    buttons.find(({ textContent }) => textContent === name)?.click()
  }, end)

test('an order whose payment was cancelled at the checkout can’t be paid after somebody else has paid it', async () => {
  const { page, shop } = app
  // The listener starts before the order is made, because the answer comes during `beginOrder`.
  const known = page.waitForResponse('**/api/pay/info')
  await beginOrder()
  const json = await (await known).json()
  await app.button('取消').tap()
  await page.getByRole('heading', { name: '支付失败' }).waitFor()
  await page.goto(`${list}?status=waitpay`)
  await card('复方丹参片').waitFor()
  // The list must have finished its requests before the shop's state changes. Otherwise a late
  // answer could already show the order as paid and take its card away.
  await page.waitForLoadState('networkidle')
  shop.state.payments.settle(shop.state.orders.all.at(-1)?.due)
  // About the first payment itself, the shop only knows that it was never made.
  await page.route('**/api/pay/info', (route) => route.fulfill({ json }))
  await card('复方丹参片').getByRole('button', { name: '支付', exact: true }).tap()
  await app.button('确认支付').tap()
  await app.told('订单已支付或已关闭')
})

test('a customer who has cancelled a payment to get a better price pays that with a new trade number', async () => {
  const { page, shop } = app
  const begun: (string | null)[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/api/pay/pay'))
      begun.push(new URLSearchParams(request.postData() ?? '').get('out_trade_no'))
  })
  await beginOrder()
  await app.button('取消').tap()
  await page.getByRole('heading', { name: '支付失败' }).waitFor()
  // `expect.fail` throws, so the lines below can use the order without further checks.
  const order = shop.state.orders.all.at(-1) ?? expect.fail('no order')
  // The order counts in hundredths, while the payment info holds a text with two decimals. 500
  // less is therefore 5.00 off: 2000 becomes 1500 and `15.00`. Both places have to agree on the
  // new price.
  order.money.pay_money -= 500
  shop.state.payments.infoOf(order.due).pay_money = (order.money.pay_money / 100).toFixed(2)
  await page.goto(`${list}?status=waitpay`)
  await card('复方丹参片').getByRole('button', { name: '支付', exact: true }).tap()
  await pay()
  // A repeat at the same price could keep its number, but here the amount has changed, so the two
  // requests must carry different ones.
  expect(new Set(begun).size).toBe(2)
})

test.for(['before', 'while'])(
  'an order is paid if the money of a cancelled payment still arrives %s the customer pays again',
  async (when) => {
    const { page, shop } = app
    await beginOrder()
    // Kept before the second try, because the order may get another number then, while the late
    // money arrives under this one.
    const first = shop.state.orders.all.at(-1)?.due
    await app.button('取消').tap()
    await page.getByRole('heading', { name: '支付失败' }).waitFor()
    await page.goto(`${list}?status=waitpay`)
    const again = card('复方丹参片').getByRole('button', { name: '支付', exact: true })
    // The list must show the order as unpaid before the money arrives, or there would be no button
    // left to tap.
    await again.waitFor()
    if (when === 'before') shop.state.payments.settle(first)
    await again.tap()
    // If the money came first, confirming is enough and no provider's sheet is expected. In the
    // other case the customer gets through the second payment before the first one arrives.
    if (when === 'before') await app.button('确认支付').tap()
    else await pay()
    shop.state.payments.settle(first)
    await page.getByRole('heading', { name: '支付成功' }).waitFor()
  },
)

test('a paid order isn’t offered for payment again, neither in lists without trade numbers nor in its details', async () => {
  const { page, shop } = app
  // As the lists have no trade numbers, a payment begun at the checkout must still be recognised
  // on the order's card.
  shop.state.isOnlySure = true
  shop.state.carts.put(app.memberOf('linxiao').member_id, mainSku(goodsNamed('荆翘清感颗粒')), 2)
  await app.openAs('linxiao', '/pages/goods/cart/cart')
  await app.button('结算(2)').tap()
  await app.button('代客提交').tap()
  await pay()

  const customerOrders = '/tosubcontract/customerorder/list/list?status=waitpay'
  await page.goto(customerOrders)
  // The order that was just submitted is the last one in the shop's state.
  const { order_no = '' } = shop.state.orders.all.at(-1) ?? {}
  await card(order_no).getByText('支付确认中').waitFor()
  // The second half repeats the check with an order paid from the list instead of the cart, and
  // follows it into its details.
  const other = unpaidOf('kh106')[0]
  await card(other?.order_no ?? '')
    .getByRole('button', { name: '支付', exact: true })
    .tap()
  await pay()
  await app.button('查看订单').tap()
  // After the payment of a single order, this button leads to the details and not to a list, as it
  // does after a joint payment.
  await page.waitForURL('**/detail/detail?*')
  await page.getByText('支付确认中').waitFor()
  await expect.poll(() => app.button('支付').count()).toBe(0)
})

test('if the joint payment of several orders was cancelled, each of them can be paid alone', async () => {
  const { page, shop } = app
  const orders = unpaidOf('kh106').concat(unpaidOf('kh107')).slice(0, 2)
  // The defaults give both names the type string. If an order were missing, the checkbox or card
  // for it would not be found.
  const [first = '', second = ''] = orders.map(({ order_no }) => order_no)
  await app.openAs('kangning', '/tosubcontract/membersalControl/menberprderlist/list?id=5&status=waitpay')
  for (const { order_no } of orders) await page.getByLabel(`选择订单 ${order_no}`).check()
  await app.button('合并付款').tap()
  await app.button('确认支付').tap()
  await app.button('取消').tap()
  await app.button('查看订单').tap()

  const payAlone = (order_no: string) =>
    card(order_no).getByRole('button', { name: '支付', exact: true }).tap()
  // The joint payment was cancelled, so paying one order alone must not bring up a warning and
  // must not mark the other one as waiting.
  await payAlone(first)
  await pay()
  await page.goBack()
  await card(first).getByText('支付确认中').waitFor()
  await payAlone(second)
  await pay()
  // Each order was paid separately, so each is settled by its own trade number. The result screen
  // still open belongs to the second one.
  for (const { out_trade_no } of orders) shop.state.payments.settle(out_trade_no)
  await page.getByText('支付成功').waitFor()
})

test('while a payment is in doubt, every new try asks first, and once one has succeeded, none can be repeated', async () => {
  const { page, shop } = app
  const order = unpaidOf('kangning').at(-1)
  await app.openAs('kangning', `${list}?status=waitpay`)
  async function payBy(provider: string) {
    await card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).tap()
    await page.getByRole('radio', { name: provider }).tap()
    await app.button('确认支付').tap()
  }
  // Tapping 继续支付 is also a check: if the app didn't ask first, the button would never come and the
  // test would time out.
  async function payAnyway() {
    await payBy('支付宝支付')
    await app.button('继续支付').tap()
  }
  await payBy('微信支付')
  await app.button('未知').tap()
  await app.button('重新支付').waitFor()
  // The address of the first payment's result is kept, to come back to it after a later try has
  // succeeded.
  const firstResult = page.url()
  await page.goBack()
  await payAnyway()
  await app.button('取消').tap()
  // Cancelling the second try says nothing about the first, so the result must stay open and not
  // turn into a failure.
  await page.getByRole('heading', { name: '支付结果待确认' }).waitFor()
  await page.goBack()
  await payAnyway()
  await app.button('成功').tap()
  await page.getByRole('heading', { name: '支付确认中' }).waitFor()

  // The first result has to take over the later success. An offer to repeat it here would let the
  // customer pay twice.
  await page.goto(firstResult)
  await page.getByRole('heading', { name: '支付确认中' }).waitFor()
  await expect.poll(() => app.button('重新支付').count()).toBe(0)
  shop.state.payments.settle(order?.out_trade_no)
  await page.getByText('支付成功').waitFor()
})

test('an order keeps the trade number of an unclear payment until another phone begins to pay', async () => {
  const { page, shop } = app
  const order = unpaidOf('kangning').at(-1) ?? expect.fail('no order')
  const begun: (string | null)[] = []
  page.on('request', (request) => {
    if (!request.url().includes('/api/pay/pay')) return
    begun.push(new URLSearchParams(request.postData() ?? '').get('out_trade_no'))
  })
  await app.openAs('kangning', `${list}?status=waitpay`)
  async function payOrder() {
    await card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).tap()
    await app.button('确认支付').tap()
  }
  // Goes through one payment with the given outcome and comes back to the list, so that the next
  // try starts from the same place.
  async function tryToPay(end: string) {
    await payOrder()
    await app.button(end).tap()
    await page.waitForURL('**/pay/result/result?*')
    await page.goBack()
    await card('板蓝根颗粒').waitFor()
  }
  await tryToPay('未知')
  // Nobody knows yet whether a friend has paid.
  shop.state.faults.set('/api/order/detail', { kind: 'refuse', message: '系统繁忙', times: 1 })
  // The app can't check the order, so this try must stop with the shop's message. The fault is
  // used up by it, and the next try gets through.
  await payOrder()
  await app.told('系统繁忙')
  await tryToPay('取消')
  // Two requests, not three: the refused try began nothing. Both carry the number that the order
  // had from the start.
  expect(begun).toEqual([order.out_trade_no, order.out_trade_no])

  // Changing the shop's own order object has the same effect as a payment begun elsewhere: the
  // number known on this phone is no longer the order's.
  order.out_trade_no = 'of another phone'
  await payOrder()
  await app.button('继续支付').waitFor()
  // With the old number replaced, this try has to get a fresh one, and it must ask first because
  // the earlier payment is still unclear.
  expect(order.out_trade_no).not.toBe('of another phone')
})

test.for(['shop', 'provider'])(
  'an order gets a new trade number after the %s has refused to take an unclear payment again',
  async (refuses) => {
    const { page, shop } = app
    await app.openAs('kangning', `${list}?status=waitpay`)
    async function payOrder() {
      await card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).tap()
      await app.button('确认支付').tap()
    }
    async function goBack() {
      await page.getByRole('heading', { name: '支付结果待确认' }).waitFor()
      await page.goBack()
    }
    await payOrder()
    await app.button('未知').tap()
    await goBack()
    // Either the shop declines to begin the payment or the provider's sheet reports a failure,
    // which the user has to acknowledge. Both ways must end on the same unclear result.
    if (refuses === 'shop') {
      shop.state.faults.set('/api/pay/pay', { kind: 'refuse', message: '支付失败，请稍后重试', times: 1 })
      await payOrder()
    } else {
      await payOrder()
      await app.button('失败').tap()
      await app.button('确定').tap()
    }
    // The refusal concerns the repeated try. Whether the first payment went through is still
    // unknown, so the heading must not say that it failed.
    await goBack()
    await payOrder()
    // Repeating under the old number went ahead without a question. Being asked here shows that
    // the app now treats the payment as another one beside the first.
    await app.button('继续支付').tap()
    await app.button('成功').waitFor()
  },
)

test('the checkout reports a cancelled payment when the user comes back', async () => {
  await beginOrder()
  await comeBack('取消')
  await app.told('您已取消支付')
  await app.page.getByRole('heading', { name: '支付失败' }).waitFor()
  // Providers may call a payment cancelled although they have taken the money.
  app.shop.state.payments.settle(app.shop.state.orders.all.at(-1)?.out_trade_no)
  // The result screen has already said that the payment failed, and must correct itself once the
  // shop knows better.
  await app.page.getByText('支付成功').waitFor()
})

test('a payment from a different browser is never shown as failed, and can’t be repeated from its result', async () => {
  const { page, shop } = app
  const code = unpaidOf('kangning').at(-1)?.out_trade_no
  // Opened without a login and without an earlier payment in this browser, so the app has nothing
  // to go by except the trade number in the address.
  await page.goto(`/otherpages/pay/result/result?code=${code}`)
  await page.getByRole('heading', { name: '支付结果待确认' }).waitFor()
  await expect.poll(() => app.button('重新支付').count()).toBe(0)
  const answer = page.waitForResponse('**/api/pay/info')
  await app.button('刷新结果').tap()
  // The refresh is answered while the payment is still unsettled. Waiting for that keeps it from
  // passing with news that came later.
  await answer
  shop.state.payments.settle(code)
  await page.getByText('支付成功').waitFor()
})

test('the checkout says why a payment has failed before it shows the result', async () => {
  const { page } = app
  await beginOrder()
  await comeBack('失败')
  await page.getByText('支付失败,失败原因: 银行卡余额不足').waitFor()
  // The reason must be read at the checkout. The result follows only after the user has confirmed
  // the message.
  expect(page.url()).toContain('/copyPage/order/payment/payment')
  await app.button('确定').tap()
  await page.getByRole('heading', { name: '支付失败' }).waitFor()
})

test('the user reads why a payment has failed, even if the provider says so late', async () => {
  const { page } = app
  await app.openAs('kangning', `${list}?status=waitpay`)
  await card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).tap()
  await app.button('确认支付').tap()
  await app.button('失败').waitFor()
  // The user is back, but the provider has said nothing yet, so its sheet stays open while the
  // result screen comes up behind it.
  await comeBack()
  // `includeHidden` is needed because an open modal dialog hides the rest of the page from queries
  // by role.
  await page.getByRole('heading', { name: '支付结果待确认', includeHidden: true }).waitFor()
  await app.button('失败').tap()
  await page.getByText('支付失败,失败原因: 银行卡余额不足').waitFor()
  await app.button('确定').tap()
  await page.getByRole('heading', { name: '支付失败' }).waitFor()
})

test('while the provider doesn’t know whether an order was paid, the customer is warned before closing it', async () => {
  const { page, shop } = app
  const order = unpaidOf('kangning').at(-1)
  await app.openAs('kangning', `${list}?status=waitpay`)
  await card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).tap()
  await app.button('确认支付').tap()
  await app.button('未知').tap()
  await page.getByRole('heading', { name: '支付结果待确认' }).waitFor()

  await page.goto(`${list}?status=waitpay`)
  await card('板蓝根颗粒').getByRole('button', { name: '关闭订单' }).tap()
  // The doubt is known to the list as well, not just to the result screen. The user backs out, and
  // the order then turns out to have been paid.
  await page.getByText('如已付款请勿关闭').waitFor()
  await app.button('取消').tap()
  shop.state.payments.settle(order?.out_trade_no)
  await card('板蓝根颗粒').waitFor({ state: 'detached' })
})

test('a customer may leave while the payment of an order is being prepared', async () => {
  const { page } = app
  await app.openAs('kangning', `${list}?status=waitpay`)
  await buttonsOf('板蓝根颗粒').first().tap()
  await page.waitForURL('**/detail/detail?*')
  await app.button('支付').tap()
  const asked = page.waitForRequest('**/api/order/pay')
  // A handler that does nothing leaves the request hanging, so the payment stays in preparation
  // for the rest of the test.
  await page.route('**/api/order/pay', () => undefined)
  await app.button('确认支付').tap()
  // Going back makes sense only once the request is under way; otherwise the test would leave
  // before there is anything to abandon.
  await asked
  await page.goBack()
  await page.waitForURL(`**${list}?status=waitpay`)
  // No answer will ever come, so the loading message has to be removed by leaving the screen.
  await page.getByText('支付中...').waitFor({ state: 'detached' })
})

test.each([
  ['closed the app', false],
  ['ended the browser', true],
])('an order that was paid while the phone had %s is never shown as failed', async (_, losesTab) => {
  const { page, shop } = app
  await beginOrder()
  // A reload keeps the tab and what is stored for it, while ending the browser loses the tab. The
  // unclear payment has to be found again in both cases.
  if (losesTab) await app.endBrowser()
  else await page.reload()
  await page.getByRole('heading', { name: '支付结果待确认' }).waitFor()
  shop.state.payments.settle(shop.state.orders.all.at(-1)?.out_trade_no)
  await page.getByText('支付成功').waitFor()
})

test('a customer who moves on right after cancelling a payment isn’t led to its result later', async () => {
  const { page } = app
  await app.openAs('kangning', `${list}?status=waitpay`)
  const begin = () => card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).tap()
  await begin()
  await app.button('确认支付').tap()
  await app.button('取消').tap()
  await app.told('您已取消支付')
  // Leaves the list while the message about the cancelled payment is showing, before its result
  // screen has opened.
  await buttonsOf('板蓝根颗粒').first().tap()
  await page.waitForURL('**/detail/detail?*')
  // The result would have come by now.
  await page.waitForTimeout(2500)
  // One step back must reach the list. A result screen that had slipped in would make the next tap
  // on the card fail.
  await page.goBack()
  await begin()
  await app.button('确认支付').waitFor()
})

test('a recharge that was begun before a reload is continued, and its result is shown before the next one', async () => {
  const { page, shop } = app
  const creations: string[] = []
  page.on('request', (request) => {
    if (request.url().includes('/ordercreate/create')) creations.push(request.url())
  })
  await app.openAs('kangning', '/otherpages/recharge/list/list')
  const choose = () => page.getByRole('button', { name: '售价 980.00 元' }).tap()
  await choose()
  await app.button('确认支付').tap()
  await app.button('成功').waitFor()
  await app.endBrowser()
  await page.getByRole('heading', { name: '支付结果待确认' }).waitFor()
  // The result is left unsettled, and the reload clears the page's memory. Choosing the same
  // amount must still continue the recharge that was begun.
  await page.goBack()
  await page.reload()
  await choose()
  await pay()
  // Choosing the amount twice has created one recharge, so the payment that succeeded belongs to
  // the first.
  expect(creations).toHaveLength(1)

  const code = new URL(page.url()).searchParams.get('code') ?? ''
  // Until the shop says whose login this is, the app doesn't know which recharge the member has begun.
  shop.state.faults.set('/api/member/info', { kind: 'refuse' })
  await app.openAs('kangning', '/otherpages/recharge/list/list')
  await choose()
  // Not knowing the member, the app must stop here. Beginning a new recharge could charge somebody
  // who has already paid.
  await app.told('操作失败')
  shop.state.faults.clear()
  shop.state.payments.settle(code)
  // The same tap now leads to the result of the finished recharge. Once that has been shown, the
  // next tap opens the sheet for a new one.
  await choose()
  await page.getByText('支付成功').waitFor()
  await page.goBack()
  await choose()
  await app.button('确认支付').waitFor()
})

test('a customer who recharges again while the shop hears of the first payment sees its result', async () => {
  const { page, shop } = app
  await app.openAs('kangning', '/otherpages/recharge/list/list')
  const choose = () => page.getByRole('button', { name: '售价 980.00 元' }).tap()
  await choose()
  await app.button('确认支付').tap()
  await app.button('未知').tap()
  await app.button('重新支付').waitFor()
  const code = new URL(page.url()).searchParams.get('code') ?? ''
  await page.goBack()
  await choose()
  await app.button('确认支付').waitFor()
  // The listener is set up before the payment is settled, so the first answer that reports it
  // can't be missed.
  const heard = page.waitForResponse(async (answer) => (await answer.text()).includes('"pay_status":2'))
  shop.state.payments.settle(code)
  await heard
  await app.button('确认支付').tap()
  await page.getByText('支付成功').waitFor()
  // Success alone could also come from a second recharge. The unchanged trade number proves that
  // this is the first one's result.
  expect(new URL(page.url()).searchParams.get('code')).toBe(code)
})

test('a customer who cancels at the second provider still hears that the first one took the money', async () => {
  const { page, shop } = app
  await app.openAs('kangning', '/otherpages/recharge/list/list')
  const choose = () => page.getByRole('button', { name: '售价 980.00 元' }).tap()
  await choose()
  await app.button('确认支付').tap()
  await app.button('成功').waitFor()
  await app.endBrowser()
  await app.button('重新支付').tap()
  // Read before the second provider is chosen, so it is the number under which the first one took
  // the money.
  const code = new URL(page.url()).searchParams.get('code') ?? ''
  await page.getByRole('radio', { name: /支付宝/ }).tap()
  await app.button('确认支付').tap()
  await app.button('继续支付').tap()
  await app.button('取消').tap()
  await app.told('您已取消支付')
  // The cancellation concerned the second provider alone. The first payment must still be
  // remembered when the customer chooses the amount again.
  await page.goBack()
  shop.state.payments.settle(code)
  await choose()
  await page.getByText('支付成功').waitFor()
})

test('a paid blind box isn’t sold again before the shop has heard of the payment', async () => {
  const { page, shop } = app
  await app.openAs('kangning', '/otherpages/blindBox/list/list')
  // Walks from the list to the third step, where a box that is free would be put up for payment.
  const open = async () => {
    await page.getByText('养生惊喜盲盒').tap()
    await app.button('第1个盲盒').tap()
    await app.button('拆盲盒').tap()
  }
  await open()
  await pay()
  await page.goBack()
  await page.goBack()
  await open()
  // The third tap in `open` must lead to the pending result this time, not to another payment
  // sheet.
  await page.getByText('支付确认中').waitFor()
  await page.goBack()
  await app.button('拆盲盒').waitFor()
  // Counts the sales in the shop's state, where a second one would show even if the screen looked
  // right.
  const sales = shop.state.boxSales.filter(({ blindbox_goods_id }) => blindbox_goods_id === 1001)
  expect(sales).toHaveLength(1)
  shop.state.payments.settle(sales[0]?.out_trade_no)
  // The box's name on the screen changes to sold after settling, without a reload.
  await app.button('第1个盲盒，已售').waitFor()
})
