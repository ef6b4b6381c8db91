/*
 * Feeds typed and pasted strings to the functions that pick a number, a code or an amount out of a
 * text, and compares the results. The functions keep no state, so each row stands for itself: one
 * input, and what the field should then hold.
 */
import { expect, test } from 'vitest'
import { amountOfMoney, letterCode, mobileNumber, codeIn, nameOrMobile } from './pasted'

test.each([
  ['+86 138-0000-0101', '13800000101'],
  ['0086 13800000101', '13800000101'],
  ['手机：138 0000 0101（微信同号）', '13800000101'],
  ['１３８００００', '1380000'],
  ['138000001011', undefined],
])('the mobile number %s', (text, number) => {
  expect(mobileNumber(text)).toBe(number)
})

test('a number can be typed with its country code', () => {
  for (const typed of ['+8613800000101', '008613800000101', '8613800000101']) {
    // The field keeps what `mobileNumber` returns after each key. "86" turns into an empty text as
    // soon as the 6 arrives, so the digits after it start afresh.
    expect([...typed].reduce((number, key) => mobileNumber(number + key) ?? number, '')).toBe('13800000101')
  }
})

test.each([
  ['+86 138-0000-0101', '13800000101'],
  ['\u202D138 0000 0101\u202C', '13800000101'],
  ['86 药房', '86 药房'],
  ['康宁（138 0000 0101）', '康宁（138 0000 0101）'],
  ['138 0000', '138 0000'],
])('the search word in "%s"', (text, word) => {
  expect(nameOrMobile(text)).toBe(word)
})

// "01900190" is too long for a code of six, so its digits are joined and then halved as a repeat.
// "190190" stays, since a repeat needs at least four digits twice.
test.each([
  [' 12 34 ', 4, '1234'],
  ['12345', 4, '1234'],
  ['您的登录动态码是0412，5分钟内有效', 4, '0412'],
  ['【医药商城】123 456 请勿告诉他人', 6, '123456'],
  ['验证码0412，15分钟内有效', 6, '0412'],
  ['01900190', 6, '0190'],
  ['190190', 6, '190190'],
])('the SMS code in "%s"', (text, length, code) => {
  expect(codeIn(text, length)).toBe(code)
})

// A comma before exactly three digits is dropped, any other becomes a point. Further decimals are
// cut, not rounded: 12.345 gives 12.34.
test.each([
  ['￥1,250.50元', '1250.50'],
  ['1,250,000', '1250000'],
  ['12,50', '12.50'],
  ['12。5', '12.5'],
  ['１２．５', '12.5'],
  ['合计，12.5', '12.5'],
  ['12.345', '12.34'],
  ['1.2.3', '1.2'],
  ['abc', ''],
])('the amount in "%s"', (text, amount) => {
  expect(amountOfMoney(text)).toBe(amount)
})

test.each([
  [' 101 ', '101'],
  ['APP邀请码：A1B2C3，快来注册', 'A1B2C3'],
  ['邀请码 renhe', 'renhe'],
  ['我的邀请码是 VIP-2026_a。', 'VIP-2026_a'],
  ['没有', ''],
])('the invitation code in "%s"', (text, code) => {
  expect(letterCode(text)).toBe(code)
})
