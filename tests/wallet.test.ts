import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, field, loseAnswer, openAs, memberOf, told } = app
const member = '/otherpages/member'

const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)
const walletOf = (username: string) => app.shop.state.wallets.of(memberOf(username))

test('a customer withdraws money to a chosen account, and finds the withdrawal in the records', async () => {
  const { page, shop } = app
  await page.clock.install()
  await openAs('kangning', `${member}/balance/balance`)
  const before = Number(walletOf('kangning').balance_money)
  await button('提现').tap()
  await field('提现金额').fill('9.99')
  await page.getByText('6200 0000 0000 0101').tap()
  await page.getByRole('button', { name: 'kangning@example.com' }).tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
  await page.getByText('kangning@example.com').waitFor()
  await expect.poll(() => field('提现金额').inputValue()).toBe('9.99')

  await button('申请提现').tap()
  await told('提现金额小于最低提现金额')
  await field('提现金额').fill('120.5')
  shop.state.faults.set('/api/memberwithdraw/apply', { kind: 'rubbish', times: 1 })
  await button('申请提现').tap()
  // For 20 seconds the shop might still be working on it.
  await told('正在确认提现')
  await page.clock.fastForward(21_000)
  await told('网络异常，请稍后重试')
  await button('申请提现').dblclick()
  await told('提现申请成功')
  await arrived(`${member}/withdrawal/withdrawal`)
  expect(Number(walletOf('kangning').balance_money)).toBe(before - 120.5)
  await page.getByRole('button', { name: '提现到支付宝' }).tap()
  await page.getByText('待审核').waitFor()
  await page.getByText('kangning@example.com').waitFor()

  await page.goto(`${member}/balance_detail/balance_detail`)
  await page.getByText('-120.50').waitFor()
})

test('a withdrawal whose answer got lost is found by its member, even after a different member’s login', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  const count = () => shop.state.withdrawals.of(customer.member_id).length
  const before = count()
  const form = `${member}/apply_withdrawal/apply_withdrawal`
  await page.goto('/')
  await page.evaluate(
    (text) => localStorage.setItem('token', text),
    JSON.stringify(shop.state.logIn(customer)),
  )
  await page.goto(form)
  await field('提现金额').fill('100')
  await page.getByText('6200 0000 0000 0101').waitFor()
  await loseAnswer('/api/memberwithdraw/apply')
  // The shop can't say either whether the request has arrived.
  page.on('request', (request) => {
    if (!request.url().includes('/api/memberwithdraw/apply')) return
    shop.state.faults.set('/api/memberwithdraw/page', { kind: 'rubbish' })
  })
  await button('申请提现').tap()
  await told('正在确认提现')
  // The phone learns meanwhile whose login it is.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('userInfo'))).not.toBeNull()

  const switchTo = async (nickname: string) => {
    await page.goto(`${member}/multiaccount/index`)
    await page.locator('article', { hasText: nickname }).getByRole('button', { name: '切换' }).tap()
    await arrived('/pages/member/index/index')
    await page.goto(form)
  }
  await switchTo('康宁大药房城西店')
  shop.state.faults.clear()
  await field('提现金额').waitFor()
  await switchTo(customer.nickname)
  await arrived(`${member}/withdrawal/withdrawal`)
  expect(count()).toBe(before + 1)
})

test('a customer can request a withdrawal while the shop can’t list the earlier ones', async () => {
  const { shop } = app
  const count = () => shop.state.withdrawals.of(memberOf('kangning').member_id).length
  const before = count()
  shop.state.faults.set('/api/memberwithdraw/page', { kind: 'refuse', message: '系统繁忙' })
  await openAs('kangning', `${member}/apply_withdrawal/apply_withdrawal`)
  await field('提现金额').fill('100')
  await app.page.getByText('6200 0000 0000 0101').waitFor()
  await button('申请提现').tap()
  await told('提现申请成功')
  expect(count()).toBe(before + 1)
})

test('a withdrawal isn’t sent once the customer has gone back', async () => {
  const { page, shop } = app
  const count = () => shop.state.withdrawals.of(memberOf('kangning').member_id).length
  const before = count()
  await openAs('kangning', `${member}/balance/balance`)
  const fillIn = async () => {
    await button('提现').tap()
    await field('提现金额').fill('20')
    await page.getByText('6200 0000 0000 0101').waitFor()
  }
  await fillIn()
  const records = await app.holdAnswer('/api/memberwithdraw/page')
  await button('申请提现').tap()
  await records.asked
  await page.goBack()
  records.release()
  await fillIn()
  await button('申请提现').tap()
  await arrived(`${member}/withdrawal/withdrawal`)
  expect(count()).toBe(before + 1)
})

test('money only goes to the account that the customer sees', async () => {
  const { page, shop } = app
  const { member_id } = memberOf('kangning')
  const before = shop.state.withdrawals.of(member_id).length
  const busy = { kind: 'refuse', message: '系统繁忙，请稍后再试', times: 1 } as const
  shop.state.faults.set('/api/memberbankaccount/defaultinfo', busy)
  await openAs('kangning', `${member}/apply_withdrawal/apply_withdrawal`)
  await field('提现金额').fill('100')
  await button('申请提现').tap()
  await told('加载中')
  await page.getByText('6200 0000 0000 0101').waitFor()
  // The customer changes the default account on another phone.
  shop.state.bankAccounts.makeDefault(member_id, '2')
  shop.state.faults.set('/api/memberbankaccount/defaultinfo', { kind: 'rubbish', times: 1 })
  await button('申请提现').tap()
  await told('提现账户加载失败')
  await button('申请提现').tap()
  await told('提现账户已变更')
  await page.getByText('kangning@example.com').waitFor()
  expect(shop.state.withdrawals.of(member_id)).toHaveLength(before)
  await button('申请提现').tap()
  await arrived(`${member}/withdrawal/withdrawal`)
  expect(shop.state.withdrawals.of(member_id)[0]?.to.account_number).toBe('kangning@example.com')
})

test('a customer without an account for payouts adds one on the way to a withdrawal', async () => {
  const { page, shop } = app
  await openAs('jiren', `${member}/apply_withdrawal/apply_withdrawal`)
  await button('申请提现').tap()
  await told('请先添加提现方式')
  await button('还没有账户去创建').tap()
  await button('新增账户').tap()
  await field('账户类型').selectOption('支付宝')
  await field('姓名').fill('孙济仁')
  await field('手机号码').fill('13800000104')
  await button('保存').tap()
  await page.getByText('请输入提现账号').last().waitFor()
  await field('提现账号').fill(' jirne＠ example.com ')
  await button('保存').tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
  await page.getByRole('button', { name: 'jirne@example.com' }).tap()
  await button('修改').tap()
  await field('提现账号').fill('jiren@example.com')
  await button('保存').tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
  await page.getByText('jiren@example.com').waitFor()
  expect(shop.state.bankAccounts.of(memberOf('jiren').member_id)).toMatchObject([
    { withdraw_type: 'alipay', bank_account: 'jiren@example.com', is_default: 1 },
  ])

  // A second account doesn't replace the first one unasked.
  await page.getByRole('button', { name: 'jiren@example.com' }).tap()
  await button('新增账户').tap()
  await field('账户类型').selectOption('支付宝')
  await field('姓名').fill('孙济仁')
  await field('手机号码').fill('13800000104')
  await field('提现账号').fill('clinic@example.com')
  await button('保存').tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
  await page.getByText('jiren@example.com').waitFor()
})

test('a visitor sees the balance after the login, and goes back to the customer centre', async () => {
  await app.page.goto(`${member}/balance/balance`)
  await button('立即登录').tap()
  await app.logIn('kangning')
  await arrived(`${member}/balance/balance`)
  await app.page.getByText(walletOf('kangning').balance_money).waitFor()
  await button('返回').tap()
  await arrived('/pages/member/index/index')
})

test('a refused change of the default account isn’t shown as done', async () => {
  const { page, shop } = app
  await openAs('kangning', `${member}/account/account?back=${member}/apply_withdrawal/apply_withdrawal`)
  shop.state.faults.set('/api/memberbankaccount/setdefault', { kind: 'refuse', message: '账户已停用' })
  await page.getByRole('button', { name: 'kangning@example.com' }).tap()
  await told('账户已停用')
  expect(new URL(page.url()).pathname).toBe(`${member}/account/account`)

  // Here `data` says that it is done, not the code.
  await page.route('**/api/memberbankaccount/setdefault', (route) =>
    route.fulfill({ json: { code: 1, message: '', data: '1' } }),
  )
  await page.getByRole('button', { name: 'kangning@example.com' }).tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
})

test('the records of points first show the order that they were opened for, and lead to it', async () => {
  const { page, shop } = app
  const order = shop.state.orders.of(101).findLast(({ status }) => status === 'completed')
  const asked: (string | null)[] = []
  page.on('request', (request) => {
    if (request.url().includes('/api/memberaccount/page')) {
      asked.push(new URLSearchParams(request.postData() ?? '').get('related_id'))
    }
  })
  const related = `related_id=${order?.order_id}&from_type=memberconsume`
  await openAs('kangning', `${member}/point_detail/point_detail?${related}`)
  await page.getByRole('button', { name: '消费奖励' }).waitFor()
  await expect.poll(() => page.getByRole('listitem').count()).toBe(1)
  await page.getByRole('button', { name: '消费奖励' }).tap()
  // The order is for virtual goods.
  await arrived('/copyPage/order/detail_virtual/detail_virtual')
  await page.getByText(order?.order_no ?? '').waitFor()
  await page.goBack()
  const id = String(order?.order_id)
  await expect.poll(() => asked).toEqual([id, id])

  await field('类型').selectOption('积分兑换')
  await page.getByText('积分商城兑换').first().waitFor()
  expect(asked).toEqual([id, id, '0'])
})
