/*
 * Drives a phone-sized shop front through registration, login and password recovery, and checks
 * both the screens and what reaches the shop. The helpers at the top build on one another: fillIn
 * completes the shared fields, fillInClinic adds those of a clinic, and register submits, reads
 * the popups and returns the member who is now logged in. Tests also steer the shop's shared state
 * directly, through its settings, faults, captchas and outbox of codes. Order matters: recorders
 * of requests, faults and held answers are set up before the tap that triggers them, and a captcha
 * that has been used must be typed again.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'

const app = useApp()
/**
 * The page isn't taken out here with the other helpers. Tests and helpers read app.page when they
 * run, so they act on the page that app holds at that moment.
 */
const { button, field, logIn, typeCaptcha } = app
const login = '/otherpages/login/login/login'
const memberCentre = '/pages/member/index/index'

/**
 * The keyword contains an encoded ampersand. One decoding too many on the way would turn it into a
 * separator, and the keyword would end after 维C.
 */
const route = '/pages/goods/list/list?keyword=维C%26钙'
/**
 * Encoded twice: %26 becomes %2526 and then %252526. Reading the query parameter takes off one
 * layer, which leaves %2526, and one more decoding gives back the route with its %26 intact.
 */
const loginWithReturn = `${login}?back=${encodeURIComponent(encodeURIComponent(route))}`

/**
 * Compares the path alone, so a test that cares about the query has to check it separately. If the
 * page is already at this path, the wait ends at once and proves no navigation.
 */
const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)
/** Waits until the form itself shows a text, not only a toast. */
const said = (text: string) => app.page.locator('form').getByText(text).waitFor()

/**
 * Takes the newest message and gives an empty string if there is none. Call it once the countdown
 * is visible; earlier, the outbox may still be empty or end with an older code.
 */
const lastCode = () => app.shop.state.outbox.at(-1)?.code ?? ''

/** Holds back the next request to an address until the returned function is called. */
async function holdBack(address: string) {
  // The promise runs its callback immediately, so this placeholder has already been replaced by
  // the real resolve function when holdBack returns.
  let answer = () => {}
  const called = new Promise<void>((resolve) => (answer = resolve))
  // Awaited, so that the interception is in place before the caller taps anything. Because of the
  // limit to one use, later requests to the same address go through without delay.
  await app.page.route(address, (route) => called.then(() => route.continue()), { times: 1 })
  return answer
}

/** The user reads something in a different app, and comes back. */
const lookAway = () => app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))

/** The passwords, which nobody should read over the user's shoulder. */
const hiddenFields = () => app.page.locator('input[type=password]:visible').count()

/** Fills in the fields of every registration. */
async function fillIn(username: string, realname: string, mobile: string) {
  const { page } = app
  // Keyboards add a space after a completed word.
  await field('登录账号：').fill(`${username} `)
  // Register later searches the browser's storage for this very password, so the two have to be
  // changed together.
  await field('密码：').fill('renhe2026')
  await field('确认密码：').fill('renhe2026')
  await field('联系人：').fill(realname)
  await field('联系电话：').fill(mobile)
  await lookAway()
  // Both password fields must still mask their text after the user has been away. A field switched
  // to plain text would no longer match the selector, and the count would drop below 2.
  await expect.poll(hiddenFields).toBe(2)
  await button('请选择省市区县').tap()
  // Confirms the region that the picker offers by itself, which is 北京市-北京市-东城区. Tests compare the
  // ids and names of this region with what the shop receives.
  await button('确定').tap()
  await typeCaptcha('验证码：')
  // This looks at the present state without waiting. It works here because the steps above have
  // already used the loaded form. A clinic has no such button, whereas a salesman has to confirm
  // the number.
  if (await button('获取动态码').isVisible()) {
    await button('获取动态码').tap()
    // The countdown shows that the request for a code has been answered, so the code read next is
    // the one just sent.
    await page.getByRole('button', { name: 's后可重新获取' }).waitFor()
    await field('动态码：').fill(lastCode())
  }
  // Until this is ticked, the button to submit is disabled and bears a different text, so a caller
  // looking for 注册 depends on this step.
  await page.getByLabel('我已阅读并接受').check()
}

/** Fills in the registration of a clinic. */
async function fillInClinic() {
  await app.page.getByLabel('企业类型').selectOption('诊所')
  await field('单位名称：').fill('仁和堂诊所')
  await field('详细地址：').fill('东华门大街 8 号')
  // Ends without submitting. Callers can thus change a field, or hold back or lose the answer,
  // before they tap the button themselves.
  await fillIn('renhe', '孙仁和', '13900001234')
}

/** Reads it to its end, which is below the popup's edge at first. */
async function readAgreement(name: string, title: string) {
  const { page } = app
  await button(name).tap()
  const agreement = page.getByRole('dialog', { name })
  await agreement.getByRole('heading', { name: title }).waitFor()
  // The wheel scrolls whatever lies under the pointer, so the pointer first has to be over the
  // popup.
  await page.mouse.move(180, 370)
  // Every poll scrolls another 500 pixels and measures again, so the length of the agreement
  // doesn't matter. While the paragraph has no box, the result is null and polling goes on.
  const end = async () => {
    await page.mouse.wheel(0, 500)
    const place = await agreement.locator('p').last().boundingBox()
    return place && place.y + place.height
  }
  // The end counts as read when the lower edge of the last paragraph is above the lower edge of
  // the window.
  await expect.poll(end).toBeLessThan(page.viewportSize()?.height ?? 0)
  await agreement.getByRole('button', { name: '关闭' }).tap()
}

/**
 * Without an argument, the customer is expected in the member centre. A test that came from a
 * different screen passes the path of that screen.
 */
async function readNotice(next = memberCentre) {
  const { page } = app
  await page.getByText('注册已完成，但不能进行购物').waitFor()
  await button('确定').tap()
  await arrived(next)
}

async function register(username: string, realname: string, mobile: string, next?: string) {
  const { page } = app
  await fillIn(username, realname, mobile)
  await button('注册').tap()
  // The reward comes before the notice and has to be closed first. With rewards switched off this
  // dialog is missing, so such a test can't use this function and calls readNotice itself.
  const reward = page.getByRole('dialog', { name: '注册奖励' })
  const see = '立即查看'
  await app.reads(
    `积分奖励 200积分 用于下单时抵现或兑换商品等 ${see} 成长值 50成长值 用于提升客户等级 ${see} ` +
      `红包奖励 10元 不可提现下单时可用 ${see} 优惠券奖励 全场满减券 满300减30 ${see} 饮片折扣券 满200打9折 ${see}`,
    reward,
  )
  await isClear(page, '[role=dialog][aria-label=注册奖励]')
  await reward.getByRole('button', { name: '关闭' }).tap()
  await readNotice(next)
  // The token is stored as JSON, quotes included, and therefore has to be parsed. If there is
  // none, the fallback parses to an empty string instead of failing here.
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('token') ?? '""') as string)
  // The storage state covers cookies and local storage, so the password must not have been left in
  // either of them.
  expect(JSON.stringify(await app.context.storageState())).not.toContain('renhe2026')
  // Looking up the member by the stored token ties the two together: the browser is logged in as
  // the member that the caller then examines.
  return app.shop.state.memberOf(token)
}

test('a business registers with an inviter’s code, is logged in and gets back to where it came from', async () => {
  const { page } = app
  // The inviter's number arrives at the login screen, not at the form. It has to survive the
  // change of screens to appear in the invitation field.
  await page.goto(`${loginWithReturn}&scene=m-101`)
  await button('立即注册').tap()
  await expect.poll(() => field('邀请码：').inputValue()).toBe('101')
  await page.getByLabel('企业类型').selectOption('诊所')

  // Counting doesn't wait, but the form is known to be ready, since the invitation code has
  // already appeared in it.
  expect(await field('动态码：').count()).toBe(0)

  const superior = field('选择上级销售：')
  await superior.fill('何')
  await button('heshuting | 何淑婷').tap()
  await page.getByText('何淑婷').waitFor()
  // Typing clears the choice.
  await superior.fill('林')
  await expect.poll(() => page.getByText('何淑婷').count()).toBe(0)
  // A complete name or number is accepted without a tap.
  await superior.fill('+86 138-0000-0015')
  // Without the exact match, this would also find the entry in the list of suggestions, which
  // contains the same name, and a locator with two matches fails.
  await page.getByText('林晓', { exact: true }).waitFor()
  await button('linxiao | 林晓').waitFor()

  await field('单位名称：').fill('仁和堂诊所')
  // The list would cover the next fields.
  await expect.poll(() => button('linxiao | 林晓').count()).toBe(0)
  await field('详细地址：').fill('东华门大街 8 号')
  const sent = app.sentTo('/api/register/username')
  const customer = await register('renhe', '孙仁和', '139 0000 1234', '/pages/goods/list/list')
  // Matching against a list with one element also requires that exactly one request was sent. The
  // salesman travels as the phone number that was typed, and the region as three ids.
  expect(sent).toMatchObject([
    {
      app_type: 'weapp',
      username: 'renhe',
      province_id: '110000',
      city_id: '110100',
      district_id: '110101',
      member_label: '3',
      member_label_name: '诊所',
      inputfenxiao_name: '13800000015',
      invitation_code: '101',
    },
  ])
  // Proves that the return address came through all its encodings: the ampersand is part of the
  // keyword again.
  expect(new URL(page.url()).searchParams.get('keyword')).toBe('维C&钙')
  // Here the shop has turned the salesman's number into parent_id 15 and the invitation code into
  // source_member 101. The phone number was typed with spaces and is stored without them.
  expect(customer).toMatchObject({
    username: 'renhe',
    role: 'customer',
    nickname: '仁和堂诊所',
    realname: '孙仁和',
    mobile: '13900001234',
    member_label_name: '诊所',
    full_address: '北京市-北京市-东城区',
    address: '东华门大街 8 号',
    parent_id: 15,
    source_member: 101,
  })
  expect(app.shop.state.referrals[0]).toMatchObject({ member_id: 101, nickname: '仁和堂诊所' })
})

test('a customer who goes back during the registration can look at the gifts before reading that it worked', async () => {
  const { page } = app
  await page.goto(login)
  await button('立即注册').tap()
  await fillInClinic()
  // Replaces the free name with one that is taken, so that the first attempt is refused and the
  // form has to remain usable.
  await field('登录账号：').fill('kangning')
  await button('注册').tap()
  await said('该账号已存在')
  await field('登录账号：').fill('renhe')
  // A captcha only counts once.
  await typeCaptcha('验证码：')
  const answer = await holdBack('**/api/register/username')
  // Not awaited yet: the listener has to exist before the tap, or the request could be gone before
  // anyone waits for it.
  const sent = page.waitForRequest('**/api/register/username')
  await button('注册').tap()
  // Going back before the request has left would test a cancelled registration instead of one that
  // is still being answered.
  await sent
  // While the answer is outstanding, a second tap must not register the customer again.
  await expect.poll(() => button('注册').isDisabled()).toBe(true)
  await page.goBack()
  await arrived(login)
  // The answer arrives when the customer is already on the login screen, and the reward has to
  // appear there all the same.
  answer()
  await page.getByRole('button', { name: '立即查看' }).last().tap()
  await arrived('/otherpages/member/coupon/coupon')
  // Waiting for the coupons gives a notice the time to show up by mistake. The check for zero
  // below would otherwise pass on a screen that is still empty.
  await page.getByText('有效期').first().waitFor()
  await expect.poll(() => page.getByText('注册已完成').count()).toBe(0)
  await page.goBack()
  // The notice was postponed, not dropped: it follows once the customer returns from the coupons.
  await readNotice()
})

test('if the answer to a registration gets lost, the customer is led to the login and keeps the inviting salesman', async () => {
  const { page, shop } = app
  // The form never learns the salesman's name.
  shop.state.faults.set('/staff/api/salesman/infobyid', { kind: 'refuse' })
  await page.goto(
    '/otherpages/login/register/register?scene=salesman_id-15&back=%2Fpages%2Forder%2Flist%2Flist',
  )
  await fillInClinic()
  // The shop still processes the request and only its answer is lost. That is why the account
  // exists afterwards and the form reports the name as taken.
  await app.loseAnswer('/api/register/username')
  await button('注册').tap()
  await page.getByText('该账号已存在').waitFor()
  await page.getByRole('dialog').getByRole('button', { name: '立即登录' }).tap()
  await arrived(login)
  expect(new URL(page.url()).searchParams.get('back')).toBe('/pages/order/list/list')
  const registered = shop.state.members.filter(({ username }) => username === 'renhe')
  // One element in the list means that the customer was registered once, and parent_id 15 comes
  // from the scene in the address.
  expect(registered).toMatchObject([{ parent_id: 15 }])
})

test('a customer who has left the registration isn’t asked anything when its answer gets lost', async () => {
  const { page } = app
  await page.goto(`${login}?scene=salesman_id-15`)
  await button('立即注册').tap()
  // The salesman who has invited the customer is already chosen, but can be left out.
  const salesman = page.getByText('林晓', { exact: true })
  await salesman.waitFor()
  // Emptying the field removes the salesman whom the link has brought along. The name has to
  // disappear before the rest is filled in.
  await field('选择上级销售：').fill('')
  await salesman.waitFor({ state: 'detached' })
  await fillInClinic()
  const answer = await app.holdAnswer('/api/register/username')
  await button('注册').tap()
  // Resolves once the shop has been asked, so the customer leaves while the answer is pending.
  await answer.asked
  await page.goBack()
  await arrived(login)
  // After the loss, the app asks the shop about the phone number. Waiting for this response makes
  // sure that a question, if there were one, had its chance to appear. The listener has to exist
  // before the answer is lost.
  const found = page.waitForResponse('**/api/member/checkmobile')
  answer.lose()
  await found
  // A question would cover this button.
  await button('立即注册').tap()
  await arrived('/otherpages/login/register/register')
})

test('a registration says what is missing or wrong, and is refused while the platform takes no one', async () => {
  const { page, shop } = app
  // Where salesmen can register, too, the form is still the one for businesses.
  shop.state.registerConfig.register = 'mobile,username'
  await page.goto('/otherpages/login/register/register')
  await expect.poll(() => button('请先勾选下方注册协议').isDisabled()).toBe(true)
  await readAgreement('《注册协议》', '用户服务协议')
  await readAgreement('《隐私协议》', '隐私政策')
  await page.getByLabel('我已阅读并接受').check()
  // Collects the messages in the order in which they stand in the form, so the lists below also
  // check that order.
  const errors = () => page.locator('[id$="-error"]').allInnerTexts()
  const sent = app.sentTo('/api/register/username')
  await button('注册').tap()
  // An empty form reports everything at once. The salesman and the invitation code are optional
  // and therefore missing from this list.
  await expect
    .poll(errors)
    .toEqual([
      '请先选择企业类型',
      '请输入账号',
      '请输入密码',
      '请确认密码',
      '请先填写单位名称',
      '请先填写联系人',
      '请输入联系电话',
      '请先选择地区',
      '请输入详细地址',
      '请输入验证码',
    ])
  await fillInClinic()
  await field('密码：').fill('short')
  await button('注册').tap()
  // The password now has 5 characters, and the confirmation still holds the earlier one, so a
  // single change causes two messages.
  await expect.poll(errors).toEqual(['密码长度不能小于8位', '两次密码不一致'])
  // Covers both attempts: the form has checked its fields itself, and no registration has reached
  // the shop.
  expect(sent).toEqual([])

  shop.state.registerConfig.register = ''
  // The setting has changed behind an open form, so the page is loaded anew to meet it.
  await page.reload()
  await page.getByText('平台未启用注册!').waitFor()
  await arrived('/pages/index/index/index')
})

test('a region can be confirmed before the regions below it are loaded, and chosen by keyboard', async () => {
  const { page } = app
  // The first list of regions is unusable, but just once, so the retry below succeeds.
  app.shop.state.faults.set('/api/address/lists', { kind: 'rubbish', times: 1 })
  await page.goto('/otherpages/login/register/register')
  await button('请选择省市区县').tap()
  await button('重试').tap()
  await button('东城区').waitFor()
  // Set up after the first regions have loaded. The request held back is therefore the one for the
  // regions below the province tapped next.
  const answer = await holdBack('**/api/address/lists')
  await button('河北省').tap()
  // The regions below are still on their way when the user confirms. Once they arrive, the first
  // city and district complete the choice, here 石家庄市 and 长安区.
  await button('请稍候').tap()
  answer()
  await button('河北省-石家庄市-长安区').press('Enter')

  await button('长安区').waitFor()
  await page.getByRole('dialog').getByRole('status').getByText('河北省 石家庄市 长安区').waitFor()
  // From the confirm button, Tab leads into the list of provinces, where the arrow moves from 河北省
  // to 山西省.
  await button('确定').press('Tab')
  await page.keyboard.press('ArrowDown')
  // The cities have to be there before the focus moves on to them; a key pressed earlier would
  // find the old list or none.
  await button('太原市').waitFor()
  await page.keyboard.press('ArrowRight')
  await page.keyboard.press('ArrowDown')
  await button('新荣区').waitFor()
  await page.keyboard.press('Enter')
  await button('山西省-大同市-新荣区').waitFor()
  // A choice that is cancelled changes nothing.
  await button('山西省-大同市-新荣区').tap()
  await button('北京市').tap()
  await button('东城区').waitFor()
  await button('取消').tap()
  // Once the popup is gone, the button must still show the region chosen by keyboard, although 北京市
  // was tapped in between.
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await button('山西省-大同市-新荣区').waitFor()
})

test('a salesman who registers confirms the phone number with a code', async () => {
  app.shop.state.registerConfig.register = 'mobile'
  await app.page.goto('/otherpages/login/register/register')
  await field('动态码：').waitFor()
  await expect.poll(() => field('邀请码：').count()).toBe(0)
  // Without a reward, the notice comes at once.
  const off = { json: { code: 0, data: { is_use: 0, value: { point: 200 } } } }
  // The points remain at 200 while is_use is 0, so the switch has to decide, not the amount. The
  // reload that follows makes the app ask for this setting again.
  await app.page.route('**/memberregister/api/Config/Config*', (route) => route.fulfill(off))
  await app.page.reload()
  await fillIn('sunli', '孙力', '13900001234')
  const sent = app.sentTo('/api/register/username')
  await button('注册').tap()
  await readNotice()
  // A salesman gets a fixed label instead of a type of business, and the same text serves as both
  // label and name.
  expect(sent).toMatchObject([
    { member_label: '销售', member_label_name: '销售', full_address: '北京市-北京市-东城区' },
  ])
  expect(app.memberOf('sunli')).toMatchObject({ role: 'salesman', nickname: '孙力', mobile: '13900001234' })
})

test('a user reads the agreements, and a login by password returns to where the user came from', async () => {
  const { page } = app
  await page.goto(`${loginWithReturn}&source_member=104`)
  await readAgreement('《用户协议》', '用户服务协议')
  await readAgreement('《隐私协议》', '隐私政策')
  const sent = app.sentTo('/api/login/login')
  await logIn('kangning')
  await arrived('/pages/goods/list/list')
  expect(new URL(page.url()).searchParams.get('keyword')).toBe('维C&钙')
  expect(sent).toMatchObject([{ username: 'kangning', source_member: '104' }])
  // The login isn't below the list any more.
  await button('返回').tap()
  await arrived('/pages/index/index/index')
})

test('a visitor who logs in to see a screen gets back to this very screen', async () => {
  const { page } = app
  const member = '/otherpages/member'
  // The query parameter loses one layer of encoding when it is read, and the two calls remove up
  // to two more. Decoding once too often does no harm here, as none of the addresses below
  // contains a percent sign.
  const back = () =>
    decodeURIComponent(decodeURIComponent(new URL(page.url()).searchParams.get('back') ?? ''))
  // Several addresses have a query, which must come back as well as the path.
  const asking = [
    `${member}/card/card`,
    `${member}/card_buy/card_buy?level_name=黑金采购卡`,
    `${member}/collection/collection`,
    `${member}/footprint/footprint`,
    `${member}/invite_friends/invite_friends`,
    `${member}/coupon/coupon`,
    `${member}/point/point`,
    `${member}/info/info`,
    `${member}/address/address?type=2`,
    '/subcontractingPages/qualificationUpload/qualificationUpload',
  ]
  for (const address of asking) {
    await page.goto(address)
    await button('立即登录').tap()
    await arrived(login)
    expect(back()).toBe(address)
  }
  // Here, nobody would stay without a login.
  for (const address of [`${member}/multiaccount/index`, `${member}/modify_face/modify_face`]) {
    await page.goto(address)
    await arrived(login)
    expect(back()).toBe(address)
  }
  // A visitor who has declined finds a button, which a second question would cover.
  const profile = `${member}/info/info`
  await page.goto(profile)
  await button('暂不登录').tap()
  // The second round starts after going back from the login. The button has to be within reach
  // again, without a new question on top of it.
  for (let time = 1; time <= 2; time++) {
    await button('去登录').tap()
    await arrived(login)
    expect(back()).toBe(profile)
    await page.goBack()
  }
})

test('a login also applies in other tabs, which drop what was typed before', async () => {
  const { page, context } = app
  // Pages of one context share their storage, as tabs of a browser do, so the second page can
  // notice the login in the first.
  const other = await context.newPage()
  await other.goto('/otherpages/goods/search/search')
  await other.getByRole('searchbox').fill('阿莫西林')
  await page.goto(login)
  await logIn('kangning')
  await arrived(memberCentre)
  await expect.poll(() => other.getByRole('searchbox').inputValue()).toBe('')
})

test('a user logs in with an SMS code, whose countdown continues while a different screen is open', async () => {
  const { page } = app
  const sent = app.sentTo('/api/login/mobile')
  const codes = app.sentTo('/api/login/mobileCode')
  // Read from the query, back becomes %E0%A4%A, whose last escape is incomplete, so decoding it
  // further throws an error. The login still has to work and fall back to the member centre.
  await page.goto(`${login}?back=%25E0%25A4%25A&source_member=104`)
  await field('手机号').fill('13900000101 0571')
  await field('手机号').press('Backspace')
  // Someone who corrects a number with an extension must be able to delete a digit at a time,
  // without the field rewriting the rest.
  await expect.poll(() => field('手机号').inputValue()).toBe('13900000101 057')
  await field('手机号').fill('+86 138-0000-0101')
  // Surplus digits don't stay in the field either.
  for (const digit of ['9', '9']) await field('手机号').press(digit)
  // The number is complete with 11 digits. The prefix and the hyphens are gone, and the two
  // additional nines have left no trace.
  await expect.poll(() => field('手机号').inputValue()).toBe('13800000101')
  await button('获取动态码').tap()
  await said('请输入验证码')
  await typeCaptcha()
  const colourOf = (sender: Locator) => sender.evaluate((text) => getComputedStyle(text).color)
  // Measured before the countdown starts, because the same button changes its text and colour
  // afterwards.
  const ready = await colourOf(button('获取动态码'))
  await button('获取动态码').tap()
  const count = page.getByRole('button', { name: 's后可重新获取' })
  await count.filter({ hasText: /^1\d\d/ }).waitFor()
  // It looks as if it couldn't be tapped.
  expect(await colourOf(count)).not.toBe(ready)
  const typed = await field('验证码').inputValue()
  // Tapping it again sends no second code.
  await count.tap({ force: true })
  await lookAway()

  await button('立即注册').tap()
  await field('单位名称：').fill('仁和堂诊所')
  const back = () => new URL(page.url()).searchParams.get('back')
  // The detour through the registration and a second login screen must keep this return address,
  // even though it is malformed.
  const before = back()
  await button('立即登录').tap()
  await page.getByRole('heading', { name: '登录' }).last().waitFor()
  expect(back()).toBe(before)
  await page.goBack()
  await expect.poll(() => field('单位名称：').inputValue()).toBe('仁和堂诊所')
  await page.goBack()
  // After two steps back, the first login screen still counts down and still holds the captcha
  // that was typed there.
  await expect.poll(() => count.isDisabled()).toBe(true)
  expect(await field('验证码').inputValue()).toBe(typed)

  await field('动态码').fill('12345')
  await page.getByLabel('我已阅读并接受').check()
  await button('登录').tap()
  await said('动态码错误')
  await expect.poll(() => field('动态码').getAttribute('aria-invalid')).toBe('true')
  await field('动态码').fill(lastCode())
  await typeCaptcha()
  // The shop handles this login, but the answer doesn't arrive. For the user it looks like a
  // network error, although the code is spent.
  await app.loseAnswer('/api/login/mobile')
  await button('登录').tap()
  await said('网络异常，请稍后重试')
  // The shop has used up the code.
  await typeCaptcha()
  await button('获取动态码').tap()
  await count.waitFor()
  // Pastes the whole message. The field has to pick out the code and must not add the 5 of the
  // five minutes; the request checked below holds the bare code.
  await field('动态码').fill(`【医药商城】您的登录动态码是${lastCode()}，5分钟内有效`)
  await button('登录').tap()
  // `back` was malformed.
  await arrived(memberCentre)
  expect(sent.at(-1)).toMatchObject({ mobile: '13800000101', code: lastCode(), source_member: '104' })
  // One for the first successful request and one for the replacement. Neither the tap without a
  // captcha nor the forced tap has reached the shop.
  expect(codes).toHaveLength(2)
})

test('the platform decides how users log in, and whether they need a captcha', async () => {
  const { page, shop } = app
  shop.state.captchas.isForLogin = false
  Object.assign(shop.state.registerConfig, { login: 'username', register: '' })
  await page.goto(login)
  // The trailing space, as keyboards add it, must not prevent the login.
  await field('账号').fill('kangning ')
  await field('密码').fill('mall2026')
  for (const name of ['使用手机号登录', '立即注册', '点击获取']) {
    await expect.poll(() => button(name).count()).toBe(0)
  }
  await expect.poll(() => button('请先勾选下方协议').isDisabled()).toBe(true)
  await page.getByLabel('我已阅读并接受').check()
  await button('登录').tap()
  await arrived(memberCentre)

  shop.state.registerConfig.login = 'mobile'
  await page.goto(login)
  await field('手机号').fill('13800000104')
  // No captcha has been typed here. With captchas switched off for the login, the code has to be
  // sent all the same.
  await button('获取动态码').tap()
  await page.getByRole('button', { name: 's后可重新获取' }).waitFor()
  await expect.poll(() => button('使用账号登录').count()).toBe(0)
  await field('动态码').fill(lastCode())
  await page.getByLabel('我已阅读并接受').check()
  await button('登录').tap()
  await arrived(memberCentre)
  // The name of the business proves that the second login has replaced the first customer, who was
  // still logged in.
  await page.getByRole('heading', { name: '济仁诊所' }).waitFor()
})

test('a login that fails says why and can be tried again', async () => {
  const { page, shop } = app
  shop.state.faults.set('/api/captcha/captcha', { kind: 'refuse', times: 1 })
  await page.goto(login)
  await page.getByRole('button', { name: /点击重试/ }).tap()
  await logIn('kangning', 'wrong')
  await said('账号或密码错误')
  // That doesn't concern the other way to log in.
  await button('使用手机号登录').tap()
  await expect.poll(() => page.locator('form').getByText('账号或密码错误').count()).toBe(0)

  // The phone remembers the account, but not the password.
  await page.reload()
  await button('使用账号登录').tap()
  await expect.poll(() => field('账号').inputValue()).toBe('kangning')
  await expect.poll(() => field('密码').inputValue()).toBe('')
  await expect.poll(hiddenFields).toBe(1)
  // A different account that the user has typed stays.
  await field('账号').fill('baihe')
  await button('忘记密码?').tap()
  await arrived('/otherpages/login/find/find')
  await page.goBack()
  await page.getByLabel('我已阅读并接受').check()
  await typeCaptcha()
  await button('登录').tap()
  await said('请输入密码')
  await field('密码').fill('wrong')
  // The shop forgets all captchas it has handed out, as if the user had waited too long.
  shop.state.captchas.pending.clear()
  await button('登录').tap()
  await said('验证码已过期')

  await typeCaptcha()
  await page.route('**/api/login/login', (request) => request.abort(), { times: 1 })
  await button('登录').tap()
  await said('网络异常')

  await field('密码').fill('mall2026')
  await typeCaptcha()
  await button('登录').tap()
  await arrived(memberCentre)
  // Shows that the account typed before the detour was used, not the one the phone had remembered.
  await page.getByRole('heading', { name: '百合药店' }).waitFor()
})

test('a forgotten password can be replaced on the way to a screen', async () => {
  const { page, shop } = app
  // Installed before the page loads, so that the countdown runs on the clock that the test can
  // move forward.
  await page.clock.install()
  await page.goto(loginWithReturn)
  await button('使用账号登录').tap()
  await button('忘记密码?').tap()
  await button('返回').tap()
  await arrived(login)
  await button('忘记密码?').tap()
  const checked = app.sentTo('/api/member/checkmobile')
  await button('下一步').tap()
  await said('请输入正确的手机号')
  expect(checked).toEqual([])
  await field('手机号').fill('13811112222')
  const picture = page.getByAltText('验证码图片')
  const before = await picture.getAttribute('src')
  await picture.tap()
  await expect.poll(() => picture.getAttribute('src')).not.toBe(before)
  await typeCaptcha()
  await button('下一步').tap()
  await said('该手机号未注册')
  await field('手机号').fill('138 0000 0101')
  await field('验证码').fill('0000')
  await button('下一步').tap()
  await said('验证码错误')
  await typeCaptcha()
  await button('下一步').tap()

  // If no SMS arrives, the customer gets another one after a while.
  const count = page.getByRole('button', { name: /^重新获取\(1\d\ds\)$/ })
  await count.waitFor()
  // The countdown shows a hundred and some seconds, so 120 seconds are enough to bring the button
  // back.
  await page.clock.fastForward(120_000)
  await button('重新获取').tap()
  await count.waitFor()
  expect(shop.state.outbox).toHaveLength(2)
  // For one more, the shop may want a new captcha.
  await page.clock.fastForward(120_000)
  shop.state.captchas.pending.clear()
  await button('重新获取').tap()
  await said('验证码已过期')
  await typeCaptcha()
  await button('下一步').tap()
  await count.waitFor()
  // After a step back the code is still valid.
  await page.goBack()
  // A number that got no code doesn't count.
  await field('手机号').fill('13800000104')
  await button('输入动态码').tap()
  // The number in the field has changed, but the code went to the earlier one, which therefore
  // remains the number in force.
  await page.getByText('动态码已发送至 13800000101').waitFor()
  const code = lastCode()
  // Guarantees a code that differs from the real one: 1234 in general, and 4321 if the shop
  // happened to send 1234.
  const wrong = code === '1234' ? '4321' : '1234'
  // Typed digit by digit: the fourth digit opens the step for the new password without a tap, and
  // whether the code is right turns out later.
  for (const digit of wrong) await field('动态码').press(digit)
  await field('新密码').waitFor()
  // The way back leads to the code, not out of the form.
  await page.goBack()
  await field('动态码').fill(wrong)
  for (const name of ['新密码', '确认密码']) await field(name).fill('kangning88')
  await expect.poll(hiddenFields).toBe(2)
  await button('确定').tap()
  await said('动态码错误')
  // A refused code is cleared so that a new one can be typed. The real code is still valid after
  // the failed attempt.
  await expect.poll(() => field('动态码').inputValue()).toBe('')
  await field('动态码').fill(code)
  await field('新密码').fill('short')
  await field('确认密码').fill('another')
  await button('确定').tap()
  await said('密码长度不能小于8位')
  await field('新密码').fill('kangning88')
  await field('确认密码').fill('kangning88')
  await button('确定').tap()
  await arrived(login)

  await button('使用手机号登录').tap()
  await logIn('kangning', 'kangning88')
  // The captcha of the login has expired meanwhile, too.
  await said('验证码已过期')
  await typeCaptcha()
  await button('登录').tap()
  // The return address has survived the detour through the recovery, including the steps back.
  await arrived('/pages/goods/list/list')
})

test('the user is told once that the login has ended, and gets to the login screen', async () => {
  const { page } = app
  // Runs before the app's own scripts, so the app starts with a token that the shop doesn't know.
  // The inner quotes make it valid JSON, the form in which tokens are stored.
  await page.addInitScript(() => localStorage.setItem('token', '"ended"'))
  await page.goto('/')
  await page.getByText('登录已失效').waitFor()
  // Several requests may be refused because of the same token. When the network is quiet, their
  // messages would have appeared, and the count of one means something.
  await page.waitForLoadState('networkidle')
  await expect.poll(() => page.getByText('登录已失效').count()).toBe(1)
  await button('确定').tap()
  await arrived(login)
})
