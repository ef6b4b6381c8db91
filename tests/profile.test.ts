/*
 * Takes members through their profile, passwords, phone number, picture, linked accounts and the
 * closing of an account, in a browser against a shop whose state the tests can read and change.
 * The helpers at the top find rows, fields and codes afresh at each call, so they follow the page
 * and the outbox as these change. Many tests first provoke a refusal or a lost answer and then
 * carry on in the same form, so the order of the steps matters: what was typed or sent before is
 * often what the next step relies on.
 */
import { expect, test } from 'vitest'
import { checkPassword } from '../shop/account/passwords.ts'
import { infoOf } from '../shop/distribution/info.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, field, loseAnswer, openAs, memberOf, reads, told, typeCaptcha } = app
const profile = '/otherpages/member/info/info'
const memberCentre = '/pages/member/index/index'
const checkout = '/copyPage/order/payment/payment'

/**
 * Compares the path alone, so a query string such as a page to return to makes no difference.
 */
const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)
/**
 * The label must open the button's name and be followed by a space or the end. The row 账号 is
 * therefore not mistaken for 账号注销, while the value shown after a label doesn't matter.
 */
const row = (label: string) => app.page.getByRole('button', { name: new RegExp(`^${label}( |$)`) })
/**
 * Gives the newest code in the outbox, whoever it was sent to, or an empty text as long as nothing
 * has been sent. It must be read after the sending has been seen to succeed, or it returns the
 * previous code.
 */
const lastCode = () => app.shop.state.outbox.at(-1)?.code ?? ''
const confirm = () => app.page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()

/** The user looks at a different app, such as to read an SMS, and comes back. */
const lookAway = () => app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))

/** What the phone still knows of a user. */
const stored = (key: string) => app.page.evaluate((name) => localStorage.getItem(name), key)

test('a member without a phone number adds one, and then sets a password with a code sent to it', async () => {
  const { page } = app
  await openAs('kangning_xi', profile)
  await row('登录密码').tap()
  await button('立即绑定').tap()
  await page.getByRole('heading', { name: '绑定手机号' }).waitFor()

  await field('手机号').fill('13800000101')
  await typeCaptcha()
  await button('获取动态码').tap()
  await page.getByText('该手机号已被绑定').waitFor()
  // People type numbers in groups. The spaces are dropped on the way, as the profile later shows
  // the number without them. The captcha typed for the refused number still serves this one.
  await field('手机号').fill('139 0000 1234')
  await button('获取动态码').tap()
  await page.getByRole('button', { name: 's后可重新获取' }).waitFor()
  // The member leaves to read the SMS. Saving then complains about the missing code alone, so the
  // number must have survived the return.
  await lookAway()
  await button('保存').tap()
  await page.getByText('请输入动态码').waitFor()
  // Makes sure that the code is wrong even if the shop happened to send 1234.
  await field('动态码').fill(lastCode() === '1234' ? '4321' : '1234')
  await button('保存').tap()
  await page.getByText('动态码错误').first().waitFor()
  // The shop has used up the captcha.
  await typeCaptcha()
  // No new code was requested after the wrong one, so a failed attempt doesn't use up the code
  // that was sent.
  await field('动态码').fill(lastCode())
  // The member has the number by now, so the shop would refuse it a second time.
  await loseAnswer('/api/member/modifymobile')
  await button('保存').tap()

  // The lost answer must not stop the member: the page for the password appears with the new
  // number, partly hidden.
  await page.getByText('139****1234').waitFor()
  await typeCaptcha()
  await button('获取动态码').tap()
  await page.getByRole('button', { name: '已发送(' }).waitFor()
  await field('新密码').fill('chengxi')
  await field('确认密码').fill('chengxi')
  // The passwords are typed before the look at the SMS and the code after it. The complaint below
  // is about the length, not about empty fields, so they are still there. With 7 characters they
  // are one short of the minimum of 8.
  await lookAway()
  await field('动态码').fill(lastCode())
  await button('保存').tap()
  await page.getByText('新密码长度不能小于8位').waitFor()
  await field('新密码').fill('chengxi88')
  await field('确认密码').fill('chengxi88')
  await button('保存').tap()
  await told('修改成功')
  await arrived(profile)
  await page.getByText('13900001234').waitFor()

  // From now on the old password is asked for.
  await row('登录密码').tap()
  await field('当前密码').fill('chengxi99')
  // Nobody can read them over the member's shoulder.
  await expect.poll(() => page.locator('input[type=password]:visible').count()).toBe(3)
  await field('新密码').fill('chengxi77')
  await field('确认密码').fill('chengxi77')
  await button('保存').tap()
  await page.getByText('当前密码错误').waitFor()
  // If the field cut off the end of a long password, the member wouldn't know the saved one.
  const long = 'chengxi88'.repeat(4)
  // 9 characters repeated 4 times make 36, which is more than the 30 allowed. The fields have to
  // keep them all for the message to appear.
  await field('新密码').fill(long)
  await field('确认密码').fill(long)
  await button('保存').tap()
  await page.getByText('新密码长度不能大于30位').waitFor()
  // The current password is right from here on, so the refusal comes from the new one being equal
  // to it. The loop after it changes just the two other fields and leaves this one filled.
  for (const name of ['当前密码', '新密码', '确认密码']) await field(name).fill('chengxi88')
  await button('保存').tap()
  await page.getByText('新密码不能与原密码相同').waitFor()
  for (const name of ['新密码', '确认密码']) await field(name).fill('chengxi77')
  await button('保存').tap()
  await arrived(profile)
  expect(checkPassword('chengxi77', memberOf('kangning_xi').password)).toBe(true)
})

test('a member who binds a number for the payment password gets back to it, and can go on to the checkout', async () => {
  const { page } = app
  const payPassword = '/otherpages/member/pay_password/pay_password'
  await openAs('kangning_xi', payPassword)
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  await arrived(memberCentre)
  // Opens the page anew with a place to return to, after declining the dialog has led to the
  // member centre.
  await page.goto(`${payPassword}?back=${checkout}`)
  await confirm()
  await field('手机号').fill('13900001234')
  await typeCaptcha()
  await button('获取动态码').tap()
  await page.getByRole('button', { name: 's后可重新获取' }).waitFor()
  await field('动态码').fill(lastCode())
  await button('保存').tap()
  await page.getByText('验证码已发送至139****1234').waitFor()
  // The place to return to has to survive the detour through binding the number; otherwise the
  // member couldn't go on to the checkout after setting the password.
  expect(new URL(page.url()).searchParams.get('back')).toBe(checkout)
  expect(memberOf('kangning_xi').mobile).toBe('13900001234')
})

test('a member changes the user name once, and the other personal data at any time', async () => {
  const { page } = app
  await openAs('kangning_xi', profile)
  await row('手机号').getByText('绑定手机号').waitFor()
  await row('真实姓名').getByText('请输入真实姓名').waitFor()
  await row('账号').tap()
  await page.getByText('用户名仅可修改一次').waitFor()
  // Collects the requests from this point on, and the list keeps growing while the test runs. The
  // unchanged and the blank name must not be in it at the end, since the page turns them down
  // itself. The taken name is, because just the shop can know about it.
  const renamed = app.sentTo('/api/member/modifyusername')
  await button('保存').tap()
  await page.getByText('与原用户名一致，无需修改').waitFor()
  await field('用户名').fill(' ')
  await button('保存').tap()
  await page.getByText('用户名不能为空').waitFor()
  await field('用户名').fill('kangning')
  await button('保存').tap()
  await page.getByText('该用户名已存在').waitFor()
  await field('用户名').fill('chengxi')
  await button('保存').tap()
  await page.getByText('chengxi', { exact: true }).waitFor()
  expect(renamed).toMatchObject([{ username: 'kangning' }, { username: 'chengxi' }])
  // After the one change that is allowed, the row with the user name is no longer a button.
  await expect.poll(() => row('账号').count()).toBe(0)

  await row('真实姓名').tap()
  await page.getByRole('heading', { name: '真实姓名' }).waitFor()
  // Not the nickname, which the member could save as the real name by mistake.
  expect(await field('真实姓名').inputValue()).toBe('')
  // The space at the end, which phone keyboards like to add, must not be sent. The text also has
  // to survive the look at another app that follows.
  await field('真实姓名').fill('程西 ')
  await lookAway()
  const sent = app.sentTo('/api/member/modifyrealname')
  await button('保存').tap()
  await row('真实姓名').getByText('程西').waitFor()
  expect(sent).toMatchObject([{ realname: '程西' }])
  const edit = '/otherpages/member/info_edit/info_edit?action='
  await page.goto(`${edit}name`)
  // Unlike the real name, the nickname is filled in beforehand. Typing before it has loaded could
  // be undone by the late answer.
  await expect.poll(() => field('昵称').inputValue()).toBe('康宁大药房城西店')
  await field('昵称').fill('城西店')
  await button('保存').tap()
  await page.getByText('城西店', { exact: true }).waitFor()
  // Midnight on 20 May of the year, in seconds and in the local time zone; months count from 0, so
  // 4 is May.
  const since = (year: number) => new Date(year, 4, 20).getTime() / 1000
  // The member is found by the new user name from here on. The shop's data is changed directly,
  // and the pages opened next have to load it: 1 shows as 男, and below 女 is saved as 2 and 未知 as
  // 0.
  Object.assign(memberOf('chengxi'), { sex: 1, birthday: since(1968) })
  await page.goto(`${edit}sex`)
  await expect.poll(() => page.getByLabel('男').isChecked()).toBe(true)
  await page.getByLabel('女').check()
  await button('保存').tap()
  await arrived(profile)
  expect(memberOf('chengxi').sex).toBe(2)
  // Nobody has to say it.
  await page.goto(`${edit}sex`)
  await page.getByLabel('未知').check()
  await button('保存').tap()
  await arrived(profile)
  await page.goto(`${edit}birthday`)
  await field('生日').tap()
  // Picking the year alone keeps the month and the day, so 20 May 1968 becomes 20 May 1969.
  await page.getByRole('dialog').getByRole('button', { name: '1969' }).tap()
  await button('确定').tap()
  await button('保存').tap()
  await arrived(profile)
  expect(memberOf('chengxi')).toMatchObject({
    nickname: '城西店',
    realname: '程西',
    sex: 0,
    birthday: since(1969),
  })
})

test('a picture is cropped, uploaded and shown in the profile', async () => {
  const { page, shop } = app
  memberOf('kangning').headimg = 'upload/head/周康宁.png'
  await openAs('kangning', profile)
  for (const [name, heading] of [
    ['用户协议', '用户服务协议'],
    ['隐私政策', '隐私政策'],
    ['关于我们', '关于我们'],
  ] as const) {
    await row(name).tap()
    await page.getByRole('heading', { name: heading }).first().waitFor()
    await page.goBack()
  }
  // A bound number can't be changed here.
  const data = '账号 kangning 昵称 康宁大药房 真实姓名 周康宁 手机号 13800000101 登录密码'
  await reads(`${data} 账号注销 用户协议 隐私政策 关于我们 退出登录`)
  await expect.poll(() => row('手机号').count()).toBe(0)
  // With the closing of accounts switched off, its row must vanish: the text now goes straight
  // from the password to the user agreement.
  shop.state.cancellations.config.is_enable = 0
  await page.reload()
  await reads(`${data} 用户协议`)

  // A screenshot serves as the picture, which spares the test a file of its own.
  const buffer = await page.screenshot()
  await row('头像').tap()
  const sent = app.sentTo('/api/upload/headimgBase64')
  // Gives 0 while there is no picture, so the polls below can wait for it instead of failing.
  const width = async () => (await page.locator('.vue-advanced-cropper__image').boundingBox())?.width ?? 0
  const choose = async (name: string) => {
    // Starts to listen before the tap and waits for the result afterwards. The other way round,
    // the file chooser could open before anyone listens.
    const chooser = page.waitForEvent('filechooser')
    await button(name).tap()
    await (await chooser).setFiles({ name: 'me.png', mimeType: 'image/png', buffer })
  }
  // A picture that the customer doesn't want after all isn't uploaded.
  await choose('点击上传')
  await button('关闭').tap()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  const zoom = async () => {
    // A width above 100 shows that the picture has been laid out. Measured earlier, the starting
    // width could be 0, and the growth would prove nothing.
    await expect.poll(width).toBeGreaterThan(100)
    const before = await width()
    await button('放大').tap()
    await expect.poll(width).toBeGreaterThan(before + 20)
    // A tap while the picture still grows does nothing.
    const shrink = () => button('缩小').tap().then(width)
    await expect.poll(shrink).toBeLessThan(before)
  }
  const move = async () => {
    // The drag is a single gesture that isn't repeated, so it must wait until the crop can be
    // confirmed and the guard no longer lies on the page.
    await expect.poll(() => button('确定').isEnabled()).toBe(true)
    await page.locator('.app__guard').waitFor({ state: 'detached' })
    await app.drag({ x: 180, y: 400 }, { x: 180, y: 500 })
  }
  // The change is made between choosing and confirming, while the picture can still be cropped.
  // Without one, the crop goes up as it was proposed.
  const upload = async (name: string, change?: () => Promise<void>) => {
    await choose(name)
    await change?.()
    await button('确定').tap()
  }
  shop.state.faults.set('/api/upload/headimgbase64', { kind: 'refuse', message: '图片过大', times: 1 })
  await upload('点击上传', zoom)
  await told('图片过大')
  await upload('点击上传')
  // The new picture shows before it is saved.
  const shown = page.locator('img[src*="upload/picture"]')
  const first = await shown.getAttribute('src')
  // Leaving with an unsaved picture brings up a question first. Staying must keep the page usable,
  // as the next upload starts from it.
  await page.goBack()
  await page.getByText('已上传的头像尚未保存').waitFor()
  await button('留在此页').tap()
  await upload('重新上传', move)
  await expect.poll(() => shown.getAttribute('src')).not.toBe(first)
  const kind = { app_type: 'weapp', app_type_name: '微信小程序' }
  // The list must have exactly three entries: the refused upload, the first accepted one and the
  // moved one. The picture that was closed without confirming would make it four.
  expect(sent).toMatchObject([kind, kind, kind])
  // The customer has moved the last one.
  expect(sent[2]?.images).not.toBe(sent[1]?.images)
  // A refused save must keep the uploaded picture, because the second tap saves it without another
  // upload.
  shop.state.faults.set('/api/member/modifyheadimg', { kind: 'refuse', message: '头像审核未通过', times: 1 })
  await button('确认保存').tap()
  await told('头像审核未通过')
  await button('确认保存').tap()
  await told('头像修改成功')
  await arrived(profile)
  const { headimg = '' } = memberOf('kangning')
  const head = page.locator(`img[src*="${headimg}"]`)
  // Checks the natural size, not the displayed one, so the saved picture itself must be 300 by
  // 300, although a whole screenshot was chosen. A size other than 0 also proves that it has
  // loaded.
  await expect
    .poll(() => head.evaluate((img: HTMLImageElement) => [img.naturalWidth, img.naturalHeight]))
    .toEqual([300, 300])

  // A customer who goes back right after saving isn't warned that the picture could get lost.
  await row('头像').tap()
  await upload('点击上传')
  // The browser itself goes back: on a busy machine, the test might only do so after the app has left the screen.
  await page.evaluate(() => {
    const goBackOnceSaved = () => {
      if (document.querySelector('.notice')?.textContent.includes('头像修改成功')) history.back()
      else requestAnimationFrame(goBackOnceSaved)
    }
    // Starts watching before the save is tapped. It looks again at each frame until the notice
    // appears and goes back at that moment, possibly before the app has moved on by itself.
    goBackOnceSaved()
  })
  await button('确认保存').tap()
  const question = page.getByText('已上传的头像尚未保存')
  // Waits until either the question or the profile is there. Counting the question right away
  // would give 0 simply because nothing had happened yet.
  await question.or(row('头像')).first().waitFor()
  expect(await question.count()).toBe(0)
})

test('the payment password needs the right code and the same digits twice', async () => {
  const { page, shop } = app
  await openAs('kangning', `/otherpages/member/pay_password/pay_password?back=${checkout}`)
  const enter = async (name: string, digits: string) => {
    await field(name).fill(digits)
    await button('确认').tap()
  }
  // Surplus digits are dropped, so one backspace leaves too few.
  await field('输入短信验证码').pressSequentially('123444')
  // Six digits were typed and the field keeps 1234, so one backspace leaves 123 and the button is
  // disabled. Had the field kept the surplus, there would still be enough digits.
  await field('输入短信验证码').press('Backspace')
  await expect.poll(() => button('确认').isDisabled()).toBe(true)
  // Nobody asked for this code with a tap: the page requests it on opening, so the test has to
  // wait until it is in the outbox.
  await expect.poll(lastCode).not.toBe('')
  await enter('输入短信验证码', lastCode() === '1234' ? '4321' : '1234')
  await told('动态码错误')
  await enter('输入短信验证码', lastCode())
  await field('请设置支付密码').fill('135790')
  // Nobody can read it over the member's shoulder.
  await expect.poll(() => page.getByText('●').count()).toBe(6)
  await button('确认').tap()
  // The second entry has to start empty, or the digits of the first would confirm themselves.
  await expect.poll(() => field('请再次输入').inputValue()).toBe('')
  await enter('请再次输入', '135791')
  await told('两次输入的密码不一致')
  // After a mismatch the member is back at the first entry and chooses the password anew, without
  // needing another code.
  await enter('请设置支付密码', '135790')

  // The code still counts for a password that the shop accepts.
  const path = '/api/member/modifypaypassword'
  shop.state.faults.set(path, { kind: 'refuse', message: '支付密码过于简单', times: 1 })
  await enter('请再次输入', '135790')
  await told('支付密码过于简单')
  await enter('请设置支付密码', '135790')

  // A lost request can be sent again.
  await page.route('**/modifypaypassword', (request) => request.abort(), { times: 1 })
  await enter('请再次输入', '135790')
  await told('网络异常')
  // A code that has expired meanwhile makes room for a new one.
  shop.state.smsCodes.pending.clear()
  // The digits are still there after the network trouble, so a tap is enough to send them again.
  // This time the shop no longer knows the code, and the page returns to the step where one is
  // requested.
  await button('确认').tap()
  await told('请先获取动态码')
  await button('获取动态码').tap()
  // The old code is still the last in the outbox until the new one arrives. Waiting for a pending
  // code keeps the test from entering the expired one.
  await expect.poll(() => shop.state.smsCodes.pending.size).toBe(1)
  await enter('输入短信验证码', lastCode())
  await enter('请设置支付密码', '135790')
  await enter('请再次输入', '135790')
  await arrived(checkout)
  expect(memberOf('kangning').pay_password).toBeTruthy()
})

test('an owner of two accounts switches to the other one, which has its own data', async () => {
  const { page, shop } = app
  await openAs('kangning', memberCentre)
  await page.getByRole('heading', { name: '康宁大药房' }).waitFor()
  await button('关联账户').tap()
  await expect.poll(() => button('当前登录用户').isDisabled()).toBe(true)
  // The account in use comes first and can't be tapped. The other one has no phone number, so
  // there is no line for it.
  await expect
    .poll(() => page.getByRole('article').allInnerTexts())
    .toEqual(['康宁大药房\n\n13800000101\n\n当前登录用户', '康宁大药房城西店\n\n切换'])
  // A refused login must leave the member where they are, with the current account still in use
  // and the button ready for another try.
  shop.state.faults.set('/api/login/login', { kind: 'refuse', message: '账号已停用', times: 1 })
  await button('切换').tap()
  await told('账号已停用')
  await button('切换').tap()
  await arrived(memberCentre)
  await page.getByRole('heading', { name: '康宁大药房城西店' }).waitFor()
  // The old user name is the beginning of the new one, so the check looks for the longer name,
  // which the old data wouldn't contain.
  await expect.poll(() => stored('userInfo')).toContain('kangning_xi')
})

test('the request to close an account can be withdrawn until the shop has reviewed it', async () => {
  const { page, shop } = app
  // The tests below show how the status is read: −1 is a refusal with its reason, 0 is a request
  // that is waiting, and 1 is a closed account.
  shop.state.cancellations.records.set(101, { status: -1, reason: '尚有订单未完成' })
  await openAs('kangning', profile)
  await row('账号注销').tap()
  await reads('注销申请未通过 尚有订单未完成 返回 重新申请')
  await button('重新申请').tap()
  await button('下一步').tap()
  await told('请先勾选同意协议')
  await page.getByLabel('我已阅读并接受').check()
  await button('下一步').tap()
  // The expected amounts are taken from the shop's state instead of being written out, so they
  // stay right if the member's wallet or coupons are set up differently.
  const customer = memberOf('kangning')
  const { balance, balance_money, point } = shop.state.wallets.of(customer)
  const coupons = shop.state.coupons.usable(customer.member_id).length
  const distributor = shop.state.distribution.of(customer)
  const commission = distributor && infoOf(shop.state, distributor)
  await reads(
    `康宁大药房 注销后，账号内的以下资产将全部清空，且无法找回 销退金额 ￥${balance} 可提现余额 ￥${balance_money} 积分 ${point} 优惠券 ${coupons} ` +
      `可提现佣金 ￥${commission?.account} 提现中佣金 ￥${commission?.account_withdraw_apply}`,
  )
  // Going back and forth between the steps must not cost the consent: the box isn't ticked again
  // before going on.
  await button('上一步').tap()
  await button('下一步').tap()
  // Only what the shop accepts is shown as done.
  const service = '/membercancel/api/membercancel'
  shop.state.faults.set(`${service}/apply`, { kind: 'refuse', message: '暂停受理', times: 1 })
  await button('申请注销').tap()
  await confirm()
  await told('暂停受理')
  await button('申请注销').tap()
  await confirm()
  await reads(
    '1 提交申请 您已提交申请，请耐心等待~ 2 等待审核 等待审核中，审核通过后您的账号将直接被删除 3 审核通过，注销完成 返回 撤销申请',
  )
  // The back key doesn't lead to the form, where the customer could apply again.
  await page.goBack()
  await arrived(memberCentre)
  // One more step back from the member centre shows the waiting request again and not the form it
  // was sent from.
  await page.goBack()
  await button('撤销申请').waitFor()
  await page.goBack()
  await arrived(memberCentre)
  await button('设置').tap()
  await row('账号注销').tap()
  await button('撤销申请').waitFor()
  await expect.poll(() => page.getByText('您已成功注销账号').count()).toBe(0)
  // A passing trouble doesn't end the login.
  shop.state.faults.set('/membercancel/api/membercancel/info', { kind: 'refuse' })
  await page.reload()
  // No message was given with this refusal, so the customer reads a general one. The page keeps
  // the login, as the withdrawal after the faults are cleared shows.
  await told('系统繁忙')
  shop.state.faults.clear()
  shop.state.faults.set(`${service}/cancelapply`, { kind: 'refuse', message: '正在审核', times: 1 })
  await button('撤销申请').tap()
  await confirm()
  // A refused withdrawal leaves the request as it was, and the button can be tapped again.
  await told('正在审核')
  await button('撤销申请').tap()
  await confirm()
  await arrived(memberCentre)
  expect(shop.state.cancellations.records.has(101)).toBe(false)

  // The shop refuses the next request while the customer waits, and agrees to the others.
  const wait = async () => {
    // Puts a waiting request into the shop before the page opens. Seeing the button proves that
    // the page has loaded this status, so what the test changes next really happens while the
    // customer waits.
    shop.state.cancellations.records.set(101, { status: 0, reason: '' })
    await page.goto('/otherpages/member/cancelstatus/cancelstatus?condition=1')
    await button('撤销申请').waitFor()
  }
  await wait()
  shop.state.cancellations.records.set(101, { status: -1, reason: '尚有欠款' })
  // The page asks for the status again when the customer returns to it, so the refusal shows
  // without a reload.
  await lookAway()
  await page.getByText('尚有欠款').waitFor()
  await button('返回').last().tap()
  await arrived(memberCentre)
  await wait()
  // Once an account has been deleted, the shop no longer knows the user in either request. With
  // both saying so, the page ends the login and goes home, unlike after the passing trouble above,
  // which met a single request.
  for (const path of ['/membercancel/api/membercancel/info', '/api/member/info']) {
    shop.state.faults.set(path, { kind: 'refuse', message: '用户不存在' })
  }
  await lookAway()
  await arrived('/pages/index/index/index')
  await expect.poll(() => stored('token')).toBeNull()
  shop.state.faults.clear()
  await wait()
  shop.state.cancellations.records.set(101, { status: 1, reason: '' })
  await lookAway()
  await page.getByText('您已成功注销账号').waitFor()
  // A closed account can't be won back, so the button to withdraw the request must disappear along
  // with the waiting.
  await expect.poll(() => button('撤销申请').count()).toBe(0)
  await button('返回').last().tap()
  await arrived('/pages/index/index/index')
  await page.goto(profile)
  await row('账号注销').tap()
  await reads('账号已注销 您已成功注销账号')
  await expect.poll(() => stored('token')).toBeNull()
  await button('返回首页').tap()
  await arrived('/pages/index/index/index')
})

test('without a review the account is closed at once, and nothing of it stays on the phone', async () => {
  const { page, shop } = app
  shop.state.cancellations.config.is_audit = 0
  const { member_id } = memberOf('kangning')
  // A second login of the same member, made before the account is closed. It has to stop working
  // too, although that phone takes no part in the closing.
  const otherPhone = shop.state.logIn(memberOf('kangning'))
  // Stands for a shop that has written no agreement: the answer holds an empty list. The customer
  // must still be able to tick the box and go on.
  await page.route('**/membercancel/agreement?*', (route) =>
    route.fulfill({ json: { code: 0, message: '', data: [] } }),
  )
  await openAs('kangning', memberCentre)
  await button('设置').tap()
  await row('账号注销').tap()
  await page.getByLabel('我已阅读并接受').check()
  await button('下一步').tap()
  await button('申请注销').tap()
  await confirm()
  await page.getByText('您已成功注销账号').waitFor()
  await expect.poll(() => stored('token')).toBeNull()
  await expect.poll(() => stored('userInfo')).toBeNull()
  await expect.poll(() => button('撤销申请').count()).toBe(0)
  expect(shop.state.memberOf(otherPhone)).toBeUndefined()
  // Holds both when the member has been removed from the shop and when a record without a group
  // remains.
  expect(shop.state.members.find((other) => other.member_id === member_id)?.group).toBeUndefined()
  await button('返回').tap()
  await arrived('/pages/index/index/index')
})

test('what a customer declines isn’t done', async () => {
  const { page, shop } = app
  const member = '/otherpages/member'
  await openAs('kangning', memberCentre)
  // Each row holds the page, the button to tap, the question it raises, the button that declines
  // and the request that must not be sent.
  for (const [address, asked, question, refused, path] of [
    [`${member}/address/address`, '删除', '删除该地址', '取消', '/api/memberaddress/delete'],
    [
      `${member}/account/account`,
      '删除',
      '删除该账户吗？ 支付宝 kangning@example.com',
      '取消',
      '/api/memberbankaccount/delete',
    ],
    [`${member}/assets/assets`, '申请注销', '注销当前账号', '取消', '/api/membercancel/apply'],
    [
      `${member}/cancelstatus/cancelstatus?condition=1`,
      '撤销申请',
      '撤销申请',
      '暂不撤销',
      '/api/membercancel/cancelApply',
    ],
  ] as const) {
    // The last page can offer a withdrawal only while a request is waiting, so one is put in place
    // before the page opens.
    if (path.endsWith('cancelApply')) shop.state.cancellations.records.set(101, { status: 0, reason: '' })
    const sent = app.sentTo(path)
    await page.goto(address)
    // By the second question, the answer to the first one would have had its effect.
    for (let time = 1; time <= 2; time++) {
      await button(asked).first().tap()
      await reads(question, page.getByRole('dialog'))
      await page.getByRole('dialog').getByRole('button', { name: refused }).tap()
    }
    // The collecting began before the page was opened, so a request sent on loading would be
    // noticed as well as one sent after declining.
    expect(sent).toEqual([])
  }
})
