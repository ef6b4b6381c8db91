/*
 * Runs the customer centre and the screens it leads to in a browser, as visitor, customer,
 * salesman and agent. Expected texts are largely worked out from the shop's state, which the tests
 * also change directly to see whether the screens follow. Where a test needs certain figures or
 * failures, it replaces answers through routes or sets faults in the shop. Screens fill in after
 * their requests, so most checks poll until the text is right. Later tests deal with ended logins,
 * failing answers, unsaved changes, dialogs and accounts that have nothing yet.
 */
import type { Locator, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { timeOf } from '../shop/orders/events.ts'
import { isInvoiced } from '../shop/orders/invoices.ts'
import { signInRules } from '../shop/member/signIns.ts'
import { read, timeText, useApp } from './support/app.ts'
import { findHidden } from './support/findHidden.ts'

const app = useApp()
const { button, logIn, memberOf, openAs, told } = app
const memberCentre = '/pages/member/index/index'

/**
 * Exact, so that a heading which merely contains the name doesn't count.
 */
const header = (name: string) => app.page.getByRole('heading', { name, exact: true })

test('a visitor gets to the orders through the login, and then sees the account', async () => {
  const { page } = app
  await page.goto(memberCentre)
  await app.reads('立即登录/注册 登录体验更多功能 0.00 余额 0 积分 0 优惠券 全部订单')
  await button('立即登录/注册 登录体验更多功能').locator('img[src*="default/head"]').waitFor()
  await button('立即登录/注册 登录体验更多功能').tap()
  await button('立即登录').waitFor()
  await page.goBack()
  // A visitor who taps an order state is sent to the login first, and must then arrive at the list
  // for that same state.
  await button('待付款').tap()
  await button('立即登录').tap()
  await logIn('kangning')
  await page.waitForURL(
    ({ pathname, searchParams }) =>
      pathname === '/pages/order/list/list' && searchParams.get('status') === 'waitpay',
  )

  await page.goto(memberCentre)
  await header('康宁大药房').waitFor()
  await button('2 待付款').waitFor()
  await page.getByRole('tab', { name: '首营资料' }).tap()
  await page.getByText('最后更新时间 2026-11-18 09:30:00').waitFor()
  // The wait begins before the tap, since a download that starts at once would otherwise be
  // missed.
  const download = page.waitForEvent('download')
  await button('下载首营资料').tap()
  expect((await download).suggestedFilename()).toBe('101.pdf')
})

/** The open tab as one line of text. */
const panel = () => read(app.page.getByRole('tabpanel'))

test('the customer centre shows what a customer has, and each figure leads to what it counts', async () => {
  const { page, shop } = app
  // The figures differ so that a mix-up would be noticed, and 100 is there to be shown as 99+. The
  // order of the keys matters too, because the request is compared with it below.
  const counts = { waitpay: 1, waitsend: 2, waitconfirm: 100, waitrate: 4, refunding: 5 }
  // Each request sends the object as it is at that moment, so a later change to counts reaches the
  // page with the next request.
  await page.route('**/api/order/num', (route) => route.fulfill({ json: { code: 0, data: counts } }))
  const asked = app.sentTo('/api/order/num')
  const customer = memberOf('kangning')
  customer.headimg = 'upload/head/周康宁.png'
  const { balance, balance_money, point } = shop.state.wallets.of(customer)
  await openAs('kangning', memberCentre)
  await page.locator('img[src*="head/周康宁"]').waitFor()
  // Maps the name of each button to the address it opens. The order states have to stay the last
  // five, in this order, because their pictures are checked by position.
  const ways = {
    [`${(Number(balance) + Number(balance_money)).toFixed(2)} 余额`]: '/otherpages/member/balance/balance',
    [`${point} 积分`]: '/otherpages/member/point/point',
    [`${shop.state.coupons.usable(customer.member_id).length} 优惠券`]: '/otherpages/member/coupon/coupon',
    个人资料: '/otherpages/member/info/info',
    '正常 金牌客户': '/otherpages/member/level/level',
    '全部订单 查看全部订单': '/pages/order/list/list',
    '1 待付款': '/pages/order/list/list?status=waitpay',
    '2 待发货': '/pages/order/list/list?status=waitsend',
    '99+ 待收货': '/pages/order/list/list?status=waitconfirm',
    '4 已完成': '/pages/order/list/list?status=waitrate',
    '5 退款': '/otherpages/order/activist/activist',
  }
  await button('99+ 待收货').waitFor()
  // The shop has a picture for each state.
  for (const [place, name] of Object.keys(ways).slice(-5).entries()) {
    // Positions start at 0 and pictures at 1, so the first state, 待付款, needs default_order_1.png.
    await button(name)
      .locator(`img[src*="member/index/order/default_order_${place + 1}.png"]`)
      .waitFor()
  }
  // The states are asked for in one text joined by commas:
  // waitpay,waitsend,waitconfirm,waitrate,refunding.
  expect(asked[0]?.order_status).toBe(Object.keys(counts).join())
  for (const [name, address] of Object.entries(ways)) {
    await button(name).tap()
    await page.waitForURL(`**${address}`)
    await page.goBack()
  }

  await expect
    .poll(panel)
    .toBe(
      `邀请码： 101 复制 账户信息： kangning 公司名称： 康宁大药房 可提现余额： ${balance_money} ` +
        '开票员： 沈佳 13800000020 业务员： 林晓 13800000015 拨打电话 服务电话： 400-000-0000 拨打电话 类型： 单体药店',
    )
  // The list goes on growing as the page tries to leave for other addresses, which is why the same
  // array is polled after the taps.
  const called = await app.left()
  // The two buttons belong to the salesman and the service number. The third call expected below
  // comes from 联系客服, and the service number is dialled without its hyphens.
  for (const phone of await button('拨打电话').all()) await phone.tap()
  await button('联系客服').tap()
  await expect.poll(() => called).toEqual(['tel:13800000015', 'tel:4000000000', 'tel:4000000000'])
  // Without these permissions the browser wouldn't let the test read the clipboard.
  await app.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await button('复制').tap()
  await told('内容已复制')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('101')
  await button('邀请二维码').tap()
  await page.getByText('您的邀请码').waitFor()
  await page.goBack()

  await page.getByRole('tab', { name: '经营范围' }).tap()
  await expect.poll(panel).toBe(shop.state.qualifications.scopeNames(customer).join(' '))
  // The first tab is open again whenever the customer comes back, and the figures are up to date.
  await button('设置').tap()
  // Waits until the other screen is there, so that the figures change while the customer is away.
  await button('退出登录').waitFor()
  counts.waitpay = 7
  const [coupon] = shop.state.coupons.usable(customer.member_id)
  // One more coupon of a type the customer already has raises the number of usable ones.
  if (coupon) shop.state.coupons.give(coupon.type, customer.member_id)
  await page.goBack()
  await expect.poll(panel).toContain('账户信息： kangning')
  await button('7 待付款').waitFor()
  await button(`${shop.state.coupons.usable(customer.member_id).length} 优惠券`).waitFor()

  // Booked while the screen is open, so the new figure has to come from pulling down. The constant
  // point still holds the value from before, hence point + 5.
  shop.state.wallets.book(customer, { account: 'point', amount: 5, from_type: 'signin', type_tag: 1 })
  // Finished orders only count while they can be evaluated.
  const off = { json: { code: 0, data: { evaluate_status: 0 } } }
  await page.route('**/api/goodsevaluate/config*', (route) => route.fulfill(off))
  await app.pullDown()
  await button(`${point + 5} 积分`).waitFor()
  await button('已完成').waitFor()

  // The shop's staff can also add their own pages to the menu, and choose the header's looks or leave them to the app.
  const guide = 'https://guide.example.com/?a=1&b=2'
  const looks = { topStyle: 'default', bgImg: 'upload/themes/autumn.png', textColor: '#ffeedd' }
  // The looks are copied into each answer as it passes, so changing topStyle later is enough for
  // the next reload.
  await app.changeAnswer('/api/diyview/memberindex*', ({ data }) => {
    Object.assign(data, looks)
    data.menuList.push({ text: '采购指南', url: guide })
  })
  // Reduces the header's style to the file name of its picture and its text colour, as the browser
  // computes them.
  const shown = () =>
    page.locator('.member-header').evaluate((header) => {
      const { backgroundImage, color } = getComputedStyle(header)
      return [/\w+\.png/.exec(backgroundImage)?.[0], color]
    })
  // The app's own looks could also be on screen before the answer has come. Waiting for it makes
  // sure that they are kept in spite of the picture and colour sent along.
  const answered = page.waitForResponse('**/api/diyview/memberindex*')
  await page.reload()
  await answered
  await expect.poll(shown).toEqual(['member_bg.png', 'rgb(255, 255, 255)'])
  looks.topStyle = 'custom'
  await page.reload()
  // The colour #ffeedd is reported by the browser as rgb(255, 238, 221).
  await expect.poll(shown).toEqual(['autumn.png', 'rgb(255, 238, 221)'])
  await button('采购指南').tap()
  // The address has a query of its own. It comes back whole from src only if it was encoded, as
  // otherwise b=2 would become a parameter of the app's screen.
  await page.waitForURL(({ searchParams }) => searchParams.get('src') === guide)
})

test('certificates are counted by what there is to do, for customers and for their salesmen', async () => {
  const { page } = app
  // Each figure is a different power of two, so a sum shows which figures went into it: 31 is all
  // five, while the salesman's 13 is 1 + 4 + 8.
  const stat = { wait: 1, wait_audit: 2, soon_expire: 4, expire: 8, audit_refuse: 16 }
  // The texts expected below show what the states stand for: 10 待上传, 20 待审核, 50 即将到期, 60 已到期 and
  // 40 审核拒绝.
  const qualifications = [
    { name: '甲证', show_state: 10 },
    { name: '乙证', show_state: 20 },
    { name: '丙证', show_state: 50, state_text: '还有9天到期' },
    { name: '丁证', show_state: 60 },
    { name: '戊证', show_state: 40 },
  ]
  // The answer is built anew for each request, so the change to stat.wait further down takes
  // effect when the screen asks again.
  await page.route('**/qualificationEarlyWarning*', (route) =>
    route.fulfill({ json: { code: 0, data: { stat, qualifications } } }),
  )
  await openAs('kangning', memberCentre)
  await page.getByRole('tab', { name: '资质管理 31' }).tap()
  await expect
    .poll(panel)
    .toBe(
      '待处理资质 31 待上传 1 待审核 2 即将到期 4 已到期 8 审核拒绝 16 ' +
        '待上传 甲证 待审核 乙证 即将到期 丙证 还有9天到期 已到期 丁证 审核拒绝 戊证 资质上传',
    )

  await openAs('linxiao', memberCentre)
  const { balance_money } = app.shop.state.wallets.of(memberOf('kangning'))
  await expect
    .poll(panel)
    .toContain(
      `账户信息： kangning 公司名称： 康宁大药房 客户余额： ${balance_money} 开票员： 沈佳 客户类型： 单体药店`,
    )
  // Salesmen have neither money nor coupons here, and can't buy a card.
  await app.reads('客户中心 林晓 全部订单')
  await expect.poll(() => page.getByRole('button', { name: /^开通/ }).count()).toBe(0)
  await button('核销台').waitFor()
  // The list lies invisibly over the word that salesmen tap.
  const word = page.getByLabel('客户类型').locator('..')
  const tapped = word.evaluate((word) => {
    // A point outside the viewport has no element, so the word is moved to the middle first.
    word.scrollIntoView({ block: 'center' })
    const { left, top, height } = word.getBoundingClientRect()
    // Asks what a finger would hit 4 pixels into the word, halfway down. It has to be the list,
    // not the text.
    return document.elementFromPoint(left + 4, top + height / 2)?.getAttribute('aria-label')
  })
  expect(await tapped).toBe('客户类型')
  await page.getByLabel('客户类型').selectOption('连锁药店')
  await told('修改成功')
  await expect.poll(panel).toContain('客户类型： 连锁药店')
  // The first type can be chosen again.
  await page.getByLabel('客户类型').selectOption('单体药店')
  await expect.poll(panel).toContain('客户类型： 单体药店')
  await page.getByRole('tab', { name: '资质管理(13)' }).tap()
  await expect
    .poll(panel)
    .toBe('待上传资质 1 到期资质 8 即将到期资质 4 甲证 待上传 丙证 即将到期 丁证 已到期 资质上传')
  const colourOf = (state: string) =>
    page.getByText(state, { exact: true }).evaluate((text) => getComputedStyle(text).color)
  // The colours themselves are left open. What has expired just mustn't look like what is merely
  // to be uploaded.
  expect(await colourOf('已到期')).not.toBe(await colourOf('待上传'))
  await button('资质上传').tap()
  await page.waitForURL('**/qualificationUpload/qualificationUpload')
  stat.wait = 3
  await page.goBack()
  // With wait now at 3, the sum for the salesman is 3 + 4 + 8 = 15.
  await page.getByRole('tab', { name: '资质管理(15)' }).waitFor()
  await page.getByRole('tab', { name: '资质审核' }).tap()
  // This tab has the two states that the salesman's other tab leaves out, waiting for an audit and
  // refused.
  await expect.poll(panel).toBe('待审核 2 审核拒绝 16 乙证 待审核 戊证 审核拒绝 资质审核')
  await button('资质审核').tap()
  await page.waitForURL('**/qualificationAudit/qualificationAudit')

  // Without bindings the salesman acts for no customer, so the tab with the certificates to upload
  // has to go too.
  app.shop.state.staff.bindings.clear()
  await page.goto(memberCentre)
  await expect.poll(panel).toBe('暂无绑定信息！ 切换绑定')
  await expect.poll(() => page.getByRole('tab').allInnerTexts()).toEqual(['代客信息', '资质审核'])
  await button('切换绑定').tap()
  await page.waitForURL('**/valet/team/team')

  // An agent serves nobody and buys nothing.
  await openAs('quanguo', memberCentre)
  await button('业务中心').waitFor()
  await app.reads('客户中心 全国代理 全部订单')
  expect(await page.getByRole('tab').count()).toBe(0)
})

/** What a list shows. Scrolls to its end, where the next page loads. */
async function scrolled(parts: Locator) {
  // Callers poll this, so each try scrolls to whatever is last by then, until the whole list has
  // been loaded.
  await parts.last().scrollIntoViewIfNeeded()
  return parts.allInnerTexts()
}

test('the menu of the customer centre leads to followed and viewed goods and to invoices, each with its figures', async () => {
  const { page, shop } = app
  const row = (text: string) => read(page.getByRole('article').filter({ hasText: text }))
  const menu = async () => {
    const texts = await page.getByRole('navigation', { name: '更多服务' }).getByRole('button').allInnerTexts()
    // Keeps the entries that depend on the shop's switches, and 收货地址, which has to stay when the
    // others go.
    return texts.filter((text) => /每日签到|邀请有礼|分销中心|余额提现|核销台|收货地址/.test(text))
  }
  await openAs('kangning', memberCentre)
  await expect.poll(menu).toEqual(['收货地址', '每日签到', '邀请有礼', '分销中心', '余额提现'])
  // What the shop has switched off is left out.
  Object.assign(shop.state.addons, { memberrecommend: 0, supermember: 0 })
  // One answer serves all three addresses, with both fields set to 0.
  const off = (route: Route) => route.fulfill({ json: { code: 0, data: { is_use: 0, level: 0 } } })
  for (const path of ['membersignin/getSignStatus', 'memberwithdraw/config', 'fenxiao/api/config/basics']) {
    await page.route(`**/${path}*`, off)
  }
  await page.reload()
  await expect.poll(menu).toEqual(['收货地址'])
  await expect.poll(() => page.getByRole('button', { name: /^开通/ }).count()).toBe(0)

  await button('我的关注').locator('img[src*="menu/我的关注"]').waitFor()
  await button('我的关注').tap()
  // Stock and expiry date may vary, so the pattern fixes just their form.
  const pill = /^六味地黄丸 200丸 规格：200丸 库存：\d+ 效期：[\d-]+ 厂家：云汀本草 ￥13\.41$/
  await expect.poll(() => row('六味地黄丸')).toMatch(pill)
  await page.getByRole('article').locator('img[src*="六味地黄丸_"]').waitFor()
  await expect.poll(() => row('血糖试纸')).toMatch(/ 需医疗器械许可证$/)
  // The goods of the next page move up.
  await page.getByRole('button', { name: /^取消关注 板蓝根颗粒/ }).tap()
  await told('删除成功')
  const customer = memberOf('kangning').member_id
  // Read after the deletion was reported, so the goods just removed are no longer in it.
  const followed = shop.state.remembered.followedBy(customer)
  const unfollow = page.getByRole('button', { name: /^取消关注 / })
  // The label consists of 取消关注, the name and more, separated by spaces, so the second part is the
  // name.
  const names = async () => {
    await unfollow.last().scrollIntoViewIfNeeded()
    const labels = await unfollow.evaluateAll((all) => all.map((one) => one.getAttribute('aria-label') ?? ''))
    return labels.map((label) => label.split(' ')[1])
  }
  // Compares names and order over all pages. Goods skipped because the list became shorter would
  // be missing here.
  await expect.poll(names).toEqual(followed.map(({ goods }) => goods.name))
  await page.getByAltText('猜你喜欢').waitFor()
  await page
    .getByRole('button', { name: /^逍遥丸/ })
    .first()
    .tap()
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('逍遥丸')).sku_id}`)
  // Two steps back: from the goods to the followed ones, and from there to the customer centre.
  await page.goBack()
  await page.goBack()
  shop.state.remembered.view(customer, mainSku(goodsNamed('黄芪片')))
  await button('我的足迹').tap()
  // The Swedish format puts the year first, as in 2026-11-17, and the screen writes the same day
  // as 2026/11/17.
  const yesterday = new Date(Date.now() - 86_400_000).toLocaleDateString('sv').replaceAll('-', '/')
  await page.getByRole('heading', { name: yesterday }).waitFor()
  await expect.poll(() => row('六味地黄丸')).toMatch(/ ￥13\.41 已售61瓶$/)
  await page.getByRole('article').filter({ hasText: '六味地黄丸' }).getByAltText('折扣').waitFor()
  // Herbs have a place of origin.
  await expect.poll(() => row('黄芪片')).toMatch(/ 规格：250g 库存：\d+ 产地：甘肃陇西 生产日期：/)
  const viewedBy = (id: number) => shop.state.remembered.viewedBy(id).map(({ sku }) => sku.goods.name)
  const headings = page.getByRole('article').getByRole('heading')
  await expect.poll(() => scrolled(headings)).toEqual(viewedBy(customer))
  await button('管理').tap()
  // The button has to begin above the lower edge of the window, so that it can be reached without
  // scrolling.
  expect((await button('删除').boundingBox())?.y).toBeLessThan(page.viewportSize()?.height ?? 0)
  // What was ticked by mistake isn't deleted.
  for (const name of ['六味地黄丸', '全选']) {
    const box = page.getByRole('checkbox', { name, exact: true })
    await box.check()
    await box.uncheck()
    await button('删除').tap()
    await told('请选择要删除的数据！')
  }
  const tick = (name: string) => page.getByRole('checkbox', { name, exact: true })
  for (const name of ['六味地黄丸', '生脉饮']) await tick(name).check()
  await tick('生脉饮').uncheck()
  shop.state.faults.set('/api/goodsbrowse/delete', { kind: 'refuse', message: '暂时无法删除', times: 1 })
  await button('删除').tap()
  await told('暂时无法删除')
  // A refused deletion keeps the choice, so the customer can simply try again.
  await expect.poll(() => tick('六味地黄丸').isChecked()).toBe(true)
  expect(await tick('全选').isChecked()).toBe(false)
  await button('完成').tap()
  await expect.poll(() => page.getByRole('checkbox').count()).toBe(0)
  // Once managing is over, a tap on the goods opens them.
  await button('六味地黄丸').tap()
  await page.waitForURL('**/pages/goods/detail/detail?sku_id=*')
  await page.getByRole('heading', { name: '六味地黄丸' }).first().waitFor()
  await page.goBack()
  await page.goBack()

  await button('发票列表').tap()
  // The newest order comes first on the screen. The filter returns a new array, so reversing it
  // leaves the shop's own list as it is.
  const invoiced = shop.state.orders.of(customer).filter(isInvoiced).reverse()
  const [order] = invoiced
  if (!order) throw new Error('no invoice')
  // Amounts are kept in hundredths, so a pay_money of 1341 would read ¥13.41. The invoice number
  // is derived from the order, for example 26000007 for order 7.
  await expect
    .poll(() => row(order.order_no))
    .toBe(
      `订单号：${order.order_no} ${timeText(timeOf(order, 'completed'))} 康宁大药房 ¥${(order.money.pay_money / 100).toFixed(2)} ` +
        `发票号码：${26_000_000 + order.order_id} 发票代码：044002600111 点击查看电子发票 下载发票PDF`,
    )
  // Scrolling keeps adding orders, so just the first twelve are compared.
  const firstOrders = async () => (await scrolled(page.getByText(/^订单号：/))).slice(0, 12)
  await expect.poll(firstOrders).toEqual(invoiced.slice(0, 12).map(({ order_no }) => `订单号：${order_no}`))
  const invoice = page.getByRole('article').filter({ hasText: order.order_no })
  await invoice.getByText('点击查看电子发票').tap()
  const picture = page.getByRole('dialog', { name: '图片预览' }).locator('img').first()
  // The address may hold the Chinese name percent-encoded. As long as there is no address, the
  // empty text lets the poll go on.
  await expect
    .poll(async () => decodeURI((await picture.getAttribute('src')) ?? ''))
    .toContain('invoice/康宁大药房')
  await button('关闭预览').tap()
  const download = page.waitForEvent('download')
  await invoice.getByText('下载发票PDF').tap()
  expect((await download).suggestedFilename()).toBe(`发票${26_000_000 + order.order_id}.pdf`)

  // A salesman sees those of the customer, and can't change them.
  const { member_id } = memberOf('jiren')
  await openAs('linxiao', `/otherpages/member/footprint/footprint?member_id=${member_id}`)
  await header('他的足迹').waitFor()
  // A locator is looked up again at each use, so the one made for the customer also works on the
  // salesman's screen.
  await expect.poll(() => headings.allInnerTexts()).toEqual(viewedBy(member_id))
  await expect.poll(() => button('管理').count()).toBe(0)
})

test('late answers for an ended login change nothing, and the next user only sees the new account', async () => {
  const { page, shop } = app
  const token = shop.state.logIn(memberOf('kangning'))
  // Storage belongs to the site's origin, so a page of the app has to be open before the token can
  // be written.
  await page.goto('/')
  await page.evaluate((text) => localStorage.setItem('token', text), JSON.stringify(token))
  await page.goto(memberCentre)
  await header('康宁大药房').waitFor()
  const backToForeground = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  const late: Route[] = []
  // Holds back the first two questions about the member without answering them. Later ones pass
  // through as usual.
  await page.route('**/api/member/info*', (route) =>
    late.length < 2 ? void late.push(route) : route.fallback(),
  )
  await backToForeground()
  await expect.poll(() => late.length).toBe(1)

  // The first question was asked under a valid login, the second is asked after the shop has
  // forgotten it.
  shop.state.sessions.clear()
  await backToForeground()
  await expect.poll(() => late.length).toBe(2)
  await page.getByText('登录已失效').waitFor()
  await button('确定').tap()
  // A proper record arrives for a login that has already ended. It must not be stored again.
  await late[1]?.fulfill({ json: { code: 0, data: { member_id: 101, nickname: '康宁大药房' } } })
  const userInfo = () => page.evaluate(() => localStorage.getItem('userInfo'))
  await expect.poll(userInfo).toBeNull()

  await logIn('baihe')
  await header('百合药店').waitFor()
  // This refusal belongs to the login of the previous user, so it must not log out the new one.
  await late[0]?.fulfill({ json: { code: -1, message: '请先登录' } })
  await backToForeground()
  await header('百合药店').waitFor()
  await expect.poll(userInfo).toContain('百合药店')
  for (const text of ['康宁大药房', '首营资料']) {
    await expect.poll(() => page.getByText(text).count()).toBe(0)
  }
})

test('a lost member record loads later, a refused one stays as it was, and an unknown member is logged out', async () => {
  const { page, shop } = app
  const path = '/api/member/info'
  shop.state.faults.set(path, { kind: 'rubbish', times: 1 })
  await openAs('kangning', memberCentre)
  await button('重试').waitFor()
  // The browser's report that it is online again has to be enough to load the record, without a
  // tap on 重试.
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  await header('康宁大药房').waitFor()

  // A user whose record can't be shown can still log out.
  await page.evaluate(() => localStorage.removeItem('userInfo'))
  // Set without a limit, so the refusal lasts until the faults are cleared below.
  shop.state.faults.set(path, { kind: 'refuse', message: '系统繁忙，请稍后再试' })
  await page.reload()
  await button('退出登录').tap()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  shop.state.faults.clear()
  // Nothing is tapped or reloaded after the faults are cleared, so the app has to ask again by
  // itself.
  await header('康宁大药房').waitFor()

  // This time a stored record exists. The user reads the shop's message and the record stays on
  // screen.
  shop.state.faults.set(path, { kind: 'refuse', message: '账号已停用', times: 1 })
  await page.reload()
  await told('账号已停用')
  await header('康宁大药房').waitFor()

  // A successful answer without data means that the shop doesn't know the member, unlike a
  // refusal, which keeps the login.
  await page.route(`**${path}*`, (route) =>
    route.fulfill({ json: { code: 0, message: '操作成功', data: null } }),
  )
  await page.reload()
  await button('立即登录/注册 登录体验更多功能').waitFor()
})

test('once the shop has ended a login, nothing of its user is left, even if the question about it is dismissed', async () => {
  const { page, shop } = app
  await openAs('kangning', memberCentre)
  await header('康宁大药房').waitFor()
  shop.state.faults.set('/api/member/info', { kind: 'refuse', code: -10009, message: '请先登录', times: 1 })
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByRole('dialog').getByText('请先登录').waitFor()
  // Closes the question without answering it. The account has to disappear all the same.
  await page.keyboard.press('Escape')
  await page.getByText('立即登录/注册').waitFor()
  await expect.poll(() => page.getByText('康宁大药房').count()).toBe(0)
})

test.each([
  ['logs out', ['设置', '退出登录', '确定'], '/pages/index/index/index'],
  ['switches to a linked account', ['关联账户', '切换'], memberCentre],
])('a change of the cart is still saved when the customer %s', async (_, way, next) => {
  const { page, shop } = app
  const { carts } = shop.state
  const { member_id } = memberOf('kangning')
  carts.put(member_id, mainSku(goodsNamed('对乙酰氨基酚片')), 2)
  await openAs('kangning', '/pages/goods/cart/cart')
  const answer = await app.holdAnswer('/api/cart/edit')
  const more = page
    .getByRole('article')
    .filter({ hasText: '对乙酰氨基酚片' })
    .getByRole('button', { name: '增加' })
  // Raises the quantity from 2 to 3. The answer is held, so the next tap, which makes it 4, falls
  // while this change is still under way.
  await more.tap()
  await answer.asked
  await more.tap()
  const token = () => page.evaluate(() => localStorage.getItem('token'))
  // Remembered before leaving, so the end of the old login can be recognised later.
  const before = await token()
  await button('我的').tap()
  for (const name of way) await button(name).tap()
  answer.release()
  // The 4 has to reach the cart of the old account although the customer is already on the way
  // out.
  await expect.poll(() => carts.linesOf(member_id).at(-1)).toMatchObject({ num: 4 })
  // Logging out and switching are both covered, since a missing token differs from the old one
  // just as a new one does.
  await expect.poll(token).not.toBe(before)
  await page.waitForURL(`**${next}`)
})

test('certificates that can’t be loaded aren’t shown as complete, neither to customers nor to salesmen', async () => {
  const { page, shop } = app
  const warnings = '/api/qualification/qualificationearlywarning'
  // Lasts for the whole test, so it affects the customer and the salesman alike.
  shop.state.faults.set(warnings, { kind: 'refuse', message: '系统繁忙' })
  for (const username of ['kangning', 'linxiao']) {
    await app.openAs(username, '/pages/member/index/index')
    await page.getByRole('tab', { name: /资质管理/ }).tap()
    await page.getByRole('tabpanel').getByText('系统繁忙').waitFor()
    await app.button('资质上传').waitFor()
  }
})

test('the days of a sign-in show what each brings, beginning with the next ones', async () => {
  const { page } = app
  memberOf('kangning').headimg = 'upload/head/周康宁.png'
  await openAs('kangning', '/otherpages/member/signin/signin')
  await page.locator('img[src*="head/周康宁"]').waitFor()
  await app.reads('立即签到 每30天为一个签到周期')
  const days = page.getByRole('list').first().getByRole('listitem')
  // Rules without a day count for each day, and those with a day are added on that day.
  const points = (day: number) =>
    signInRules.filter((rule) => !rule.day || rule.day === day).reduce((sum, { point }) => sum + point, 0)
  const month = Array.from({ length: 30 }, (_, index) => `+${points(index + 1)} ${index + 1}天`)
  await expect.poll(() => read(page.getByRole('list').first())).toBe(month.join(' '))
  const mark = (day: number) =>
    days
      .nth(day - 1)
      .locator('svg')
      .innerHTML()
  // Day 1 is already signed at the start, so its icon serves as the pattern for a signed day.
  const isSigned = async (day: number) => (await mark(day)) === (await mark(1))
  await expect.poll(() => isSigned(7)).toBe(false)
  const sent = app.sentTo('/api/membersignin/signin')
  // Two quick taps must lead to a single request, which is counted below.
  await button('立即签到').dblclick()
  await button('知道了').tap()
  await expect.poll(() => isSigned(7)).toBe(true)
  expect(await isSigned(8)).toBe(false)
  expect(sent).toHaveLength(1)
  const left = async (part: Locator) => (await part.boundingBox())?.x ?? 0
  // With day 7 signed, day 8 is next. It has index 7 and must begin at the left edge of the list,
  // less than half a pixel off.
  await expect
    .poll(async () => (await left(days.nth(7))) - (await left(page.getByRole('list').first())))
    .toBeCloseTo(0, 0)
})

test('what opens above the screens of an account can be read and tapped', async () => {
  const { page } = app
  const member = '/otherpages/member'
  const upload = '/subcontractingPages/qualificationUpload/qualificationUpload'
  await openAs('jiren', memberCentre)
  const isReadable = async (name: string) => {
    await page.getByRole('dialog', { name, exact: true }).waitFor()
    // The function is handed over to run in the page, with the selector as its argument. It has to
    // report nothing hidden in the dialog.
    const hidden = () => page.evaluate(findHidden, `[role=dialog][aria-label="${name}"]`)
    await expect.poll(hidden, { message: name }).toEqual([])
  }
  await isReadable('生日贺礼')
  await app.reads(/Dear 济仁诊所 感谢.*在您生日到来之际.*生日贺礼 100积分/, page.getByRole('dialog'))
  await openAs('kangning', memberCentre)
  // The entry for sharing must stay last, because its dialog is still open when it is cancelled
  // after the loop.
  for (const [address, tapped, name] of [
    ['/otherpages/login/login/login', '《用户协议》', '《用户协议》'],
    [`${member}/level/level`, '查看优惠券', '优惠券'],
    [`${member}/signin/signin`, '立即签到', '签到成功'],
    [`${member}/invite_friends/invite_friends`, '活动说明', '活动说明'],
    [upload, '示例详情', '示例详情'],
    [upload, '有效期：长期 编辑', '营业执照'],
    [`${member}/invite_friends/invite_friends`, '立即邀请', '分享'],
  ] as const) {
    await page.goto(address)
    await button(tapped).first().tap()
    await isReadable(name)
  }
  // A customer who cancels gets no poster.
  const posters = app.sentTo('/api/memberrecommend/poster')
  await button('取消分享').tap()
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
  expect(posters).toEqual([])
})

test('a new customer reads that there is nothing yet', async () => {
  const { page } = app
  const member = '/otherpages/member'
  // Without a parent_id the customer has no salesman, so the panel offers a single button for
  // calling, the one for the service number.
  memberOf('xinyuan').parent_id = undefined
  await openAs('xinyuan', memberCentre)
  await button('0 优惠券').waitFor()
  await expect.poll(panel).toMatch(/业务员： 暂无信息 服务电话： 400-000-0000 拨打电话 类型： 诊所$/)
  await page.getByRole('tab', { name: '经营范围' }).tap()
  await expect.poll(panel).toBe('暂无经营范围')
  // Each screen has its own words for an empty list, so a mere blank or a general message wouldn't
  // do.
  for (const [address, text] of [
    [`${member}/invite_friends/invite_friends`, '您还没有邀请到新朋友哦'],
    [`${member}/collection/collection`, '暂无关注的商品'],
    [`${member}/footprint/footprint`, '暂无浏览过的商品'],
    [`${member}/invoiceList/invoiceList`, '暂无数据'],
    [`${member}/card/card`, '您还没有客户卡'],
    [`${member}/account/account`, '暂无账号信息'],
    [`${member}/multiaccount/index`, '暂无子账号信息'],
  ] as const) {
    await page.goto(address)
    await page.getByText(text).waitFor()
  }
})
