/*
 * Takes the statements screen through its tabs and its filter of days, then compares the whole
 * series of requests in order. The clock and the shop's word for commission are shared state, so
 * both are set before the screen opens and put back afterwards.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { staffState } from '@/features/staff/staffState'
import { openScreen } from '@tests/openScreen'
import Statements from './statistics.vue'

test('the statements are those of the chosen kind and days, by the shop’s word for commission', async () => {
  // Only Date is faked: polling needs real timers to go on.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:00') })
  staffState.withdrawalName = '提成'
  onTestFinished(() => {
    vi.useRealTimers()
    staffState.withdrawalName = ''
  })
  // Echoes the kind asked for, so the tags on the page show which request was answered; '' counts
  // as 'order'.
  const answer = ({ type }: Record<string, string>) => [
    { id: `${type}1`, type: type || 'order', money: '9.00' },
  ]
  const address = '/subcontractingPages/cashOut/statistics'
  const { page, shows, tap, sentTo } = openScreen(Statements, address, { 'Withdrawal/statistics': answer })
  const kinds = () =>
    [...page.querySelectorAll('.status-tag--filled')].map(({ textContent }) => textContent.trim())
  await shows('￥9.00')
  await tap('奖励')
  await expect.poll(kinds).toEqual(['奖励'])
  await tap('提成')
  await expect.poll(kinds).toEqual(['提成'])
  await tap('筛选')
  // Field 0 is the start and field 1 the end. Only the year is picked, so month and day stay those
  // of the faked today, giving 2025-03-05 and 2026-03-05.
  for (const [index, year] of ['2025', '2026'].entries()) {
    page.querySelectorAll<HTMLElement>('.filter-drawer .moment-choice')[index]?.click()
    await tap(year)
    await tap('确定')
  }
  // The 确定 taps in the loop confirm a day; this one applies the filter. Just four requests are
  // expected, so choosing days must not load anything yet.
  await tap('确定')
  const any = { withdraw_type: '0', start_date: '', end_date: '' }
  await expect
    .poll(() => sentTo('Withdrawal/statistics'))
    .toMatchObject([
      { ...any, type: '' },
      { ...any, type: 'reward' },
      { ...any, type: 'order' },
      { type: 'order', start_date: '2025-03-05', end_date: '2026-03-05' },
    ])
})
