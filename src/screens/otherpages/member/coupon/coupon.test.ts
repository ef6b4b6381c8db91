/*
 * Checks the customer's coupons: which requests the screen sends for its pages, tabs and kinds,
 * what it marks as chosen, and where a coupon leads. Most answers are built from the request
 * itself, so the text on the screen shows which state and kind were asked for.
 */
import { expect, test, vi } from 'vitest'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Coupon from './coupon.vue'

test('only the first coupons are those of the reward that led here', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const coupons = Array.from({ length: 12 }, () => ({ coupon_name: '满减券', state: 1 }))
  const page = {
    get list() {
      // Each reading removes what it returns: ten coupons first, then the remaining two.
      return coupons.splice(0, 10)
    },
  }
  const { sentTo } = openScreen(Coupon, '/otherpages/member/coupon/coupon?related_id=9', {
    '/memberpage': page,
  })
  // The id from the address goes with the first page only; the next one is asked for with 0.
  await expect.poll(() => sentTo('/memberpage').map(({ related_id }) => related_id)).toEqual(['9', '0'])
})

test('the coupons follow the chosen state and kind, which both stay marked', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, tap, shows, sentTo } = openScreen(Coupon, '/otherpages/member/coupon/coupon', {
    '/memberpage': ({ state, type }) => ({
      list: [{ coupon_name: `券${state}${type || '不限'}`, state: Number(state) }],
    }),
  })
  // The state and the kind are marked with different attributes, so both are collected, in page
  // order.
  const marked = () =>
    [...page.querySelectorAll('[aria-selected=true], [aria-pressed=true]')].map(({ textContent }) =>
      textContent.trim(),
    )
  // The rows build on each other: each tap changes one of the two choices and must leave the other
  // alone. 全部 sends an empty type, which the answer writes as 不限.
  for (const [name, coupon, marks] of [
    ['折扣券', '券1discount', ['未使用', '折扣券']],
    ['已过期', '券3discount', ['已过期', '折扣券']],
    // A second tap asks again.
    ['已过期', '券3discount', ['已过期', '折扣券']],
    ['无门槛券', '券3no_threshold', ['已过期', '无门槛券']],
    ['全部', '券3不限', ['已过期', '全部']],
    ['已使用', '券2不限', ['已使用', '全部']],
  ] as const) {
    await tap(name)
    await shows(coupon)
    await expect.poll(marked).toEqual(marks)
  }
  // One request on opening and one for each of the six taps, the repeated one included.
  expect(sentTo('/memberpage')).toHaveLength(7)
})

test('a coupon leads to the goods that it is for', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const list = [3, 4].map((coupon_type_id) => ({
    coupon_type_id,
    coupon_name: `券${coupon_type_id}`,
    state: 1,
  }))
  const { tap } = openScreen(Coupon, '/otherpages/member/coupon/coupon', { '/memberpage': { list } })
  await tap('去使用 券4')
  // The goods are filtered by coupon_type_id, here 4, and not by the coupon's place in the list.
  expect(topScreen.value).toMatchObject({ path: '/pages/goods/list/list', query: { coupon: '4' } })
})
