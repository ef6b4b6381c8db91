/*
 * Checks the pure functions behind the registration form: when a typed text is enough to name a
 * salesman, and how the same form becomes a different request for a business and for a salesman.
 * Both requests start from one filled-in form.
 */
import { expect, test } from 'vitest'
import { toPlace } from '@/features/address/place'
import { chosenSuperior, emptyForm, namedSalesman, registrationFields } from './registration'

const linxiao = { salesman_id: 15, username: 'linxiao', nickname: '林晓' }
const another = { salesman_id: 16, username: 'linxiao2', nickname: '林晓' }

// Two salesmen share the nickname 林晓, so only the username tells them apart. A mobile number can't
// be compared, as the results carry none: everyone found counts as a match, and the number decides
// only if that is one person.
test.each([
  ['林晓', [linxiao], linxiao],
  ['linxiao', [linxiao, another], linxiao],
  ['林晓', [linxiao, another], undefined],
  ['林', [linxiao], undefined],
  ['13800000015', [linxiao], linxiao],
  ['13800000015', [linxiao, another], undefined],
])('"%s" among %j names a salesman only if there is no doubt', (key, found, salesman) => {
  expect(namedSalesman(key, found)).toBe(salesman)
})

/**
 * The spaces matter: the one after the account is trimmed, while the one before the password
 * belongs to it and has to be sent.
 */
const form = {
  ...emptyForm(),
  account: 'renhe ',
  password: ' renhe2026',
  realname: '孙仁和',
  mobile: '13900001234',
  place: toPlace([{ label: '北京市', value: 11 }]),
}
const common = { username: 'renhe', password: ' renhe2026', province_id: 11, full_address: '北京市' }

test('a business registers with its type, its salesman and its address', () => {
  const business = {
    customerType: { label_id: 3, label_name: '诊所' },
    superior: chosenSuperior(linxiao),
    nickname: '仁和堂诊所',
    address: '东华门大街 8 号',
    invitation_code: '101',
  }
  expect(registrationFields('account', { ...form, ...business }, 'key')).toEqual(
    expect.objectContaining({
      ...common,
      nickname: '仁和堂诊所',
      member_label: 3,
      member_label_name: '诊所',
      inputfenxiao_name: 'linxiao',
      parent_id: 15,
      invitation_code: '101',
      address: '东华门大街 8 号',
    }),
  )
})

test('a salesman registers under the own name, with the code sent to the phone', () => {
  // The form's own `nickname` is empty here, so the expected one can only come from `realname`.
  expect(registrationFields('mobile', { ...form, dynacode: '1234' }, 'key')).toEqual(
    expect.objectContaining({
      ...common,
      nickname: '孙仁和',
      member_label: '销售',
      key: 'key',
      code: '1234',
    }),
  )
})
