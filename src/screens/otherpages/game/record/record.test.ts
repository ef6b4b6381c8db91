/*
 * Lists one prize of each `award_type` from 1 to 4 and checks its text, its picture and where "查看"
 * leads. A gift is the odd one: it has no details, no picture and no link, so its row ends before
 * the tap.
 */
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Record from './record.vue'

/**
 * The text has no time zone and is therefore read as local time, which makes the expected time the
 * same wherever the test runs. The shop counts in seconds, hence the division.
 */
const create_time = new Date('2026-03-05T09:07:02').getTime() / 1000
const time = '中奖时间：2026-03-05 09:07:02'
const member = '/otherpages/member'

test.each([
  ['points', { award_type: 1, point: 30 }, '奖励详情：30个积分', 'points', `${member}/point/point`],
  [
    'money',
    { award_type: 2, balance: '5.00' },
    '奖励详情：5.00元红包',
    'balance',
    `${member}/balance_detail/balance_detail`,
  ],
  [
    'a coupon',
    { award_type: 3, relate_name: '满减券' },
    '奖励详情：优惠券“满减券”',
    'coupon',
    `${member}/coupon/coupon`,
  ],
  ['a gift', { award_type: 4 }, '', undefined, undefined],
])('a customer finds %s among the prizes won', async (_, prize, detail, picture, route) => {
  const { page, shows, tap, text } = openScreen(Record, '/otherpages/game/record/record?id=2', {
    'game/recordPage': { count: 1, page_count: 1, list: [{ award_name: '三等奖', create_time, ...prize }] },
  })
  await shows(`三等奖 ${detail} ${time}`)
  // Takes the letters right before ".svg" as the picture's name. Without an image the source is
  // empty and the result undefined, as the row for the gift expects.
  expect(/([a-z]+)\.svg/.exec(page.querySelector('li img')?.getAttribute('src') ?? '')?.[1]).toBe(picture)
  expect(text().includes('查看')).toBe(Boolean(route))
  if (!route) return
  await tap('查看')
  await expect.poll(() => formatAddress(topScreen.value)).toBe(route)
})
