/*
 * Reads a customer through the team list's contract and mounts the list item with it. Checks the
 * text about the last order or the coming departure, and whether a timer shows.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { myTeamList } from '@/features/staff/peopleContract'
import { readAs } from '@/platform/json'
import VLevelThreeList from './VLevelThreeList.vue'

/**
 * Lies far ahead, so the countdown can't run out during the test. Alone, without `unbind_warning`,
 * it must show no timer.
 */
const unbind_time = '2099-01-01 00:00:00'

test.each([
  ['has just registered', {}, '最后下单时间：暂无', 0],
  [
    'will stay',
    { last_order_time: '2026-12-01 09:05:00', unbind_time },
    '最后下单时间：2026-12-01 09:05:00',
    0,
  ],
  ['is about to leave', { unbind_warning: '即将自动解绑', unbind_time }, '即将自动解绑', 1],
])('what a salesman reads of a customer who %s', (_, sent, text, timers) => {
  const customer = { reg_time: '2026-06-15 10:32:03', ...sent }
  const [info] = readAs({ total: 1, data: [customer] }, myTeamList.data)?.data ?? []
  const page = mount(VLevelThreeList, { info, salesmanId: '15' })
  expect(page.textContent).toContain(text)
  expect(page.querySelectorAll('[role=timer]')).toHaveLength(timers)
})
