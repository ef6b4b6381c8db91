/*
 * Follows a salesman who orders on behalf of a customer while the customer, the login or the
 * connection changes midway. The shop keeps one bound customer per salesman; `bind` changes it
 * directly, as another device would, while a second tab changes it through the app. `newOrders`
 * then tells whose order really arrived, which can differ from what the phone was told. Where an
 * answer gets lost, the route or the lost answer is prepared before the tap on "代客提交", and the
 * page's clock is moved past the wait for a result where a test depends on it.
 */
import type { Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'
import { checkout, useCheckoutSteps } from './support/checkout.ts'

const app = useApp()
const { buy, lost, newOrders } = useCheckoutSteps(app)

/** Switches the salesman from 康宁大药房 to a different customer, as if on another phone. */
const bind = (username: string) =>
  app.shop.state.staff.bindings.set(app.memberOf('linxiao').member_id, app.memberOf(username).member_id)

test('a checkout that the browser brings back can’t be used for a salesman’s next customer', async () => {
  const { page, context } = app
  await buy('复方丹参片', 2, 'linxiao')
  const address = page.url()
  // Leaving the app altogether makes the later step back a return by the browser, not a change of
  // screen within the app. The second tab belongs to the same context and so shares its stored
  // data.
  await page.goto('about:blank')
  const other = await context.newPage()
  await other.goto('/tosubcontract/valet/team/team')
  await other.getByRole('button', { name: '切换到新源诊所' }).tap()
  await other.waitForURL('**/pages/member/index/index')
  await page.goBack()
  await app.told('未获取到创建订单所需数据')
  expect(address).toContain(checkout)
})

test('if a salesman’s customer changes on another phone, nothing is ordered before the salesman knows', async () => {
  const { page } = app
  await buy('复方丹参片', 2, 'linxiao')
  await app.reads('下单客户 康宁大药房')
  await page.getByText('货到付款').tap()
  bind('jiren')
  await app.button('代客提交').tap()
  await app.told('客户已切换为“济仁诊所”')
  expect(newOrders()).toEqual([])
  await page.getByText('孙济仁').waitFor()
  await app.reads('下单客户 济仁诊所')
  await app.field('买家留言').fill('请周五前送达')
  // Only the first check of the area is refused, so the attempt after the new login gets through.
  // The message to the seller must outlast that login, and only one order may result from all the
  // attempts.
  const ended = { json: { code: -10009, message: '登录失效' } }
  await page.route('**/api/ordercreate/verifyarea', (route) => route.fulfill(ended), { times: 1 })
  await app.button('代客提交').tap()
  await app.button('确定').tap()
  await app.logIn('linxiao')
  await app.button('代客提交').waitFor()
  await expect.poll(() => app.field('买家留言').inputValue()).toBe('请周五前送达')
  await page.getByText('货到付款').tap()
  await app.button('代客提交').tap()
  await app.told('交易成功')
  expect(newOrders().map(({ buyer }) => buyer.nickname)).toEqual(['济仁诊所'])
  await page.getByText('客户：济仁诊所').first().waitFor()
})

test('a salesman’s order whose answer got lost is found among the orders of customers', async () => {
  const { page } = app
  await buy('复方丹参片', 2, 'linxiao')
  await app.loseAnswer('/api/ordercreate/create')
  await app.button('代客提交').tap()
  await app.button('确认支付').tap()
  // The answer never came, so the salesman states that the payment succeeded, and the app has to
  // find the order by itself.
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(newOrders().map(({ buyer }) => buyer.nickname)).toEqual(['康宁大药房'])
})

test.for([
  ['no account names', ''],
  ['an account name that is the other’s name', '济仁诊所'],
])('a salesman’s customers with %s are told apart, and their orders found', async ([, username = '']) => {
  const { page, shop } = app
  const { member_id } = app.memberOf('linxiao')
  const [first, second] = [app.memberOf('kangning'), app.memberOf('jiren')]
  // Changes the member in the shop's state itself, so later answers carry the new name. In the
  // second case the first customer's account name equals the other's displayed name, so comparing
  // names alone would confuse them.
  Object.assign(first, { username })
  second.username = ''
  await buy('复方丹参片', 2, 'linxiao')
  await page.getByText('货到付款').tap()
  shop.state.staff.bindings.set(member_id, second.member_id)
  await app.button('代客提交').tap()
  await app.told('客户已切换为“济仁诊所”')
  expect(newOrders()).toEqual([])

  await page.getByText('孙济仁').waitFor()
  await page.getByText('货到付款').tap()
  await app.loseAnswer('/api/ordercreate/create')
  await app.button('代客提交').tap()
  await app.told('交易成功')
  // Compares the whole member instead of the nickname, since names are just what can't be relied
  // on here.
  expect(newOrders().map(({ buyer }) => buyer)).toEqual([second])

  await page.goto('/tosubcontract/valet/team/team')
  await app.button('切换到康宁大药房').tap()
  await page.getByText('康宁大药房', { exact: true }).waitFor()
  // Counting doesn't wait, so the requests have to settle first. The salesman made this switch on
  // the same phone, so no message about it is expected.
  await page.waitForLoadState('networkidle')
  expect(await page.getByText('客户已切换').count()).toBe(0)
})

test('a salesman whose order got lost doesn’t pay a different customer’s order instead', async () => {
  const { page, shop } = app
  await page.clock.install()
  await buy('复方丹参片', 2, 'linxiao')
  await page.getByText('康宁大药房').first().waitFor()
  const token = shop.state.logIn(app.memberOf('jiren'))
  // Sends the same order under the other customer's token and then drops the answer. The shop thus
  // holds a matching new order that belongs to somebody else, and the phone must not take it for
  // its own.
  const orderForAnother = async (route: Route) => {
    const fields = new URLSearchParams(route.request().postData() ?? '')
    fields.set('token', token)
    await route.fetch({ postData: fields.toString() })
    await route.abort()
  }
  await page.route('**/api/ordercreate/create', orderForAnother, { times: 1 })
  const isLost = lost()
  await app.button('代客提交').tap()
  await app.button('确认支付').tap()
  await isLost
  // Skips 21 seconds of the page's time, after which the app has to give up the search.
  await page.clock.fastForward(21_000)
  await app.told('订单未提交成功')
  expect(newOrders().map(({ buyer }) => buyer.nickname)).toEqual(['济仁诊所'])
})

test('an order on its way keeps its customer, even if the salesman chooses a different customer in another tab', async () => {
  const { page, context, shop } = app
  await buy('复方丹参片', 2, 'linxiao')
  await page.getByText('货到付款').tap()
  const other = await context.newPage()
  await other.goto('/tosubcontract/valet/team/team')
  const choice = other.getByRole('button', { name: '切换到济仁诊所' })
  await choice.waitFor()

  const sent = page.waitForRequest('**/api/ordercreate/create')
  // The handler only stores the route, so the order stays on its way until `continue` is called.
  // In between, the other tab must show that its switch is waiting; if it went ahead, the order
  // could reach the wrong customer.
  const held: Route[] = []
  await page.route('**/api/ordercreate/create', (route) => void held.push(route), { times: 1 })
  await app.button('代客提交').tap()
  await sent
  await choice.tap()
  await other.getByText('切换中').waitFor()
  await held[0]?.continue()
  await app.told('交易成功')
  await other.getByText('切换中').waitFor({ state: 'hidden' })
  expect(newOrders().map(({ buyer }) => buyer.nickname)).toEqual(['康宁大药房'])
  // Both wishes are met in turn: the order goes to the first customer, and the switch takes effect
  // afterwards.
  expect(shop.state.staff.bindings.get(app.memberOf('linxiao').member_id)).toBe(
    app.memberOf('jiren').member_id,
  )
})

test('an order that may have gone to a salesman’s next customer isn’t called failed', async () => {
  const { page } = app
  await page.clock.install()
  await buy('复方丹参片', 2, 'linxiao')
  await page.getByText('货到付款').tap()
  // The salesman's customer changes on another phone, just before the order arrives.
  const change = async (route: Route) => {
    bind('jiren')
    await route.fetch()
    await route.abort()
  }
  await page.route('**/api/ordercreate/create', change, { times: 1 })
  const isLost = lost()
  await app.button('代客提交').tap()
  await isLost
  await app.told('客户已切换')
  await page.clock.fastForward(21_000)
  await app.button('查询订单').tap()
  await page.getByText('暂时无法确认订单是否已提交').waitFor()
  // The order does exist, under the next customer, so calling it failed could lead to a second
  // one.
  expect(newOrders().map(({ buyer }) => buyer.nickname)).toEqual(['济仁诊所'])
})

test('a salesman can submit an order before the phone knows which customer it is for', async () => {
  const { page } = app
  // Held back before the checkout opens, so the customer is still unknown at the tap. The
  // submission has to wait for the answer and then go through without another tap.
  const customer = await app.holdAnswer('/getAgent*')
  await buy('复方丹参片', 2, 'linxiao')
  await page.getByText('货到付款').tap()
  await app.button('代客提交').tap()
  customer.release()
  await app.told('交易成功')
  expect(newOrders().map(({ buyer }) => buyer.nickname)).toEqual(['康宁大药房'])
})
