import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()

const list = '/subcontractingPages/businessList/businessList'
const card = (name: string) => app.page.getByRole('heading', { name, exact: true })
const counted = (count: number) => app.page.getByText(`合计 ${count} 人`).waitFor()

test('a salesman filters the customers by district, and opens the orders of one', async () => {
  const { page } = app
  await app.openAs('linxiao', `${list}?level=3&salesman_id=15`)
  await card('安康连锁药房').waitFor()
  await app.button('筛选').tap()
  await app.field('省份').selectOption('浙江省')
  await app.field('城市').selectOption('杭州市')
  await app.field('区县').selectOption('西湖区')
  // A different province clears the city and the district.
  await app.field('省份').selectOption('江苏省')
  await expect.poll(() => app.field('区县').isDisabled()).toBe(true)
  await app.field('省份').selectOption('浙江省')
  await app.field('城市').selectOption('杭州市')
  await app.field('区县').selectOption('拱墅区')
  await app.button('确定').tap()
  await counted(1)
  await app.button('订单列表').tap()
  const order = app.shop.state.orders.of(app.memberOf('kh107').member_id).at(-1)
  await page.getByText(order?.order_no ?? '').waitFor()
})

test('a customer who hasn’t ordered for too long leaves the salesman’s list, which only reloads once', async () => {
  const { page, shop } = app
  const customer = app.memberOf('kh110')
  const letPass = (seconds: number) => {
    for (const { events } of shop.state.orders.of(customer.member_id)) {
      for (const event of events) event.time = Math.floor(Date.now() / 1000) - seconds
    }
  }
  const patience = 100 * 86_400
  letPass(patience - 300)
  await page.clock.install()
  let asked = 0
  page.on('request', (request) => (asked += Number(request.url().includes('myTeamList'))))
  await app.openAs('linxiao', `${list}?level=3&salesman_id=15`)
  await card(customer.nickname).waitFor()
  letPass(patience)
  await page.clock.fastForward(310_000)
  await card(customer.nickname).waitFor({ state: 'detached' })
  expect(asked).toBe(2)
  expect(customer.parent_id).toBeUndefined()
})

test('a manager gets through the team to the customers of a salesman', async () => {
  const { page } = app
  await app.openAs('heshuting', `${list}?level=1&salesman_id=19`)
  await card('赵明远').tap()
  await card('林佳怡').tap()
  await card('东方大药房').waitFor()
  await page.getByText('我的客户', { exact: true }).waitFor()
  await counted(3)
})

test('the national agent picks a customer for the goods list, and takes the choice back', async () => {
  const { page } = app
  await app.openAs('quanguo', '/pages/goods/list/list?showCar=false&showCommission=true&ifAllType=true')
  await app.button('请选择下单客户').tap()
  await page.getByPlaceholder('请输入客户姓名/账号/电话').fill('东方')
  const choice = page.getByRole('button', { name: '东方大药房' })
  await choice.tap()
  await app.button('确定').tap()
  await app.button('东方大药房').tap()
  await page.getByRole('button', { name: '东方大药房', pressed: true }).tap()
  await app.button('确定').tap()
  await app.button('请选择下单客户').waitFor()
})
