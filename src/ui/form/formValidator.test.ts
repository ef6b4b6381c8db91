/*
 * Runs the validator over a record that the rows of the table alter a little, and compares both
 * its answer and the message it leaves in `error`. Most rules are built once above the table;
 * `long` makes one for a given length.
 */
import { expect, test } from 'vitest'
import { formValidator, notTooLong, type Rule } from './formValidator'

type Form = Record<'mobile' | 'password' | 'code', string | undefined>
/**
 * The missing `code` is checked as an empty text, so `required` refuses it.
 */
const form: Form = { mobile: '13800138000', password: 'abc123', code: undefined }

const required: Rule<Form> = { name: 'code', checkType: 'required', errorMsg: '请输入验证码' }
const mobile: Rule<Form> = { name: 'mobile', checkType: 'phoneno', errorMsg: '请输入正确的手机号码' }
/**
 * The password abc123 has six characters: it passes with 6 and breaks the rule with 7.
 */
const long = (checkRule: number): Rule<Form> => ({
  name: 'password',
  checkType: 'lengthMin',
  checkRule,
  errorMsg: '密码太短',
})
const digits: Rule<Form> = {
  name: 'password',
  checkType: 'reg',
  checkRule: '^\\d+$',
  errorMsg: '密码须为数字',
}

const repeated: Rule<Form> = {
  name: 'code',
  checkType: 'same',
  checkRule: 'abc123',
  errorMsg: '两次密码不一致',
}

test.each<[string, Partial<Form>, Rule<Form>[], string]>([
  ['all rules kept', { code: '1234' }, [required, mobile, long(6)], ''],
  ['the first broken rule is reported', {}, [mobile, long(7), digits, required], '密码太短'],
  ['blanks are no entry', { code: '  ' }, [required], '请输入验证码'],
  ['the newest mobile numbers', { mobile: '19900138000' }, [mobile], ''],
  ['a landline number', { mobile: '12000138000' }, [mobile], '请输入正确的手机号码'],
  ['a number with a digit too many', { mobile: '138001380001' }, [mobile], '请输入正确的手机号码'],
  ['a pattern given as text', {}, [digits], '密码须为数字'],
  ['a password of any usual length', { password: 'a'.repeat(30) }, [notTooLong('password', '密码')], ''],
  [
    'a password that would be cut off',
    { password: 'a'.repeat(31) },
    [notTooLong('password', '密码')],
    '密码长度不能大于30位',
  ],
  ['a different text than asked for', { code: 'ABC123' }, [repeated], '两次密码不一致'],
])('%s', (_, entry, rules, error) => {
  expect(formValidator.check({ ...form, ...entry }, rules)).toBe(error === '')
  // `error` belongs to the one shared validator, so a check that succeeds has to empty what the
  // row before left there.
  expect(formValidator.error).toBe(error)
})
