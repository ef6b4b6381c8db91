/*
 * Runs whole screens of the pool against prepared answers: the pool with its tabs and filters, the
 * list of reservations, and the reservations of one customer. A test opens a screen by its
 * address, taps and types as a user would, then checks the text shown, the requests sent or the
 * screen that has come on top. Screens update after their answers arrive, so most checks wait with
 * shows or expect.poll.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Pool from './highseasMain/highseasMain.vue'
import Reservations from './myUserReservationInfo/myUserReservationInfo.vue'
import Customer from './userReservation/userReservation.vue'

test('a customer of the pool shows who has reserved it and until when, however often that changes', async () => {
  const own = { appointmen_salesman_id: 15, salesman_name: '林晓', expire_time: '2026-03-05 09:00:00' }
  const other = { appointmen_salesman_id: 17, salesman_name: '林佳怡', expire_time: '2026-03-09 10:00:00' }
  // This object is also the data of the answer to a reservation. The loop below changes it in
  // place, so that each new reservation gets its own end.
  const reservation = { expire_time: 0 }
  const screen = openScreen(Pool, '/highseasPage/highseasMain/highseasMain?type=salseman&level=3', {
    getPublicMemberList: {
      list: [
        { member_id: 24, appointment_status: '已预约', mobile: '13800000124', ...other },
        {
          member_id: 23,
          appointment_status: '已预约',
          mobile: '13800000123',
          visit_time: '2026-03-01',
          ...own,
        },
      ],
    },
    'Salesman/info': { salesman_id: 15, salesman_name: '林晓', level: 3 },
    '/appointmentMember': { code: 0, message: '预约成功', data: reservation },
    '/cancelAppointmentMember': { code: 0, message: '取消预约成功', data: {} },
  })
  // All white space is removed, which is why dates and times run together in the patterns below.
  const cards = () =>
    [...screen.page.querySelectorAll('.pool-card')].map(({ textContent }) => textContent.replace(/\s+/g, ''))
  // The colleague's card masks the phone number with eleven asterisks. The $ after 更多 makes sure
  // that no button to reserve, cancel or visit follows.
  const colleagues = /已预约.*\*{11}.*预约业务员林佳怡.*2026-03-0910:00:00预约到期更多$/
  // The list gives this customer a visit_time, so the card ends with cancelling and offers no
  // visit.
  await expect.poll(() => cards()[1]).toMatch(/13800000123.*林晓.*2026-03-0509:00:00预约到期更多取消预约$/)
  // The second round would fail if the card kept anything from the first reservation, such as its
  // end.
  for (const day of ['2026-04-05', '2026-05-05']) {
    await screen.tap('取消预约')
    // Once cancelled, the customer is free: the number is masked again, and the name and the end
    // disappear.
    await expect.poll(() => cards()[1]).toMatch(/未预约.*\*{11}.*预约$/)
    expect(cards()[1]).not.toMatch(/林晓|到期/)
    // The answer gives the end in seconds, while getTime counts milliseconds. The time is local,
    // so it is shown as 09:00:00 in any time zone.
    reservation.expire_time = new Date(`${day}T09:00`).getTime() / 1000
    await screen.tap('预约')
    await expect.poll(() => cards()[1]).toMatch(/已预约.*13800000123.*预约业务员林晓/)
    // The earlier visit was for the earlier reservation.
    expect(cards()[1]).toContain(`${day}09:00:00预约到期更多取消预约填写拜访信息`)
    // The other card must stay as it was while its neighbour changes.
    expect(cards()[0]).toMatch(colleagues)
    expect(cards()[0]).toContain('经营范围暂无')
  }
})

test('a search in the pool also applies to the tab that is opened next', async () => {
  const customer = { member_id: 23, nickname: '边城药店', appointment_status: '未预约' }
  const answers = {
    getPublicMemberList: { list: [customer] },
    getMemberAppointmentCount: { list: [{ ...customer, nickname: '湘湖大药房', appointment_num: 2 }] },
    memberLabel: [{ label_id: 2, label_name: '连锁药店' }],
    'address/lists': [{ id: 33, name: '浙江省' }],
  }
  const address = '/highseasPage/highseasMain/highseasMain?type=all'
  const { page, shows, tap, enter, sentTo, text } = openScreen(Pool, address, answers)
  await shows('边城药店')
  await enter('请输入客户名称或账号', '药')
  await tap('预约统计')
  await shows('湘湖大药房 暂无 客户账号 客户电话 客户类型 预约次数 2 预约记录')
  expect(text()).not.toContain('边城药店')
  await enter('请输入客户名称或账号', '湘湖')
  await expect.poll(() => sentTo('AppointmentCount').at(-1)).toMatchObject({ search_text: '湘湖' })
  // The first request of the newly opened tab already carries the text typed in the tab before.
  expect(sentTo('AppointmentCount')[0]).toMatchObject({ search_text: '药' })
  const parts = () => [...page.querySelectorAll('.filter-drawer section')].map(({ ariaLabel }) => ariaLabel)
  await tap('筛选')
  // How often a customer was reserved doesn't depend on the present state.
  await expect.poll(parts).toEqual(['客户类型', '客户地区'])
  await shows('连锁药店')
  await shows('浙江省')
  // The fields take the ids of the options, 2 for 连锁药店 and 33 for 浙江省, and both are sent as text.
  await enter('客户类型', '2')
  await enter('省份', '33')
  await tap('确定')
  const narrowed = { search_text: '湘湖', member_label: '2', province_id: '33' }
  await expect.poll(() => sentTo('AppointmentCount').at(-1)).toMatchObject(narrowed)
  // Going back to the customers keeps the search and both filters, though they were set in the
  // other tab.
  await tap('客户')
  await expect.poll(() => sentTo('getPublicMemberList').at(-1)).toMatchObject(narrowed)
  await tap('筛选')
  await expect.poll(parts).toEqual(['预约情况', '客户类型', '客户地区'])
})

test('reservations are those of a period or of two days, whichever was chosen last', async () => {
  // Only Date is replaced. The real timers go on running, as expect.poll needs them to try again.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:00') })
  onTestFinished(() => void vi.useRealTimers())
  const address = '/highseasPage/myUserReservationInfo/myUserReservationInfo'
  const reservations = { memberAppointmentList: [{ nickname: '边城药店', username: 'kh123' }] }
  const { shows, tap, enter, sentTo, control } = openScreen(Reservations, address, reservations)
  // Joins both ends of the period into one text; "~" alone means that both were sent empty.
  const asked = () =>
    sentTo('memberAppointmentList').map(({ start_time, end_time }) => `${start_time}~${end_time}`)
  await shows('边城药店')
  // Opens the picker by the text its field shows at the moment and changes just the year. Month
  // and day stay, so 2025 gives 2025-03-05 on the first use.
  const choose = async (shown: string, year: string) => {
    await tap(shown)
    await tap(year)
    await tap('确定')
  }
  await choose('开始时间', '2025')
  await shows('2025-03-05')
  // A start without an end isn't sent yet.
  expect(asked().at(-1)).toBe('~')
  await choose('结束时间', '2026')
  await expect.poll(() => asked().at(-1)).toBe('2025-03-05~2026-03-05')
  // Seven days before 2026-03-05 is 2026-02-26, and this replaces both chosen days.
  await enter('近期时间', '近一周')
  await expect.poll(() => asked().at(-1)).toBe('2026-02-26~2026-03-05')
  expect(await control('近期时间')).toMatchObject({ value: '近一周' })
  await choose('2026-02-26', '2024')
  await expect.poll(() => asked().at(-1)).toBe('2024-02-26~2026-03-05')
  // A day chosen by hand clears the named period, which no longer describes the range.
  expect(await control('近期时间')).toMatchObject({ value: '' })
})

test('each reservation of a customer has its own visit, and leads to the orders of its salesman', async () => {
  const visit = { visit_phone_name: '电话拜访', visit_time: '2026-03-02 10:00:00' }
  // The first entry has a visit with an empty address, the second no visit at all but a
  // cancellation.
  const entries = [
    { salesman_id: 15, salesman_name: '林晓', region: '华东-浙江', visit_address: { address: '' }, ...visit },
    { salesman_id: 17, salesman_name: '林佳怡', transaction_num: 4, cancel_time: '2026-03-09 09:00:00' },
  ]
  const address = '/highseasPage/userReservation/userReservation?member_id=23'
  const { shows, tap, text } = openScreen(Customer, address, {
    getMemberAppointmentDetail: {
      nickname: '边城药店',
      mobile: '13800000123',
      appointment_num: 2,
      appointment_info: entries,
    },
  })
  await shows('边城药店 暂无 客户账号 客户电话 13800000123 客户类型 预约记录 2次')
  await shows('业务员：林晓 交易次数：0 所属区域：华东 浙江 预约时间： 拜访方式：电话拜访')
  // This runs from the end of the first entry into the second, so the visit stands under 林晓 and
  // the missing region becomes 暂无.
  await shows(
    '拜访时间：2026-03-02 10:00:00 拜访地点：暂无 业务员：林佳怡 交易次数：4 所属区域：暂无 预约时间：',
  )
  // The text ends right after the cancellation, so the second entry shows no lines about a visit.
  expect(text()).toMatch(/预约时间：取消时间：2026-03-0909:00:00$/)
  await tap('业务员：林佳怡')
  await expect
    .poll(() => topScreen.value)
    .toMatchObject({
      path: '/subcontractingPages/order/order',
      query: { salesman: '林佳怡', salesman_id: '17', customername: '边城药店' },
    })
})

test('a reservation leads to the orders of its customer, salesman and time', async () => {
  const times = {
    appointment_time: '2026-02-01 09:00:00',
    cancel_time: '2026-02-09 10:00:00',
    untie_time: '2026-03-01 11:00:00',
  }
  const row = { username: 'kh123', salesman_id: 17, salesman_name: '林佳怡' }
  const address = '/highseasPage/myUserReservationInfo/myUserReservationInfo?salesman_id=9'
  const { tap, sentTo, shows, text } = openScreen(Reservations, address, {
    memberAppointmentList: [
      { ...row, nickname: '湘湖大药房' },
      { ...row, ...times, nickname: '边城药店' },
    ],
  })
  // The first row has no times: its last label stays empty and is followed directly by the name in
  // the second row.
  await shows('预约到期时间：边城药店')
  // Nobody has visited these customers.
  expect(text()).not.toContain('拜访')
  await tap('边城药店')
  const { query, path } = topScreen.value
  expect(path).toBe('/subcontractingPages/order/order')
  expect(query).toMatchObject({ salesman: '林佳怡', salesman_id: '17', customername: '边城药店' })
  // The three times travel as JSON in one parameter. Without it, parsing the empty text throws and
  // the test fails.
  expect(JSON.parse(query.time ?? '')).toEqual(times)
  // Exactly one request was sent, with the salesman 9 from the address and not the 17 of the rows.
  expect(sentTo('memberAppointmentList')).toMatchObject([{ salesman_id: '9' }])
})

// The number is hidden for showPhone=false; an address without the parameter shows it.
test.each([
  ['showPhone=false', '***********'],
  ['showPhone=true', '13800000123'],
  ['', '13800000123'],
])('a salesman who opens the reservations of a customer with “%s” reads %s', async (query, phone) => {
  const address = `/highseasPage/userReservation/userReservation?member_id=23&${query}`
  const answers = { getMemberAppointmentDetail: { mobile: '13800000123', appointment_info: [] } }
  const { shows } = openScreen(Customer, address, answers)
  await shows(`客户电话 ${phone} 客户类型`)
})

test.each([
  ['订单列表', '/pages/order/list/list', { disable: 'true' }],
  ['他的足迹', '/otherpages/member/footprint/footprint', {}],
  ['他的关注', '/otherpages/member/collection/collection', { disable: 'true' }],
  ['他的购物车', '/subcontractingPages/businessList/cart', {}],
  ['填写拜访信息', '/highseasPage/writeInfo/writeInfo', {}],
])('a tap on “%s” is about the customer that it stands below', async (name, path, more) => {
  // Both customers belong to the viewer, so their cards have the same buttons. Tapping the last
  // one must lead to 24; a mix-up of the cards would give 23.
  const own = { appointment_status: '已预约', appointmen_salesman_id: 15 }
  const address = '/highseasPage/highseasMain/highseasMain?type=salseman&level=3'
  const { page, shows } = openScreen(Pool, address, {
    getPublicMemberList: { list: [23, 24].map((member_id) => ({ member_id, ...own })) },
    'Salesman/info': { salesman_id: 15, level: 3 },
  })
  await shows('取消预约 填写拜访信息')
  const tapLast = (text: string) =>
    [...page.querySelectorAll('button')].findLast(({ textContent }) => textContent.trim() === text)?.click()
  // Opens the menu of the last card, and the next step waits for it, because tapLast does nothing
  // if the button isn't there yet.
  tapLast('更多')
  await shows('他的购物车')
  tapLast(name)
  await expect.poll(() => topScreen.value).toMatchObject({ path, query: { member_id: '24', ...more } })
})
