/*
 * Shows the card screen to three kinds of customer, and checks which button each one is offered
 * and whether an expiry line is printed.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Card from './card.vue'

/**
 * Months count from 0, so 2 is March; the division gives the seconds that level_expire_time is in.
 */
const end = new Date(2026, 2, 5).getTime() / 1000
const level = { level_id: 7, level_name: '白银采购卡' }

test.each([
  ['a card', { member_level_type: 1, level_expire_time: end }, '有效期至：2026-03-05', '立即续费'],
  ['a card without an end', { member_level_type: 1, level_expire_time: 0 }, '', '立即续费'],
  ['only a level', { member_level_type: 0, level_expire_time: 0 }, '', '立即开通'],
])('a customer with %s can go on to buy one', async (_, member, expiry, name) => {
  const { text, control } = openScreen(Card, '/otherpages/member/card/card', {
    'member/info': { member_id: 7, member_level: 7, member_level_info: level, ...member },
  })
  await control(name)
  // A missing line counts as '', so the rows without an end also prove that none is printed.
  expect(/有效期至：[\d-]*/.exec(text())?.[0] ?? '').toBe(expiry)
})
