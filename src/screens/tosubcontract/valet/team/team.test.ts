/*
 * Covers how a salesman chooses the customer to serve. A choice goes to the shop as changeMember,
 * and servedCustomer changes only once the shop agrees. Until the reply arrives the buttons are
 * locked, so that two choices can't overlap.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { beginLogin, servedCustomer } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import Valet from './team.vue'

beforeEach(() => {
  beginLogin('token')
  // The login and the served customer must not reach the next test through localStorage.
  onTestFinished(() => localStorage.clear())
})

test('a salesman chooses one customer at a time, and finds others by name', async () => {
  // The Promise constructor runs its callback at once, so `answer` already holds the real resolver
  // when the screen sends its first request.
  let answer: (data: object) => void = () => undefined
  const answers: Record<string, object> = {
    memberList: {
      list: [
        { member_id: 1, nickname: '济仁诊所', username: 'jiren' },
        { member_id: 2, nickname: '康宁大药房', username: 'kangning' },
      ],
    },
    'member/info': { member_id: 7 },
    changeMember: new Promise<object>((resolve) => (answer = resolve)),
  }
  const address = '/tosubcontract/valet/team/team'
  const { tap, page, sentTo, control, enter } = openScreen(Valet, address, answers)
  await tap('切换到康宁大药房')
  // Reads afresh whether each of the three buttons is disabled, since the state changes with the
  // reply.
  const ways = () =>
    ['切换到济仁诊所', '切换到康宁大药房', '清除绑定'].map(async (name) =>
      (await control(name)).matches(':disabled'),
    )
  // The change is still unanswered here, which locks the button for clearing as well as both
  // customers.
  expect(await Promise.all(ways())).toEqual([true, true, true])
  answer({ code: -1, message: '该客户不属于您' })
  await expect.poll(() => notice.title).toBe('该客户不属于您')
  await expect.poll(() => Promise.all(ways())).toEqual([false, false, false])
  // After a refusal the salesman stays on this screen, and the refused customer must not count as
  // served.
  expect(topScreen.value.path).toBe(address)
  expect(servedCustomer.get()?.nickname).not.toBe('康宁大药房')
  answers.memberList = { list: [{ member_id: 1, nickname: '济仁诊所', username: 'jiren' }] }
  await enter('请输入客户ID或客户名称首字母', 'jr')
  await expect.poll(() => page.textContent).not.toContain('康宁大药房')
  // The words go to the shop as they are. It is the shop that matches the initials jr to a name.
  expect(sentTo('memberList').at(-1)).toMatchObject({ search: 'jr' })
  answers.changeMember = { code: 0, data: {} }
  await tap('切换到济仁诊所')
  await expect.poll(() => topScreen.value.path).toBe('/pages/member/index/index')
  // Both attempts were sent: the refused customer 2 first, then customer 1.
  expect(sentTo('changeMember')).toMatchObject([{ member_id: '2' }, { member_id: '1' }])
  expect(servedCustomer.get()).toMatchObject({ nickname: '济仁诊所' })
})

test('a salesman can serve nobody again', async () => {
  const { tap, sentTo } = openScreen(Valet, '/tosubcontract/valet/team/team', {
    memberList: { list: [{ member_id: 1, nickname: '济仁诊所', username: 'jiren' }] },
    'member/info': { member_id: 7 },
    changeMember: { code: 0, data: {} },
  })
  await tap('切换到济仁诊所')
  await expect.poll(() => servedCustomer.get()?.nickname).toBe('济仁诊所')
  await tap('清除绑定')
  await expect.poll(() => servedCustomer.get()?.nickname).toBe('')
  // Serving nobody is sent as a change to member 0, and it leaves an empty nickname behind.
  expect(sentTo('changeMember')).toMatchObject([{ member_id: '1' }, { member_id: '0' }])
})
