/*
 * Opens the login screen under different settings of the shop and checks what the form offers,
 * what it sends, and where the user ends up. `register/config` decides between account and mobile
 * number, `getCaptchaConfig` whether a picture is needed. Several tests change an answer while the
 * screen is open, to see it recover from a refusal or a failed load. Those that log in
 * successfully end the session afterwards, since the token outlives the screen.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { appState } from '@/services/appState'
import { endLogin, storedToken } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import { openPopups } from '@tests/openPopups'
import Login from './login.vue'

test('after a refused login there is a new picture with an empty field, and all else can be sent again', async () => {
  // Changed in place further down, so the same entry can answer the second request with another
  // picture.
  const picture = { id: 'first', img: 'data:image/png,first' }
  const { page, tap, enter, control, shows, sentTo } = openScreen(Login, '/otherpages/login/login/login', {
    'register/config': { value: { login: 'username' } },
    'config/getCaptchaConfig': { data: { value: { shop_reception_login: '1' } } },
    'captcha/captcha': picture,
    'login/login': { code: -1, message: '账号或密码错误' },
  })
  const shown = () => page.querySelector('.captcha-row__picture img')?.getAttribute('src')
  const valueOf = async (name: string) => {
    const field = await control(name)
    return field instanceof HTMLInputElement ? field.value : undefined
  }
  // The picture has to be there before the captcha is typed, because a new one empties the field.
  await expect.poll(shown).toBe('data:image/png,first')
  // In these tests the checkbox is ticked before a login is sent.
  page.querySelector<HTMLElement>('[type=checkbox]')?.click()
  const entries = { 账号: 'kangning', 密码: 'wrong', 验证码: 'a1b2' }
  for (const [name, value] of Object.entries(entries)) await enter(name, value)
  // Must come before the tap, since the refusal makes the screen fetch the next picture.
  Object.assign(picture, { id: 'second', img: 'data:image/png,second' })
  await tap('登录')
  await shows('账号或密码错误')
  await expect.poll(shown).toBe('data:image/png,second')
  // Account and password survive the refusal; only the captcha has to be typed again.
  expect(await Promise.all(Object.keys(entries).map(valueOf))).toEqual(['kangning', 'wrong', ''])
  await enter('验证码', 'c3d4')
  await tap('登录')
  // Checks the pairs, since a new code sent with the id of the old picture would be refused.
  await expect
    .poll(() => sentTo('login/login').map(({ captcha_id, captcha_code }) => [captcha_id, captcha_code]))
    .toEqual([
      ['first', 'a1b2'],
      ['second', 'c3d4'],
    ])
})

test.each([
  ['mobile', '手机号', { type: 'tel' }],
  ['mobile', '动态码', { inputmode: 'numeric', autocomplete: 'one-time-code' }],
  // Otherwise, phones begin a name with a capital letter.
  ['username', '账号', { autocapitalize: 'none', autocomplete: 'username' }],
  ['username', '密码', { type: 'password', autocomplete: 'current-password' }],
  ['username', '验证码', { autocapitalize: 'none', autocomplete: 'off' }],
])('where the shop wants the %s, phones help to fill in the %s', async (login, name, help) => {
  const { control } = openScreen(Login, '/otherpages/login/login/login', {
    'register/config': { value: { login } },
  })
  const field = await control(name)
  // Picks only the attributes named in the row, so others on the field don't matter.
  const given = Object.keys(help).map((attribute) => [attribute, field.getAttribute(attribute)])
  expect(Object.fromEntries(given)).toEqual(help)
})

// Columns are the ways to log in, the ways to register, the field shown first, the switch to
// another way, and whether registering is offered. With both ways allowed the number comes first,
// and an empty `register` hides the link.
test.each([
  ['username', 'username', '账号', undefined, true],
  ['mobile', '', '手机号', undefined, false],
  ['username,mobile', 'mobile', '手机号', '使用账号登录', true],
])(
  'where the shop wants the %s, users find that, and what else there is',
  async (login, register, first, other, isOpen) => {
    const { control, page, tap, text, comeBack } = openScreen(Login, '/otherpages/login/login/login', {
      'register/config': { value: { login, register } },
    })
    await control(first)
    // Yields undefined when there is no switch, which is what the rows with a single way expect.
    const switches = () => /使用(账号|手机号)登录/.exec(text())?.[0]
    await expect.poll(switches).toBe(other)
    expect(text().includes('立即注册')).toBe(isOpen)
    if (!other) return
    await tap(other)
    // The switch now names the way that was just left.
    await expect.poll(switches).toBe('使用手机号登录')
    // The user looks up the password in a different app.
    comeBack()
    // The point is that nothing changes, which can't be polled for, so a reload gets 20 ms to do
    // its harm.
    await wait(20)
    expect(switches()).toBe('使用手机号登录')
    expect(page.querySelector('[type=password]')).not.toBeNull()
  },
)

test('each agreement can be read, closed and read again', async () => {
  const { page, tap } = openScreen(Login, '/otherpages/login/login/login', {
    'register/aggrement': { title: '用户服务协议', content: '<p>甲方</p>' },
    'register/privacy': { title: '隐私政策', content: '' },
  })
  // A closed dialog may stay in the page with `display: none`, so only the visible ones count.
  const open = () =>
    [...page.querySelectorAll<HTMLElement>('[role=dialog]')]
      .filter(({ style }) => style.display !== 'none')
      .map(({ ariaLabel, textContent }) => `${ariaLabel} ${textContent.trim()}`)
  // The first agreement comes again at the end, to show that closing doesn't spoil it. The second
  // has no content and must say so.
  for (const [name, text] of [
    ['《用户协议》', '《用户协议》 用户服务协议甲方'],
    ['《隐私协议》', '《隐私协议》 隐私政策暂无数据'],
    ['《用户协议》', '《用户协议》 用户服务协议甲方'],
  ] as const) {
    await tap(name)
    await expect.poll(open).toEqual([text])
    await tap('关闭')
    await expect.poll(open).toEqual([])
  }
})

test('a captcha that can’t be loaded is asked for again by a tap', async () => {
  // The setting is the number 1 here and the string '1' in the first test; a captcha is wanted for
  // both.
  const answers: Record<string, object> = {
    'config/getCaptchaConfig': { data: { value: { shop_reception_login: 1 } } },
    'captcha/captcha': { code: -1, message: '系统异常' },
  }
  const { page, shows, tap } = openScreen(Login, '/otherpages/login/login/login', answers)
  await shows('加载失败点击重试')
  answers['captcha/captcha'] = { id: '1', img: 'data:image/png,1' }
  await tap('加载失败点击重试')
  const picture = () => page.querySelector<HTMLElement>('.captcha-row__picture img')
  await expect.poll(picture).not.toBeNull()
  // The shop may no longer accept the old picture.
  answers['captcha/captcha'] = { code: -1, message: '系统异常' }
  // A tap on a picture asks for a new one. When that fails, the old one has to vanish.
  picture()?.click()
  await expect.poll(picture).toBeNull()
})

// The same number 15 is kept under two keys, and each puts it into the address in its own form: as
// a `scene` or as `source_member`.
test.each([
  ['invite_id', { scene: 'salesman_id-15' }],
  ['source_member', { source_member: '15' }],
])('a visitor with an inviter in %s takes the inviter along to a different browser', (key, query) => {
  onTestFinished(() => localStorage.removeItem(key))
  localStorage.setItem(key, JSON.stringify('15'))
  openScreen(Login, '/otherpages/login/login/login?back=a', {})
  // The inviter is added to the query, and `back` must survive that.
  expect(topScreen.value.query).toEqual({ back: 'a', ...query })
})

test('the phone remembers the last account, and keeps what the user types instead', async () => {
  const shop = {
    'register/config': { value: { login: 'username' } },
    'login/login': { code: -1, message: '账号或密码错误' },
  }
  const valueIn = async ({ control }: ReturnType<typeof openScreen>) => {
    const field = await control('账号')
    return field instanceof HTMLInputElement ? field.value : undefined
  }
  const first = openScreen(Login, '/otherpages/login/login/login', shop)
  first.page.querySelector<HTMLElement>('[type=checkbox]')?.click()
  // The blank at the end is typed on purpose: the remembered account must come back without it,
  // and even though the login was refused.
  await first.enter('账号', 'kangning ')
  await first.enter('密码', 'wrong')
  await first.tap('登录')
  const next = openScreen(Login, '/otherpages/login/login/login', shop)
  await expect.poll(() => valueIn(next)).toBe('kangning')
  await next.enter('账号', 'baihe')
  // Coming back must not put the remembered `kangning` over the typed `baihe`.
  next.comeBack()
  expect(await valueIn(next)).toBe('baihe')
})

test('a login by SMS sends the number, the code and its key', async () => {
  const { page, enter, tap, shows, sentTo } = openScreen(Login, '/otherpages/login/login/login', {
    'register/config': { value: { login: 'mobile' } },
    'config/getCaptchaConfig': { data: { value: { shop_reception_login: '0' } } },
    'login/mobileCode': { key: 'k' },
    'login/mobile': { code: -1, message: '动态码错误' },
  })
  page.querySelector<HTMLElement>('[type=checkbox]')?.click()
  // With the captcha switched off, the code can be asked for without a picture.
  await expect.poll(() => page.querySelector('.captcha-row__picture')).toBeNull()
  // Typed with blanks as phones often show it, but sent as 13800000101.
  await enter('手机号', '138 0000 0101')
  await tap('获取动态码')
  await shows('后可重新获取')
  await tap('登录')
  await shows('请输入动态码')
  await enter('动态码', '1234')
  await tap('登录')
  await shows('动态码错误')
  // Exactly one request: the tap without a code was stopped on the screen and never reached the
  // shop.
  expect(sentTo('login/mobile')).toEqual([
    expect.objectContaining({ mobile: '13800000101', code: '1234', key: 'k' }),
  ])
})

// `back` holds a whole encoded address, whose own query `status=waitpay` has to arrive as well.
// Without it the login leads to the customer's page.
test.each([
  ['', '/pages/member/index/index'],
  ['?back=%2Fpages%2Forder%2Flist%2Flist%3Fstatus%3Dwaitpay', '/pages/order/list/list?status=waitpay'],
])('a login from "%s" leads to %s', async (query, route) => {
  onTestFinished(endLogin)
  const { page, enter, tap } = openScreen(Login, `/otherpages/login/login/login${query}`, {
    'register/config': { value: { login: 'username' } },
    'login/login': { token: 'new' },
  })
  page.querySelector<HTMLElement>('[type=checkbox]')?.click()
  await enter('账号', 'kangning')
  await enter('密码', 'mall2026')
  await tap('登录')
  await expect.poll(() => formatAddress(topScreen.value)).toBe(route)
  expect(storedToken()).toBe('new')
})

// The gifts take a switch that is on and something to give: `is_use` 0 or 200 points turned to 0
// each mean no popup.
test.each([
  ['has gifts', 1, { point: 200 }, 1],
  ['has switched them off', 0, { point: 200 }, 0],
  ['has none left', 1, { point: 0 }, 0],
])(
  'a customer who logs in for the first time sees the gifts for registering, if the shop %s',
  async (_, is_use, value, count) => {
    onTestFinished(endLogin)
    vi.spyOn(appState, 'isOn').mockReturnValue(true)
    const { page, enter, tap, sentTo } = openScreen(Login, '/otherpages/login/login/login', {
      'register/config': { value: { login: 'username' } },
      'memberregister/api/Config/Config': { is_use, value },
      'login/login': { token: 'new', can_receive_registergift: 1 },
    })
    page.querySelector<HTMLElement>('[type=checkbox]')?.click()
    await enter('账号', 'kangning')
    await enter('密码', 'mall2026')
    // The gifts have been asked for once before the login is sent, so they are known when it
    // succeeds.
    expect(sentTo('Config/Config')).toHaveLength(1)
    await tap('登录')
    await expect.poll(() => openPopups().length).toBe(count)
    // Closing the popup lets the login go on. Where there is none, the call is skipped and the
    // customer's page must be reached all the same.
    openPopups()[0]?.close()
    await expect.poll(() => topScreen.value.path).toBe('/pages/member/index/index')
  },
)

test('an agreement that didn’t load can be asked for again', async () => {
  const answers: Record<string, object> = { 'register/privacy': { code: -1, message: '系统异常' } }
  const { tap, shows } = openScreen(Login, '/otherpages/login/login/login', answers)
  await tap('《隐私协议》')
  await shows('系统异常')
  // Replaced while the dialog still shows the error, so only a new request can bring this text.
  answers['register/privacy'] = { title: '隐私政策', content: '<p>甲方</p>' }
  await tap('重试')
  await shows('隐私政策甲方')
})

test('a new customer sees the gifts for registering even if the phone learns late that the shop gives any', async () => {
  onTestFinished(endLogin)
  // Keeps the old object for restoring it. The changes below assign copies and leave it untouched.
  const before = appState.addonIsExit
  onTestFinished(() => void (appState.addonIsExit = before))
  // Has to be set before the screen opens, so that it starts without knowing of any gifts.
  appState.addonIsExit = { ...before, memberregister: 0 }
  const { page, enter, tap, sentTo } = openScreen(Login, '/otherpages/login/login/login', {
    'register/config': { value: { login: 'username' } },
    'memberregister/api/Config/Config': { is_use: 1, value: { point: 200 } },
    'login/login': { token: 'new', can_receive_registergift: 1 },
  })
  await enter('账号', 'kangning')
  appState.addonIsExit = { ...before, memberregister: 1 }
  // The late change alone must trigger the request. Waiting for it here makes sure that it was not
  // the login that did.
  await expect.poll(() => sentTo('Config/Config').length).toBe(1)
  page.querySelector<HTMLElement>('[type=checkbox]')?.click()
  await enter('密码', 'mall2026')
  await tap('登录')
  await expect.poll(() => openPopups().length).toBe(1)
})
