/*
 * Mounts the two parts of a virtual order's page with hand-written fields and compares their rows
 * with what a customer should read. The fields go through readAs, so the parts get them in the
 * shape of the order contract. Runs of white space become one space, and the rows are compared in
 * page order, so a row that is missing, extra or misplaced fails the test.
 */
import { expect, test } from 'vitest'
import type { Component } from 'vue'
import { noOrder } from '@/features/orders/contract'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import IssuedCards from './IssuedCards.vue'
import VerificationCode from './VerificationCode.vue'

function show(part: Component, fields: object) {
  const page = mount(part, { order: readAs(fields, noOrder) })
  const rows = [...page.querySelectorAll('.detail-rows__row, .verification-code__none')]
  return rows.map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim())
}

/**
 * The times are given at +08:00 and sent in seconds, hence the division. 2026-03-07 00:05 there is
 * still 6 March in UTC, so a row formatted in UTC would show the wrong day.
 */
const at = (time: string) => Date.parse(`${time}+08:00`) / 1000

test.each([
  [
    'used twice',
    {
      total_verify_num: 5,
      verify_num: 2,
      expire_time: at('2026-12-31T23:59:59'),
      verify_record: [
        { verifier_name: '沈佳', verify_time: at('2026-03-05T23:30:00') },
        { verifier_name: '林晓', verify_time: at('2026-03-07T00:05:00') },
      ],
    },
    [
      ...['剩余次数：3次（共5次）', '有效期至：2026-12-31 23:59:59'],
      ...['核销员：沈佳', '核销时间：2026-03-05 23:30:00'],
      ...['核销员：林晓', '核销时间：2026-03-07 00:05:00'],
    ],
  ],
  [
    'never used',
    { total_verify_num: 1, verify_num: 0, expire_time: 0, verify_record: [] },
    ['剩余次数：1次（共1次）', '有效期至：永久有效', '暂无核销记录'],
  ],
])('a code that was %s says so', (_, virtual_goods, rows) => {
  const order = { virtual_code: 'HX1', virtualgoods: 'code.png', virtual_goods }
  expect(show(VerificationCode, order).map((row) => row.replace('： ', '：'))).toEqual([
    '核销码：HX1 复制',
    ...rows,
  ])
})

test('each card has its own number and password', () => {
  // The leading zeros matter: a password read as a number would show as 7.
  const virtual_goods = ['007', '008'].map((password, index) => ({
    card_info: { cardno: `KC${index + 1}`, password },
  }))
  expect(show(IssuedCards, { virtual_goods }).map((row) => row.replace('： ', '：'))).toEqual([
    ...['卡号：KC1 复制', '密码：007 复制'],
    ...['卡号：KC2 复制', '密码：008 复制'],
  ])
})
