/*
 * Covers the removal of a customer from a group. The screen asks first, then sends the deletion
 * and then loads the list again, whether the shop agreed or refused. During that reload the old
 * rows must not be marked as stale, or the manager would lose the place in the list.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import Customers from './index.vue'

test('a manager who removes a customer from a group keeps the place in the list', async () => {
  const member = (member_id: number, nickname: string) => ({
    member_id,
    nickname,
    username: `kh${member_id}`,
  })
  const [first, second] = [member(1, '康宁大药房'), member(2, '济仁诊所')]
  const answers: Record<string, object> = {
    saleMemberList: [first, second],
    deleteSaleMember: { code: 0, data: 1 },
  }
  const { page, text, shows, tap, sentTo } = openScreen(
    Customers,
    '/tosubcontract/membersalControl/userlist/index?id=3',
    answers,
  )
  await shows('济仁诊所')
  let arrive = (_rows: object) => {}
  // The reply to the next list request is held back until `arrive` is called, which leaves time to
  // look at the screen during the reload.
  answers.saleMemberList = new Promise<object>((resolve) => (arrive = resolve))
  await tap('删除 济仁诊所')
  const question = await nextQuestion()
  // Nothing may be deleted before the manager has answered the question.
  expect(sentTo('deleteSaleMember')).toEqual([])
  question.answer(true)
  // The first request belongs to the opening of the screen, so a second one shows that the reload
  // has begun.
  await expect.poll(() => sentTo('saleMemberList').length).toBeGreaterThan(1)
  expect(sentTo('deleteSaleMember')).toMatchObject([{ member_group_id: '3', member_id: '2' }])
  // A list that shows its loading begins at the top again.
  expect(page.querySelector('.paged-list--stale')).toBe(null)
  arrive([first])
  await expect.poll(text).not.toContain('济仁诊所')
  await shows('康宁大药房')
})

// A code of 0 isn't enough for success: with data 0 it is a refusal too, whereas the removal above
// succeeded with data 1.
test.each([
  [0, '该客户还有订单'],
  [-1, '该客户已不在分组中'],
])(
  'a manager reads the reason of a refusal with the code %i, and the present list',
  async (code, message) => {
    const { tap, shows, sentTo } = openScreen(
      Customers,
      '/tosubcontract/membersalControl/userlist/index?id=3',
      {
        saleMemberList: [{ member_id: 1, nickname: '康宁大药房' }],
        deleteSaleMember: { code, data: 0, message },
      },
    )
    await shows('康宁大药房')
    await tap('删除 康宁大药房')
    const question = await nextQuestion()
    question.answer(true)
    await expect.poll(() => notice.title).toBe(message)
    // The list loads again after a refusal as well, since the customer may already have left the
    // group.
    await expect.poll(() => sentTo('saleMemberList').length).toBeGreaterThan(1)
  },
)
