import { expect, test } from 'vitest'
import { openScreen } from '../../../../../tests/support/openScreen'
import Register from './register.vue'

const forAll = ['登录账号：', '密码：', '确认密码：', '联系人：', '联系电话：', '收货地址：', '验证码：']

test.each([
  ['a business', 'username', [...forAll, '企业类型：', '单位名称：', '详细地址：']],
  ['a salesman', 'mobile', forAll],
])('the form for %s marks what has to be filled in', async (_, register, labels) => {
  const { page, control } = openScreen(Register, '/otherpages/login/register/register', {
    'register/config': { value: { register } },
  })
  // Otherwise, phones begin the name with a capital letter.
  expect((await control('登录账号：')).getAttribute('autocapitalize')).toBe('none')
  const marked = () =>
    [...page.querySelectorAll('.form-row__label--required')].map(({ textContent }) => textContent.trim())
  await expect.poll(() => marked().sort()).toEqual([...labels].sort())
})

test('a chosen type of business looks like an entry', async () => {
  const { control } = openScreen(Register, '/otherpages/login/register/register', {
    'register/config': { value: { register: 'username' } },
    'register/labellist': { list: [{ label_id: 4, label_name: '诊所' }] },
  })
  const types = await control('企业类型：')
  if (!(types instanceof HTMLSelectElement)) expect.fail('no choice')
  await expect.poll(() => types.options.length).toBe(2)
  expect(types.matches('.form-row__empty')).toBe(true)
  types.selectedIndex = 1
  types.dispatchEvent(new Event('change'))
  await expect.poll(() => types.matches('.form-row__empty')).toBe(false)
})

test('a business can paste the whole message with the invitation code', async () => {
  const { control, enter } = openScreen(Register, '/otherpages/login/register/register', {
    'register/config': { value: { register: 'username' } },
  })
  await enter('邀请码：', '您的邀请码是 101，点击即可复制')
  const field = await control('邀请码：')
  await expect.poll(() => field instanceof HTMLInputElement && field.value).toBe('101')
})
