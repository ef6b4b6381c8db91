/*
 * Covers the screen of one bargain, seen by the customer who started it and by a friend. The tests
 * feed it the bargain and the record of cuts by route, then look at prices, places, buttons, the
 * shared link and the popup. Where something changes on the way, the test alters its `answers`
 * first and then triggers the next request, by coming back or by a cut.
 */
import { expect, test, vi } from 'vitest'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import { openPopups } from '@tests/openPopups'
import Launch from './launch.vue'

const cuts = [
  { member_id: 101, nickname: '康宁大药房', money: '10.00' },
  { member_id: 104, nickname: '济仁诊所', money: '10.00' },
]
/**
 * Two cuts of 10.00 have brought the price from 100.00 to 80.00. Member 101 started the bargain,
 * and the rows below override only the fields they are about.
 */
const bargain = {
  launch_id: 3,
  member_id: 101,
  sku_name: '护腰带',
  sku_image: 'belt.png',
  price: '100.00',
  floor_price: '50.00',
  curr_price: '80.00',
  curr_num: 2,
  bargain_stock: 5,
  bargain_status: 1,
  end_time: Date.now() / 1000 + 90_000,
}

test.each([
  ['that runs', { self: true }, '还剩01天', 3, ['不砍了，直接购买']],
  ['whose goods are bought before its end', { self: true, order_id: 7 }, '', 0, ['低价拿更多商品']],
  ['of a friend', {}, '还剩01天', 3, ['帮好友砍一刀']],
  ['that has failed', { self: true, status: 2 }, '', 0, ['低价拿更多商品']],
])('a bargain %s only shows the time and the places that matter', async (_, fields, left, places, names) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, shows, text } = openScreen(Launch, '/promotionpages/bargain/launch/launch?id=3', {
    'bargain/info': { ...bargain, ...fields },
    'bargain/record': { count: 2, page_count: 1, list: cuts },
    '/api/member/id': { code: 0, data: 104 },
  })
  await shows('已砍至80.00元 最低50.00元')
  // Names in the record are masked down to their first and last characters: 济仁诊所 becomes 济******所.
  await shows('济******所 好友助力，帮砍一刀 砍掉￥10.00')
  // Without a countdown the pattern finds nothing, and the empty text then matches the rows that
  // expect none.
  expect(/还剩\d+天/.exec(text())?.[0] ?? '').toBe(left)
  expect(page.querySelectorAll('[aria-label="邀请好友"]')).toHaveLength(places)
  const buttons = [...page.querySelectorAll('.button-pair button')]
  expect(buttons.map(({ textContent }) => textContent.trim())).toEqual(names)
  // The link carries the id of the member who looks at the screen, 104, and not that of the one
  // who started the bargain, 101. It is polled because that id comes with an answer of its own.
  await expect
    .poll(() => topScreen.value.share?.())
    .toMatchObject({
      path: '/promotionpages/bargain/launch/launch?id=3&source_member=104',
      imageUrl: expect.stringMatching(/belt_BIG\.png$/),
    })
})

test('a friend can’t help a second time while the first is under way', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { control, tap } = openScreen(Launch, '/promotionpages/bargain/launch/launch?id=3', {
    'bargain/info': bargain,
    'bargain/record': { count: 2, page_count: 1, list: cuts },
  })
  const cut = await control('帮好友砍一刀')
  // Both signs are read afresh at each poll: the button has to show that it is busy and also
  // refuse a second tap.
  const state = () => [cut.getAttribute('aria-busy'), cut.matches(':disabled')]
  expect(state()).toEqual(['false', false])
  await tap('帮好友砍一刀')
  await expect.poll(state).toEqual(['true', true])
})

test('a customer who comes back to a bargain sees how far the friends have cut the price meanwhile', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const answers = {
    'bargain/info': { ...bargain, self: true, status: 0 },
    'bargain/record': { count: 2, page_count: 1, list: cuts },
  }
  const { shows, comeBack } = openScreen(Launch, '/promotionpages/bargain/launch/launch?id=3', answers)
  await shows('已有2人帮砍 剩余数量5')
  // A third cut of 30.00 takes the price from 80.00 to its floor of 50.00. Both answers have to be
  // in place before comeBack, which makes the screen ask again.
  answers['bargain/info'] = { ...bargain, self: true, curr_price: '50.00', curr_num: 3, status: 1 }
  answers['bargain/record'].list = [...cuts, { member_id: 105, nickname: '春晖大药房', money: '30.00' }]
  comeBack()
  await shows('已有3人帮砍 剩余数量5')
  await shows('已砍至50.00元')
  await shows('低价拿更多商品 立即购买')
  await shows('砍掉￥30.00')
})

test('a friend who has helped is listed at once', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const answers = {
    'bargain/info': { ...bargain, cut: 0 },
    'bargain/record': { count: 2, page_count: 1, list: cuts },
    'bargain/bargain': { bargain_money: '7.5' },
  }
  const { shows, tap } = openScreen(Launch, '/promotionpages/bargain/launch/launch?id=3', answers)
  await shows('砍掉￥10.00')
  // The new state is set before the tap, since the screen loads the bargain and its record again
  // once the cut is made.
  answers['bargain/info'].cut = 1
  answers['bargain/record'].list = [...cuts, { member_id: 105, nickname: '春晖大药房', money: '7.50' }]
  await tap('帮好友砍一刀')
  await shows('砍掉￥7.50')
  await shows('我也要低价拿')
  // The shop sends 7.5, and the popup gets it with two decimals.
  await expect.poll(() => openPopups()[0]?.props).toMatchObject({ money: '7.50' })
})
