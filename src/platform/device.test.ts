/*
 * Checks how a phone number is picked out of free text, and which addresses the app opens for a
 * map or a call.
 */
import { expect, test, vi } from 'vitest'
import { left } from '@tests/left'
import { makePhoneCall, numberIn, openLocation } from './device'

test.each([
  ['24小时热线 400-820-1234', '4008201234'],
  ['7×24 客服1：138 0013 8000 / 13900139000', '13800138000'],
  ['9:00-18:00 021-6666 8888 13800138000', '02166668888'],
  ['（0571）88888888-801', '057188888888'],
  ['021－66668888', '02166668888'],
  ['0571/88888888', '057188888888'],
  ['0571 / 88888888', '057188888888'],
  ['电话：【0571】8888 8888', '057188888888'],
  ['0573.8222333/4', '05738222333'],
  ['QQ：2851234567 电话 400—820—1234', '4008201234'],
  ['88123456 88123457', '88123456'],
  ['投诉电话 800-820-1234', '8008201234'],
  ['95105105', '95105105'],
  ['0086-138-0013-8000', '008613800138000'],
  ['+86 10 8888 8888', '+861088888888'],
  ['24小时投诉 12331', '12331'],
  ['120', '120'],
  ['无', ''],
])('“%s” dials “%s”', (text, number) => {
  // The first full number wins: in '7×24 客服1：138 0013 8000 / 13900139000' the 7, 24 and 1 are too
  // short to match. Without a match all digits of the text remain, so '120' stays and '无' gives an
  // empty text.
  expect(numberIn(text)).toBe(number)
})

test('the way to a store leads to its place, even if its name contains a comma', () => {
  const open = vi.fn()
  vi.stubGlobal('open', open)
  openLocation({ latitude: 30.33, longitude: 120.11, name: '康宁,城北店' })
  const { searchParams } = new URL(String(open.mock.calls[0]?.[0]))
  // Commas separate longitude, latitude and name, so one inside the name would add a fourth part.
  // It becomes a space.
  expect(searchParams.get('to')).toBe('120.11,30.33,康宁 城北店')
})

test('a tap on a phone number dials all of it, and one on a text without a number nothing', () => {
  const dialled = left()
  for (const text of ['客服：0571-8888 8888', '+86 138-0013-8000', '暂无']) makePhoneCall(text)
  // '暂无' has no digits, so it leaves no `tel:` address and three taps give two calls.
  expect(dialled).toEqual(['tel:057188888888', 'tel:+8613800138000'])
})
