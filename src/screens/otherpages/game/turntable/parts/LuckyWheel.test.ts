/*
 * Mounts the wheel by itself and checks its start button, its prizes and the lit slot. Whether
 * there is a login comes from the session, not from a prop, so each row sets or ends it before
 * mounting.
 */
import { expect, test } from 'vitest'
import { noGame } from '@/features/games/prizeGames/contract'
import { endLogin, renewToken } from '@/services/session'
import { mount } from '@tests/mount'
import LuckyWheel from './LuckyWheel.vue'

/**
 * Nine prizes for a wheel with eight slots: "9号" must not appear.
 */
const award = Array.from({ length: 9 }, (_, index) => ({
  award_id: index,
  award_img: 'prize.png',
  award_name: `${index + 1}号`,
}))

test.each([
  ['a customer with chances', true, 2, true],
  ['a customer without a chance', true, 0, false],
  ['a visitor who will be asked to log in', false, 0, true],
])(
  'the wheel shows whether %s can start it, and which prize is lit',
  (_, isCustomer, surplus_num, canStart) => {
    if (isCustomer) renewToken('token')
    else endLogin()
    const info = { ...noGame, status: 1, surplus_num, award }
    const page = mount(LuckyWheel, { info, currentIndex: 2, busy: false })
    const start = page.querySelector('button')
    // A visitor has 0 chances as well, but can press the button, because the tap leads to the
    // login.
    expect([start?.textContent, start?.disabled]).toEqual([`立即抽奖剩余${surplus_num}次`, !canStart])
    const prizes = [...page.querySelectorAll('.wheel__slot')]
    expect(prizes.map(({ textContent }) => textContent).join('')).toBe('1号2号3号4号5号6号7号8号')
    // `currentIndex` counts from zero, so 2 lights the slot of "3号".
    expect(prizes.filter(({ className }) => className.includes('lit'))).toEqual([prizes[2]])
  },
)
