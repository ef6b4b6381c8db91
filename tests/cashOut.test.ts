import { expect, test } from 'vitest'
import { applyFor, statementsOf } from '../shop/staff/payouts.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, field, openAs, told } = app
const cashOut = '/subcontractingPages/cashOut'

const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)

test('the statements that a salesman has ticked are paid out once', async () => {
  const { page, shop } = app
  const before = shop.state.payouts.length
  await page.clock.install()
  // Fields of a statement that the app doesn't read are sent back with it.
  await page.route('**/staff/api/SalesmanWithdrawal/statistics', async (route) => {
    const response = await route.fetch()
    const { data, ...answer } = await response.json()
    const rows = (data.data ?? data).map((row: object) => ({ ...row, batch: { no: '07' } }))
    await route.fulfill({ json: { ...answer, data: data.data ? { ...data, data: rows } : rows } })
  })
  const sent: (string | null)[] = []
  page.on('request', (request) => {
    if (!request.url().endsWith('/SalesmanWithdrawal/apply')) return
    sent.push(new URLSearchParams(request.postData() ?? '').get('data'))
  })
  await openAs('linxiao', '/subcontractingPages/business/business')
  await button('申请提现').tap()
  await button('提现').tap()
  await button('提现').tap()
  await told('请选择提现数据')
  const statement = (kind: string) =>
    page.getByRole('article').filter({ hasText: kind }).getByRole('checkbox').first()
  const [commission, reward] = [statement('佣金'), statement('奖励')]
  await commission.check()
  await reward.check()

  // The accounts lead back to the same form.
  await page.getByText('6200 0000 0000 0015').tap()
  await page.getByRole('button', { name: '林晓' }).tap()
  await arrived(`${cashOut}/cashMoney`)
  await expect.poll(() => reward.isChecked()).toBe(true)
  await reward.uncheck()

  shop.state.faults.set('/staff/api/salesmanwithdrawal/apply', { kind: 'rubbish', times: 1 })
  await button('提现').tap()
  // For 20 seconds the shop might still be working on it.
  await told('正在确认提现')
  await page.clock.fastForward(21_000)
  await told('网络异常，请稍后重试')
  await expect.poll(() => commission.isChecked()).toBe(true)
  await button('提现').dblclick()
  await told('提现申请成功')
  await arrived('/subcontractingPages/business/business')
  const payouts = shop.state.payouts.slice(before)
  expect(payouts).toMatchObject([{ salesman_id: 15, kind: 'order', status: 'applied' }])
  expect(JSON.parse(sent.at(-1) ?? '')).toMatchObject([{ type: 'order', batch: { no: '07' } }])

  await button('申请提现').tap()
  await button('提现明细').tap()
  await page.getByRole('tab', { name: '待审核' }).tap()
  await page.getByText(`-￥${((payouts[0]?.amount ?? 0) / 100).toFixed(2)}`).waitFor()
})

test('a statement whose payout was requested elsewhere is no longer listed or part of the sum', async () => {
  const { page, shop } = app
  await openAs('linxiao', `${cashOut}/cashMoney`)
  const boxes = page.getByRole('checkbox')
  await boxes.first().check()
  const salesman = app.memberOf('linxiao')
  const [gone, ...others] = statementsOf(shop.state, salesman).filter(({ status }) => status === 'open')
  if (!gone) throw new Error('nothing earned')
  const to = { transfer_type: 'bank', realname: '', mobile: '', bank_name: '', account_number: '' }
  applyFor(shop.state, salesman, [gone], to)

  await button('提现').tap()
  await told('所选月份已申请提现，请刷新后重试')
  await expect.poll(() => boxes.count()).toBe(others.length)
  await page.getByText('￥0.00', { exact: true }).waitFor()
  await boxes.first().check()
  await button('提现').tap()
  await told('提现申请成功')
})

test('an amount is only paid out within its limits, and only once if the answer is lost', async () => {
  const { page, shop } = app
  const before = shop.state.payouts.length
  await openAs('linxiao', `${cashOut}/reward`)
  await page.getByText('输入金额小于最小可提现金额¥10').waitFor()
  await button('提现').tap()
  await told('不满足提现要求')
  // What is typed takes the place of the preset 1.
  await app.field('提现金额').tap()
  await page.keyboard.type('5')
  await expect.poll(() => app.field('提现金额').inputValue()).toBe('5')
  await button('全部提现').tap()
  await page.getByText('最小提现金额为¥10').waitFor()
  await app.loseAnswer('/staff/api/SalesmanWithdrawal/apply')
  await button('提现').tap()
  await told('提现申请成功')
  expect(shop.state.payouts.slice(before)).toMatchObject([{ kind: 'reward', month: '', status: 'applied' }])
})

test('if nobody can confirm a payout, the salesman can look for it, and doesn’t request it twice', async () => {
  const { page, shop } = app
  const before = shop.state.payouts.length
  await page.clock.install()
  await openAs('linxiao', `${cashOut}/reward`)
  await button('全部提现').tap()
  await app.loseAnswer('/staff/api/SalesmanWithdrawal/apply')
  page.on('request', (request) => {
    if (!request.url().endsWith('/SalesmanWithdrawal/apply')) return
    shop.state.faults.set('/staff/api/salesmanwithdrawal/withdrawallist', { kind: 'rubbish' })
  })
  await button('提现').tap()
  await told('正在确认提现')
  await page.clock.fastForward(21_000)
  await button('查看记录').tap()
  await arrived(`${cashOut}/list`)
  // The list can't say either whether the payout was requested.
  await page.goBack()
  shop.state.faults.clear()
  await button('提现').tap()
  await told('上一笔提现已提交')
  expect(shop.state.payouts.slice(before)).toHaveLength(1)
})

test('a salesman registers goods that a customer wanted and the shop didn’t have', async () => {
  const { page, shop } = app
  // The form needs the salesman's own record.
  shop.state.faults.set('/staff/api/salesman/info', { kind: 'rubbish', times: 1 })
  await openAs('linxiao', '/subcontractingPages/stockout/stockout')
  await button('重试').tap()
  await field('商品名称').fill('板蓝根颗粒')
  await button('提交').tap()
  await page.getByText('请选择客户', { exact: true }).waitFor()
  await field('客户').tap()
  await page.getByText('西溪大药房').first().tap()
  shop.state.faults.set('/staff/api/salesman/myteamlist', { kind: 'refuse', times: 1 })
  await button('确定').tap()
  await page.getByText('西溪大药房').waitFor()
  // The other missing entries are still named.
  await page.getByText('请填写完整信息').last().waitFor()
  await expect.poll(() => page.getByText('请选择客户', { exact: true }).count()).toBe(0)

  await field('商品规格').fill('10g*20袋')
  await field('厂家').fill('示例药业')
  await field('缺货数量').fill('三十盒')
  await button('提交').dblclick()
  await told('提交成功')
  expect(shop.state.stockouts).toMatchObject([
    { goods_name: '板蓝根颗粒', stockout_num: '三十盒', customer: { nickname: '西溪大药房' } },
  ])
})
