/*
 * Opens the home screen by an invitation address and checks who is remembered as the inviter and
 * which screen ends up on top. A salesman's code leads on to registration, while a customer's link
 * stays on the home screen.
 */
import { expect, onTestFinished, test } from 'vitest'
import { invitingCustomer, invitingSalesman } from '@/features/account/inviter'
import { formatAddress, openScreens } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Home from './index.vue'

const home = '/pages/index/index/index'

test.each([
  [
    'a salesman’s code',
    '?scene=salesman_id-15',
    ['15', undefined],
    '/otherpages/login/register/register?scene=salesman_id-15',
  ],
  ['a customer’s link', '?source_member=7', [undefined, '7'], `${home}?source_member=7`],
])('a visitor who comes by %s is known as invited', async (_, query, inviters, top) => {
  const forget = () => [invitingSalesman, invitingCustomer].forEach((inviter) => inviter.remove())
  // An inviter is kept outside the screen, so one left by the other case would fill the place
  // where undefined is expected. It is cleared before and after.
  forget()
  onTestFinished(forget)
  openScreen(Home, home + query, {})
  const open = () => openScreens.value.map(formatAddress)
  await expect.poll(() => open().at(-1)).toBe(top)
  expect([invitingSalesman.get(), invitingCustomer.get()]).toEqual(inviters)
  // On the way back, the home screen shows.
  expect(open().filter((address) => address.startsWith(`${home}?scene`))).toEqual([])
})
