/*
 * Follows customers of the shared pool through the browser: they are reserved, visited, released
 * and counted, as seen by a salesman, a manager and the national agent. Expected texts are mostly
 * built from `app.shop.state`, where the reservations and their visits are kept, so they have to
 * be read after the step that changes them. Requests are recorded from a chosen moment on, which
 * lets a test prove that something was sent once or not again. Routes with `times: 1` and
 * `loseAnswer` make single requests fail, and the steps after them check that the page recovers.
 */
import { expect, test } from 'vitest'
import { timeText, useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'

const app = useApp()
const { reads } = app

const pool = '/highseasPage/highseasMain/highseasMain'
/**
 * A customer can have several reservations, and new ones are at the end, so this finds the latest.
 * It searches at each call: the same name gives another result once the customer is reserved
 * again.
 */
const reservationOf = (name: string) =>
  app.shop.state.pool.reservations.findLast(({ customer }) => customer.nickname === name)

test('a salesman reserves a customer and records the visit with photos', async () => {
  const { page, context, shop } = app
  // Without any permission, the first try to take a photo has to fail for want of the location.
  await context.grantPermissions([])
  await app.openAs('linxiao', `${pool}?type=salseman&level=3`)
  const search = page.getByPlaceholder('请输入客户名称或账号')
  const findCustomer = () => search.fill('边城')
  await search.fill('湘湖')
  // Only the salesman who holds a customer sees the phone number.
  await reads('已预约 客户账号 kh125 客户电话 *********** 客户类型 单体药店')
  await reads('预约业务员 林佳怡')
  await app.button('湘湖大药房').tap()
  await reads('客户电话 *********** 客户类型 单体药店 预约记录 1次 业务员：林佳怡')
  await page.goBack()
  await findCustomer()
  const customer = app.memberOf('kh123')
  const login = timeText(shop.state.visits.of(customer).at(-1)?.to)
  const scopes = shop.state.qualifications.scopeNames(customer).join('、')
  // With no scopes the text below could still match and would prove nothing about them.
  expect(scopes).toBeTruthy()
  const type = `客户类型 单体药店 注册时间 ${timeText(customer.reg_time)}`
  // Kept for later: after the reservation is cancelled, the card must read just like this again,
  // with the phone number hidden.
  const free = `云南省 昆明市 五华区 未预约 客户账号 kh123 客户电话 *********** ${type} 经营范围 ${scopes} 更多 预约`
  await reads(`边城药店 上次登录${login} ${free}`)
  const ground = () =>
    page.locator('.pool-card__state').evaluate((mark) => getComputedStyle(mark).backgroundColor)
  const freeGround = await ground()
  // The shop may refuse a reservation by its words alone.
  const refusal = { json: { code: 0, message: '该客户已被预约', data: { expire_time: 0 } } }
  // Only the first request gets this answer, whose HTTP status is a success. The second tap
  // reaches the shop and makes the reservation.
  await page.route('**/appointmentMember', (route) => route.fulfill(refusal), { times: 1 })
  await app.button('预约').tap()
  await app.told('该客户已被预约')
  await app.button('预约').tap()
  await app.told('预约成功')
  await reads('已预约 客户账号 kh123 客户电话 13800000123 客户类型 单体药店')
  await reads('预约业务员 林晓 经营范围')
  expect(await ground()).not.toBe(freeGround)
  await isClear(page)
  await reads(`${timeText(reservationOf('边城药店')?.expires)} 预约到期 更多 取消预约 填写拜访信息`)

  await app.button('填写拜访信息').tap()
  // Saving the empty form has to name both missing entries at once.
  await app.button('保存').tap()
  await page.getByText('请选择拜访方式').waitFor()
  await page.getByText('请选择拜访时间').waitFor()
  // The screenshot serves as the photo. It is a real PNG of a light page, which the check of the
  // brightness below relies on.
  const photo = await page.screenshot()
  await page.getByText('电话拜访').tap()
  // A second tap takes this one back.
  await page.getByText('上门拜访').tap()
  await page.getByText('上门拜访').tap()
  await page.getByRole('button', { name: '拜访时间' }).tap()
  // A visit can't be in the future.
  const years = () => page.getByRole('button', { name: /^\d{4}$/ }).allInnerTexts()
  // The last year on offer must be the current one. `timeText` takes seconds, so the milliseconds
  // are divided by 1000.
  await expect.poll(async () => (await years()).at(-1)).toBe(timeText(Date.now() / 1000).slice(0, 4))
  await app.button('下一步').tap()
  await app.button('确定').tap()
  for (const error of ['请选择拜访方式', '请选择拜访时间'])
    await page.getByText(error).waitFor({ state: 'detached' })
  /** The camera only opens once the app has found the phone's place. */
  async function openCamera() {
    // The wait starts before the tap and is awaited after it; otherwise the chooser could open
    // before anyone listens.
    const chooser = page.waitForEvent('filechooser')
    await app.button('拍摄照片').tap()
    const camera = await chooser
    // Photos from the album could be old.
    expect(await camera.element().getAttribute('capture')).toBe('environment')
    return camera
  }
  async function takePhoto() {
    const camera = await openCamera()
    await camera.setFiles({ name: 'a.png', mimeType: 'image/png', buffer: photo })
  }
  // This tap doesn't go through `openCamera`, which would wait for a chooser that can't open
  // without the location.
  await app.button('拍摄照片').tap()
  await app.told('请允许使用位置信息')
  await context.grantPermissions(['geolocation'])
  // As where there is no signal.
  await context.setGeolocation(null)
  await app.button('拍摄照片').tap()
  await app.told('获取位置失败')
  await context.setGeolocation({ latitude: 30.27, longitude: 120.14 })
  const written: string[] = []
  page.on('console', (message) => written.push(message.text()))
  // The stamp is drawn into the picture, where no locator can read it. So `fillText` is wrapped in
  // the page to log each text before it draws it as usual. The wrapper runs in the browser and
  // can't reach `written`; the console listener carries the texts over.
  await page.evaluate(() => {
    const { prototype } = CanvasRenderingContext2D
    const write = Reflect.get(prototype, 'fillText')
    prototype.fillText = function (...text) {
      console.info(text[0])
      write.apply(this, text)
    }
  })
  // The salesman closes the camera, and opens it again.
  await (await openCamera()).element().dispatchEvent('cancel')
  // The upload fails once, so the photo stays in the form with an offer to retry, and the retry
  // gets through.
  await page.route('**/api/upload/headimg', (route) => route.abort(), { times: 1 })
  await takePhoto()
  const now = new Date()
  const weekday = now.toLocaleDateString('zh-CN', { weekday: 'long' })
  const stamp = [
    `${timeText(now.getTime() / 1000).slice(0, 10)}  ${weekday}`,
    '浙江省杭州市西湖区示例路 2 号',
  ]
  // Exactly these four texts, in this order: a photo stamped twice would fail. The time is checked
  // by its form alone, since the minute may have passed meanwhile.
  await expect.poll(() => written).toEqual(['拜访时间', expect.stringMatching(/^\d\d:\d\d$/), ...stamp])
  const lost = page.getByText('点击重试')
  await lost.waitFor()
  await app.button('保存').tap()
  await app.told('有照片未上传')
  await lost.tap()
  await lost.waitFor({ state: 'detached' })
  // The second photo is lost as well, but this one is deleted. The offer to retry must go with it,
  // and the first photo must stay.
  await page.route('**/api/upload/headimg', (route) => route.abort(), { times: 1 })
  await takePhoto()
  await lost.waitFor()
  await app.button('删除现场图片2').tap()
  await lost.waitFor({ state: 'detached' })
  await app.endBrowser()
  const shown = page.getByRole('img', { name: '现场图片1' })
  await shown.tap()
  await page.getByRole('dialog', { name: '图片预览，第1张，共1张' }).waitFor()
  await app.button('关闭预览').tap()
  // The photo itself is behind the stamp: it is light there, and a photo without it would be black. The date is on a dark ground.
  const light = await shown.evaluate(async (image: HTMLImageElement) => {
    // The picture has to be decoded before it can be drawn. It is stretched to 300 by 150, the
    // default size of a canvas, so the two points fit a photo of any size: both near the bottom,
    // one at the left edge and one at the right. The first byte of a pixel is its red value, from
    // 0 to 255.
    await image.decode()
    const context = document.createElement('canvas').getContext('2d')
    context?.drawImage(image, 0, 0, 300, 150)
    return [10, 280].map((x) => context?.getImageData(x, 140, 1, 1).data[0])
  })
  expect(light[0]).toBeGreaterThan(200)
  expect(light[1]).toBeLessThan(150)
  await reads('拜访地点 浙江省杭州市西湖区示例路 2 号 重新获取')
  await isClear(page)
  // The recorder starts after the lookups for the photos, so the exact comparison below allows one
  // request only, with the new latitude 30.26 instead of 30.27.
  const located = app.sentTo('/getAddress')
  await context.setGeolocation({ latitude: 30.26, longitude: 120.14 })
  await page.getByText('重新获取').tap()
  await app.told('获取地址成功')
  expect(located).toEqual([expect.objectContaining({ lat: '30.26', lon: '120.14' })])
  await app.button('取消').tap()
  await app.button('留在此页').tap()
  await app.button('取消').tap()
  // The back key also answers the question with no.
  await app.button('留在此页').waitFor()
  await page.goBack()
  await app.button('留在此页').waitFor({ state: 'detached' })
  const ended = { json: { code: 8888, message: '登录已失效' } }
  // The session ends just as the visit is saved. After the login the form must be back with its
  // first photo, and must accept another one.
  await page.route('**/addVisitInfo', (route) => route.fulfill(ended), { times: 1 })
  await app.button('保存').tap()
  await app.button('确定').tap()
  await app.logIn('linxiao')
  await page.getByRole('img', { name: '现场图片1' }).waitFor()
  await takePhoto()
  await page.getByRole('img', { name: '现场图片2' }).waitFor()
  const sent = app.sentTo('/addVisitInfo')
  // Both taps may lead to one request only: `toMatchObject` compares the length of an array too.
  // The try that ended the session came before the recorder and isn't counted.
  await app.button('保存').dblclick()

  await app.told('保存成功')
  const time = expect.stringMatching(/^[\d-]{10} \d\d:\d\d:00$/)
  const place = { lat_lon: '30.26,120.14', address: '浙江省杭州市西湖区示例路 2 号' }
  // The visit at the door was tapped twice, so it is sent as '0'. The place is that of the second
  // lookup, not the one on the first photo.
  expect(sent).toMatchObject([{ visit_phone: '1', visit_door: '0', visit_time: time, ...place }])
  await expect.poll(() => page.url()).not.toContain('/writeInfo')
  await page.goto(`${pool}?type=salseman&level=3`)
  await findCustomer()
  await app.button('填写拜访信息').waitFor({ state: 'detached' })
  await app.button('边城药店').tap()
  const visited = `拜访时间： ${reservationOf('边城药店')?.visit?.time} 拜访地点： 浙江省杭州市西湖区示例路 2 号`
  await reads('客户账号 kh123 客户电话 13800000123 客户类型 单体药店 预约记录 2次 业务员：林晓')
  await reads(`预约时间： ${timeText(reservationOf('边城药店')?.start)} 拜访方式： 电话拜访 ${visited}`)
  await isClear(page)
  // Two for this visit, and two for the earlier one.
  await expect.poll(() => page.getByRole('img', { name: /^图片/ }).count()).toBe(4)
  const orders = app.sentTo('/staff/api/SalesmanOrder/page')
  await app.button('业务员：林晓').first().tap()
  const theirs = { salesman: '林晓', salesman_id: '915', customername: '边城药店' }
  await expect.poll(() => orders[0]).toMatchObject(theirs)
  // One step leads from the orders back to the customer, the next to the pool, where the search
  // must still show this one.
  await page.goBack()
  await page.goBack()
  await app.button('取消预约').tap()
  await app.told('取消预约成功')
  await reads(free)
  // The earlier visit was for the earlier reservation.
  await app.button('预约').tap()
  await app.button('填写拜访信息').waitFor()
  await app.loseAnswer('/cancelAppointmentMember')
  await app.button('取消预约').tap()
  await app.button('预约').waitFor()
  // The last entry is the reservation made just now; the one before it holds the visit. Its photos
  // must outlive the release.
  const reservation = shop.state.pool.reservations.at(-2)
  expect(reservation?.visit?.images).toHaveLength(2)
  expect(reservation?.released).toBeGreaterThan(0)
})

test('a salesman filters the pool, and finds a customer who was just reserved among the visits to record', async () => {
  const { page } = app
  await app.openAs('linxiao', `${pool}?type=salseman&level=3`)
  const tab = (name: string) => page.getByRole('tab', { name }).tap()
  const asked = app.sentTo('/getPublicMemberList')
  await app.button('筛选').tap()
  await app.button('已预约').tap()
  await page.getByRole('combobox', { name: '客户类型' }).selectOption('诊所')
  await app.field('省份').selectOption('江苏省')
  await app.field('城市').selectOption('南京市')
  await app.field('区县').selectOption('雨花台区')
  await app.button('确定').tap()
  await app.button('雨花诊所').waitFor()
  await expect.poll(() => page.getByText('上次登录').count()).toBe(1)
  const region = { province_id: '320000', city_id: '320100', district_id: '320114' }
  expect(asked.at(-1)).toMatchObject({ appointment_status: '1', member_label: '3', ...region })
  await app.button('筛选').tap()
  await app.button('重置').tap()
  await app.button('未预约').tap()
  await app.button('确定').tap()
  // The type chosen before was reset, so it is sent empty, while the new status is sent.
  await expect.poll(() => asked.at(-1)).toMatchObject({ appointment_status: '2', member_label: '' })
  await app.button('筛选').tap()
  await app.button('重置').tap()
  await app.button('确定').tap()
  await tab('填写拜访信息')
  // All of these customers are reserved, so none is marked.
  await reads('江苏省 南京市 雨花台区 客户账号')
  // This one was visited already.
  await expect.poll(() => page.getByText('海曙连锁药房').count()).toBe(0)
  await tab('客户')
  await page.getByPlaceholder('请输入客户名称或账号').fill('边城')
  // The list follows the search with a delay. Only when a single button is left does the tap below
  // surely reserve the right customer.
  await expect.poll(() => app.button('预约').count()).toBe(1)
  await app.loseAnswer('/appointmentMember')
  await app.button('预约').tap()
  // The page got no answer, yet it has to show the reservation that the shop has made.
  await app.button('取消预约').waitFor()
  await tab('填写拜访信息')
  await app.button('边城药店').waitFor()
  // The search from the other tab still applies here, so this customer is left out.
  await expect.poll(() => page.getByText('雨花诊所').count()).toBe(0)

  // A visit can be recorded without a place and photos. It is recorded once, even if the first try never arrives, and the answer
  // to the second one gets lost.
  const sent = app.sentTo('/addVisitInfo')
  await app.button('填写拜访信息').tap()
  await app.button('取消').tap()
  // Nothing was entered, so cancelling led straight back without a question.
  await app.button('填写拜访信息').tap()
  for (const way of ['电话拜访', '上门拜访']) await page.getByText(way).tap()
  await page.getByRole('button', { name: '拜访时间' }).tap()
  await app.button('下一步').tap()
  await app.button('确定').tap()
  await page.route('**/addVisitInfo', (route) => route.abort(), { times: 1 })
  await app.button('保存').tap()
  await app.told('网络异常')
  await app.loseAnswer('/addVisitInfo')
  await app.button('保存').tap()
  // The aborted request counts as well, as it is recorded when it is sent. The second one has to
  // be under way before its failure is awaited, since the first left the same message.
  await expect.poll(() => sent.length).toBe(2)
  await app.told('网络异常')
  await app.button('保存').tap()
  await app.told('保存成功')
  await app.button('边城药店').waitFor({ state: 'detached' })
  await page.getByText('暂无数据').waitFor()
  const nothing = { lat_lon: '', address: '', visit_images: '' }
  const visit = { visit_phone: '1', visit_door: '1', ...nothing }
  // Three taps but two requests: at the third, the page must find that the visit has been recorded
  // and report success without sending it again.
  expect(sent).toMatchObject([visit, visit])
  await tab('客户')
  await app.button('边城药店').tap()
  await reads('拜访方式： 电话拜访/上门拜访')
})

test('the reservations of a period lead to the orders that they have brought', async () => {
  const { page } = app
  await app.openAs('linxiao', '/subcontractingPages/mydata/mydata')
  await page.getByText('预约客户量').tap()
  const { start, expires, visit } = reservationOf('海曙连锁药房') ?? {}
  const times = `预约时间： ${timeText(start)} 预约到期时间： ${timeText(expires)}`
  await reads(
    `海曙连锁药房 客户账号： kh127 下单数： 2 ${times} 拜访方式： 上门拜访 拜访时间： ${visit?.time}`,
  )
  await reads('拜访地点： 示例街 9 号 海曙连锁药房')
  await isClear(page)
  // Two for each of three visits.
  await expect.poll(() => page.getByRole('img', { name: /^图片/ }).count()).toBe(6)
  await app.button('图片2').first().tap()
  // The preview covers the photos of one visit, so it counts to 2 although six are on the page.
  const preview = page.getByRole('dialog', { name: '图片预览，第2张，共2张' })
  await preview.getByText('2 / 2').waitFor()
  await app.button('关闭预览').tap()
  const orders = app.sentTo('/staff/api/SalesmanOrder/page')
  await page.getByRole('button', { name: '海曙连锁药房' }).tap()
  await page.getByText('有效订单数：2').waitFor()
  // A reservation that still runs is passed with its start. One that has expired adds its end as
  // `untie_time`, and one that was cancelled adds `cancel_time`, as the later checks show.
  expect(orders[0]).toMatchObject({
    salesman: '林晓',
    salesman_id: '915',
    customername: '海曙连锁药房',
    appointment_time: timeText(start),
  })
  await page.goBack()
  // The orders of an earlier reservation end with it.
  await page.getByRole('button', { name: '边城药店' }).tap()
  const past = reservationOf('边城药店')
  const days = { appointment_time: timeText(past?.start), untie_time: timeText(past?.expires) }
  await expect.poll(() => orders.at(-1)).toMatchObject({ customername: '边城药店', ...days })
  await page.goBack()

  const asked = app.sentTo('/memberAppointmentList')
  // Gives the day that was `age` days ago: 7 days are 604800 seconds, and the first ten characters
  // of the text are the date without the time.
  const dayText = (age: number) => timeText(Date.now() / 1000 - age * 86_400).slice(0, 10)
  await app.field('近期时间').selectOption('近一周')
  await expect.poll(() => page.getByText('海曙连锁药房').count()).toBe(0)
  await page.getByRole('button', { name: '雨花诊所' }).waitFor()
  expect(asked.at(-1)).toMatchObject({ start_time: dayText(7), end_time: dayText(0) })
  const lastYear = String(new Date().getFullYear() - 1)
  // The button for the end of the period bears its date. Choosing another end keeps the start, but
  // the period no longer matches a preset, so the select becomes empty.
  await app.button(dayText(0)).tap()
  await page.getByRole('dialog').getByRole('button', { name: lastYear }).tap()
  await app.button('确定').tap()
  const chosen = { start_time: dayText(7), end_time: expect.stringContaining(lastYear) }
  await expect.poll(() => asked.at(-1)).toMatchObject(chosen)
  await expect.poll(() => app.field('近期时间').inputValue()).toBe('')

  // A manager gets to those of one salesman.
  await app.openAs('heshuting', '/subcontractingPages/mydata/mydata?salesman_id=917')
  await page.getByText('预约客户量').tap()
  await page.getByRole('button', { name: '湘湖大药房' }).waitFor()
  await expect.poll(() => page.getByText('雨花诊所').count()).toBe(0)
  await page.getByRole('button', { name: '天河医药公司' }).tap()
  // This reservation was cancelled, so its orders end at the release and not at the planned
  // expiry.
  const end = { cancel_time: timeText(reservationOf('天河医药公司')?.released) }
  await expect.poll(() => orders.at(-1)).toMatchObject({ salesman: '林佳怡', salesman_id: '917', ...end })

  // The whole team has reserved some customers more than once.
  await app.openAs('heshuting', '/highseasPage/myUserReservationInfo/myUserReservationInfo')
  const { pool, staff } = app.shop.state
  // The expected number covers the reservations of all salesmen whom this manager may see, with a
  // customer counted once for each reservation.
  const made = pool.madeBy(staff.visibleTo(app.memberOf('heshuting')).salesmen)
  const rows = page.getByText('预约到期时间')
  const loaded = async () => {
    // Each poll scrolls to the last row, which makes the list load its next page. So the polling
    // itself drives the loading until all rows are there.
    await rows.last().scrollIntoViewIfNeeded()
    return rows.count()
  }
  await expect.poll(loaded).toBe(made.length)
})

test('the national agent sees how often customers were reserved, without the rows of another tab', async () => {
  const { page } = app
  await app.openAs('quanguo', `${pool}?type=all`)
  await page.getByText('上次登录').first().waitFor()
  // The cards were awaited first, because an empty page would have no such button either.
  await expect.poll(() => app.button('预约').count()).toBe(0)
  for (const [name, path] of [
    ['订单列表', '/pages/order/list/list?member_id=123&disable=true'],
    ['他的足迹', '/otherpages/member/footprint/footprint?member_id=123'],
    ['他的关注', '/otherpages/member/collection/collection?member_id=123&disable=true'],
    ['他的购物车', '/subcontractingPages/businessList/cart?member_id=123'],
  ] as const) {
    await app.button('更多').first().tap()
    await app.button(name).first().tap()
    // The end of the whole address is compared, so the query counts too: each link must carry the
    // id of the first customer.
    await page.waitForURL((url) => url.href.endsWith(path))
    await page.goBack()
  }
  await app.button('更多').first().tap()
  await page.touchscreen.tap(180, 700)
  await app.button('他的足迹').waitFor({ state: 'detached' })
  await page.getByRole('tab', { name: '预约统计' }).tap()
  await reads(
    '边城药店 云南省 昆明市 五华区 客户账号 kh123 客户电话 13800000123 客户类型 单体药店 预约次数 1',
  )
  await expect.poll(() => page.getByText('上次登录').count()).toBe(0)
  const counts = app.sentTo('/getMemberAppointmentCount')
  await app.button('筛选').tap()
  await page.getByRole('combobox', { name: '客户类型' }).selectOption('连锁药店')
  // The statistics can't be filtered by status. One read is enough, as the filter is open by now.
  expect(await app.button('已预约').count()).toBe(0)
  await app.field('省份').selectOption('浙江省')
  await app.field('城市').selectOption('宁波市')
  await app.field('区县').selectOption('海曙区')
  await app.button('确定').tap()
  await page.getByPlaceholder('请输入客户名称或账号').fill('海曙')
  const region = { province_id: '330000', city_id: '330200', district_id: '330203' }
  const filter = { search_text: '海曙', member_label: '2', ...region }
  // The filter and the search were entered separately, but the last request must combine them.
  await expect.poll(() => counts.at(-1)).toMatchObject(filter)
  await expect.poll(() => app.button('预约记录').count()).toBe(1)
  await app.button('预约记录').tap()
  await reads('客户账号 kh127 客户电话 13800000127 客户类型 连锁药店 预约记录 2次')
  await reads('业务员：林晓 交易次数： 2 所属区域： 华东大区 浙江省区 杭州城西 预约时间')
  // Unlike `reservationOf`, this takes the first of the customer's two reservations, the one that
  // was released.
  const earlier = app.shop.state.pool.reservations.find(({ customer }) => customer.username === 'kh127')
  await reads(`取消时间： ${timeText(earlier?.released)}`)
})
