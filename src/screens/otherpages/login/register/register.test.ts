import { expect, test } from 'vitest'
import { openScreen } from '../../../../../tests/support/openScreen'
import Register from './register.vue'

const forAll = ['登录账号：', '密码：', '确认密码：', '联系人：', '联系电话：', '收货地址：', '验证码：']

test.each([
  ['a business', 'username', [...forAll, '企业类型：', '单位名称：', '详细地址：']],
  ['a salesman', 'mobile', forAll],
])('the form for %s marks what has to be filled in', async (_, register, labels) => {
  const { page } = openScreen(Register, '/otherpages/login/register/register', {
    'register/config': { value: { register } },
  })
  const marked = () =>
    [...page.querySelectorAll('.form-row__label--required')].map(({ textContent }) => textContent.trim())
  await expect.poll(() => marked().sort()).toEqual([...labels].sort())
})
