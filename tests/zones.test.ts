import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()

const managed = '/tosubcontract/membersalControl'
const card = (text: string) => app.page.getByRole('article').filter({ hasText: text }).first()
const tap = (text: string, name: string) => card(text).getByRole('button', { name, exact: true }).tap()

test('a manager opens a zone to a customer, who finds its goods', async () => {
  const { page } = app
  await app.openAs('linxiao', `${managed}/index/index`)
  await tap('诊所常备专区', '人员管理')
  await tap('待签约客户', '管理')
  await app.button('立即添加').tap()
  await page.getByPlaceholder('请输入需要查询的成员').fill('康宁')
  await app.button('添加 康宁大药房').tap()
  await app.button('删除 康宁大药房').waitFor()

  await page.goBack()
  await app.button('添加 康宁大药房').tap()
  await app.told('该客户已在客户组中')

  await app.openAs('kangning', '/tosubcontract/salControl/index/index')
  await page.getByRole('button', { name: '诊所常备专区' }).tap()
  const goods = page.locator('.zone-goods')
  await expect.poll(() => goods.count()).toBe(5)
  await app.button('价格').tap()
  await expect.poll(() => goods.first().innerText()).toContain('阿莫西林胶囊')
  const words = page.getByPlaceholder('请输入您要搜索的商品')
  await words.fill('胶囊')
  await words.press('Enter')
  await expect.poll(() => goods.count()).toBe(2)
  await words.fill('')
  await words.press('Enter')
  await expect.poll(() => goods.count()).toBe(5)
  await app.button('筛选').tap()
  await page.getByPlaceholder('最高价').fill('0')
  await app.button('确定').tap()
  await app.told('请输入最高价')
  await page.getByPlaceholder('最高价').fill('10')
  await app.button('确定').tap()
  await expect.poll(() => goods.count()).toBeLessThan(5)
  await page.getByText('阿莫西林胶囊').tap()
  await page.waitForURL('**/pages/goods/detail/detail?sku_id=*')
})

test('the goods of a zone can be sorted by sales, and filtered by category and free delivery', async () => {
  const { page } = app
  await app.openAs('kangning', '/tosubcontract/salControl/index/index')
  await page.getByRole('button', { name: '新客体验专区' }).tap()
  const names = () => page.locator('.zone-goods strong').allInnerTexts()
  await expect.poll(names).toEqual(['双黄连口服液', '健胃消食片', '碘伏消毒液'])
  await app.button('销量').tap()
  await expect.poll(names).toEqual(['碘伏消毒液', '健胃消食片', '双黄连口服液'])
  await app.button('筛选').tap()
  await app.button('中成药').tap()
  await app.button('确定').tap()
  await expect.poll(names).toEqual(['健胃消食片', '双黄连口服液'])
  await app.button('筛选').tap()
  await app.button('包邮').tap()
  await app.button('确定').tap()
  await page.getByText('暂无商品').waitFor()
})

test('a manager pays for several orders of a zone at once', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('kangning')
  const [closed, order] = shop.state.orders.of(member_id).filter(({ status }) => status === 'unpaid')
  // The first one was to be paid by a transfer, which isn't offered together with others.
  if (closed && order) closed.settlement = order.settlement
  await app.openAs('linxiao', `${managed}/menberprderlist/list?id=3`)
  await page.getByRole('tab', { name: '待付款' }).tap()
  const tick = (order_no = '') => page.getByLabel(`选择订单 ${order_no}`)
  await tick(closed?.order_no).check()
  await tick(order?.order_no).check()
  await app.button('合并付款').tap()
  await page.getByText('155.10').waitFor()
  await page.getByRole('button', { name: '关闭', exact: true }).tap()

  // A closed order can't be paid any more.
  await tap(closed?.order_no ?? '', '关闭订单')
  await app.button('确定').tap()
  await tick(closed?.order_no).waitFor({ state: 'detached' })
  await app.button('合并付款').tap()
  await page.getByText('127.70', { exact: true }).waitFor()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect([closed?.status, order?.status]).toEqual(['closed', 'paid'])
  await page.goBack()
  await page.getByRole('tab', { name: '待付款' }).waitFor()
  await expect.poll(() => app.button('合并付款').count()).toBe(0)
})

test('an order that its buyer has paid meanwhile doesn’t stop a distributor from paying the others', async () => {
  const { page, shop } = app
  const unpaidBy = (username: string) =>
    shop.state.orders.of(app.memberOf(username).member_id).find(({ status }) => status === 'unpaid')
  const [order, other] = [unpaidBy('kh106'), unpaidBy('kh107')]
  await app.openAs('kangning', '/otherpages/fenxiao/index/index')
  await app.button('控销专区').tap()
  await tap('合作药店专区', '订单列表')
  await page.getByRole('tab', { name: '待付款' }).tap()
  const tick = (order_no = '') => page.getByLabel(`选择订单 ${order_no}`)
  await tick(order?.order_no).check()
  await tick(other?.order_no).check()
  shop.state.payments.settle(other?.out_trade_no)
  await app.button('合并付款').tap()
  await app.button('确认支付').tap()
  await app.told('订单已支付或已关闭，已取消选择')
  await tick(other?.order_no).waitFor({ state: 'detached' })
  await app.button('合并付款').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(order?.status).toBe('paid')
})
