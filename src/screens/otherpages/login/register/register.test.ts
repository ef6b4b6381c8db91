/*
 * Opens the whole registration screen with prepared replies for each request path and uses it by
 * its labels, as a person would. The `register` value in the reply of `register/config` selects
 * the form: 'username' for a business, 'mobile' for a salesman. The tests follow the form from its
 * required fields and its prefilling by an inviter to a refused and then a successful
 * registration, and `sentTo` tells what was really requested.
 */
import { expect, onTestFinished, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { endLogin, storedToken } from '@/services/session'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import Register from './register.vue'

/**
 * Required in both forms. The invitation code and the superior are in neither list, so a mark on
 * one of them would fail the test too.
 */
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
  // Sorting both sides leaves the order of the rows open. `sort` works in place, hence the copy of
  // `labels`. The poll gives the configuration time to arrive and the form to appear.
  await expect.poll(() => marked().sort()).toEqual([...labels].sort())
})

test('a chosen type of business looks like an entry', async () => {
  const { control } = openScreen(Register, '/otherpages/login/register/register', {
    'register/config': { value: { register: 'username' } },
    'register/labellist': { list: [{ label_id: 4, label_name: '诊所' }] },
  })
  const types = await control('企业类型：')
  if (!(types instanceof HTMLSelectElement)) expect.fail('no choice')
  // One option is the type from the reply, the other stands for no choice yet, so index 1 is 诊所.
  await expect.poll(() => types.options.length).toBe(2)
  expect(types.matches('.form-row__empty')).toBe(true)
  types.selectedIndex = 1
  // Setting `selectedIndex` from a script fires no event, so Vue wouldn't notice the choice
  // without this one.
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

// The scene names the inviter. For the salesman who has left, the reply has no data, so the
// preselected id 16 is dropped again and the field stays empty. The customer's 101 becomes the
// invitation code.
test.each([
  ['a salesman', 'salesman_id-15', { salesman_id: 15, username: 'linxiao', nickname: '林晓' }, 'linxiao', ''],
  ['a salesman who has left', 'salesman_id-16', { code: 0, data: null }, '', ''],
  ['a customer', 'm-101', {}, '', '101'],
])(
  'a business that was invited by %s finds the form prepared',
  async (_, scene, salesman, superior, code) => {
    // An inviter remembered from an earlier case would otherwise prefill this form as well.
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
    // The element with the name exists only for a chosen salesman; without one, the optional chain
    // gives undefined.
    await expect
      .poll(() => page.querySelector('.superior-row__name')?.textContent.trim())
      .toBe(superior ? '林晓' : undefined)
    expect(await valueOf('邀请码：')).toBe(code)
    // One request for either salesman, whose code is '', and none for the customer: without a
    // salesman's id the form has nobody to load.
    expect(sentTo('Salesman/infoById').length).toBe(Number(code === ''))
  },
)

test('after a refusal a business can register with a new captcha, and reads what comes next', async () => {
  // The successful registration stores a token, which would leave the following tests logged in.
  // Registered at the start, the cleanup runs even if an expectation fails.
  onTestFinished(endLogin)
  // Numbers the captchas, so that both the picture shown and the id sent tell which one is in use.
  let pictures = 0
  // The first attempt is refused, and the second gets a token.
  const replies = [{ code: -1, message: '该账号已存在' }, { token: 'new' }]
  const { page, control, enter, tap, shows, sentTo } = openScreen(
    Register,
    '/otherpages/login/register/register',
    {
      'register/config': { value: { register: 'username' } },
      'register/labellist': { list: [{ label_id: 4, label_name: '诊所' }] },
      'captcha/captcha': () => ({ id: String(++pictures), img: `data:image/png,${pictures}` }),
      'address/lists': [{ id: 11, name: '北京市' }],
      'register/username': () => replies.shift() ?? {},
    },
  )
  const picture = () => page.querySelector('.captcha-row__picture img')?.getAttribute('src')
  await expect.poll(picture).toBe('data:image/png,1')
  const types = await control('企业类型：')
  await expect.poll(() => types.querySelectorAll('option').length).toBe(2)
  // `Object.assign` sets the index without narrowing the element's type to a select first.
  Object.assign(types, { selectedIndex: 1 })
  types.dispatchEvent(new Event('change'))
  page.querySelector<HTMLElement>('[type=checkbox]')?.click()
  const entries = {
    '登录账号：': 'kangning',
    '密码：': 'renhe2026',
    '确认密码：': 'renhe2026',
    '单位名称：': '仁和堂诊所',
    '联系人：': '孙仁和',
    '联系电话：': '13900001234',
    '详细地址：': '东华门大街 8 号',
    '验证码：': 'a1b2',
  }
  for (const [name, value] of Object.entries(entries)) await enter(name, value)
  // The region isn't typed but picked. Confirming at once accepts 北京市, the only place in the
  // reply, which satisfies the rule for `province_id`.
  await tap('请选择省市区县')
  await tap('确定')
  await tap('注册')
  await shows('该账号已存在')
  // The refusal has to bring a new picture before the next code is entered, as a code belongs to
  // one captcha.
  await expect.poll(picture).toBe('data:image/png,2')
  // Only the account and the captcha are entered again: the remaining entries have to survive the
  // refusal, or the second attempt would fail the form's rules.
  await enter('登录账号：', 'renhe')
  await enter('验证码：', 'c3d4')
  await tap('注册')
  const notice = await nextQuestion()
  expect(notice?.content).toContain('请先上传资质信息')
  // A second registration would be refused.
  expect((await control('注册')).matches(':disabled')).toBe(true)
  notice?.answer(true)
  await expect.poll(() => topScreen.value.path).toBe('/pages/member/index/index')
  expect(storedToken()).toBe('new')
  // Each code has to travel with the id of its own picture: 'a1b2' with '1', 'c3d4' with '2'.
  expect(sentTo('register/username')).toMatchObject([
    { username: 'kangning', captcha_id: '1', captcha_code: 'a1b2' },
    { username: 'renhe', captcha_id: '2', captcha_code: 'c3d4', member_label_name: '诊所' },
  ])
})

test('the name of a salesman that the user has typed isn’t replaced by that of the inviting one, which arrives late', async () => {
  for (const key of ['invite_id', 'source_member']) localStorage.removeItem(key)
  // A placeholder that gives the variable its type. The promise below runs its executor at once,
  // so `arrive` is the real resolver before the screen opens.
  let arrive = (_salesman: object) => {}
  const { control, enter, sentTo } = openScreen(
    Register,
    '/otherpages/login/register/register?scene=salesman_id-15',
    {
      'register/config': { value: { register: 'username' } },
      'Salesman/infoById': new Promise((resolve) => (arrive = resolve)),
      'captcha/captcha': { id: '1', img: 'data:image/png,1' },
    },
  )
  // The inviting salesman's request must be under way before the user types; otherwise his answer
  // wouldn't be a late one.
  await expect.poll(() => sentTo('Salesman/infoById').length).toBe(1)
  await enter('选择上级销售：', '何淑婷')
  arrive({ salesman_id: 15, username: 'linxiao', nickname: '林晓' })
  // The field should stay as it is, so the test can only give the answer time to arrive and then
  // look.
  await wait(20)
  const field = await control('选择上级销售：')
  expect(field instanceof HTMLInputElement && field.value).toBe('何淑婷')
})

// Both password fields ask for a new one, so that password managers can suggest one instead of
// filling in a saved password.
test.each([
  ['登录账号：', 'username'],
  ['密码：', 'new-password'],
  ['确认密码：', 'new-password'],
  ['单位名称：', 'organization'],
  ['联系人：', 'name'],
  ['联系电话：', 'tel-national'],
  ['详细地址：', 'street-address'],
])('phones offer to fill in %s as %s', async (name, autocomplete) => {
  const { control } = openScreen(Register, '/otherpages/login/register/register', {
    'register/config': { value: { register: 'username' } },
  })
  expect((await control(name)).getAttribute('autocomplete')).toBe(autocomplete)
})
