/*
 * Drives the detail screens of orders, pickup orders and point exchanges in a browser and compares
 * their text, pictures, buttons and addresses with the shop's state. The tests import the shop's
 * code and change its live objects, so a change shows on the screen with the next answer the page
 * asks for. That is why a test alters an order before it opens the screen, or reloads, pulls down
 * or comes back afterwards. `orderOf` supplies the order to alter, and its `order_id` goes into
 * the address.
 */
import { expect, test } from 'vitest'
import { codeOf } from '../shop/orders/deliveryRecord.ts'
import { closeExchange } from '../shop/promotions/point/exchanges.ts'
import { storesNear } from '../shop/stores/stores.ts'
import { read, shanghaiTime, timeText, useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'

const app = useApp()

/** The newest order of a customer with this goods item. */
function orderOf(username: string, goods: string) {
  const orders = app.shop.state.orders.of(app.memberOf(username).member_id)
  // Orders are kept oldest first, so `findLast` gives the newest. The name must match as a whole,
  // and one matching line is enough for an order of several goods.
  const order = orders.findLast(({ lines }) => lines.some(({ sku }) => sku.goods.name === goods))
  // `expect.fail` doesn't return, so callers get an order without `undefined` in its type, and a
  // missing order fails here with the name of the goods.
  return order ?? expect.fail(`no order of ${goods}`)
}

/**
 * Waits for a heading with exactly this text. The tests also use it to be sure that the order has
 * loaded before they check that something is absent.
 */
const status = (name: string) => app.page.getByRole('heading', { name, exact: true }).waitFor()

/** Whether a button can be tapped without scrolling. */
async function isInView(name: string) {
  // `boundingBox` is null for a hidden button, and `y` then falls back to -1, which counts as out
  // of view. The whole button has to fit: at y 600 with a height of 44, it ends at 644 and is not
  // in view on a page 640 high.
  const { y = -1, height = 0 } = (await app.button(name).boundingBox()) ?? {}
  return y >= 0 && y + height <= (app.page.viewportSize()?.height ?? 0)
}

test('the details say what was ordered and agreed, and how the price is made up', async () => {
  const { page } = app
  const order = orderOf('kangning', '逍遥丸')
  // Amounts are in cents, and the sums add up: 12345 + 860 + 9990 + 370 + 800 - 1010 - 505 - 101 =
  // 22749 for the order, less 2020 from the balance = 20729 to pay. The screen has to show that
  // last one as ￥207.29, not `final_money`. The delivery time is half past midnight in Shanghai,
  // still March 30 in UTC, so a date formatted in the wrong zone would differ.
  Object.assign(order, {
    events: [
      { status: 'unpaid', time: shanghaiTime('2026-03-05T07:05:09') },
      { status: 'paid', time: shanghaiTime('2026-03-05T23:30:00') },
    ],
    promotion: { type: 'presale', name: '预售', deliveryTime: shanghaiTime('2026-03-31T00:30:00') },
    buyer_message: '请发新批次',
    money: {
      goods_money: 12345,
      delivery_money: 860,
      member_card_money: 9990,
      invoice_money: 370,
      invoice_delivery_money: 800,
      promotion_money: 1010,
      coupon_money: 505,
      balance_money: 2020,
      point_money: 101,
      order_money: 22749,
      pay_money: 20729,
      final_money: 0,
    },
    invoice: {
      invoice_type: 1,
      invoice_title_type: 1,
      invoice_title: '周康宁',
      taxpayer_number: '',
      invoice_content: '药品',
      invoice_full_address: '示例路 18 号',
      invoice_email: 'a@example.com',
    },
  })
  // One line can be sold at two prices. The numbers 2 and 3 add up to the `num` of 5 set below,
  // and the screen shows both prices with their own quantity.
  const charges = [
    { price: 1200, num: 2 },
    { price: 1310, num: 3 },
  ]
  Object.assign(order.lines[0] ?? {}, { num: 5, offer: 'seckill', charges })
  await app.openAs('kangning', `/copyPage/order/detail/detail?order_id=${order.order_id}`)
  await app.reads(
    '订单详情 待发货 预计2026-03-31日后发货 周康宁 13800000101 收货地址：浙江省-杭州市-西湖区 示例路 18 号',
  )
  // The expiry date is matched by its shape alone, since it belongs to the goods and isn't set by
  // this test.
  await app.reads(
    /逍遥丸 200丸 规格：200丸 效期：[-\d]+ 厂家：溪堤中药 ￥12.00 ×2 ￥13.10 ×3 更多 申请退款 归脾丸/,
  )
  // `reads` compares text, so the picture of the second goods item and that of the state are
  // awaited separately.
  for (const picture of ['归脾丸_', 'order/status-paid'])
    await page.locator(`img[src*="${picture}"]`).waitFor()
  await app.reads(
    `订单编号： ${order.order_no} 复制 订单交易号： ${order.out_trade_no} 创建时间： 2026-03-05 07:05:09 ` +
      '支付方式： 微信支付 支付时间： 2026-03-05 23:30:00 配送方式： 快递配送 结算方式： 在线支付 ' +
      '开票员： 沈佳 买家留言： 请发新批次 活动优惠： 预售 ' +
      '发票类型： 纸质发票 发票抬头类型： 个人 发票抬头： 周康宁 发票内容： 药品 发票邮寄地址： 示例路 18 号',
  )
  await app.reads(
    '商品金额 ￥123.45 运费 ￥8.60 客户卡 ￥99.90 税费(3%) +￥3.70 发票邮寄费 +￥8.00 ' +
      '优惠 -￥10.10 优惠券 -￥5.05 使用余额 -￥20.20 积分抵扣 -￥1.01 实付金额： ￥207.29',
  )
  await isClear(page)

  // Without these permissions the browser would refuse `readText`, which checks what was really
  // copied and not just the message about it.
  await app.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.button('复制订单编号').tap()
  await app.told('内容已复制')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(order.order_no)

  // `nth` counts from zero, so this is the menu of the second line. The name in the download
  // button proves that the menu belongs to that line and not to the first.
  await app.button('更多').nth(1).tap()
  await app.button('下载检验报告').tap()
  await app.button('下载归脾丸出厂检验报告').waitFor()
  await page.goBack()
  await app.button('联系客服').tap()
  await page.waitForURL(`**/otherpages/chat/room/room?order_id=${order.order_id}`)
  await page.goBack()
  // The name of a goods button begins with the name of the goods and goes on with further text,
  // hence the pattern with `^`.
  await page.getByRole('button', { name: /^归脾丸/ }).tap()
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${order.lines[1]?.sku.sku_id}`)
})

test('the list leads to the details of orders that no carrier brings', async () => {
  const { page } = app
  await app.openAs('kangning', '/pages/order/list/list')
  // Taps the topmost entry when several orders contain the goods. Each use needs the list on the
  // screen, so the test goes back after every order it has looked at.
  const open = (goods: string) =>
    page
      .getByRole('button', { name: new RegExp(`^${goods}`) })
      .first()
      .tap()

  await open('碘伏消毒液')
  await app.reads(
    /订单详情 已发货 周康宁 13800000101 收货地址：.* 送达时间： 15:30 配送员： 王师傅 外卖电话： 13800000031/,
  )
  await app.reads('商品金额 ￥140.00 运费 ￥0.00 实付金额： ￥140.00 确认收货')
  await isClear(page)
  await page.goBack()

  await open('药师继续教育课程')
  await app.reads('药师继续教育课程 30学时 30学时 ￥180.00 ×2')
  // Two units were bought, so two pairs of card number and password are expected. The passwords
  // vary in length from one to six digits.
  await app.reads(/卡密信息 卡号： KC\d+1 复制 密码： \d{1,6} 复制 卡号： KC\d+2 复制 密码： \d{1,6} 复制/)
  await app.reads('商品金额 ￥360.00 实付金额： ￥360.00')
  await app.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.button('复制密码').last().tap()
  await app.told('内容已复制')
  const password = await page.evaluate(() => navigator.clipboard.readText())
  // Compares the clipboard with the password in the last entry, the one whose button was tapped.
  // The trailing word is the label of the button, which is part of the entry's text.
  expect(await read(page.locator('dd', { has: app.button('复制密码') }).last())).toBe(`${password} 复制`)
  await page.goBack()

  const service = orderOf('kangning', '首营资料代办')
  const [bought] = service.events
  // The countdown runs from the time of the event, so that is set to now, in seconds and not in
  // the milliseconds of `Date.now`. The pattern below accepts 20:00 to 29:59 minutes, which leaves
  // room for the time the page needs to open.
  Object.assign(service, { status: 'unpaid', events: [{ ...bought, time: Math.floor(Date.now() / 1000) }] })
  await open('首营资料代办')
  await app.reads(/待付款 剩余时间：00:2\d:\d\d 手机号码： 13800000101 首营资料代办/)
  await page.goBack()

  Object.assign(service, {
    status: 'paid',
    events: [{ status: 'paid', time: shanghaiTime('2026-03-05T07:05:09') }],
    receipt_type: 2,
  })
  const verify_record = [{ verifier_name: '沈佳', verify_time: shanghaiTime('2026-03-06T00:30:00') }]
  // The callback below reads `use` whenever an answer arrives, so assigning another object later
  // changes the following answers without a second handler.
  let use: object = { total_verify_num: 5, verify_num: 1, verify_record }
  await app.changeAnswer('/api/order/detail', ({ data }) => Object.assign(data.virtual_goods, use))
  await open('首营资料代办')
  await app.reads('订单详情 待使用 首营资料代办')
  // 5 uses in total less 1 made leaves the 4 shown here. The code is valid for a year from the
  // payment, from 2026-03-05 07:05:09 to the same time in 2027.
  await app.reads(
    `请将二维码出示给核销员 核销码： ${codeOf(service)} 复制 核销信息 剩余次数： 4次（共5次） 有效期至： 2027-03-05 07:05:09 ` +
      '核销记录 核销员： 沈佳 核销时间： 2026-03-06 00:30:00',
  )
  expect(await page.getByRole('img', { name: '核销码' }).getAttribute('src')).toContain(codeOf(service))
  // Nothing is delivered.
  await app.reads(
    '支付方式： 微信支付 支付时间： 2026-03-05 07:05:09 结算方式： 在线支付 发票类型： 电子发票 发票抬头类型： 企业',
  )
  await isClear(page)
  // An expiry time of 0 stands for no expiry. The counts and records of the first object are gone
  // as well, so the shop's own answer shows through: one use, and no record yet.
  use = { expire_time: 0 }
  await page.reload()
  await app.reads('剩余次数： 1次（共1次） 有效期至： 永久有效 核销记录 暂无核销记录')

  service.status = 'completed'
  service.events.push({ status: 'completed', time: shanghaiTime('2026-03-06T00:30:00') })
  await page.reload()
  await status('已完成')
  // The count is taken at once, without waiting, so the state has to be on the screen first.
  // Otherwise a page that is still empty would pass.
  expect(await page.getByText('核销码').count()).toBe(0)
})

test('each parcel of an order can be followed, its newest step first', async () => {
  const { page } = app
  const order = orderOf('kangning', '逍遥丸')
  order.status = 'shipped'
  // The time of this event comes back below as the time of the first step of the parcel.
  order.events.push({ status: 'shipped', time: shanghaiTime('2026-03-06T10:00:00') })
  await app.openAs('kangning', `/pages/order/list/list?order_id=${order.order_id}`)
  await app.button('查看物流').tap()
  // The order of the steps lies in the pattern: the step of March 7 comes before that of March 6,
  // and `$` demands that the earlier one ends the text.
  await app.reads(
    /^物流信息 .*承运公司： 示例快递 运单号： SL\d+1 复制 .*2026-03-07 04:00:00 .*揽收 2026-03-06 10:00:00$/,
  )
  await page.locator('img[src*="entry/物流"]').waitFor()
  await isClear(page)
  await page.getByText('包裹2').tap()
  // The second parcel has a number but no steps yet, which calls for a different message than a
  // parcel without a carrier.
  await app.reads(/运单号： SL\d+2 复制 暂未查询到物流信息，请稍后再试/)
  // No carrier brings the last one.
  await page.getByText('包裹3').tap()
  await app.reads(/包裹3 暂无物流信息$/)
  // Returning to the first parcel shows that its number replaces what the other parcels left on
  // the screen.
  await page.getByText('包裹1').tap()
  await app.reads(/运单号： SL\d+1 复制 /)
})

test('after the login, an order is paid, tracked and received from its details', async () => {
  const { page } = app
  const order = orderOf('kangning', '板蓝根颗粒')
  // Opened without a login on purpose: after `logIn`, the customer has to arrive at this order and
  // not at a general start screen.
  await page.goto(`/copyPage/order/detail/detail?order_id=${order.order_id}`)
  await app.logIn('kangning')
  await app.button('支付').waitFor()
  expect(await isInView('支付')).toBe(true)
  await app.button('更多').first().tap()
  // Before the payment this menu has nothing to offer. The same button is tapped again once the
  // order is shipped and once it is completed, when it offers the product documents.
  await page.getByText('暂无其他功能').waitFor()
  await page.goBack()
  await app.button('支付').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()

  await page.goBack()
  await status('待发货')
  // This request makes the shop send the order. The open page doesn't learn of it until it is
  // pulled down.
  await page.request.get(`/_shop/order?order_id=${order.order_id}`)
  await app.pullDown()
  await status('已发货')
  await app.button('更多').first().tap()
  await app.button('下载产品资料').waitFor()
  await page.goBack()
  await app.button('查看物流').tap()
  await page.getByText('快递员已揽收').waitFor()
  await page.goBack()
  // The first round cancels, and the second needs the button again, so cancelling must leave the
  // order as it was.
  for (const answer of ['取消', '确定']) {
    await app.button('确认收货').tap()
    await app.button(answer).tap()
  }
  await app.told('收货成功')
  await status('已完成')
  await app.button('评价').waitFor()
  await app.button('更多').first().tap()
  await app.button('下载产品资料').waitFor()
})

test('a pickup order shows its store and code', async () => {
  const { page } = app
  const order = orderOf('kangning', '藿香正气口服液')
  // The third store of the list has the id 3, which the address at the end of this test expects.
  Object.assign(order.delivery, { mobile: '13900000009', store: storesNear()[2] })
  order.promotion = { type: 'presale', name: '预售', deliveryTime: shanghaiTime('2026-03-31T00:30:00') }
  await app.openAs('kangning', `/copyPage/order/detail_pickup/detail_pickup?order_id=${order.order_id}`)
  await app.reads(
    '订单详情 待提货 预计2026-03-31日后发货 滨江提货点 08:30-20:00 浙江省-杭州市-西湖区 示例街 16 号',
  )
  await app.reads('预留手机号： 13900000009')
  await app.reads(
    /支付方式： 微信支付 支付时间： [-:\d ]+ 配送方式： 门店自提 结算方式： 在线支付 活动优惠： 预售 联系客服 商品金额 ￥9.90 运费 ￥0.00 实付金额： ￥9.90/,
  )
  await app.reads(`提货码： ${codeOf(order)} 复制`)
  const picture = page.getByRole('img', { name: '提货码' })
  // The code in the text and the one in the picture must be the same, or the store would scan
  // something else than the customer reads out.
  expect(await picture.getAttribute('src')).toContain(codeOf(order))
  // Large enough for a scanner.
  expect((await picture.boundingBox())?.width).toBeGreaterThan(140)
  await picture.tap()
  await page
    .getByRole('dialog', { name: '图片预览' })
    .locator(`img[src*="${codeOf(order)}"]`)
    .waitFor()
  await app.button('关闭预览').tap()
  await app.button('申请退款').waitFor()
  await isClear(page)
  await page.getByRole('button', { name: '滨江提货点' }).tap()
  await page.waitForURL('**/otherpages/index/storedetail/storedetail?store_id=3')
})

test('a pickup order paid by transfer shows the account and takes vouchers, and has no code once it is collected', async () => {
  const { page, shop } = app
  const order = orderOf('kangning', '藿香正气口服液')
  // Borrows the settlement of an order that is paid by transfer, which turns this pickup order
  // into one of that kind.
  order.settlement = orderOf('kangning', '急支糖浆').settlement
  order.promotion = { type: 'presale', name: '预售', deliveryTime: shanghaiTime('2026-03-31T00:30:00') }
  await app.openAs('kangning', `/copyPage/order/detail_pickup/detail_pickup?order_id=${order.order_id}`)
  await page.getByText('对公转账').first().waitFor()
  await app.reads('户名： 示例市医药商城有限公司 开户行： 示例银行示例市分行 账号： 0000 0000 0000 0000')
  await page.getByRole('heading', { name: '上传凭证' }).waitFor()
  await page.getByRole('img', { name: '提货码' }).waitFor()
  await app.button('联系客服').waitFor()
  order.status = 'completed'
  // Meanwhile the shop has stopped offering transfers and customer service.
  await page.route('**/order/getSettlementType*', (route) =>
    route.fulfill({ json: { code: 0, message: '', data: [] } }),
  )
  // Both changes are in place before the reload. The account and voucher part has to stay, since
  // the order was agreed on those terms, while the button for customer service has to go.
  shop.state.addons.servicer = 0
  await page.reload()
  await status('已完成')
  await page.getByRole('heading', { name: '上传凭证' }).waitFor()
  // Polled because the button depends on a setting that may arrive after the order itself.
  await expect.poll(() => app.button('联系客服').count()).toBe(0)
  await expect.poll(() => page.getByText('提货码').count()).toBe(0)
  expect(await page.getByText('日后发货').count()).toBe(0)
})

test('an order that can’t be shown leads to the list of orders', async () => {
  const { page } = app
  // This order belongs to a different customer than the one who logs in, so the shop doesn't hand
  // it out.
  const { order_id } = orderOf('jiren', '雾化器')
  await app.openAs('kangning', '/pages/member/index/index')
  await page.goto(`/copyPage/order/detail/detail?order_id=${order_id}`)
  await app.told('未获取到订单信息！')
  await page.waitForURL('**/pages/order/list/list')
  await expect.poll(() => page.getByText('雾化器').count()).toBe(0)
  // Going back leads to the screen before the details. The list must therefore have replaced the
  // details in the history, or the customer would be sent to the list again and again.
  await page.goBack()
  await page.waitForURL('**/pages/member/index/index')
})

test('an exchange of points is closed, and its points come back', async () => {
  const { shop } = app
  const member = app.memberOf('kangning')
  // Takes the number out of the wallet now, so closing the exchange can't change it, and the last
  // line can compare it with the balance after the 2000 points have returned.
  const { point } = shop.state.wallets.of(member)
  const exchange = shop.state.exchanges.find(({ order_id }) => order_id === 1) ?? expect.fail('no exchange')
  // The ￥39.00 expected below is 4760 less the freight of 860. The offer is copied before it gets
  // the id 9, so other holders of the same offer object keep theirs, and that id reappears in the
  // address of the goods.
  Object.assign(exchange, { money: 4760, freight: 860, offer: { ...exchange.offer, id: 9 } })
  // After its payment, an exchange is only known by its trade number.
  const paid = shop.state.exchanges.find(({ status }) => status === 'completed') ?? expect.fail('none paid')
  const { order_no, out_trade_no, create_time } = paid
  await app.openAs('kangning', `/copyPage/order/detail_point/detail_point?out_trade_no=${out_trade_no}`)
  await app.reads(
    `订单详情 已完成 全场满减券 300积分 ×1 订单编号： ${order_no} 复制 订单交易号： ${out_trade_no} ` +
      `创建时间： ${timeText(create_time)} 联系客服 使用积分 300`,
  )
  await app.page.locator('img[src*="point/coupon"]').waitFor()
  // The chat would take its number for that of an order.
  await app.button('联系客服').tap()
  // The pattern ends with the path, so an address that carried a number along would not match.
  await app.page.waitForURL('**/otherpages/chat/room/room')
  await app.page.goto('/copyPage/order/detail_point/detail_point?order_id=1')
  await app.reads('待支付 乳清蛋白粉 2000积分+￥39.00 ×1')
  await app.page.locator('img[src*="乳清蛋白粉_"]').waitFor()
  await app.reads('使用积分 2000 运费 ￥8.60 实付金额： ￥39.00 关闭 支付')
  await isClear(app.page)
  await app.page.getByRole('button', { name: /^乳清蛋白粉/ }).tap()
  await app.page.waitForURL('**/promotionpages/point/detail/detail?id=9')
  await app.page.goBack()
  for (const answer of ['取消', '确定']) {
    await app.button('关闭').tap()
    await app.page.getByText('确定关闭此次兑换？').waitFor()
    await app.button(answer).tap()
  }
  await app.told('关闭成功')
  await status('已关闭')
  expect(shop.state.wallets.of(member).point).toBe(point + 2000)
})

test('an exchange of points that was closed elsewhere isn’t offered for payment again', async () => {
  const { shop } = app
  const exchange = shop.state.exchanges.find(({ order_id }) => order_id === 1) ?? expect.fail('no exchange')
  // The rest of what is paid is freight.
  exchange.offer = { ...exchange.offer, price: 3040 }
  // Of the 3900 to pay, 3040 is the price and 860 the freight.
  await app.openAs('kangning', '/copyPage/order/detail_point/detail_point?order_id=1')
  await app.button('支付').tap()
  await app.page.getByText('支付金额39.00元').waitFor()
  // Closes the exchange in the shop while the page still shows the payment, so the confirmation
  // reaches an exchange that can't be paid any more.
  closeExchange(shop.state, exchange)
  await app.button('确认支付').tap()
  await status('已关闭')
  await expect.poll(() => app.button('支付').count()).toBe(0)
})

test('the result of a payment leads to its exchange, which isn’t offered for payment again', async () => {
  // Answers this request in place of the shop, which therefore doesn't learn of the payment. A
  // status of 204 has no content, so the browser stays on its page. The route is set on the
  // context and covers all its pages.
  await app.context.route('**/_shop/pay?*', (route) => route.fulfill({ status: 204 }))
  await app.openAs('kangning', '/copyPage/order/detail_point/detail_point?order_id=1')
  await app.button('支付').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await app.page.getByRole('heading', { name: '支付确认中' }).waitFor()
  await app.button('查看订单').tap()
  await app.reads('待支付 支付确认中，请勿重复支付 乳清蛋白粉')
  // Neither paying nor closing may be offered while the payment is open: one could charge twice,
  // the other could close an exchange that is already paid.
  expect(await app.button('支付').or(app.button('关闭')).count()).toBe(0)
})

test('a customer is warned before closing an exchange whose payment may have been made', async () => {
  const { page } = app
  const exchange = '/copyPage/order/detail_point/detail_point?order_id=1'
  await app.openAs('kangning', exchange)
  await app.button('支付').tap()
  await app.button('确认支付').tap()
  await app.button('成功').waitFor()
  // The customer comes back without a word from the provider, which leads to the result of the payment.
  await page.reload()
  await page.waitForURL('**/pay/result/result?*')
  // Returns to the exchange by its address. The payment was begun but has no known outcome, which
  // is what calls for the warning.
  await page.goto(exchange)
  await app.button('关闭').tap()
  await page.getByText('该订单有一笔支付尚未确认，如已付款请勿关闭').waitFor()
})
