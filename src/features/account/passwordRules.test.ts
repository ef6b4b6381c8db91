/*
 * Feeds shop settings and passwords through `passwordRules` and the form validator, then compares
 * the error text, which is empty if the password passes.
 */
import { expect, test } from 'vitest'
import { formValidator } from '@/ui/form/formValidator'
import { passwordRules } from './passwordRules'

test.each([
  { pwd_len: 0, pwd_complexity: '', password: 'a', says: '' },
  { pwd_len: 8, pwd_complexity: '', password: 'abcdefg', says: '密码长度不能小于8位' },
  { pwd_len: 8, pwd_complexity: 'number', password: 'abcdefgh', says: '密码需包含数字' },
  { pwd_len: 6, pwd_complexity: 'letter', password: 'ABCD1234', says: '密码需包含小写字母' },
  { pwd_len: 0, pwd_complexity: 'symbol,number', password: 'abc1', says: '密码需包含数字、特殊字符' },
  {
    pwd_len: 0,
    pwd_complexity: { 0: 'number', 2: 'upper_case' },
    password: 'abc1',
    says: '密码需包含数字、大写字母',
  },
  { pwd_len: 6, pwd_complexity: 'number,letter,upper_case,symbol', password: 'a-B3cd', says: '' },
  { pwd_len: 0, pwd_complexity: 'anything', password: 'a', says: '' },
])('length $pwd_len, classes "$pwd_complexity": $password', ({ password, says, ...config }) => {
  // The message names every class asked for, even those present: `abc1` lacks only the symbol, yet
  // the text also lists 数字, in the order of the class table.
  formValidator.check({ password }, passwordRules(config))
  expect(formValidator.error).toBe(says)
})
