/*
 * Drives the address book against stubbed replies: choosing the default address, editing,
 * deleting, and returning to a checkout. Where a test changes addresses, the stub changes the same
 * list that the page request returns, so the next load shows the new state. The notice is shared
 * between tests and rounds, so its title is emptied before a step whose message is awaited.
 */
import { beforeEach, expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { beginLogin } from '@/services/session'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import Address from './address.vue'

// The screen would wait for an earlier test's question about the member.
beforeEach(() => beginLogin('token'))

test('each address of the book can be changed or become the default one', async () => {
  const address = (id: number) => ({ id, name: `收货人${id}`, type: 2, is_default: Number(id === 1) })
  const list = [1, 2, 3].map(address)
  const { page, sentTo } = openScreen(Address, '/otherpages/member/address/address?type=2', {
    'memberaddress/page': { list },
    'memberaddress/setdefault': ({ id }) => {
      // The request carries the id as text, such as '3', so the number is converted before the
      // comparison. The change is made in place because the page stub returns this same list.
      for (const each of list) each.is_default = Number(String(each.id) === id)
      return { code: 0, data: 1 }
    },
    'member/info': { member_id: 102, staff_type: 0 },
  })
  // One entry for each card, in the order of the list: [true, false, false] means that the first
  // address is the default one.
  const marked = () =>
    [...page.querySelectorAll('[aria-pressed]')].map(({ ariaPressed }) => ariaPressed === 'true')
  const tap = (place: number, name: string) => {
    const buttons = page.querySelectorAll('article')[place]?.querySelectorAll('button') ?? []
    ;[...buttons].find(({ textContent }) => textContent.includes(name))?.click()
  }
  await expect.poll(marked).toEqual([true, false, false])
  for (const [place, states] of [
    [2, [false, false, true]],
    [1, [false, true, false]],
  ] as const) {
    // Both rounds end with the same message, so without this the title of the first would satisfy
    // the second at once.
    notice.title = ''
    tap(place, '默认地址')
    await expect.poll(marked).toEqual(states)
    await expect.poll(() => notice.title).toBe('修改默认地址成功')
  }
  expect(sentTo('memberaddress/page')[0]).toMatchObject({ type: '2' })
  // Places count from 0, so place 2 is the address with the id 3.
  tap(2, '编辑')
  expect(topScreen.value.query).toMatchObject({ id: '3', type: '2' })
})

test('an address is deleted once the customer has agreed and the shop has, too', async () => {
  const list = [1, 2].map((id) => ({ id, name: `收货人${id}`, is_default: Number(id === 1) }))
  const answer = { code: -1, message: '' }
  const { page, tap, sentTo } = openScreen(Address, '/otherpages/member/address/address', {
    'memberaddress/page': { list },
    'memberaddress/delete': () => {
      // Address 2 is the last one and not the default, so it is the one whose card offers
      // deletion. It leaves the list only if the shop agrees.
      if (answer.code === 0) list.pop()
      return answer
    },
    'member/info': { member_id: 102, staff_type: 0 },
  })
  const names = () => [...page.querySelectorAll('article')].map(({ ariaLabel }) => ariaLabel)
  // The first round is declined by the customer, so its code 0 is never used. In the second, the
  // shop refuses with an empty message, so the screen has to supply its own text. Only the third
  // shortens the list.
  for (const [agrees, code, told] of [
    [false, 0, ''],
    [true, -1, '删除失败'],
    [true, 0, '删除成功'],
  ] as const) {
    Object.assign(answer, { code })
    notice.title = ''
    await tap('删除')
    const question = await nextQuestion()
    question.answer(agrees)
    await expect.poll(() => notice.title).toBe(told)
    await expect.poll(names).toEqual(told === '删除成功' ? ['收货人1'] : ['收货人1', '收货人2'])
  }
  // Three questions but two requests: the declined one sent nothing. The empty title in that round
  // couldn't prove this, as it was already empty before the answer.
  expect(sentTo('memberaddress/delete').map(({ id }) => id)).toEqual(['2', '2'])
})

test.each([
  ['chosen', '默认地址', { path: '/copyPage/order/payment/payment' }],
  ['edited', '编辑', { query: { id: '1', back: '/copyPage/order/payment/payment' } }],
])('an address that is %s for a checkout leads back to it', async (_, button, next) => {
  const address = '/otherpages/member/address/address?back=/copyPage/order/payment/payment'
  const { tap } = openScreen(Address, address, {
    'memberaddress/page': { list: [{ id: 1, name: '周小宁' }] },
    'memberaddress/setdefault': { code: 0, data: 1 },
    'member/info': { member_id: 102, staff_type: 0 },
  })
  await tap(button)
  await expect.poll(() => topScreen.value).toMatchObject(next)
})

test('an address that has become the default one in the meantime isn’t deleted', async () => {
  const list = [1, 2].map((id) => ({ id, name: `收货人${id}`, is_default: Number(id === 1) }))
  const { page, tap, comeBack, sentTo } = openScreen(Address, '/otherpages/member/address/address', {
    'memberaddress/page': { list },
    'memberaddress/delete': { code: 0 },
    'member/info': { member_id: 102, staff_type: 0 },
  })
  await tap('删除')
  const question = await nextQuestion()
  // The default moves from address 1 to address 2 while the question about address 2 is still
  // open. The answer is given only after the new marks have appeared, so the screen must check the
  // address as it is now, not as it was when the question was asked.
  for (const each of list) each.is_default = Number(each.id === 2)
  comeBack()
  const marked = () => [...page.querySelectorAll('[aria-pressed]')].map(({ ariaPressed }) => ariaPressed)
  await expect.poll(marked).toEqual(['false', 'true'])
  notice.title = ''
  question.answer(true)
  await expect.poll(() => notice.title).toBe('默认地址，不能删除')
  expect(sentTo('memberaddress/delete')).toEqual([])
})
