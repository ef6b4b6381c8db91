import { expect, test } from 'vitest'
import { dateText } from '../src/services/time.ts'
import { useApp } from './support/app.ts'

const app = useApp()

const pages = '/subcontractingPages'

/** Chooses today or this month as the beginning and the end. */
async function chooseNow() {
  for (const name of ['选择开始时间', '选择结束时间']) {
    await app.button(name).tap()
    await app.button('确定').tap()
    await app.button(name).waitFor({ state: 'detached' })
  }
}

test('a salesman’s totals are still those of the chosen months after a look at a different screen', async () => {
  const { page } = app
  await app.openAs('linxiao', `${pages}/business/business`)
  const total = page.getByRole('button', { name: '总订单量' })
  const all = await total.innerText()
  const infos = app.sentTo('/staff/api/Salesman/info')
  await chooseNow()
  const ofMonth = () => total.innerText().then((text) => (/^\d/.test(text) ? text : all))
  await expect.poll(ofMonth).not.toBe(all)
  const chosen = await total.innerText()

  await app.button('我的数据').tap()
  await page.getByText('客户活跃情况').waitFor()
  await page.goBack()
  await expect.poll(() => infos.length).toBe(2)
  expect(infos[1]).toMatchObject({ startTime: expect.stringMatching(/^\d{4}年\d\d月$/) })
  await expect.poll(() => total.innerText()).toBe(chosen)
})

test('the tasks of a salesman lead a manager to the orders of this salesman, even after a reload', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('linjiayi')
  // On the first of a month there may be no order yet.
  const order = shop.state.orders.all.findLast(({ buyer }) => buyer.nickname === '东方大药房')
  for (const event of order?.events ?? []) event.time = Math.floor(Date.now() / 1000)
  await page.addInitScript(
    (salesman) => {
      if (!sessionStorage.length) localStorage.setItem('lin_salesman_info', JSON.stringify(salesman))
    },
    { salesman_id: member_id, salesman_name: '林佳怡' },
  )
  await app.openAs('heshuting', `${pages}/businessMyTask/businessMyTask?salesman_id=${member_id}`)
  await page.getByText('林佳怡').waitFor()
  await page.reload()
  await page.getByText('林佳怡').waitFor()

  const asked = app.sentTo('/staff/api/Salesman/salesmanTaskOrder')
  await page.getByRole('button', { name: '月度订单' }).tap()
  await page.getByText('东方大药房').first().waitFor()
  await page.reload()
  await page.getByText('东方大药房').first().waitFor()
  expect(asked.map(({ salesman_id }) => salesman_id)).toEqual([`${member_id}`, `${member_id}`])
  await expect.poll(() => page.getByText('康宁大药房').count()).toBe(0)
})

test('the national agent gets from the commissions of chosen days to a salesman’s orders of the same days', async () => {
  const { page } = app
  await app.openAs('quanguo', `${pages}/business/business`)
  await app.button('提成统计').tap()
  await chooseNow()
  await page.getByPlaceholder('请输入业务员姓名/电话').fill('林晓')
  await page.getByText('业务员账号：').nth(1).waitFor({ state: 'detached' })
  const asked = app.sentTo('/staff/api/SalesmanOrder/getNationalAgencyPage')
  await page.getByRole('button', { name: '林晓' }).tap()
  await expect.poll(() => asked.length).toBe(1)
  const today = dateText(new Date())
  expect(asked[0]).toMatchObject({ salesman_name: '林晓', create_time: today, end_time: today })
})

test('a salesman sees the shop’s own page of sales', async () => {
  await app.openAs('linxiao', '/subcontractingPages/echarts/echarts')
  const page = app.page.frameLocator('iframe').frameLocator('iframe')
  await page.getByRole('listitem').first().waitFor()
})

test('a salesman who isn’t logged in gets to a screen of the workbench through the login', async () => {
  const { page } = app
  await page.goto(`${pages}/mydata/mydata?salesman_id=15`)
  await app.button('去登录').tap()
  await app.logIn('heshuting')
  await page.getByText('客户活跃情况').waitFor()
  expect(page.url()).toContain('mydata?salesman_id=15')
})
