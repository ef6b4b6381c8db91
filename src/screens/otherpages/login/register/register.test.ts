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

test.each([
  ['a salesman', 'salesman_id-15', { salesman_id: 15, username: 'linxiao', nickname: '林晓' }, 'linxiao', ''],
  ['a salesman who has left', 'salesman_id-16', { code: 0, data: null }, '', ''],
  ['a customer', 'm-101', {}, '', '101'],
])(
  'a business that was invited by %s finds the form prepared',
  async (_, scene, salesman, superior, code) => {
    for (const key of ['invite_id', 'source_member']) localStorage.removeItem(key)
    const { control, page, sentTo } = openScreen(
      Register,
      `/otherpages/login/register/register?scene=${scene}`,
      {
        'register/config': { value: { register: 'username' } },
        'Salesman/infoById': salesman,
      },
    )
    const valueOf = async (name: string) => {
      const field = await control(name)
      return field instanceof HTMLInputElement ? field.value : undefined
    }
    await expect.poll(() => valueOf('选择上级销售：')).toBe(superior)
    await expect
      .poll(() => page.querySelector('.superior-row__name')?.textContent.trim())
      .toBe(superior ? '林晓' : undefined)
    expect(await valueOf('邀请码：')).toBe(code)
    expect(sentTo('Salesman/infoById').length).toBe(Number(code === ''))
  },
)
