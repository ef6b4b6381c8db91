/*
 * Goes through the forms for a member's details: what each begins with, which entries it refuses
 * before sending, and what it says once the shop has answered, refused or stayed silent. The
 * action in the address picks the form. The longest case opens a form twice, to check that a code
 * already sent outlives the first screen.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import InfoEdit from './info_edit.vue'

const member = { member_id: 7, username: 'kangning', nickname: '康宁大药房', realname: '周康宁' }

/**
 * The fields given are laid over the member, so a case names only what differs.
 */
const edit = (action: string, fields: object = {}) =>
  openScreen(InfoEdit, `/otherpages/member/info_edit/info_edit?action=${action}`, {
    'member/info': { ...member, ...fields },
  })

test.each([
  [0, '未知'],
  [1, '男'],
  [2, '女'],
])('a member whose sex is %i finds "%s" chosen', async (sex, name) => {
  const { page } = edit('sex', { sex })
  // Reads the label of the ticked input, which is the text the member sees.
  const chosen = () => page.querySelector<HTMLInputElement>(':checked')?.labels?.[0]?.textContent.trim()
  await expect.poll(chosen).toBe(name)
})

// Patterns with ^ and $ cover the whole screen, so they also prove that only the username carries
// the hint about a single change.
test.each([
  ['username', '用户名', 'kangning', /仅可修改一次/],
  ['name', '昵称', '康宁大药房', /^昵称保存$/],
  ['realName', '真实姓名', '周康宁', /^真实姓名保存$/],
])('the form for the %s begins with the present one', async (action, label, value, text) => {
  const screen = edit(action)
  const field = await screen.control(label)
  expect(field instanceof HTMLInputElement && field.value).toBe(value)
  expect(screen.text()).toMatch(text)
})

test('nobody can be born in the future', async () => {
  const { page, tap, shows } = edit('birthday')
  await tap('生日')
  await shows('确定')
  const years = () => [...(page.querySelector('.van-picker-column')?.querySelectorAll('li') ?? [])]
  const now = new Date().getFullYear()
  // Waits until this year is on offer; before that, the highest year would prove nothing.
  await expect.poll(() => years().map(({ textContent }) => parseInt(textContent))).toContain(now)
  expect(Math.max(...years().map(({ textContent }) => parseInt(textContent)))).toBe(now)
})

/**
 * A rejected request, as when the network fails: it doesn't tell whether the shop has carried it
 * out.
 */
const lost = () => Promise.reject(new TypeError())

// The third column is the name that the shop reports afterwards. With a lost answer, it alone
// decides: 周宁 means saved, while the old 周康宁 leads to the network error.
test.each([
  ['has agreed', { code: 0, message: '' }, '周康宁', '修改成功'],
  ['has saved it, although the answer got lost', lost, '周宁', '修改成功'],
  ['has refused', { code: -1, message: '含有敏感词' }, '周康宁', '含有敏感词'],
  ['may not have got it', lost, '周康宁', '网络异常，请稍后重试'],
])('a new name is only called saved if the shop %s', async (_, answer, saved, text) => {
  // The notice is shared between tests, so an old 修改成功 would let this one pass too early.
  notice.title = ''
  // The member is copied because its realname is changed below; otherwise the later tests would
  // start with the new name.
  const shop = { 'member/info': { ...member }, 'member/modifyrealname': answer }
  const { enter, tap, shows, sentTo } = openScreen(
    InfoEdit,
    '/otherpages/member/info_edit/info_edit?action=realName',
    shop,
  )
  await enter('真实姓名', ' 周宁')
  // Changed only after the entry, so the form itself has opened with the old name.
  shop['member/info'].realname = saved
  await tap('保存')
  if (text === '修改成功') {
    await expect.poll(() => notice.title).toBe(text)
    await expect.poll(() => topScreen.value.path).not.toContain('info_edit')
  } else {
    await shows(text)
    expect(notice.title).toBe('')
  }
  // The space before the name is gone, and a lost answer hasn't led to a second request.
  expect(sentTo('member/modifyrealname')).toMatchObject([{ realname: '周宁' }])
})

test('the form no longer asks for a birthday once there is one', async () => {
  const { page, tap } = edit('birthday')
  const error = () => page.querySelector('.form-row__error')?.textContent.trim()
  await tap('保存')
  await expect.poll(error).toBe('请选择生日')
  await tap('生日')
  await tap('确定')
  // Choosing a day clears the error at once, without another tap on 保存.
  await expect.poll(error).toBeUndefined()
})

test.each([
  ['mobile', { password: 1, mobile: '' }, 'member/bindmobliecode', 'member/modifymobile', ['手机号']],
  [
    'password',
    { password: 0, mobile: '13800000101' },
    'member/pwdmobliecode',
    'member/modifypassword',
    ['新密码', '确认密码'],
  ],
])(
  'a code for a new %s is still good if the phone has ended the browser meanwhile',
  async (action, fields, code, path, names) => {
    // Called twice: the second call plays the part of the browser that is started again.
    const open = () =>
      openScreen(InfoEdit, `/otherpages/member/info_edit/info_edit?action=${action}`, {
        'member/info': { ...member, ...fields },
        'captcha/captcha': { id: '1', img: 'data:image/png,1' },
        [code]: { key: 'k' },
      })
    const before = open()
    // The picture has to be there first, since the typed characters belong to it.
    await expect.poll(() => before.page.querySelector('.captcha-row__picture img')).not.toBeNull()
    if (action === 'mobile') await before.enter('手机号', '13900001234')
    await before.enter('验证码', 'a1b2')
    await before.tap('获取动态码')
    // The countdown shows that the code was sent and its key has arrived.
    await before.shows('120s')
    // Here 获取动态码 isn't tapped again, so the key k in the last check can only be the one from the
    // first screen.
    const { page, enter, tap, sentTo } = open()
    await expect.poll(() => page.querySelector('.captcha-row__picture img')).not.toBeNull()
    for (const name of names) await enter(name, '13900001234')
    await enter('验证码', 'a1b2')
    await enter('动态码', '1234')
    await tap('保存')
    await expect.poll(() => sentTo(path)).toMatchObject([{ code: '1234', key: 'k' }])
  },
)

// 31 characters are one too many. Spaces at the ends don't count: a lone space is an empty name,
// and 周康宁 with a space is the present one.
test.each([
  ['username', '用户名', '周'.repeat(31), '用户名长度不能大于30位'],
  ['realName', '真实姓名', '周'.repeat(31), '真实姓名长度不能大于30位'],
  ['realName', '真实姓名', ' ', '真实姓名不能为空'],
  ['realName', '真实姓名', '周康宁 ', '与原真实姓名一致，无需修改'],
])('the form for the %s says why it refuses the %s “%s”', async (action, label, entry, error) => {
  const { enter, tap, shows, sentTo } = edit(action)
  await enter(label, entry)
  await tap('保存')
  await shows(error)
  // The paths are in lower case, so realName has to become modifyrealname; with another spelling
  // the list would be empty in any case.
  expect(sentTo(`member/modify${action.toLowerCase()}`)).toEqual([])
})
