/*
 * Mounts the question that comes before joining a group, and checks its countdown, the names at
 * the faces and the answer of each button. Closing answers false and the main button true.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { openPlace } from './groupKind'
import JoinGroup from './JoinGroup.vue'

test('a customer sees who has started a group before joining it', () => {
  const answers: boolean[] = []
  const page = mount(JoinGroup, {
    show: true,
    left: '仅剩1个名额，',
    faces: {
      members: [7, 8].map((member_id) => ({ member_id, member_img: '' })),
      places: [openPlace],
      leader: { member_id: 8, name: '拼主' },
    },
    endsAt: Date.now() + 90_000_000,
    onClose: (joins: boolean) => answers.push(joins),
  })
  // 90,000,000 ms are 25 hours, so one full day shows even if the test is slow.
  expect(page.textContent).toMatch(/仅剩1个名额，.*01天.*后结束/s)
  // Only member 8 is the leader and has a name; the last item is the open place, whose name is in
  // its `alt`.
  expect([...page.querySelectorAll('li')].map(({ textContent }) => textContent.trim())).toEqual([
    '',
    '拼主',
    '',
  ])
  expect(page.querySelectorAll('[alt=空位]')).toHaveLength(1)
  page.querySelector<HTMLElement>('[aria-label=关闭]')?.click()
  page.querySelector<HTMLElement>('.button--primary')?.click()
  expect(answers).toEqual([false, true])
})
