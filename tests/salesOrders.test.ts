import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, openAs } = app
const tab = (name: string) => app.page.getByRole('tab', { name })

test('a manager gets from the month’s sales to their orders, and finds those of a customer', async () => {
  const { page, shop } = app
  await openAs('heshuting', '/subcontractingPages/business/business')
  const month = page.getByRole('button', { name: '当月订单' })
  const count = parseInt((await month.textContent()) ?? '')
  await month.tap()
  await page.getByText(`有效订单数：${count}`).waitFor()

  await button('筛选').tap()
  await page.getByPlaceholder('请输入客户名称/电话').fill('济仁')
  await page.keyboard.press('Escape')
  // Only a confirmed filter is used.
  const asked = page.waitForRequest(/SalesmanOrder\/page/)
  await tab('待结算').tap()
  expect((await asked).postData()).not.toContain(encodeURIComponent('济仁'))

  const orders = shop.state.orders.of(app.memberOf('jiren').member_id)
  await tab('全部').tap()
  await button('筛选').tap()
  await button('重置').tap()
  await page.getByPlaceholder('请输入客户名称/电话').fill('济仁')
  await button('确定').tap()
  await tab(`全部 ${orders.length}`).waitFor()
  await page.getByText('一级合计佣金').first().waitFor()
  await expect.poll(() => page.getByText('康宁大药房').count()).toBe(0)
  await tab('已退款').tap()
  await page.getByText('雾化器').waitFor()
})

test('after midnight, the list moves on from today to the next day, unless the user has chosen a day', async () => {
  const { page } = app
  const day = (date: string) =>
    page.waitForRequest((request) => request.postData()?.includes(`create_time=${date}`) ?? false)
  await page.clock.install({ time: '2026-03-05T23:50' })
  await openAs('linxiao', '/subcontractingPages/order/order?transfer=today')
  await button('筛选').tap()
  await page.getByPlaceholder('请输入客户名称/电话').fill('济仁')
  await button('确定').tap()
  const next = day('2026-03-06')
  await page.clock.fastForward('01:00:00')
  await next

  await button('筛选').tap()
  for (const name of ['下单开始时间', '下单截止时间']) {
    await button(`${name} 2026-03-06`).tap()
    const picker = page.getByRole('dialog', { name })
    await picker.getByRole('button', { name: '05', exact: true }).tap()
    await picker.getByRole('button', { name: '确定' }).tap()
  }
  const chosen = day('2026-03-05')
  await button('确定').tap()
  await chosen
  await page.clock.fastForward('24:00:00')
  await button('筛选').tap()
  await button('下单截止时间 2026-03-05').tap()
  const picker = page.getByRole('dialog', { name: '下单截止时间' })
  await picker.getByRole('button', { name: '07', exact: true }).waitFor()
})

test('an open workbench loads new figures after midnight', async () => {
  const { page } = app
  await page.clock.install({ time: '2026-03-05T23:50' })
  await openAs('linxiao', '/subcontractingPages/business/business')
  await page.getByText('今日销售额').waitFor()
  const counted = page.waitForRequest('**/Salesman/info**')
  await page.clock.fastForward('01:00:00')
  await counted
})

test('the days chosen in the goods list also apply to the orders of each of its goods', async () => {
  const { page } = app
  await openAs('quanguo', '/pages/goods/list/list?showCar=false&showCommission=true&ifAllType=true')
  await button('筛选').tap()
  await button('结束时间').tap()
  const picker = page.getByRole('dialog', { name: '结束时间' })
  await picker.getByRole('button', { name: '2001', exact: true }).dispatchEvent('click')
  await picker.getByRole('button', { name: '确定' }).tap()
  await picker.waitFor({ state: 'hidden' })
  await button('确定').tap()
  // The chosen days stay if the user resets the drawer, but closes it without "确定".
  await button('筛选').tap()
  await button('重置').tap()
  await page.keyboard.press('Escape')

  for (const number of [0, 1]) {
    await button('销售订单').nth(number).tap()
    await page.getByText('暂无订单').waitFor()
    await button('筛选').tap()
    await page.getByRole('button', { name: '下单截止时间 2001-' }).waitFor()
    await page.keyboard.press('Escape')
    await page.goBack()
  }
})

test('a salesman sees neither the orders of other teams nor what the managers earn', async () => {
  const { page } = app
  const answer = page.waitForResponse(/SalesmanOrder\/page/)
  await openAs('linxiao', '/subcontractingPages/order/order?salesman_id=15')
  await page.getByText('三级区域业务员：林晓').first().waitFor()
  expect(await (await answer).text()).not.toContain('何淑婷')
  await page.goto('/subcontractingPages/order/order?salesman_id=22')
  await page.getByText('您没有查看权限').first().waitFor()
})
