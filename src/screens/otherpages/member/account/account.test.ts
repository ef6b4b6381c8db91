/*
 * Opens the list of payout accounts with prepared replies and checks what its buttons request,
 * where they lead and what the owner is told. Choosing and deleting change the shop's data, so the
 * tests also look for the list being requested again. Questions are answered through
 * `nextQuestion`, and messages are read from the shared `notice`.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { formatAddress, topScreen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import Account from './account.vue'

test('each account can be changed and chosen, and another one added', async () => {
  const { page, tap, control, sentTo } = openScreen(Account, '/otherpages/member/account/account', {
    'memberbankaccount/page': {
      list: [
        { id: 5, realname: '周康宁', withdraw_type: 'alipay', bank_account: 'a@example.com', is_default: 1 },
        { id: 6, realname: '周康宁', withdraw_type: 'alipay', bank_account: 'b@example.com' },
      ],
    },
    'memberbankaccount/setdefault': { code: 0, data: 1 },
  })
  // The queries below don't wait, so the screen has to be there first.
  await control('新增账户')
  const second = page.querySelector('article:last-of-type')
  // The first button of a card chooses the account. The id is the number 6 in the reply, but goes
  // out as the text '6'.
  second?.querySelector('button')?.click()
  await expect.poll(() => sentTo('setdefault')).toMatchObject([{ id: '6' }])
  // The list shows which one it is now.
  await expect.poll(() => sentTo('memberbankaccount/page').length).toBe(2)
  const edit = '/otherpages/member/account_edit/account_edit'
  const change = [...(second?.querySelectorAll('button') ?? [])].find(
    ({ textContent }) => textContent === '修改',
  )
  change?.click()
  await expect.poll(() => formatAddress(topScreen.value)).toBe(`${edit}?id=6`)
  // The list stays mounted, so its button can be tapped although the edit screen is now on top.
  // Adding leads to the same screen, without an id.
  await tap('新增账户')
  await expect.poll(() => formatAddress(topScreen.value)).toBe(edit)
})

test('an account that is changed on the way to a withdrawal leads back there', async () => {
  const back = '/otherpages/member/apply_withdrawal/apply_withdrawal'
  const { tap } = openScreen(Account, `/otherpages/member/account/account?back=${back}`, {
    'memberbankaccount/page': { list: [{ id: 5, withdraw_type: 'alipay', bank_account: 'a@example.com' }] },
  })
  await tap('修改')
  // `back` is handed on, for changing as well as for adding, so that the edit screen knows about
  // the withdrawal too.
  await expect.poll(() => topScreen.value.query).toEqual({ id: '5', back })
  await tap('新增账户')
  await expect.poll(() => topScreen.value.query).toEqual({ back })
})

test('an account is deleted once its owner has read which one it is, and is sure', async () => {
  const accountOf = (id: number, bank_account: string) => ({ id, withdraw_type: 'alipay', bank_account })
  const { page, control, sentTo } = openScreen(Account, '/otherpages/member/account/account', {
    'memberbankaccount/page': { list: [accountOf(5, 'a@example.com'), accountOf(6, 'b@example.com')] },
    'memberbankaccount/delete': { code: 0 },
  })
  await control('新增账户')
  const last = [...page.querySelectorAll('button')].findLast(({ textContent }) => /删除/.test(textContent))
  // The first round says no and expects no request; the second says yes to the same button and
  // expects exactly one.
  for (const [isSure, deleted] of [
    [false, []],
    [true, [{ id: '6' }]],
  ] as const) {
    last?.click()
    const question = await nextQuestion()
    expect(question.content).toContain('b@example.com')
    question.answer(isSure)
    // The next tap counts once this one has been dealt with.
    await wait(0)
    await expect.poll(() => sentTo('memberbankaccount/delete')).toMatchObject(deleted)
  }
  // The list shows what is left.
  await expect.poll(() => sentTo('memberbankaccount/page').length).toBeGreaterThan(1)
})

// A refusal comes in two shapes: a negative `data` under the successful code 0, or a negative
// code. Both have to show the message.
test.each([
  { code: 0, data: -1 },
  { code: -1, data: null },
])('an owner who chooses an account that the shop refuses stays in the list (%o)', async (refusal) => {
  // `notice` is shared between the tests: the first case leaves the same title behind, and the
  // second would pass at once with it.
  notice.title = ''
  const path = '/otherpages/member/account/account'
  const { tap } = openScreen(Account, `${path}?back=/otherpages/member/apply_withdrawal/apply_withdrawal`, {
    'memberbankaccount/page': { list: [{ id: 5, realname: '周康宁', withdraw_type: 'wechatpay' }] },
    'memberbankaccount/setdefault': { ...refusal, message: '账户已停用' },
  })
  await tap('周康宁')
  await expect.poll(() => notice.title).toBe('账户已停用')
  // The address has a `back`, so the unchanged path shows that the refused choice didn't lead to
  // the withdrawal.
  expect(topScreen.value.path).toBe(path)
})

test('while nobody knows whether an account was deleted, its owner reads that, and then what has become of it', async () => {
  const list = [{ id: 5, realname: '周康宁', withdraw_type: 'wechatpay' }]
  // Once set, the list can't be loaded either, so the screen has no way to find out what became of
  // the deletion.
  let isLost = false
  const lose = () => Promise.reject(new Error('lost'))
  const { tap } = openScreen(Account, '/otherpages/member/account/account', {
    'memberbankaccount/page': () => (isLost ? lose() : { list }),
    'memberbankaccount/delete': () => {
      isLost = true
      return lose()
    },
  })
  for (const [name, told] of [
    ['删除', '网络异常，暂时无法确认是否已成功，请稍后重试'],
    ['删除', '删除成功'],
  ] as const) {
    notice.title = ''
    await tap(name)
    const question = await nextQuestion()
    // While the question is still open, the list becomes reachable again and no longer has the
    // account. The delete request fails whenever it is sent, so '删除成功' can only rest on what the
    // list says.
    if (told === '删除成功') {
      isLost = false
      // Empties the array in place, as the prepared reply hands out this very array.
      list.length = 0
    }
    question.answer(true)
    await expect.poll(() => notice.title).toBe(told)
  }
})
