import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()

const pool = '/highseasPage/highseasMain/highseasMain'

test('a salesman reserves a customer and records the visit with photos', async () => {
  const { page, context, shop } = app
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.27, longitude: 120.14 })
  await app.openAs('linxiao', `${pool}?type=salseman&level=3`)
  const findCustomer = () => page.getByPlaceholder('请输入客户名称或账号').fill('边城')
  await findCustomer()
  await expect.poll(() => page.getByText('***********').count()).toBe(1)
  await app.button('预约').tap()
  await page.getByText('13800000123').waitFor()

  await app.button('填写拜访信息').tap()
  await app.button('保存').tap()
  await page.getByText('请选择拜访方式').waitFor()
  await page.getByText('请选择拜访时间').waitFor()
  await page.getByText('上门拜访').tap()
  await page.getByRole('button', { name: '拜访时间' }).tap()
  await app.button('下一步').tap()
  await app.button('确定').tap()
  const photo = await page.screenshot()
  /** The camera only opens once the app has found the phone's place. */
  async function takePhoto() {
    const camera = page.waitForEvent('filechooser')
    await app.button('拍摄照片').tap()
    await (await camera).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: photo })
  }
  await page.route('**/api/upload/headimg', (route) => route.abort(), { times: 1 })
  await takePhoto()
  const lost = page.getByText('点击重试')
  await lost.waitFor()
  await app.button('保存').tap()
  await app.told('有照片未上传')
  await lost.tap()
  await lost.waitFor({ state: 'detached' })
  await app.endBrowser()
  await page.getByRole('img', { name: '现场图片1' }).waitFor()
  await app.button('取消').tap()
  await app.button('留在此页').tap()
  const ended = { json: { code: 8888, message: '登录已失效' } }
  await page.route('**/addVisitInfo', (route) => route.fulfill(ended), { times: 1 })
  await app.button('保存').tap()
  await app.button('确定').tap()
  await app.logIn('linxiao')
  await page.getByRole('img', { name: '现场图片1' }).waitFor()
  await takePhoto()
  await page.getByRole('img', { name: '现场图片2' }).waitFor()
  await app.button('保存').tap()

  await app.told('保存成功')
  await page.goto(`${pool}?type=salseman&level=3`)
  await findCustomer()
  await app.button('填写拜访信息').waitFor({ state: 'detached' })
  await app.button('边城药店').tap()
  await page.getByText('浙江省杭州市西湖区示例路 2 号').waitFor()
  await page.goBack()
  await app.button('取消预约').tap()
  await page.getByText('***********').waitFor()
  const reservation = shop.state.pool.reservations.at(-1)
  expect(reservation?.visit?.images).toHaveLength(2)
  expect(reservation?.released).toBeGreaterThan(0)
})

test('a customer whom a salesman has just reserved is among the visits to record', async () => {
  const { page } = app
  await app.openAs('linxiao', `${pool}?type=salseman&level=3`)
  const tab = (name: string) => page.getByRole('tab', { name }).tap()
  await tab('填写拜访信息')
  await app.button('雨花诊所').waitFor()
  await tab('客户')
  await page.getByPlaceholder('请输入客户名称或账号').fill('边城')
  await expect.poll(() => app.button('预约').count()).toBe(1)
  await app.button('预约').tap()
  await app.button('取消预约').waitFor()
  await tab('填写拜访信息')
  await app.button('边城药店').waitFor()
})

test('a reservation leads to the orders that it has brought', async () => {
  const { page } = app
  await app.openAs('linxiao', '/subcontractingPages/mydata/mydata')
  await page.getByText('预约客户量').tap()
  await page.getByRole('button', { name: '海曙连锁药房' }).tap()
  await page.getByText('有效订单数：2').waitFor()
})

test('the national agent sees how often customers were reserved, without the rows of another tab', async () => {
  const { page } = app
  await app.openAs('quanguo', `${pool}?type=all`)
  await page.getByText('上次登录').first().waitFor()
  await expect.poll(() => app.button('预约').count()).toBe(0)
  await page.getByRole('tab', { name: '预约统计' }).tap()
  await page.getByText('预约次数').first().waitFor()
  await expect.poll(() => page.getByText('上次登录').count()).toBe(0)
  await app.button('预约记录').first().tap()
  await page.getByText('业务员：').first().waitFor()
})
