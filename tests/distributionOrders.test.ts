import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, openAs, told } = app
const fenxiao = '/otherpages/fenxiao'

const tab = (name: string) => app.page.getByRole('tab', { name, exact: true })
const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)

test('a distributor follows the orders that bring commission, and sees how much each of them brings', async () => {
  const { page } = app
  await openAs('kangning', `${fenxiao}/index/index`)
  await page.getByRole('button', { name: '进行中' }).tap()
  await page.getByText('待付款').first().waitFor()
  await expect.poll(() => tab('待结算').getAttribute('aria-selected')).toBe('true')

  await button('筛选').tap()
  await page.getByPlaceholder('请输入客户名称/电话').fill('济仁')
  await button('已发货').tap()
  await button('确定').tap()
  await page.getByText('订单自动收货倒计时：05天').waitFor()
  await button('查看物流').tap()
  await page.getByText('示例快递').waitFor()
  await page.goBack()

  const earned = await page.getByRole('listitem').first().textContent()
  await page.getByRole('button', { name: '阿莫西林胶囊' }).tap()
  await page.getByText('分佣层级：').waitFor()
  await page.getByText(earned?.split('-').at(-1) ?? '', { exact: true }).waitFor()

  // The orders of others stay closed.
  await page.goto(`${fenxiao}/order_detail/order_detail?id=1`)
  await told('未获取到订单信息！')
  await arrived(`${fenxiao}/order/order`)
})

test('a distributor gets through the team to the orders of its customers, but not to those of others', async () => {
  const { page } = app
  const answer = page.waitForResponse(/order\/newPage/)
  await openAs('jiren', `${fenxiao}/order/order`)
  await page.getByText('二级合计佣金').first().waitFor()
  expect(await (await answer).text()).not.toContain('康宁大药房')
  await page.goto(`${fenxiao}/relation/relation?member_id=106`)
  await page.getByText('您没有查看权限').waitFor()

  await openAs('kangning', `${fenxiao}/team/team`)
  await tab('下级分销商').tap()
  await button('济仁诊所').tap()
  await arrived(`${fenxiao}/municipal/municipal`)
  await tab('下级分销商').tap()
  await button('惠民诊所').tap()
  await page.getByText('暂无一级分销商').waitFor({ state: 'hidden' })
  await page.locator('.customer-row .card-target:visible').tap()
  await arrived(`${fenxiao}/relation/relation`)
  await page.getByText('三级合计佣金').first().waitFor()
})

test('the sales of a distributor’s team open above those of the user’s own team', async () => {
  const { page } = app
  await openAs('kangning', '/tosubcontract/salesstatistics/team/team')
  const figures = page.locator('.customer-row:visible', { hasText: '济仁诊所' })
  const all = await figures.getByText('总金额：').textContent()
  await figures.getByRole('button').tap()
  await page.getByText(all ?? '').waitFor({ state: 'hidden' })
  await page.goBack()
  await page.getByText(all ?? '').waitFor()
})
