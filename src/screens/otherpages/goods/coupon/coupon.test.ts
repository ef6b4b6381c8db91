/*
 * Checks the coupon centre: receiving one coupon, receiving all of them, and the requests behind
 * the tabs. The outcome is read from the shared notice and from the buttons in the list, whose
 * labels join the state and the name of a coupon. Since `notice` outlives a test, those that use
 * it clear its title when they finish.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Coupons from './coupon.vue'

/**
 * The first kind has a `count` of -1, which means that it never runs out. Of the second kind 9 out
 * of 10 are taken, so one is left.
 */
const kinds = [
  { coupon_type_id: 1, coupon_name: '满减券', type: 'reward', money: '10.00', count: -1 },
  { coupon_type_id: 2, coupon_name: '饮片券', type: 'discount', discount: '9.50', count: 10, lead_count: 9 },
]

// `is_exist` decides the button, not `code` alone: 1 turns it into "去使用" and 0 into "已抢光". Without
// it the button stays "领取", whether the shop agreed or refused.
test.each([
  ['the customer has it now', { code: 0, data: { is_exist: 1 } }, '领取成功', '去使用'],
  [
    'it is the last one that somebody else got',
    { code: -1, message: '来迟了', data: { is_exist: 0 } },
    '来迟了',
    '已抢光',
  ],
  ['the shop doesn’t say whether the customer has it', { code: 0, data: {} }, '领取成功', '领取'],
  ['the shop refuses', { code: -1, message: '系统繁忙' }, '系统繁忙', '领取'],
])('after a tap on a coupon, only that one changes: %s', async (_, answer, words, button) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  notice.title = ''
  onTestFinished(() => void (notice.title = ''))
  const { page, tap, sentTo } = openScreen(Coupons, '/otherpages/goods/coupon/coupon', {
    typepagelists: { count: 2, list: kinds },
    'coupon/receive': answer,
  })
  // Reads the labels of the whole list, so a change to the coupon that wasn't tapped would show as
  // well.
  const buttons = () => [...page.querySelectorAll('article button')].map(({ ariaLabel }) => ariaLabel)
  await expect.poll(buttons).toEqual(['领取 满减券', '领取 饮片券'])
  await tap('领取 饮片券')
  await expect.poll(() => notice.title).toBe(words)
  await expect.poll(buttons).toEqual(['领取 满减券', `${button} 饮片券`])
  expect(sentTo('coupon/receive')).toMatchObject([{ coupon_type_id: '2', get_type: '2' }])
})

test('all coupons are received with one tap, which can’t be repeated before the shop has answered', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  onTestFinished(() => void (notice.title = ''))
  // The function given to the promise runs at once, so `end` is the real resolver before the
  // screen opens. Until it is called, the shop hasn't answered.
  let end = (_: object) => {}
  const answers: Record<string, object> = {
    typepagelists: { count: 2, list: kinds },
    receiveAll: new Promise<object>((resolve) => (end = resolve)),
  }
  const { control, tap, sentTo, shows } = openScreen(Coupons, '/otherpages/goods/coupon/coupon', answers)
  await tap('一键领取')
  // This tap falls into the time without an answer and must not send a second request, as the
  // count near the end proves.
  await tap('一键领取')
  expect((await control('一键领取')).matches(':disabled')).toBe(true)
  // The new list has to be in place before the answer is released, because the screen loads the
  // list again after it. `useState` 1 is what turns the buttons into "去使用".
  answers.typepagelists = { count: 2, list: kinds.map((kind) => ({ ...kind, useState: 1 })) }
  end({ code: 0, message: '成功领取2张' })
  await expect.poll(() => notice.title).toBe('成功领取2张')
  await shows('满减券去使用')
  await shows('饮片券去使用')
  expect(sentTo('receiveAll').length).toBe(1)
  // The button must become usable again once the answer has been dealt with.
  await expect.poll(async () => (await control('一键领取')).matches(':disabled')).toBe(false)
})

test('each tab asks for its own kind of coupons', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { tap, text, shows, sentTo } = openScreen(Coupons, '/otherpages/goods/coupon/coupon', {
    typepagelists: { count: 2, list: kinds },
  })
  const asked = () => sentTo('typepagelists').map(({ sort, type }) => `${sort}:${type}`)
  // The list grows by one entry for each tap and is compared as a whole, so a tab that asks twice
  // or not at all fails. The first entry comes from opening the screen.
  const requests = ['1:']
  await expect.poll(asked).toEqual(requests)
  // "全部" comes last because it is open at the start; the round ends with a return to it.
  for (const [tab, request] of [
    ['满减券', '2:reward'],
    ['折扣券', '3:discount'],
    ['无门槛券', '4:no_threshold'],
    ['全部', '1:'],
  ] as const) {
    await tap(tab)
    requests.push(request)
    await expect.poll(asked).toEqual(requests)
    // That button receives coupons of every kind, so only the list of all kinds has it.
    await shows('饮片券')
    expect(text().includes('一键领取')).toBe(tab === '全部')
  }
})
