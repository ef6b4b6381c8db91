/*
 * Checks how the account screens look on a phone: nothing cut off, covered or unevenly spread,
 * related parts on one line, and unusable things recognisable as such. Tests first put the shop
 * into a difficult state, with long names, many entries or special answers, then open the app as a
 * customer, a salesman or a visitor. From there they walk through the addresses, each paired with
 * a text from that screen. The state has to be prepared before the screen that shows it is loaded.
 * The measuring itself is done by imported helpers, which isClearAndEven and areClearAndEven
 * combine.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'
import { areClear, isClear } from './support/clear.ts'
import { lookOf } from './support/differ.ts'
import { findUneven } from './support/findUneven.ts'
import { isOpaque } from './support/isOpaque.ts'
import { isUncovered } from './support/isUncovered.ts'
import { longName } from './support/lengthenAnswers.ts'
import { haveLines, linesOf } from './support/linesOf.ts'
import { misfits } from './support/misfits.ts'

const app = useApp()
const { button, field, memberOf, openAs, typeCaptcha } = app
const member = '/otherpages/member'
const memberCentre = '/pages/member/index/index'

/** Like `isClear`. Besides, buttons in a row have to be spread evenly, and links have to differ from other texts. */
async function isClearAndEven(page: Page, place = '.app__screen') {
  await isClear(page, place)
  // The function is sent to the browser and runs there, with the selector as its argument. It
  // lists what it objects to, so an empty list is a pass, and polling leaves the layout time to
  // settle.
  await expect.poll(() => page.evaluate(findUneven, place)).toEqual([])
}

/** Like `areClear`, with the same additions. */
async function areClearAndEven(page: Page, screens: Record<string, string>) {
  for (const [address, text] of Object.entries(screens)) {
    await areClear(page, { [address]: text })
    // Evenness is measured at this size, whatever size the check before has left behind. Rows that
    // fit a wide window may break here.
    await page.setViewportSize({ width: 320, height: 480 })
    // The address goes into the message, since one call covers many screens and a bare list
    // wouldn't tell which of them failed.
    await expect.poll(() => page.evaluate(findUneven, '.app__screen'), { message: address }).toEqual([])
  }
}

test('on a small phone, visitors can read and tap everything when they log in or register', async () => {
  // No one is logged in here, so the member centre is expected to show its invitation to log in.
  await areClearAndEven(app.page, {
    '/otherpages/login/login/login': '使用账号登录',
    '/otherpages/login/register/register': '注：“*”为必填信息',
    '/otherpages/login/find/find': '下一步',
    [memberCentre]: '立即登录/注册',
  })
})

test('on a small phone, customers can read and tap everything in the customer centre', async () => {
  const { page } = app
  // Changes the shop's own record. This has to happen before the customer opens the app, so that
  // the screens are built with the long name.
  Object.assign(memberOf('kangning'), { nickname: longName, realname: longName })
  await app.changeAnswer('/api/member/memberBusinessScope*', ({ data }) => {
    // Six further scopes are appended to whatever the shop answers, so that the list has to wrap.
    for (const name of ['生物制品', '体外诊断试剂', '蛋白同化制剂', '医疗用毒性药品', '中药材', '保健食品'])
      data.push({ business_scope: name })
  })
  await openAs('kangning', memberCentre)
  // The tab for certificates is matched by its beginning, because a number in brackets can follow
  // its name.
  for (const tab of ['个人信息', /^资质管理/, '经营范围', '首营资料']) {
    await page.getByRole('tab', { name: tab }).tap()
    await isClearAndEven(page)
  }
})

test('on a small phone, customers can read and tap their addresses, coupons, favourites, invoices and levels', async () => {
  const { page } = app
  await openAs('kangning', memberCentre)
  await areClearAndEven(page, {
    [`${member}/address/address`]: '周小宁',
    [`${member}/coupon/coupon`]: '去使用',
    [`${member}/collection/collection`]: '六味地黄丸',
    [`${member}/invoiceList/invoiceList`]: '下载发票PDF',
    [`${member}/level/level`]: '客户礼包',
    [`${member}/level/level_growth_rules`]: '铂金客户',
  })
})

test('on a small phone, customers can read and tap everything about the goods they have viewed and the coupons of a level', async () => {
  const { page } = app
  await openAs('kangning', memberCentre)
  await areClearAndEven(page, { [`${member}/footprint/footprint`]: '六味地黄丸' })
  // Managing the list brings up further controls, so the same screen is checked a second time in
  // this state.
  await button('管理').tap()
  await isClearAndEven(page)
  // Even at the end of a long list, the customer can go on without scrolling back.
  await page.setViewportSize({ width: 320, height: 480 })
  // With the last item in view, the controls that belong to the whole list must still be visible.
  await page.getByRole('article').last().scrollIntoViewIfNeeded()
  for (const name of ['完成', '删除']) {
    await expect.poll(() => isUncovered(button(name)), { message: name }).toBe(true)
    // The bar around the buttons lies over the goods. If it let them shine through, its text would
    // be hard to read.
    expect(await isOpaque(button(name).locator('..')), name).toBe(true)
  }
  await page.goto(`${member}/level/level`)
  await button('查看优惠券').tap()
  await page.getByRole('dialog').getByRole('listitem').first().waitFor()
  await isClearAndEven(page, '.bottom-sheet')
  // Numbers appear as 0 in these lines, so the expected text holds whatever amount the coupon has.
  expect(await linesOf(page, '.bottom-sheet')).toContain('全场满减券 | 0元')
})

test('on a small phone, customers can read and tap everything when they change their data', async () => {
  Object.assign(memberOf('kangning'), { nickname: longName, realname: longName })
  await openAs('kangning', memberCentre)
  // One screen edits all these details, and the action appended to this address decides which of
  // them it shows.
  const edit = `${member}/info_edit/info_edit?action=`
  await areClearAndEven(app.page, {
    [`${member}/info/info`]: '账号注销',
    [`${edit}realName`]: '保存',
    [`${edit}sex`]: '保存',
    [`${edit}birthday`]: '保存',
    [`${edit}password`]: '保存',
    [`${member}/modify_face/modify_face`]: '点击上传',
    [`${member}/multiaccount/index`]: '当前登录用户',
    [`${member}/address_edit/address_edit`]: '保存',
  })
})

/**
 * The statuses as the shop records them. Tests use the names, so the numbers appear in this one
 * place.
 */
const closingStates = { waiting: 0, refused: -1, closed: 1 }

/** The customer has asked the shop to close the account. This says what became of it. */
const setClosing = (state: keyof typeof closingStates, reason = '') =>
  app.shop.state.cancellations.records.set(memberOf('kangning').member_id, {
    status: closingStates[state],
    reason,
  })

test('on a small phone, customers can read and tap everything about their certificates and the closing of their account', async () => {
  await openAs('kangning', memberCentre)
  // These screens are visited before any request to close the account is on record; the states
  // that follow are set one by one, each right before its own screen.
  await areClearAndEven(app.page, {
    [`${member}/cancellation/cancellation`]: '下一步',
    [`${member}/assets/assets`]: '申请注销',
    '/subcontractingPages/qualificationUpload/qualificationUpload': '营业执照',
    '/subcontractingPages/qrcodeInvitation/qrcodeInvitation': '您的邀请码',
  })
  setClosing('waiting')
  await areClearAndEven(app.page, { [`${member}/cancelstatus/cancelstatus?condition=1`]: '撤销申请' })
  setClosing('refused', '尚有订单未完成')
  await areClearAndEven(app.page, {
    [`${member}/cancelrefuse/cancelrefuse`]: '重新申请',
    '/tosubcontract/privacy/index/index': '隐私',
    '/tosubcontract/registration/index/index': '协议',
  })
  setClosing('closed')
  await areClearAndEven(app.page, { [`${member}/cancelsuccess/cancelsuccess`]: '账号已注销' })
})

test('on a small phone, salesmen can read and tap everything about the customer they serve', async () => {
  const { page } = app
  await openAs('linxiao', memberCentre)
  // A salesman sees different tabs in the same member centre, and the last of them leads to the
  // audit of certificates.
  for (const tab of ['代客信息', /^资质管理/, '资质审核']) {
    await page.getByRole('tab', { name: tab }).tap()
    await isClearAndEven(page)
  }
  await areClearAndEven(page, { '/subcontractingPages/qualificationAudit/qualificationAudit': '证件编号' })
})

test('on a small phone, customers can read and close the popup of each gift', async () => {
  const { page } = app
  await openAs('jiren', memberCentre)
  for (const name of ['生日贺礼', '迎新采购节']) {
    const gift = page.getByRole('dialog', { name })
    await gift.waitFor()
    await isClearAndEven(page, `[role=dialog][aria-label="${name}"]`)
    // The first gift has to be closed before the next is examined, since a popup on top would
    // spoil the check of the one below.
    await gift.getByRole('button', { name: '关闭' }).tap()
  }
})

/** Asks for a code. The button then counts down and gets wider, but has to leave room for the field beside it. */
async function askForCode(number: string, mobile: string, code: string, captcha: string) {
  const { page } = app
  // The last three parameters are labels, not values. They are passed in because the registration
  // writes them with a colon and the login doesn't.
  await field(mobile).fill(number)
  await typeCaptcha(captcha)
  await button('获取动态码').tap()
  // Fits both forms of the countdown: the seconds at the start of the text, and the seconds in
  // brackets after it.
  await page.getByRole('button', { name: /\(?1\d\ds/ }).waitFor()
  await isClearAndEven(page)
  await page.setViewportSize({ width: 320, height: 480 })
  // A field squeezed by the wider button could still be tapped, but its digits would no longer
  // fit. If the field has no box, the width is undefined and the check fails, too.
  expect((await field(code).boundingBox())?.width).toBeGreaterThan(70)
}

test('on a small phone, users can read and tap everything while they wait for a code', async () => {
  const { page, shop } = app
  await page.goto('/otherpages/login/login/login')
  await askForCode('13800000101', '手机号', '动态码', '验证码')
  // Only a salesman's form asks for a code, so the setting is changed before that form is opened.
  shop.state.registerConfig.register = 'mobile'
  await page.goto('/otherpages/login/register/register')
  await askForCode('13900001234', '联系电话：', '动态码：', '验证码：')
  await openAs('kangning_xi', `${member}/info_edit/info_edit?action=mobile`)
  await askForCode('13900001234', '手机号', '动态码', '验证码')

  await page.goto('/otherpages/login/find/find')
  await field('手机号').fill('13800000101')
  await typeCaptcha()
  await button('下一步').tap()
  await page.getByText('动态码已发送至').waitFor()
  await isClearAndEven(page)
  // After a step back the form has one more button, which leads to the code already sent, so its
  // layout has to be checked again.
  await page.goBack()
  await button('输入动态码').waitFor()
  await isClearAndEven(page)
  await button('输入动态码').tap()
  // Four digits are enough to open the step for the new password; whether they are right plays no
  // part in its layout.
  await field('动态码').fill('1234')
  await field('新密码').waitFor()
  await isClearAndEven(page)
})

test('on a small phone, customers can read everything about levels and cards with long names and many gifts', async () => {
  const { page } = app
  Object.assign(memberOf('kangning'), { nickname: longName })
  const level_name = '长三角连锁药房年度战略采购卡'
  // Gives 1,2,3 and so on up to 9, joined by commas. The level screen counts these ids, hence the
  // text 赠送9张优惠券 below.
  const send_coupon = Array.from({ length: 9 }, (_, index) => index + 1).join()
  for (const path of ['/api/memberlevel/lists*', '/supermember/api/membercard/lists*']) {
    await app.changeAnswer(path, ({ data }) => {
      // White text has to be legible on each colour that the shop may choose.
      const all = { level_name, send_coupon, remark: '全场包邮', bg_color: '#ffffff' }
      // Overwrites each level in the answer, so the long name and the white background are present
      // whichever level is in view.
      for (const level of data) Object.assign(level, all)
    })
  }
  await openAs('kangning', memberCentre)
  await areClearAndEven(page, {
    [`${member}/level/level`]: '赠送9张优惠券',
    [`${member}/card_buy/card_buy`]: '开卡礼包',
  })
  await page.goto(`${member}/level/level`)
  await button('查看优惠券').tap()
  await page.getByRole('dialog').getByRole('listitem').first().waitFor()
  await isClearAndEven(page, '.bottom-sheet')
})

/** Waits until each of these buttons is wholly in view on a phone 480 px high. */
async function areInView(...names: string[]) {
  for (const name of names) {
    const bottom = async () => {
      const box = await button(name).boundingBox()
      // While the button has no box, infinity keeps the poll waiting instead of passing by
      // accident.
      return box ? box.y + box.height : Infinity
    }
    await expect.poll(bottom, { message: name }).toBeLessThan(480)
  }
}

test('on a small phone, a tall photo leaves room for the buttons that crop and save it', async () => {
  const { page } = app
  await openAs('kangning', memberCentre)
  // The screenshot serves as the photo. A window of 320 by 1200 makes it almost four times as tall
  // as it is wide; afterwards the phone gets its usual height back.
  await page.setViewportSize({ width: 320, height: 1200 })
  const buffer = await page.screenshot()
  await page.setViewportSize({ width: 320, height: 480 })
  const choose = async () => {
    // The listener has to be there before the tap that opens the chooser, so the promise is
    // awaited only after it.
    const chooser = page.waitForEvent('filechooser')
    await button('点击上传').last().tap()
    await (await chooser).setFiles({ name: 'tall.png', mimeType: 'image/png', buffer })
  }
  await page.goto(`${member}/modify_face/modify_face`)
  await choose()
  await expect.poll(() => button('确定').isEnabled()).toBe(true)
  await areInView('缩小', '放大', '确定')
  await page.goto('/tosubcontract/modify_face/modify_face?id=7')
  await isClearAndEven(page)
  await choose()
  // Until the picture is decoded it has no proper size, and a check of its proportions would say
  // nothing.
  await page.getByAltText('已上传的证件').evaluate((image: HTMLImageElement) => image.decode())
  // The user checks whether the certificate is complete.
  await expect.poll(() => misfits(page)).toEqual([])
  await areInView('确认保存', '重新上传')
})

test('in the customer centre, pictures fit, and each number of orders is at the icon it belongs to', async () => {
  const { page } = app
  const customer = memberOf('kangning')
  // The file name contains Chinese characters, so the picture must also load from such an address.
  // It is set before the app is opened.
  customer.headimg = 'upload/head/周康宁.png'
  await openAs('kangning', memberCentre)
  // Both pictures have to be decoded before the next check can judge their proportions.
  for (const picture of [page.locator('img[src*="head/周康宁"]'), button('我的关注').locator('img')])
    await picture.evaluate((image: HTMLImageElement) => image.decode())
  await expect.poll(() => misfits(page)).toEqual([])
  const entries = page.locator('.order-entries__states button').filter({ has: page.locator('.badge') })
  // Listing all entries doesn't wait for any. Without this line, the loop could run over an empty
  // list and pass.
  await entries.first().waitFor()
  for (const entry of await entries.all()) {
    /** From the middle of the number to the upper right corner of the icon. */
    const distance = async () => {
      const icon = await entry.locator('img').boundingBox()
      const badge = await entry.locator('.badge').boundingBox()
      if (!icon || !badge) return Infinity
      // Example: an icon at 100 that is 24 wide ends at 124. A number at 116 that is 16 wide has
      // its middle at 124, too, so the distance across is 0.
      const across = badge.x + badge.width / 2 - (icon.x + icon.width)
      // The larger of the two distances counts, so a number that is right in height but far off to
      // the side still fails.
      return Math.max(Math.abs(across), Math.abs(badge.y + badge.height / 2 - icon.y))
    }
    await expect.poll(distance).toBeLessThan(16)
  }
})

/** Whether each line begins at the left, where readers look for it. */
const beginsLeft = (text: Locator) =>
  text.evaluate((part) => /^(left|start)$/.test(getComputedStyle(part).textAlign))

test('on a small phone, long texts about an account can be read in full', async () => {
  const { page } = app
  const reason = '尚有 3 笔订单未完成，且账户内仍有可提现余额，请先收货并提现，之后再重新提交注销申请'
  // The reason has to be on record before the screen is opened, as it is the long text in
  // question.
  setClosing('refused', reason)
  await openAs('kangning', `${member}/cancelrefuse/cancelrefuse`)
  await page.setViewportSize({ width: 320, height: 480 })
  const told = page.getByText(reason)
  // A difference above 0 would mean that part of the text reaches beyond its box and is cut off or
  // has to be scrolled sideways.
  expect(await told.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0)

  await page.goto('/otherpages/login/login/login')
  await button('《用户协议》').tap()
  const agreement = page.getByRole('dialog', { name: '《用户协议》' })
  const line = agreement.locator('p').first()
  await line.waitFor()
  expect(await beginsLeft(line)).toBe(true)
  await isClearAndEven(page, '[role=dialog][aria-label="《用户协议》"]')
})

test('of several addresses, only the default one has a tick, and a long name leaves room for its number', async () => {
  const { page, shop } = app
  const { member_id } = memberOf('kangning')
  // Changes the stored addresses themselves, before the customer opens the app.
  for (const address of shop.state.addresses.of(member_id, 1)) Object.assign(address, { name: longName })
  await openAs('kangning', memberCentre)
  await areClearAndEven(page, { [`${member}/address/address`]: '默认地址' })
  // Takes the tick of every address, chosen or not, because the others exist as well and merely
  // have no visible colour.
  const ticks = page.locator('[aria-pressed] .line-icon')
  const colours = await ticks.evaluateAll((all) =>
    all.map((tick) => [tick.closest('[aria-pressed]')?.ariaPressed, getComputedStyle(tick).color]),
  )
  // A fully transparent colour is reported as rgba(0, 0, 0, 0). Two addresses might give true with
  // an opaque colour and false with this one; after the filter, only true is left.
  const seen = colours.filter(([, colour]) => colour !== 'rgba(0, 0, 0, 0)').map(([pressed]) => pressed)
  // With a single address, the next check would pass without having compared anything.
  expect(colours.length).toBeGreaterThan(1)
  expect(seen).toEqual(['true'])
})

test('on the screens of an account, what belongs together stands on one line', async () => {
  // In the expected lines, a bar separates the parts that stand side by side, 0 replaces numbers,
  // and ▫ holds the place of a part without words.
  await haveLines(app.page, {
    '/otherpages/login/login/login': [
      '登录 | 还没有账号, | 立即注册',
      '我已阅读并接受 | 《用户协议》 | 和 | 《隐私协议》',
    ],
    '/otherpages/login/register/register': ['登录账号：', '收货地址： | 请选择省市区县'],
  })
  // The screen about the closing shows its waiting state only with such a record, so it is set
  // before the customer's screens are opened.
  setClosing('waiting')
  await openAs('kangning', memberCentre)
  await haveLines(app.page, {
    [memberCentre]: [
      '康宁大药房 | ▫ | ▫',
      '0 | 0 | 0',
      '余额 | 积分 | 优惠券',
      '全部订单 | 查看全部订单 | ▫',
      '待付款 | 待发货 | 待收货 | 已完成 | 退款',
      '开通铂金采购卡，立省更多 | 立即开通',
      '邀请码： | 0 | 复制 | ▫',
      '公司名称： | 康宁大药房',
      '业务员： | 林晓 0 | 拨打电话',
      '▫ | 收货地址 | ▫',
      '▫ | 我的关注 | ▫',
    ],
    [`${member}/address/address`]: ['周小宁 | 0', '▫ | 默认地址 | ▫ | 编辑 | ▫ | 删除'],
    [`${member}/info/info`]: ['头像 | ▫ | ▫', '昵称 | 康宁大药房', '手机号 | 0', '登录密码 | ▫'],
    [`${member}/info_edit/info_edit?action=sex`]: ['性别 | 未知 | 男 | 女'],
    [`${member}/multiaccount/index`]: ['康宁大药房', '0', '当前登录用户'],
    [`${member}/assets/assets`]: ['积分 | 0', '上一步 | 申请注销'],
    [`${member}/cancelstatus/cancelstatus?condition=1`]: ['0 | 等待审核', '返回 | 撤销申请'],
  })
  // The same address shows different lines to a salesman, so it is checked again after the change
  // of user.
  await openAs('linxiao', memberCentre)
  await haveLines(app.page, {
    [memberCentre]: [
      '代客信息 | 资质管理(0) | 资质审核',
      '公司名称： | 康宁大药房',
      '客户类型： | 单体药店 | 修改',
      '▫ | 业务中心 | ▫',
    ],
  })
})

test('in the lists of a customer, what belongs together stands on one line', async () => {
  await openAs('kangning', memberCentre)
  // Prices, dates and amounts are reduced to 0 here as well, so these lines break when the
  // arrangement changes, not when a price does.
  await haveLines(app.page, {
    [`${member}/coupon/coupon`]: [
      '未使用 | 已使用 | 已过期',
      '全部 | 满减券 | 折扣券 | 无门槛券',
      '感冒用药券 | 去使用',
      '指定商品',
    ],
    [`${member}/collection/collection`]: ['六味地黄丸 0丸', '规格： | 0丸', '厂家： | 云汀本草', '￥0 | ▫'],
    [`${member}/footprint/footprint`]: ['管理', '0/0/0', '￥0 | 已售0瓶'],
    [`${member}/invoiceList/invoiceList`]: [
      '订单号：DD0 | 0-0-0 0:0:0',
      '康宁大药房 | ¥0',
      '发票号码：0',
      '下载发票PDF',
    ],
    [`${member}/level/level`]: [
      '▫ | 康宁大药房',
      '当前等级：金牌客户 | 成长规则 | ▫',
      '当前成长值 | 0',
      '▫ | 积分礼包',
      '赠送0积分',
    ],
    [`${member}/level/level_growth_rules`]: ['等级 | 成长值', '金牌客户 | 0'],
    [`${member}/card_buy/card_buy`]: [
      '周卡 | 月卡',
      '￥0 | /周 | ￥0 | /月',
      '购买即视为同意 | 《客户卡购买协议》',
    ],
  })
})

test('buttons, steps and coupons that can’t be used look different from the others', async () => {
  const { page } = app
  setClosing('waiting')
  await openAs('kangning', `${member}/footprint/footprint`)
  await button('管理').tap()
  // Taken while nothing is ticked. It is the look of a button without effect, with which the
  // active one is compared.
  const idle = await lookOf(button('删除'))
  await page.getByRole('checkbox').first().check()
  await expect.poll(() => lookOf(button('删除'))).not.toBe(idle)

  await page.goto(`${member}/cancelstatus/cancelstatus?condition=1`)
  const number = (text: string) => page.locator('li').getByText(text, { exact: true })
  // Waiting for the shop is step 2, so step 3 is still ahead and has to look different. Polling
  // gives the steps time to appear.
  await expect.poll(async () => (await lookOf(number('3'))) === (await lookOf(number('2')))).toBe(false)
  // Steps 1 and 2 have both been reached and share one look.
  expect(await lookOf(number('1'))).toBe(await lookOf(number('2')))

  await page.goto(`${member}/coupon/coupon`)
  // A locator is evaluated anew at each use. After the change of tab, it refers to the first
  // coupon of the new list, not to the old one.
  const value = page.getByRole('article').first().locator('strong').first()
  await value.waitFor()
  const usable = await lookOf(value)
  await page.getByRole('tab', { name: '已过期' }).tap()
  // Without this wait, the look could be taken from a usable coupon that is about to disappear.
  await page.getByRole('article').getByText('已过期').first().waitFor()
  expect(await lookOf(value)).not.toBe(usable)
})

test('on a small phone, customers can read everything about their card, and set passwords and names', async () => {
  const { page } = app
  await app.changeAnswer('/api/member/info*', ({ data }) => {
    const member_level_info = {
      level_id: 101,
      level_name: '长三角连锁药房年度战略采购卡',
      remark: '全场包邮',
      is_free_shipping: 1,
      consume_discount: 95,
      point_feedback: '2',
      send_point: 100,
    }
    const card = {
      member_level: 101,
      member_level_type: 1,
      member_level_info,
      level_expire_time: 1_830_000_000,
    }
    // The card goes straight into the customer's data, next to the long name. The last field
    // permits the change of the user name, which the final screen below is about.
    Object.assign(data, card, { nickname: longName, is_edit_username: 1 })
  })
  await openAs('kangning', memberCentre)
  await areClearAndEven(page, {
    [`${member}/card/card`]: '立即续费',
    [`${member}/card_buy/card_buy`]: '立即续费',
    [`${member}/card_agreement/card_agreement`]: '客户卡自支付成功之时起生效',
    [`${member}/pay_password/pay_password`]: '验证码已发送至',
    [`${member}/info_edit/info_edit?action=username`]: '用户名仅可修改一次',
  })
})

test('on a small phone, users can read what is wrong with their registration, and choose a salesman and a region', async () => {
  const { page, shop } = app
  // Twelve long entries make the list overflow. The index yields distinct numbers of 11 digits,
  // from 13800001000 to 13800001011, and the common ending lets the test find them by name.
  const found = Array.from({ length: 12 }, (_, index) => ({
    salesman_id: index + 1,
    username: `1380000${1000 + index}`,
    nickname: `${longName}何淑婷`,
  }))
  // The list is answered as a bare array, without the code and data that wrap other answers.
  await page.route('**/api/member/getFenXiaoList*', (route) => route.fulfill({ json: found }))
  shop.state.faults.set('/api/address/lists', { kind: 'rubbish', times: 1 })
  await page.goto('/otherpages/login/register/register')
  await page.getByLabel('我已阅读并接受').check()
  // Submitting the empty form brings up all its messages together, which is when it needs the most
  // room.
  await button('注册').tap()
  await page.getByText('请先选择企业类型').waitFor()
  await isClearAndEven(page)
  await button('请选择省市区县').tap()
  // The failed list of regions is a state of its own, checked before the retry replaces it.
  await button('重试').waitFor()
  await isClearAndEven(page, '.bottom-sheet')
  await button('重试').tap()
  await button('东城区').waitFor()
  await button('取消').tap()
  await field('选择上级销售：').fill('何')
  await page
    .getByRole('button', { name: /何淑婷/ })
    .first()
    .waitFor()
  await isClearAndEven(page, '.superior-row__list')
  // The list lies over the fields below it, which mustn't show through.
  expect(await isOpaque(page.locator('.superior-row__list'))).toBe(true)
  // The last entry is at the far end of the list, so it also has to be reachable there.
  await page
    .getByRole('button', { name: /何淑婷/ })
    .last()
    .tap()
  await page.getByText(`${longName}何淑婷`, { exact: true }).waitFor()
  await isClearAndEven(page)
})

test('on a small phone, the popups about certificates can be read and tapped', async () => {
  const { page } = app
  // The common beginning of two addresses: the customer's screen for uploads and the salesman's
  // for audits are completed from it below.
  const within = '/subcontractingPages/qualification'
  await openAs('kangning', `${within}Upload/qualificationUpload`)
  const certificate = page.getByRole('article', { name: '医疗器械经营许可证' })
  // Only the whole picture shows whether the certificate is complete.
  const scan = certificate.getByRole('button', { name: /^查看/ }).locator('img')
  // With contain, the whole picture is fitted into its frame, whereas cover would cut off its
  // edges.
  expect(await scan.evaluate((image) => getComputedStyle(image).objectFit)).toBe('contain')
  for (const name of [/示例详情/, /证件编号/]) {
    await certificate.getByRole('button', { name }).tap()
    await button('关闭').waitFor()
    await isClearAndEven(page, '[role=dialog]')
    await button('关闭').tap()
    // The next popup is found by the same selector, so this one has to be gone first.
    await page.getByRole('dialog').waitFor({ state: 'detached' })
  }
  await app.changeAnswer('/api/qualification/getBusinessScope*', ({ data }) => {
    // Adds 20 scopes with the ids 90 to 109 and long names, so that the popup has more to show
    // than fits on the phone.
    for (let type_id = 90; type_id < 110; type_id++)
      data.push({ type_id, name: `生物制品（除疫苗、血液制品外）${type_id}` })
  })
  await openAs('linxiao', `${within}Audit/qualificationAudit`)
  const waiting = page.getByRole('article', { name: '药品经营许可证' })
  for (const name of ['通过', '拒绝']) {
    await waiting.getByRole('button', { name }).tap()
    await button('取消').waitFor()
    // A chosen scope has to differ from the others.
    if (name === '通过') await button('生物制品（除疫苗、血液制品外）90').tap()
    await isClearAndEven(page, '[role=dialog]')
    // Cancelling leaves the certificate undecided, so the second round still finds the button to
    // refuse it.
    await button('取消').tap()
    await page.getByRole('dialog').waitFor({ state: 'detached' })
  }
})
