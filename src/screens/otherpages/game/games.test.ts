/*
 * Plays the prize games as a customer or a visitor would: the wheel, the golden eggs and the
 * scratch card, with the blind box and the red packet joining where a game is switched off. The
 * tests feed a screen with `running` or a changed copy of it, then read labels, states and
 * requests. Several of them keep the `answers` object, change it and call `comeBack`, so that the
 * screen meets new data on its next visit.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { appState } from '@/services/appState'
import { endLogin } from '@/services/session'
import { acceptLogin } from '@tests/acceptLogin'
import { openScreen } from '@tests/openScreen'
import BlindBoxes from '../blindBox/list/list.vue'
import RedPackets from '../hongbao/list/list.vue'
import Cards from './cards/cards.vue'
import Eggs from './smash_eggs/smash_eggs.vue'
import Turntable from './turntable/turntable.vue'

/**
 * A game in progress, whose numbers return in the labels below: `surplus_num` 2 in "剩余2次" and
 * `points` 10 in "10积分". Times are in seconds, so the end lies one hour ahead.
 */
const running = {
  status: 1,
  surplus_num: 2,
  points: 10,
  end_time: Date.now() / 1000 + 3600,
  draw_record: [{ member_nick_name: '康宁大药房', award_name: '5元红包' }],
}
const games = [
  ['wheel', Turntable, 'turntable', '立即抽奖 剩余2次', '商家未开启幸运抽奖'],
  ['golden egg', Eggs, 'egg', '砸第2个金蛋', '商家未开启砸金蛋'],
  ['card', Cards, 'cards', '点我刮奖(10积分)', '商家未开启刮刮乐'],
] as const

test.each(games)('while a customer waits for a prize, the %s shows it', async (_, screen, addon, name) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // `draw_record` still holds a winner here, so the missing list of winners at the end is due to
  // `is_show_winner` 0 and not to an empty list.
  const { control, tap, text } = openScreen(screen, '/otherpages/game/game?id=1', {
    [`${addon}/info`]: { ...running, is_show_winner: 0 },
    'game/recordPage': { count: 0, page_count: 1, list: [] },
    '/api/member/info': { member_id: 101, point: 500 },
    'memberaccount/info': { point: 500 },
  })
  const button = await control(name)
  const isBusy = () => button.getAttribute('aria-busy') === 'true'
  // The button must be idle before the tap, or the busy state afterwards would prove nothing.
  expect(isBusy()).toBe(false)
  await tap(name)
  await expect.poll(isBusy).toBe(true)
  // The shop keeps the winners to itself.
  expect(text()).not.toContain('中奖名单')
})

test.each([
  ...games,
  ['blind box', BlindBoxes, 'blindbox', '', '商家未开启盲盒'],
  ['red packet', RedPackets, 'hongbao', '', '商家未开启瓜分红包'],
] as const)('a %s that the shop has switched off says so', async (...[, screen, addon, , reason]) => {
  const { configured } = appState
  // `configured` is a plain property and not a spy, so restoring mocks wouldn't bring it back.
  onTestFinished(() => void (appState.configured = configured))
  appState.configured = true
  // The notice is shared by all tests in this file; a title left by an earlier row could end the
  // poll too soon.
  notice.title = ''
  // Every addon except the one of this game is on, so the reason shown must belong to this game.
  vi.spyOn(appState, 'isOn').mockImplementation((name) => name !== addon)
  openScreen(screen, '/otherpages/game/game?id=1', { [`${addon}/info`]: running })
  await expect.poll(() => notice.title).toBe(reason)
})

test('a scratch card shows at its button that the customer has no chance left', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const answers = { 'cards/info': running, 'memberaccount/info': { point: 500 } }
  const { control, comeBack } = openScreen(Cards, '/otherpages/game/cards/cards?id=3', answers)
  const button = await control('点我刮奖(10积分)')
  const before = button.className
  // `openScreen` was given this same object, so the screen finds no chances left when it asks
  // again. Replacing the whole variable instead would leave the screen with the old answer.
  answers['cards/info'] = { ...running, surplus_num: 0 }
  comeBack()
  // The same button element is compared before and after, so the label may stay while the look has
  // to change.
  await expect.poll(() => button.className).not.toBe(before)
})

test.each(games)('a customer reads whether a %s has yet to begin or is over', async (_, screen, addon) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // `status` 0 stands for a game that has yet to begin and 2 for one that is over, while `running`
  // has 1.
  const answers = { [`${addon}/info`]: { ...running, status: 0 } }
  const { shows, comeBack } = openScreen(screen, '/otherpages/game/game?id=1', answers)
  await shows('活动尚未开始')
  answers[`${addon}/info`] = { ...running, status: 2 }
  comeBack()
  await shows('活动已经结束')
})

test('a tap on another egg doesn’t change which one is being smashed', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, tap } = openScreen(Eggs, '/otherpages/game/smash_eggs/smash_eggs?id=2', {
    'egg/info': running,
    'game/recordPage': { count: 0, page_count: 1, list: [] },
  })
  // Collects the labels of all busy elements, so the comparisons below fail if the second tap
  // moves the busy state to egg 3 and also if both eggs become busy.
  const busy = () => [...page.querySelectorAll('[aria-busy=true]')].map(({ ariaLabel }) => ariaLabel)
  await tap('砸第2个金蛋')
  await expect.poll(busy).toEqual(['砸第2个金蛋'])
  await tap('砸第3个金蛋')
  expect(busy()).toEqual(['砸第2个金蛋'])
})

test('a visitor gets back to the same game after the login', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const address = '/otherpages/game/turntable/turntable?id=3'
  const { tap, comeBack } = openScreen(Turntable, address, { 'turntable/info': running })
  // The login ends while the screen is open, and coming back lets the screen notice it before the
  // tap.
  endLogin()
  comeBack()
  await tap('立即抽奖 剩余2次')
  // The whole address is compared, so `id=3` has to survive the way through the login.
  expect(await acceptLogin()).toBe(address)
})

test('a customer of the right level can turn the wheel', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The wheel is for the levels in the list "2,3", and the customer's level 3 is one of them.
  const { tap, sentTo } = openScreen(Turntable, '/otherpages/game/turntable/turntable?id=4', {
    'turntable/info': { ...running, level_id: '2,3', level_name: '金牌' },
    'game/recordPage': { count: 0, page_count: 1, list: [] },
    '/api/member/info': { member_id: 101, point: 500, member_level: 3 },
    'memberaccount/info': { point: 500 },
  })
  await tap('立即抽奖 剩余2次')
  // The array has one element, so a second draw for the same tap would fail the test. The `id` is
  // text because it comes from the address.
  await expect.poll(() => sentTo('turntable/lottery')).toMatchObject([{ id: '4' }])
})

test('a customer who waits for a game to begin can play it without coming back', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const timestamp = Math.floor(Date.now() / 1000)
  let status = 0
  // An answer can be a function, which is run for a request. The first reply says that the game
  // begins one second after the shop's `timestamp`, and later replies say that it runs. Nothing
  // calls `comeBack`, so the button appears only if the screen asks again by itself.
  const { control } = openScreen(Cards, '/otherpages/game/cards/cards?id=3', {
    'cards/info': () => {
      const data = { ...running, status, start_time: timestamp + 1 }
      // The game has begun by the time that the app asks again.
      status = 1
      return { code: 0, timestamp, data }
    },
  })
  await control('点我刮奖(10积分)')
})

test('the golden eggs tell customers how many chances they have, and visitors to log in first', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const address = '/otherpages/game/smash_eggs/smash_eggs?id=2'
  const { shows } = openScreen(Eggs, address, { 'egg/info': running })
  await shows('您还有2次机会')
  // No `comeBack` follows, so the text has to react to the end of the login while the screen stays
  // open.
  endLogin()
  await shows('请先进行登录')
})
