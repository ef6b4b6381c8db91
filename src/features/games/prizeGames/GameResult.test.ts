/*
 * Mounts the result of a draw and checks its picture and words, and that an opening holds the
 * prize back until it emits `done`.
 */
import { expect, test } from 'vitest'
import { defineComponent, h, nextTick } from 'vue'
import { mount } from '@tests/mount'
import GameResult from './GameResult.vue'

const [money, coupon] = [2, 3]

// A prize's own picture wins over the one for its type, but a draw without a prize ignores it:
// `own.png` gives way to `none.svg`.
test.each([
  ['money', { isWinning: true, awardType: money, text: '恭喜您抽中2元红包' }, /\/balance\.svg$/],
  ['a coupon', { isWinning: true, awardType: coupon, text: '恭喜您抽中优惠券' }, /\/coupon\.svg$/],
  [
    'a prize with a picture',
    { isWinning: true, awardType: money, picture: 'own.png', text: '恭喜您抽中积分' },
    /\/own\.png$/,
  ],
  ['nothing', { isWinning: false, awardType: 0, picture: 'own.png', text: '谢谢参与' }, /\/none\.svg$/],
])('a draw that has brought %s shows it', (_, result, picture) => {
  const page = mount(GameResult, { show: true, ...result })
  const shown = page.querySelector('.game-result')
  expect(shown?.querySelector('img')?.src).toMatch(picture)
  expect(shown?.textContent.trim()).toBe(`${result.text}继续抽奖`)
})

test('a prize stays hidden while the egg around it breaks', async () => {
  const opening = defineComponent({
    emits: ['done'],
    setup:
      (_, { emit }) =>
      () =>
        h('button', { onClick: () => emit('done') }, '蛋'),
  })
  const page = mount(GameResult, { show: true, isWinning: true, awardType: money, text: '2元红包', opening })
  // The exact match proves that the prize isn't in the page at all yet.
  expect(page.textContent).toBe('蛋')
  page.querySelector('button')?.click()
  // Vue renders after the current code has run, so the text is there only after a tick.
  await nextTick()
  expect(page.textContent).toContain('2元红包')
})
