/*
 * Takes customers through the checkout in a browser page, and compares what the page showed with
 * the order that the shop then holds. Most tests open it with buy, read the sum on the screen with
 * total, and end with newOrders. In between, many of them change a price, a cart or an answer,
 * hold an answer back or lose it, and check that nothing is ordered until the customer has
 * confirmed the new state. Catalogue objects are imported and changed in place, so a test that
 * changes their prices or steps restores them with onTestFinished.
 */
import { expect, onTestFinished, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { packages, pricesOf } from '../shop/catalogue/offers/bundlings.ts'
import { typesOf } from '../shop/catalogue/offers/couponTypes.ts'
import { tradeUpOf } from '../shop/catalogue/offers/tradeUps.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { customerCard } from '../shop/member/levels/cards.ts'
import type { PaymentGoods } from '../src/features/checkout/contract.ts'
import { readAs } from '../src/platform/json.ts'
import { dateText } from '../src/services/time.ts'
import { useApp } from './support/app.ts'
import { checkout, useCheckoutSteps } from './support/checkout.ts'
import { isClear } from './support/clear.ts'

const app = useApp()
/**
 * total gives the sum as text with a leading ￥, hence the slice(1) wherever it is used as a
 * number.
 */
const { buy, isAskedForTotal, newOrders, total } = useCheckoutSteps(app)

test('a customer orders the goods in the cart, and pays the sum that was shown', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('kangning')
  shop.state.carts.put(member_id, mainSku(goodsNamed('复方丹参片')), 12)
  await app.openAs('kangning', '/pages/goods/cart/cart')
  await page.getByLabel('全选').check()
  await page.getByRole('button', { name: /结算/ }).tap()

  await page.getByText('桂圆枸杞膏').tap()
  const before = await total()
  // The answer is held so that the order is submitted while the new sum is still being worked out.
  // The submission has to wait for that sum instead of using the old one.
  const { asked, release } = await app.holdAnswer('/api/ordercreate/calculate')
  await app.button('门店自提').tap()
  await asked
  await app.button('提交订单').tap()
  release()
  await page.getByText('支付金额').waitFor()
  // Pickup costs something else than the delivery proposed at first, so an unchanged sum would
  // mean that the page asks for an outdated one.
  const shown = await total()
  expect(shown).not.toBe(before)
  await page.getByText(`支付金额${shown.slice(1)}元`).waitFor()
  const answer = await app.holdAnswer('/api/ordercreate/create')
  await app.button('确认支付').tap()
  await answer.asked
  // A customer who left now wouldn't hear of the order.
  await page.goBack()
  answer.release()
  // 成功 is tapped at the provider that takes the money. An order that the balance pays completely,
  // as in a test below, goes without this step.
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()

  const [order, ...others] = newOrders()
  expect(others).toEqual([])
  expect(order).toMatchObject({ status: 'paid', delivery: { type: 'store' } })
  // The page shows yuan and the order counts in cents. Rounding is needed because such products
  // aren't exact: 4.35 * 100 gives 434.99999999999994.
  expect(order?.money.pay_money).toBe(Math.round(Number(shown.slice(1)) * 100))
  // Making the order takes its goods out of the cart, and the way back leads to that empty cart
  // and not to the finished checkout.
  expect(shop.state.carts.linesOf(member_id)).toEqual([])

  await page.goBack()
  await page.getByText('购物车还是空的').waitFor()
})

/** Each sum that the order on the screen consists of. */
const sums = async () => {
  const names = await app.page.getByRole('term').allInnerTexts()
  const money = await app.page.getByRole('definition').allInnerTexts()
  // Names and sums are read separately and joined by their position, so each term needs exactly
  // one definition, in the same order.
  return Object.fromEntries(names.map((name, index) => [name, money[index]]))
}
/**
 * Turns the shop's cents into the text of the page: 4900 becomes ￥49.00.
 */
const yuan = (cents: number) => `￥${(cents / 100).toFixed(2)}`

test('an order is made with all that its customer has chosen, and costs what the checkout lists', async () => {
  const { page, shop, context } = app
  // Object.assign changes the member itself, so the shop knows this mobile before the checkout
  // opens. It comes back below as the proposed number for pickup.
  const { member_id } = Object.assign(app.memberOf('kangning'), { mobile: '13900000101' })
  for (const type of typesOf('7')) shop.state.coupons.give(type, member_id)
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  // The customer has chosen a store in the app, and the phone knows where the customer is.
  await page.addInitScript(() => {
    // An init script runs before the page's own scripts at each load, so the checkout finds both
    // entries at once. They reach the shop as default_store_id, latitude and longitude.
    localStorage.setItem('store', '{"store_id":2}')
    localStorage.setItem('location', '{"latitude":30.25,"longitude":120.19}')
  })
  const proposed = app.sentTo('/api/ordercreate/payment')
  await buy('复方丹参片', 12)
  // The button is in view, however long the order is.
  expect((await app.button('提交订单').boundingBox())?.y).toBeLessThan(page.viewportSize()?.height ?? 0)
  // The values are sent as form fields, so even numbers arrive as text.
  expect(proposed[0]).toMatchObject({
    num: '12',
    default_store_id: '2',
    latitude: '30.25',
    longitude: '120.19',
  })

  await app.button('门店自提').tap()
  await expect.poll(() => app.field('预留手机').inputValue()).toBe('13900000101')
  // The number differs from the proposed one in its last digit, so the order shows whether the
  // typed number or the member's own was used.
  await app.field('预留手机').fill('13900000102')
  await page.locator('img[src*="城北提货点"]').waitFor()
  await app.button('城北提货点 营业时间：08:30-20:00 地址：浙江省-杭州市-西湖区 示例大道 88 号').tap()
  const store = page.getByRole('dialog').getByRole('listitem').first()
  // The distance can be shown because the phone's place was sent with the request. Without it, as
  // in a test below, the name is followed directly by the hours.
  await expect
    .poll(() => store.innerText())
    .toMatch(/^滨江提货点\(4.5km\)\s+营业时间：08:30-20:00\s+地址：浙江省-杭州市-西湖区示例街 16 号$/)
  await store.getByRole('button').tap()
  // The row of the chosen store opens the list again, where that store must now be marked.
  await page.getByRole('button', { name: /^滨江提货点/ }).tap()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^滨江提货点/, pressed: true })
    .waitFor()
  await isClear(page, '.bottom-sheet')
  await app.button('关闭').tap()

  // Read before the card is chosen and before the tea is added, because the saving is later
  // measured against this sum.
  const usual = (await sums()).商品总金额 ?? ''
  await page.getByRole('button', { name: /开通铂金采购卡/ }).tap()
  await app.button('季卡 ￥49/季').tap()
  // Picks the marked buttons among the ways of delivery and the terms of the card. The result has
  // one of each, so choosing one has unmarked the others.
  const marked = async () => {
    const options = page
      .getByRole('group')
      .getByRole('button', { name: /^(快递配送|同城配送|门店自提|.卡 ￥.*)$/, pressed: true })
    return options.allInnerTexts()
  }
  await expect.poll(marked).toEqual(['门店自提', '季卡 ￥49/季'])
  // The bank details and their button appear with the choice of 对公转账 and not before.
  expect(await app.button('复制').count()).toBe(0)
  await page.getByText('对公转账').tap()
  await app.button('复制').tap()
  await app.told('复制成功')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(
    '户名：示例市医药商城有限公司 开户行：示例银行示例市分行 账号：0000 0000 0000 0000',
  )
  await page.getByText('普票').tap()
  await app.field('买家留言').fill('请周五前送达')
  await page.getByRole('button', { name: /^菊花决明子茶/ }).tap()
  // Adding the tea changes the order on the screen. The kind of receipt chosen just before must
  // survive that.
  await expect.poll(() => page.getByRole('radio', { name: '普票' }).isChecked()).toBe(true)
  // 12 of the main goods and 2 of the tea.
  await page.getByText('共14件').waitFor()
  await expect.poll(sums).toMatchObject({ 客户卡: '+￥49.00' })
  await isClear(page)
  // The sums have to be read now, because the page moves on once the order is made. They are
  // compared with the order's own money below.
  const shown = { ...(await sums()), 合计: await total() }
  const points = await page.getByText(/积分可抵扣/).innerText()
  const created = app.sentTo('/api/ordercreate/create')
  const saved = await page.getByText(/本单预计可省/).innerText()
  // The whitespace is removed so that the comparison depends on the facts and their order, not on
  // how the line is laid out.
  const line = (await page.getByRole('article').innerText()).replace(/\s+/g, '')
  for (const name of ['复方丹参片', '菊花决明子茶'])
    await page.getByRole('article').locator(`img[src*="${name}_"]`).waitFor()

  // One digit is missing. The order must be stopped with a message, and go through after the
  // number has been corrected.
  await app.field('预留手机').fill('1390000010')
  await app.button('提交订单').tap()
  await app.told('请输入正确的预留手机')
  await app.field('预留手机').fill('13900000102')
  await app.button('提交订单').tap()
  await app.told('交易成功')
  // The order repeats all fields of the first request and adds the customer's choices. is_pay is 0
  // because a bank transfer isn't paid in the app, which is also why no payment was asked for
  // above.
  expect(created).toMatchObject([
    {
      ...proposed[0],
      delivery: '{"store_id":3,"delivery_type":"store","delivery_type_name":"门店自提"}',
      member_address: '{"mobile":"13900000102"}',
      coupon: expect.stringMatching(/^{"coupon_id":\d+,"coupon_money":"5.00"}$/),
      buyer_message: '请周五前送达',
      is_balance: '0',
      is_point: '1',
      is_pay: '0',
      settle_type_id: '19',
      receipt_type: '2',
      is_open_card: '1',
      member_card_unit: 'quarter',
    },
  ])
  const [order] = newOrders()
  if (!order) throw new Error('no order')
  // The tea is a line of its own after the main goods, with the number that the offer sets.
  expect(order).toMatchObject({
    delivery: { type: 'store', store: { store_name: '滨江提货点' }, mobile: '13900000102' },
    coupon: { type: { name: '新客无门槛券' } },
    card: 'quarter',
    settlement: { name: '对公转账' },
    receipt_type: 2,
    buyer_message: '请周五前送达',
    lines: [{ num: 12 }, { num: 2 }],
  })
  const { money, lines } = order
  // toEqual allows no further rows, so each sum that the customer saw is one that the order holds,
  // and the total is what has to be paid.
  expect(shown).toEqual({
    商品总金额: yuan(money.goods_money),
    优惠券: `减${yuan(money.coupon_money)}`,
    积分抵扣: `-${yuan(money.point_money)}`,
    客户卡: `+${yuan(money.member_card_money)}`,
    合计: yuan(money.pay_money),
  })
  const [main, tea] = lines
  const { attr_factory, attr_validity } = attributesOf(mainSku(goodsNamed('复方丹参片')))
  expect(line).toContain(`效期：${attr_validity}厂家：${attr_factory}`)
  // One line can be charged at several prices, each for a part of its number. The page lists them
  // one after the other, for example ￥1.00x2 followed by ￥0.90x10.
  const paid = (main?.charges ?? []).map(({ price, num }) => `${yuan(price)}x${num}`)
  expect(line).toContain(`${paid.join('')}请选择换购商品：`)
  expect(line).toContain(`单价：${yuan(tea?.charges[0]?.price ?? 0)}数量：2`)
  // Only the main goods count here, since the tea was added after the usual sum had been read. The
  // sum is in cents, so it is divided by 100 before it is taken from the usual one.
  const cost = (main?.charges ?? []).reduce((sum, { price, num }) => sum + price * num, 0)
  expect(saved).toBe(`本单预计可省${(Number(usual.slice(1)) - cost / 100).toFixed(2)}元`)
  // A point is worth a cent.
  expect(points).toBe(`使用${money.point_money}积分可抵扣 ${yuan(money.point_money)}`)
})

test('a customer reads the terms of each coupon before choosing one', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('kangning')
  // The copies drop the limit to certain goods, so all four coupons suit this order, and the
  // catalogue's own types stay as they are.
  const types = typesOf('1,7,9,12').map((type) => ({ ...type, only: undefined }))
  for (const type of types) shop.state.coupons.give(type, member_id)
  // Finds the third coupon by the identity of its type, which works because the very objects from
  // the list above were given to the customer.
  const end = shop.state.coupons.usable(member_id).find(({ type }) => type === types[2])?.end ?? 0
  // The Swedish format writes a date as year-month-day and the time after a space, so splitting
  // gives the two parts that the page shows. The end is in seconds, while Date takes milliseconds.
  const [day, time] = new Date(end * 1000).toLocaleString('sv').split(' ')
  // The shop has a second name for coupons that take off an amount.
  await app.changeAnswer('/api/ordercreate/payment', ({ data }) => {
    for (const coupon of data.shop_goods_list.coupon_list)
      if (coupon.coupon_name === '新客无门槛券') coupon.type = 'divideticket'
  })
  await buy('复方丹参片', 12)
  await page.getByRole('button', { name: /^优惠券/ }).tap()
  // Without whitespace, the date and the time run together, which is why the expected text joins
  // day and time directly.
  const textOf = async (name: string) => {
    const text = await page.getByRole('article').filter({ hasText: name }).innerText()
    return text.replace(/\s+/g, '')
  }
  await expect
    .poll(() => textOf('营养保健券'))
    .toBe(`8.8折满99.00可用营养保健券最多可抵￥30.00有效期：${day}${time}`)
  expect(await textOf('全场满减券')).toContain('￥30满300.00可用')
  expect(await textOf('新客无门槛券')).toContain('￥5无门槛')
  expect(await textOf('云汀本草品牌券')).toMatch(/^9.2折无门槛云汀本草品牌券有效期：/)
  await app.button('营养保健券').tap()
  // The tick is in the page for each coupon and is transparent while the coupon isn't chosen, so
  // looking for the element wouldn't be enough. The colour belongs to the icon inside, or to the
  // button if it has no child.
  const isTicked = (name: string) =>
    app
      .button(name)
      .evaluate((tick) => getComputedStyle(tick.children[0] ?? tick).color !== 'rgba(0, 0, 0, 0)')
  await expect.poll(() => isTicked('营养保健券')).toBe(true)
  expect(await isTicked('全场满减券')).toBe(false)
  await isClear(page, '.bottom-sheet')
  await app.button('确定').tap()
  await page.getByText('已使用优惠券，优惠￥30.00').waitFor()
  await page.getByRole('button', { name: /^优惠券/ }).tap()
  // One order takes one coupon: the new choice replaces the former, so the saving falls from
  // ￥30.00 to ￥5.00 and doesn't become ￥35.00.
  await app.button('新客无门槛券').tap()
  await app.button('确定').tap()
  await page.getByText('已使用优惠券，优惠￥5.00').waitFor()
  // Without the button, nothing changes.
  const calculated = app.sentTo('/api/ordercreate/calculate')
  await page.getByRole('button', { name: /^优惠券/ }).tap()
  await app.button('全场满减券').tap()
  await app.button('关闭').tap()
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  await page.getByText('已使用优惠券，优惠￥5.00').waitFor()
  // Closing the dialog drops the choice, so the shop isn't even asked for a new sum.
  expect(calculated).toEqual([])
})

test('the checkout says where herbs come from, when they were made, how many get a discount, and how they are sent', async () => {
  // The shop offers no other way.
  await app.changeAnswer('/api/ordercreate/payment', ({ data }) => {
    // Setting the length cuts the list after its first entry, which leaves the delivery by
    // express.
    data.shop_goods_list.express_type.length = 1
  })
  const { attr_place, attr_production_date, attr_factory } = attributesOf(mainSku(goodsNamed('枸杞子')))
  const { wallets } = app.shop.state
  const member = app.memberOf('kangning')
  // Booking the negative of what the customer has brings the points to exactly 0. It has to happen
  // before the checkout opens and asks for them.
  const spent = { account: 'point', amount: -wallets.of(member).point } as const
  wallets.book(member, { ...spent, from_type: 'order', type_tag: 0 })
  await buy('枸杞子', 2)
  await app.reads(
    `枸杞子 250g 折扣 产地：${attr_place} 生产日期：${attr_production_date} 厂家：${attr_factory} ` +
      '提示：当前商品起购数量为3袋,小于3袋将不享受折扣 250g ￥16.90 x2',
  )
  // Two bags are below the three that the discount needs, so the full price counts: 2 x 16.90
  // makes 33.80, and the postage of 10.00 is a row of its own.
  await expect.poll(sums).toMatchObject({ 商品总金额: '￥33.80', 运费: '+￥10.00' })
  await app.reads(/^确认订单 .*配送方式 快递配送/)
  // This customer has neither points nor coupons.
  expect(await app.page.getByText(/积分可抵扣|优惠券/).count()).toBe(0)
  // The picture leads to the page of the goods.
  await app.page.getByRole('article').locator('img').first().tap()
  await app.page.waitForURL(`**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('枸杞子')).sku_id}`)
})

test('a package opens from its list, and its checkout shows its goods, what it saves and what an invoice costs', async () => {
  const { page } = app
  const [pack] = packages
  if (!pack) throw new Error('no package')
  // prices has one entry for each part, in the order of pack.parts, so both can be read with the
  // same index below.
  const { prices, full, reduced } = pricesOf(pack)
  // The payment page is later opened by its address and not from the package's page, so what it is
  // to sell has to be in the storage before it loads.
  await page.addInitScript(() => localStorage.setItem('comboOrderCreateData', '{"bl_id":1,"num":1}'))
  await app.openAs('jiren', '/tosubcontract/combinedPackage/combinedPackage')
  await app.button(pack.name).tap()
  await page.waitForURL(`**/promotionpages/combo/detail/detail?bl_id=${pack.bl_id}`)

  await page.goto('/promotionpages/combo/payment/payment')
  // The lines of the checkout stand in the order of the package's parts. Reading them by position
  // also notices a part that is out of place.
  for (const [index, { goods, num }] of pack.parts.entries()) {
    const { attr_factory, attr_specs, attr_validity } = attributesOf(mainSku(goods))
    const line = page.getByRole('article').nth(index)
    await line.locator(`img[src*="${goods.name}_"]`).waitFor()
    const text = await line.innerText()
    const price = yuan(prices[index] ?? 0)
    for (const fact of [goods.name, attr_factory, attr_specs, attr_validity, price, `x${num}`])
      expect(text).toContain(fact)
  }
  await page.getByRole('button', { name: '活动优惠 组合套餐' }).tap()
  for (const fact of [pack.name, `- ${yuan(full - reduced)}`])
    await page.getByRole('dialog').getByText(fact).waitFor()
  await app.button('确定').tap()

  // The name includes 无需发票, so this button is found only while no invoice is chosen. Each tap on
  // it below also shows that the former choice was undone.
  const withoutInvoice = page.getByRole('button', { name: '发票 无需发票' })
  const plain = await total()
  await withoutInvoice.tap()
  await app.button('需要').tap()
  // Going back leaves the invoice without a title, and the order can't be submitted like that.
  await page.goBack()
  await app.button('提交订单').tap()
  // The invoice opens again.
  await app.told('请填写发票抬头')
  await app.button('关闭').tap()
  // Closing an invoice that isn't filled in takes it back, together with what it costs.
  await expect.poll(total).toBe(plain)
  await withoutInvoice.tap()
  await app.button('需要').tap()
  await expect.poll(total).not.toBe(plain)
  await app.button('不需要').tap()
  await expect.poll(total).toBe(plain)
  await app.button('需要').tap()
  await expect.poll(total).not.toBe(plain)
  // Closing must have the same effect on the sum as 不需要, even after the sum with the invoice has
  // been shown.
  await app.button('关闭').tap()
  await expect.poll(total).toBe(plain)
  await withoutInvoice.tap()
  // A person has no taxpayer number, so the field for it goes away with 个人 and is needed again
  // after the change to 企业 below.
  for (const name of ['需要', '电子', '企业', '个人']) await app.button(name).tap()
  await expect.poll(() => app.field('纳税人识别号').count()).toBe(0)
  // The change to paper comes last, and adds its postage.
  for (const name of ['企业', '商品类别', '纸质']) await app.button(name).tap()
  await app.field('发票抬头').fill('济仁诊所')
  await app.field('纳税人识别号').fill('91330106MA00000000')
  await app.field('邮寄地址').fill('示例路 9 号')
  await isClear(page, '.bottom-sheet')
  const marked = page.getByRole('dialog').getByRole('button', { pressed: true })
  // The marked options come in the order of the dialog, not in that of the taps. One for each
  // question shows that 电子 and 个人 have lost their marks.
  expect(await marked.allInnerTexts()).toEqual(['需要', '纸质', '企业', '商品类别'])
  await app.button('确定').tap()
  // The row now names the invoice. It is opened once more to see that what was typed is still
  // there.
  await page.getByRole('button', { name: '发票 纸质发票(商品类别)' }).tap()
  expect(await app.field('纳税人识别号').inputValue()).toBe('91330106MA00000000')
  await app.button('确定').tap()
  await expect.poll(sums).toMatchObject({ 发票邮寄费: '+￥8.00' })
  // Read before the order is submitted, since the page with these sums is left afterwards.
  const shown = { ...(await sums()), 合计: await total() }
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  const [order] = newOrders()
  expect(order?.invoice).toEqual({
    invoice_type: 1,
    invoice_title_type: 2,
    invoice_title: '济仁诊所',
    taxpayer_number: '91330106MA00000000',
    invoice_content: '商品类别',
    invoice_full_address: '示例路 9 号',
    invoice_email: '',
  })
  // The goods cost the reduced price of the package. Tax, postage for the invoice and delivery are
  // rows of their own, and toEqual would notice any other.
  expect(shown).toEqual({
    商品金额: yuan(reduced),
    运费: '+￥10.00',
    '税费(3%)': `+${yuan(order?.money.invoice_money ?? 0)}`,
    发票邮寄费: '+￥8.00',
    合计: yuan(order?.money.pay_money ?? 0),
  })
})

test('an order shows the full reduction and the free delivery that it has reached', async () => {
  const { page } = app
  await buy('盐酸氨溴索口服溶液', 50)
  // 50 x 16.20 makes 810.00. This is above 300.00, which takes off 40.00, and above 800.00, which
  // makes the delivery free, so there is no row for it.
  await expect.poll(sums).toEqual({ 商品总金额: '￥810.00', 满减优惠: '减￥40.00', 积分抵扣: '-￥77.00' })
  await app.reads(/厂家：青陌药业 100ml ￥16.20 x50$/, page.getByRole('article'))
  await app.button('活动优惠 满减送 满额包邮').tap()
  // The dialog states the terms behind the saving. exact keeps a text from matching as a part of a
  // longer one.
  for (const text of [
    '秋冬常备药满减',
    '购买可享受满100.00元减10.00元；满300.00元减40.00元',
    '满800.00包邮',
    '购物满300.00元包邮',
  ])
    await page.getByRole('dialog').getByText(text, { exact: true }).waitFor()
  await isClear(page, '.bottom-sheet')
  await app.button('确定').tap()
  const points = page.getByRole('switch', { name: '使用积分' })
  await points.tap()
  // Without points, the row disappears instead of showing zero. Switching them on again must bring
  // back the same sum.
  await expect.poll(sums).not.toHaveProperty('积分抵扣')
  expect(await points.isChecked()).toBe(false)
  await points.tap()
  await expect.poll(sums).toMatchObject({ 积分抵扣: '-￥77.00' })
  // Only a delivery can be free.
  await app.button('门店自提').tap()
  await app.button('活动优惠 满减送').waitFor()
})

test('an order below the shop’s minimum can’t be submitted, and one for goods that are gone says why', async () => {
  const { page, shop } = app
  await buy('对乙酰氨基酚片', 1)
  await app.button('门店自提').tap()
  await page.getByText('(订单不得小于20.00元)').waitFor()
  expect(await app.button('提交订单').isDisabled()).toBe(true)

  // Without times, the refusal stays in force, so repeating the request doesn't hide the reason
  // from the customer.
  shop.state.faults.set('/api/ordercreate/payment', { kind: 'refuse', message: '商品已下架' })
  await page.reload()
  await page.getByText('商品已下架').waitFor()
  // A button that hasn't been drawn yet would also count as missing, so the check waits until the
  // page has finished loading.
  await page.waitForLoadState('networkidle')
  // Only salesmen choose a customer.
  expect(await app.button('切换绑定').count()).toBe(0)
})

test('a refused order says why, and can be submitted again', async () => {
  const { page } = app
  // The answer is given in the shop's place, so the shop never hears of the first attempt. With
  // times: 1, the second one goes through, and exactly one order exists at the end.
  await page.route(
    '**/api/ordercreate/create',
    (route) => route.fulfill({ json: { code: -1, message: '商品库存不足', data: { error_code: 3 } } }),
    { times: 1 },
  )
  await buy('复方丹参片', 2)
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.told('商品库存不足')
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(newOrders()).toHaveLength(1)
})

test('a small balance pays a part of an order, and the customer the rest', async () => {
  const { page, shop } = app
  const { wallets } = shop.state
  const member = app.memberOf('kangning')
  // Brings the balance to 1000 cents whatever it was: from 5000, the change would be -4000.
  const change = 1000 - wallets.balanceOf(member)
  wallets.book(member, { account: 'balance_money', amount: change, from_type: 'withdraw', type_tag: 0 })
  await buy('复方丹参片', 2)
  // The balance covers 10 yuan of the sum, and the provider is asked for the rest.
  const rest = Number((await total()).slice(1)) - 10
  await app.button('提交订单').tap()
  await page.getByRole('switch', { name: '余额抵扣' }).tap()
  await app.reads(`支付金额${rest.toFixed(2)}元 余额抵扣 可用¥10.00`)
  // The switch has to stay on although the balance doesn't cover the whole order.
  expect(await page.getByRole('switch', { name: '余额抵扣' }).isChecked()).toBe(true)
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await app.reads(`支付成功 ￥${rest.toFixed(2)}`)
  expect(newOrders()).toMatchObject([{ status: 'paid', money: { balance_money: 1000 } }])
  expect(wallets.balanceOf(member)).toBe(0)
})

test('the balance can pay a whole order, and no provider is asked for money', async () => {
  const { page, shop } = app
  const member = app.memberOf('kangning')
  const before = shop.state.wallets.balanceOf(member)
  await buy('复方丹参片', 2)
  // The sum in cents, to compare it with what the order takes from the balance and with what is
  // left there.
  const sum = Math.round(Number((await total()).slice(1)) * 100)
  const created = app.sentTo('/api/ordercreate/create')
  // Watches for payments that are begun with a provider. The list must still be empty after the
  // order is paid.
  const begun = app.sentTo('/api/pay/pay')
  await app.button('提交订单').tap()
  await page.getByRole('switch', { name: '余额抵扣' }).tap()
  // Waits until the balance is taken into account, so that the confirmation is for 0.00 and not
  // for the full sum.
  await page.getByText('支付金额0.00元').waitFor()
  await app.button('确认支付').tap()
  await app.reads('支付成功 查看订单')
  expect(newOrders()).toMatchObject([{ status: 'paid', money: { balance_money: sum } }])
  expect(shop.state.wallets.balanceOf(member)).toBe(before - sum)
  expect(begun).toEqual([])
  // is_pay is 1 even though the balance pays everything. It goes with paying in the app, not with
  // asking a provider for money.
  expect(created).toMatchObject([
    { delivery: '{"store_id":0,"delivery_type":"express","delivery_type_name":"快递配送"}', is_pay: '1' },
  ])
  // The address comes from the customer's address book.
  expect(created[0]).not.toHaveProperty('member_address')
})

test('a customer only pays a sum after confirming it', async () => {
  const { page, shop } = app
  const goods = mainSku(goodsNamed('复方丹参片'))
  const { price } = goods
  await buy('复方丹参片', 2)
  const proposed = await total()
  await app.button('门店自提').tap()
  await expect.poll(total).not.toBe(proposed)
  const pickup = await total()
  // The change back to express can't be calculated once, so the page keeps the last sum that it
  // knows, the one for pickup.
  shop.state.faults.set('/api/ordercreate/calculate', { kind: 'refuse', message: '系统繁忙', times: 1 })
  await app.button('快递配送').tap()
  await app.told('系统繁忙')
  expect(await total()).toBe(pickup)
  // Submitting has to calculate again, because the sum on the screen doesn't belong to the chosen
  // way of delivery. The payment then shows the sum for express.
  await app.button('提交订单').tap()
  await page.getByText('支付金额').waitFor()
  const express = await total()
  expect(express).not.toBe(pickup)

  // Registered before the price changes, so the old price returns even if a check fails.
  // Otherwise, later tests would meet the raised one.
  onTestFinished(() => void Object.assign(goods, { price }))
  // The price rises while the customer is being asked for the money. What was confirmed no longer
  // holds, so the order has to be refused and the new sum shown.
  Object.assign(goods, { price: price + 500 })
  await app.button('确认支付').tap()
  await app.told('订单有变化，请核对后重新提交')
  expect(newOrders()).toEqual([])
  await expect.poll(total).not.toBe(express)
  const dearer = await total()
  await app.button('提交订单').tap()
  await page.getByText(`支付金额${dearer.slice(1)}元`).waitFor()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  // The order costs what was confirmed last, and none was made for the earlier sums.
  expect(newOrders().map(({ money }) => `￥${(money.pay_money / 100).toFixed(2)}`)).toEqual([dearer])
})

test('an order never takes more points than the customer has seen, even if the sum stays the same', async () => {
  const { page } = app
  await buy('复方丹参片', 2)
  const sum = await total()
  await app.button('门店自提').tap()
  // The change to pickup must be finished first, so that the altered answer below meets the check
  // after the confirmation and not this calculation.
  await expect.poll(total).not.toBe(sum)
  await app.button('提交订单').tap()
  await page.getByText('支付金额').waitFor()
  await app.changeAnswer('/api/ordercreate/calculate', ({ data }) => {
    // The goods get dearer by 20 and the points pay 20 more, so the sum to pay stays the same.
    // Comparing the totals alone would miss this.
    for (const name of ['goods_money', 'point_money']) data[name] = Number(data[name]) + 20
  })
  await app.button('确认支付').tap()
  await app.told('订单有变化，请核对后重新提交')
  expect(newOrders()).toEqual([])
})

test('if a price rises while the shop can’t calculate, the customer confirms the new sum before paying', async () => {
  const { page, shop } = app
  const goods = mainSku(goodsNamed('复方丹参片'))
  const { price } = goods
  await buy('复方丹参片', 2)
  const sum = await total()
  onTestFinished(() => void Object.assign(goods, { price }))
  Object.assign(goods, { price: price + 500 })
  // The first calculation after the rise is refused, so the page still shows the old sum when the
  // customer submits.
  shop.state.faults.set('/api/ordercreate/calculate', { kind: 'refuse', message: '系统繁忙', times: 1 })
  // The page takes this event as a return to the app, and asks the shop again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await app.told('系统繁忙')
  expect(await total()).toBe(sum)
  await app.button('提交订单').tap()
  await app.told('订单有变化，请核对后重新提交')
  await expect.poll(total).not.toBe(sum)
  // The first attempt only brought the new sum to the screen. It takes a second one to be asked
  // for the money.
  await app.button('提交订单').tap()
  await isAskedForTotal()
})

test('an order that has changed since the customer submitted it must be confirmed again', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('kangning')
  const goods = mainSku(goodsNamed('复方丹参片'))
  // Unlike the function of the same name further down, this one doesn't wait for a calculation. It
  // couldn't here, where the answer that comes before it is held back.
  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  shop.state.carts.put(member_id, goods, 12)
  await app.openAs('kangning', '/pages/goods/cart/cart')
  await page.getByRole('button', { name: /结算/ }).tap()
  await page.getByText('共12件').waitFor()

  const { asked, release } = await app.holdAnswer('/api/ordercreate/payment')
  shop.state.carts.put(member_id, goods, 40)
  await comeBack()
  await asked
  // The cart has 40 by now, but the page still shows 12, and this is what the customer submits.
  // Once the answer arrives, the order must stop and show the new number.
  await app.button('提交订单').tap()
  release()
  await app.told('订单有变化，请核对后重新提交')
  await page.getByText('共40件').waitFor()

  await app.button('提交订单').tap()
  await page.getByText('支付金额').waitFor()
  // Now the change comes after the submission, while the payment is open: a different number in
  // the cart, and a different default address.
  shop.state.carts.put(member_id, goods, 15)
  const [first, second] = shop.state.addresses.of(member_id, 1)
  Object.assign(first ?? {}, { is_default: 0 })
  Object.assign(second ?? {}, { is_default: 1 })
  await comeBack()
  // Nothing is awaited between the return and this tap, so the confirmation has to hold up even if
  // the page hasn't caught up yet.
  await app.button('确认支付').tap()
  await app.told('订单有变化，请核对后重新提交')
  expect(newOrders()).toEqual([])
  await page.getByText('共15件').waitFor()
  await page.getByRole('button', { name: new RegExp(second?.name ?? '') }).waitFor()
})

test('trade-up goods stay in the order at a new price, and the customer is told if they are no longer offered', async () => {
  const { page } = app
  const tea = tradeUpOf(goodsNamed('复方丹参片'))?.offers[0]
  const step = tea?.steps[0]
  if (!tea || !step) throw new Error('no trade-up')
  // The step belongs to the catalogue and is changed twice below, so a copy is kept to write back.
  const former = { ...step }
  onTestFinished(() => void Object.assign(step, former))
  // The sum stands in the dd directly after its name. It is read as a number here, to add to it.
  const sumOf = async (name: string) =>
    Number((await page.getByText(name).locator('+ dd').innerText()).replace('￥', ''))

  await buy('复方丹参片', 12)
  await page.getByText('共12件').waitFor()
  const plain = await sumOf('商品总金额')
  await page.getByRole('button', { name: tea.goods.name }).tap()
  await page.getByRole('button', { name: tea.goods.name, pressed: true }).waitFor()
  await page.getByText('共14件').waitFor()
  // The tea comes as 2 pieces at 4.90, which makes 9.8. toBeCloseTo is needed because sums of such
  // fractions aren't exact.
  await expect.poll(() => sumOf('商品总金额')).toBeCloseTo(plain + 9.8)

  // The price rises by 1.00 while the page is open. The page learns of it with its next
  // calculation, so 2 x 5.90 makes the 11.8 that is expected below.
  step.price += 100
  const sum = await total()
  await page.getByRole('switch', { name: '使用积分' }).tap()
  await expect.poll(total).not.toBe(sum)
  const withoutPoints = await total()
  // Choosing the address leaves the checkout and comes back to it. The tea, its new price and the
  // unused points must all be there again.
  await page.getByRole('button', { name: /周康宁/ }).tap()
  await page.getByRole('article').getByRole('button').first().tap()
  await page.getByText('共14件').waitFor()
  await expect.poll(() => sumOf('商品总金额')).toBeCloseTo(plain + 11.8)
  await expect.poll(total).toBe(withoutPoints)

  // The wait begins before the tap that causes the request. The body names the chosen trade-up
  // goods by their id.
  const checked = page.waitForRequest('**/api/ordercreate/verifyarea')
  await app.button('提交订单').tap()
  const sent = new URLSearchParams((await checked).postData() ?? '')
  expect(sent.get('freeGoodsMap')).toContain(`[${tea.goods.goods_id}]`)
  await isAskedForTotal()
  // The offer now needs 20 of the main goods, and this order has 12. The tea drops out between
  // submitting and confirming, so the customer is told and nothing is ordered.
  step.count = 20
  await app.button('确认支付').tap()
  await page.getByText(`“${tea.goods.name}”已不能换购`).waitFor()
  await app.button('知道了').tap()
  await page.getByText('共12件').waitFor()
  expect(newOrders()).toEqual([])
})

test('trade-up goods that a customer mustn’t buy say why, hide their price and can’t be chosen', async () => {
  const { page } = app
  // The pattern covers both answers. If one were left as it is, the page would offer the tea again
  // as soon as that answer came.
  await app.changeAnswer('/ordercreate/{payment,calculate}', ({ data }) => {
    const [line] = data.shop_goods_list.goods_list
    line.sku_spec_format = []
    const [tea] = line.get_goods_free.getFreeGoods
    tea.sale_control = { view_price: 0, is_member_by: 0, not_buy_msg: '超出经营范围' }
  })
  await buy('复方丹参片', 12)
  // The size that nobody could choose is among the facts.
  const { attr_specs } = attributesOf(mainSku(goodsNamed('复方丹参片')))
  await app.reads(new RegExp(`规格：${attr_specs} 效期：\\S+ 厂家：\\S+ ￥`), page.getByRole('article'))
  const tea = page.getByRole('button', { name: /^菊花决明子茶/ })
  // No price stands between the maker and the number, where 单价 would be for goods that may be
  // bought, and the reason comes last.
  await app.reads(/厂家：\S+ 数量：2 超出经营范围$/, tea)
  expect(await tea.isDisabled()).toBe(true)
  expect(await page.getByRole('button', { name: /^桂圆枸杞膏/ }).isEnabled()).toBe(true)
})

test('the best coupon is used whenever it is offered, unless the customer wants none', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('kangning')
  // One coupon takes 30.00 off from 300.00 on, the other 5.00 off any order. Which is best depends
  // on the sum of the goods.
  for (const type of typesOf('1,7')) shop.state.coupons.give(type, member_id)
  const row = page.getByRole('button', { name: /^优惠券/ })
  const saving = () => row.innerText()
  const card = page.getByRole('button', { name: /开通铂金采购卡/ })
  await buy('复方丹参片', 12)
  await expect.poll(saving).toContain('优惠￥30.00')
  const sum = await total()
  // With the card, the goods are too cheap for the best coupon.
  await card.tap()
  await expect.poll(saving).toContain('优惠￥5.00')
  // Without the card, the goods reach 300.00 again, and the better coupon must return by itself
  // and lead to the same sum as before.
  await card.tap()
  await expect.poll(saving).toContain('优惠￥30.00')
  expect(await total()).toBe(sum)

  await row.tap()
  // The marked button is the coupon in use. Tapping it again means that the customer wants none.
  await page.getByRole('dialog').getByRole('button', { pressed: true }).tap()
  await app.button('确定').tap()
  await expect.poll(saving).toContain('不使用优惠券')
  await expect.poll(total).not.toBe(sum)
  const without = await total()
  // Choosing the card and dropping it makes the shop calculate twice. Neither answer may bring
  // back a coupon that the customer has refused.
  await card.tap()
  await expect.poll(total).not.toBe(without)
  await card.tap()
  await expect.poll(total).toBe(without)
  expect(await saving()).toContain('不使用优惠券')
})

test('an order doesn’t count as changed if the shop only sorts its parts or writes its sums differently', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('kangning')
  for (const type of typesOf('1,7')) shop.state.coupons.give(type, member_id)
  for (const name of ['液体钙软胶囊', '复方丹参片', '医用丁腈检查手套'])
    shop.state.carts.put(member_id, mainSku(goodsNamed(name)), 12)
  let turn = 0
  await app.changeAnswer('/api/ordercreate/calculate', ({ data }) => {
    // The first two answers stay as they are, the next two are altered, and so on. So some answers
    // that follow each other differ, in both directions.
    if (turn++ % 4 < 2) return
    const { coupon_list, goods_list } = data.shop_goods_list
    const tradeUps = goods_list.map((line: PaymentGoods) => line.get_goods_free?.getFreeGoods ?? [])
    // Reverses the coupons, the goods and the trade-up goods of each line in place. Goods without
    // an offer give an empty list.
    for (const list of [coupon_list, goods_list, ...tradeUps]) list.reverse()
    // The sums become numbers instead of text, so a comparison of the plain texts would see a
    // difference where there is none.
    for (const name of ['goods_money', 'order_money', 'balance_money']) data[name] = Number(data[name])
  })
  await app.openAs('kangning', '/pages/goods/cart/cart')
  await page.getByRole('button', { name: /结算/ }).tap()
  await page.getByText('共36件').waitFor()
  await isClear(page)
  const offers = [/^液体钙软胶囊.*效期/, /^维生素D滴剂/, /^免洗手消毒凝胶/, /^防水创可贴/, /^热敷贴/]
  // More offers are tapped than may be chosen, which brings the message about the limit of 2.
  for (const name of offers) await page.getByRole('button', { name }).tap()
  await app.told('最多可选2个商品！')
  await app.button('提交订单').tap()
  await page.getByRole('switch', { name: '余额抵扣' }).tap()
  // The confirmation makes the page compare the shop's answer with what the customer saw. A false
  // alarm here would keep the order from being paid.
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
})

test('a customer who submits before the order is calculated still sees what it costs, and pays that', async () => {
  const { page } = app
  // Held before the checkout opens, so that its very first calculation is still missing when the
  // customer submits.
  const { asked, release } = await app.holdAnswer('/api/ordercreate/calculate')
  await buy('复方丹参片', 2)
  await asked
  // The proposal's own sums leave out the customer's choices.
  await page.getByText('商品总金额').waitFor({ state: 'hidden' })
  // No total is shown as long as the customer's choices haven't been calculated.
  expect(await page.getByText('合计：').count()).toBe(0)
  await app.button('提交订单').tap()
  release()
  await isAskedForTotal()
  await isClear(page, '.prompt-popup')
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
})

test('a customer can choose a different way of delivery to the same place and submit at once, and then a time', async () => {
  const { page } = app
  // The shop delivers at any hour.
  Object.assign(app.shop.state.localHours, { time_type: 0, time_week: [] })
  await buy('布洛芬缓释胶囊', 10)
  // The submission falls into the time between the choice of the new way and its sum, as with
  // pickup in the first test, but for the same place.
  const { asked, release } = await app.holdAnswer('/api/ordercreate/calculate')
  await app.button('同城配送').tap()
  await asked
  await app.button('提交订单').tap()
  release()
  await app.button('确认支付').waitFor()
  await page.goBack()

  // The customer has gone back from the payment, and the hours are now shown as the whole day.
  await page.getByText('全天', { exact: true }).waitFor()
  await app.field('送达时间').tap()
  const picker = page.getByRole('dialog', { name: '送达时间' })
  // The number can appear among the minutes as well, so the first one, which is the hour, is
  // taken.
  await picker.getByRole('button', { name: '23' }).first().tap()
  await picker.getByRole('button', { name: '确定' }).tap()
  await page.getByText('货到付款').tap()
  await app.button('提交订单').tap()
  await app.told('交易成功')
  // 600 cents are the price of the local delivery. The order has the time that was picked, of
  // which the test fixes the hour.
  expect(newOrders()).toMatchObject([
    { delivery: { type: 'local', askedTime: expect.stringMatching(/^23:/) }, money: { delivery_money: 600 } },
  ])
})

test('on a day without local delivery, and without a store for pickup, the checkout says so, and takes no such order', async () => {
  const { page, shop } = app
  // Weekdays run from 0 to 6, and the remainder leads from Saturday, 6, to Sunday, 0. So the only
  // day with delivery is never today.
  const tomorrow = (new Date().getDay() + 1) % 7
  Object.assign(shop.state.localHours, { time_type: 1, time_week: [String(tomorrow)] })
  await app.changeAnswer('/api/ordercreate/payment', ({ data }) => {
    // Without any store, pickup can still be chosen, but leads to a notice instead of a list.
    for (const way of data.shop_goods_list.express_type) way.store_list = []
  })
  await buy('复方丹参片', 2)
  await app.button('同城配送').tap()
  await app.reads(/配送时间 08:00-21:00（周.）（休息中）/)
  expect(await app.field('送达时间').count()).toBe(0)
  await page.getByText('货到付款').tap()
  // The page lets the customer submit and then explains why it can't be done. The same goes for
  // pickup below, and neither attempt leaves an order.
  await app.button('提交订单').tap()
  await app.told('本店已休息')
  await app.button('门店自提').tap()
  await app.reads('当前无自提门店，请选择其它配送方式')
  await app.button('提交订单').tap()
  await app.told('没有可提货的门店,请选择其他配送方式')
  expect(newOrders()).toEqual([])
})

test('a lost calculation is repeated by itself, and nothing is ordered until the customer submits again', async () => {
  const { page, shop } = app
  shop.state.faults.set('/api/ordercreate/calculate', { kind: 'refuse', message: '系统繁忙', times: 1 })
  await buy('复方丹参片', 2)
  await app.told('系统繁忙')
  // The browser fires this event when it is connected again. The checkout answers it by asking for
  // the sum that it didn't get.
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await page.getByText('合计：').waitFor()
  await app.button('提交订单').tap()
  await app.button('确认支付').waitFor()
  // Set after the payment has opened, so it hits the calculation that the confirmation starts. If
  // that is lost, the order mustn't be made.
  await page.route('**/api/ordercreate/calculate', (route) => route.abort(), { times: 1 })
  await app.button('确认支付').tap()
  await app.told('网络异常')
  await expect.poll(() => app.button('提交订单').isEnabled()).toBe(true)
  expect(newOrders()).toEqual([])

  await page.getByText('货到付款').tap()
  // The same for an order without payment in the app, where submitting alone leads to the check
  // and then to the order.
  await page.route('**/api/ordercreate/calculate', (route) => route.abort(), { times: 1 })
  await app.button('提交订单').tap()
  await app.told('网络异常')
  await expect.poll(() => app.button('提交订单').isEnabled()).toBe(true)
  expect(newOrders()).toEqual([])
  await app.button('提交订单').tap()
  await app.told('交易成功')
  // Three attempts were lost or stopped before the order was made, and the last one makes exactly
  // one.
  expect(newOrders()).toHaveLength(1)
})

/** Waits until the checkout has asked the shop again. */
async function lookAtGoods() {
  const { page } = app
  await page.getByRole('heading', { name: /复方丹参片/ }).tap()
  const { sku_id } = mainSku(goodsNamed('复方丹参片'))
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${sku_id}`)
  // The wait has to begin before the way back, since the checkout asks as soon as it is shown
  // again.
  const answer = page.waitForResponse('**/api/ordercreate/calculate')
  await page.goBack()
  await answer
}

test('after a look at the goods, the chosen store stays, and points and coupons stay unused', async () => {
  const { page, shop } = app
  for (const type of typesOf('7')) shop.state.coupons.give(type, app.memberOf('kangning').member_id)
  await buy('复方丹参片', 2)
  await app.button('门店自提').tap()
  await page.getByRole('button', { name: /营业时间/ }).tap()
  // Without the customer's place, the shop knows no distance.
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^滨江提货点\s*营业时间/ })
    .tap()
  // A change to express and back must not replace the chosen store by the one that the shop
  // proposes.
  for (const way of ['快递配送', '门店自提']) await app.button(way).tap()
  await page.getByRole('switch', { name: '使用积分' }).tap()
  await page.getByRole('button', { name: /^优惠券/ }).tap()
  // The marked coupon is the one that was used by itself. Tapping it takes it out of the order.
  await page.getByRole('dialog').getByRole('button', { pressed: true }).tap()
  await app.button('确定').tap()
  await lookAtGoods()
  await page.getByText('货到付款').tap()
  await page.getByRole('button', { name: /滨江/ }).waitFor()
  await app.button('提交订单').tap()
  await app.told('交易成功')
  // Both sums are 0, so the return from the goods hasn't switched on again what the customer had
  // switched off.
  expect(newOrders()).toMatchObject([
    {
      delivery: { store: { store_name: expect.stringContaining('滨江') } },
      money: { point_money: 0, coupon_money: 0 },
    },
  ])
})

test('a customer card stays chosen after a look at the goods, unless its price has changed', async () => {
  const { prices } = customerCard
  const { month } = prices
  // Prices of the card are shared by all tests, so the former one is written back however this
  // test ends.
  onTestFinished(() => void (prices.month = month))
  const card = app.page.getByRole('button', { name: /开通铂金采购卡/ })
  const isChosen = () => card.getAttribute('aria-pressed')
  await buy('复方丹参片', 12)
  await card.tap()
  await lookAtGoods()
  expect(await isChosen()).toBe('true')
  // The card was chosen at a lower price. The customer hasn't agreed to the new one, so the choice
  // must be dropped.
  prices.month += 100
  await lookAtGoods()
  expect(await isChosen()).toBe('false')
  // The same for a reload, where the choice comes from what the app has kept and not from the page
  // that is still open.
  await card.tap()
  prices.month += 100
  await app.page.reload()
  expect(await isChosen()).toBe('false')
})

test('the choices in a checkout survive a reload and the end of the login, but not a different member’s login', async () => {
  const { page, shop } = app
  // Storage belongs to a site, so a page of the app has to be open before anything can be written
  // there.
  await page.goto('/')
  const logInAs = (username: string) =>
    page.evaluate(
      (token) => {
        localStorage.setItem('token', token)
        localStorage.setItem('loginChangedAt', String(Date.now()))
      },
      JSON.stringify(shop.state.logIn(app.memberOf(username))),
    )
  await logInAs('kangning')
  const seed = JSON.stringify({ sku_id: mainSku(goodsNamed('复方丹参片')).sku_id, num: 2 })
  // Written once, and not by an init script, which would write it again at each load. So the
  // reloads below depend on what the app itself has kept.
  await page.evaluate((text) => localStorage.setItem('orderCreateData', text), seed)
  await page.goto(checkout)
  // Checks three kinds of choices: a typed message, a store from a list and a way of settlement.
  const isChosen = async () => {
    await app.button('提交订单').waitFor()
    await expect.poll(() => app.field('买家留言').inputValue()).toBe('请周五前送达')
    await page.getByRole('button', { name: /滨江/ }).waitFor()
    await expect.poll(() => page.getByRole('radio', { name: '对公转账' }).isChecked()).toBe(true)
  }
  await app.button('门店自提').tap()
  await page.getByRole('button', { name: /营业时间/ }).tap()
  await page.getByRole('dialog').getByRole('button', { name: /滨江/ }).tap()
  await app.field('买家留言').fill('请周五前送达')
  await page.getByText('对公转账').tap()
  await isChosen()
  await page.reload()
  await isChosen()
  await app.endBrowser()
  await isChosen()

  // This answer tells the page that the login has ended. It comes to the request that would make
  // the order, so none is made.
  const ended = { json: { code: -10009, message: '登录失效' } }
  await page.route('**/api/ordercreate/create', (route) => route.fulfill(ended), { times: 1 })
  await app.button('提交订单').tap()
  await app.button('确定').waitFor()
  await page.goBack()
  await app.button('去登录').tap()
  // The parameter still equals an encoded address after searchParams has decoded it once, so it
  // was encoded twice.
  await page.waitForURL((url) => url.searchParams.get('back') === encodeURIComponent(checkout))
  await app.endBrowser()
  await app.logIn('kangning')
  await isChosen()

  // A different member on the same browser finds no checkout to continue, is told so and lands on
  // the home page.
  await logInAs('jiren')
  await page.reload()
  await app.told('未获取到创建订单所需数据')
  await page.waitForURL('**/pages/index/index/index')
  expect(newOrders()).toEqual([])
})

test('a new checkout keeps only the way of delivery, and a different pharmacy can’t continue it', async () => {
  const { page } = app
  const message = () => app.field('买家留言').inputValue()
  await buy('复方丹参片', 2)
  await app.field('买家留言').fill('请周五前送达')
  await app.button('门店自提').tap()
  // The added parameter makes this a new address, so the checkout starts afresh instead of being
  // continued.
  await page.goto(`${checkout}?again=1`)
  await app.button('提交订单').waitFor()
  expect(await message()).toBe('')
  expect(await app.button('门店自提').getAttribute('aria-pressed')).toBe('true')

  await app.field('买家留言').fill('发票寄到总店')
  // The login ends at the check before the order. Then a different member logs in, and must not
  // get the message or the goods of the first.
  const ended = { json: { code: -10009, message: '登录失效' } }
  await page.route('**/api/ordercreate/verifyarea', (route) => route.fulfill(ended), { times: 1 })
  await app.button('提交订单').tap()
  await app.button('确定').tap()
  await app.logIn('jiren')
  await app.told('未获取到创建订单所需数据')
})

test('what a salesman has typed for one customer doesn’t go into the next customer’s order', async () => {
  const { page, shop } = app
  await buy('复方丹参片', 2, 'linxiao')
  await app.field('买家留言').fill('请周五前送达')
  // The salesman chooses a different customer on another phone.
  shop.state.staff.bindings.set(app.memberOf('linxiao').member_id, app.memberOf('jiren').member_id)
  // Coming back makes the checkout ask the shop, which now answers for the new customer. The
  // message for the former one has to go.
  await comeBack()
  await page.getByText('孙济仁').waitFor()
  const message = () => app.field('买家留言').inputValue()
  await expect.poll(message).toBe('')
  await app.field('买家留言').fill('请放前台')
  // The counterpart: with the same customer as before, coming back keeps what was typed.
  await comeBack()
  expect(await message()).toBe('请放前台')
  // Without a customer, the salesman is led to the choice of one.
  shop.state.staff.bindings.clear()
  await page.reload()
  await page.getByText('请先绑定客户').first().waitFor()
  await app.button('切换绑定').tap()
  await page.waitForURL('**/tosubcontract/valet/team/team')
})

test('a customer who comes back to the app finds all choices of the order as they were', async () => {
  const { page } = app
  await buy('复方丹参片', 12)
  const express = await total()
  await app.button('门店自提').tap()
  // Waits for the sum for pickup, so that the choices below are made in an order that has been
  // calculated.
  await expect.poll(total).not.toBe(express)
  await page.getByRole('button', { name: /营业时间/ }).tap()
  await page.getByRole('dialog').getByRole('button', { name: /滨江/ }).tap()
  await page.getByText('货到付款').tap()
  await page.getByText('专票').tap()
  await page.getByRole('button', { name: /桂圆枸杞膏/ }).tap()
  const sum = await total()

  const answer = page.waitForResponse('**/api/ordercreate/calculate')
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  // Without this wait, the poll could pass on the old sum before the new answer has arrived.
  await answer
  await expect.poll(total).toBe(sum)
  await page.getByRole('button', { name: /滨江/ }).waitFor()
  await app.button('提交订单').tap()
  await app.told('交易成功')
  const [order] = newOrders()
  expect(order).toMatchObject({ settlement: { name: '货到付款' }, receipt_type: 3 })
  // The order costs what was shown before the customer left the app, so none of the choices was
  // lost on the way.
  expect(order?.money.pay_money).toBe(Math.round(Number(sum.slice(1)) * 100))
})

test('an address out of reach can be replaced from the checkout, which keeps what was typed', async () => {
  const { page, shop } = app
  async function choose(name: string) {
    await page.getByRole('article', { name }).getByRole('button').first().tap()
    // The address book has such a button, too.
    await page.waitForURL(`**${checkout}`)
    await page.getByRole('button', { name }).waitFor()
  }
  // These goods come with a form of questions, which is filled in below and has to reach the
  // order.
  await buy('益生菌冻干粉', 2)
  await app.button('提交订单').tap()
  await page.getByText('请输入冷链收货人').waitFor()
  await app.field('冷链收货人').fill('王敏')
  await page.getByRole('radio', { name: '冷库' }).tap()
  for (const [name, hour] of [
    ['开始时间', '00'],
    ['结束时间', '23'],
  ]) {
    await page.getByRole('button', { name: `方便收货的时间${name}` }).tap()
    const picker = page.getByRole('dialog', { name })
    // The event goes straight to the hour. A tap would first need the hour to be visible and in
    // reach in the list.
    await picker.getByRole('button', { name: hour }).first().dispatchEvent('click')
    await picker.getByRole('button', { name: '确定' }).tap()
    // The second time has a picker of the same kind, so the first one must be gone before that is
    // opened.
    await picker.waitFor({ state: 'hidden' })
  }
  const album = page.waitForEvent('filechooser')
  await app.button('添加图片').tap()
  const buffer = Buffer.from('R0lGODlhAQABAAAAACwAAAAAAQABAAA=', 'base64')
  // Four pictures are chosen at once, one more than allowed. The first three are kept, and the
  // customer hears of the limit.
  await (await album).setFiles(Array(4).fill({ name: 'a', mimeType: 'image/gif', buffer }))
  await app.told('最多上传3张图片')
  await page.getByRole('img', { name: '冷藏设备照片3' }).waitFor()
  await app.field('卸货方式').selectOption('叉车卸货')
  for (const name of ['温度记录', '检验报告']) await page.getByRole('checkbox', { name }).tap()
  await app.field('收货要求').fill('请走北门')
  await app.field('冷库验证日期').tap()
  // Confirming without a choice takes what the picker proposes: today for the date, and the first
  // region for the place. The answers below expect exactly these.
  await app.button('确定').tap()
  await app.button('请选择省市').tap()
  await app.button('确定').tap()
  await app.field('买家留言').fill('请周五前送达')
  await page.getByText('专票').tap()
  await page.getByRole('button', { name: /周康宁/ }).tap()
  // This address can't be delivered to. It is chosen on purpose, after the form and the message
  // have been filled in.
  await choose('周小宁')

  await app.button('提交订单').tap()
  await page.getByText('订单未创建').waitFor()
  await app.button('去设置').tap()
  // The way from the refused order to the address book and back must lose neither the form, nor
  // the message, nor the kind of receipt.
  await choose('周康宁')
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  const [order] = newOrders()
  expect(order).toMatchObject({ buyer_message: '请周五前送达', receipt_type: 3 })
  // The order holds the form as JSON text. The sample says what shape is expected, and the answers
  // are compared in the order of the questions.
  const answers = readAs(order?.form, [{ val: '' }]).map(({ val }) => val)
  expect(answers).toEqual([
    ...[
      '王敏',
      '冷库',
      expect.stringMatching(/^00:\d\d - 23:\d\d$/),
      [...shop.state.uploads.keys()].slice(-3).join(),
    ],
    ...['叉车卸货', '温度记录,检验报告', '请走北门'],
    ...[dateText(new Date()), '北京市-北京市'],
  ])
})

/** The customer comes back to the app, and the checkout has loaded. */
async function comeBack() {
  const { page } = app
  // The wait begins before the event, because the checkout asks as soon as it hears of it.
  const answer = page.waitForResponse('**/api/ordercreate/calculate')
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await answer
  // Waits one frame more, so that the page has had the chance to draw the answer before a test
  // looks at it.
  await page.evaluate(() => new Promise(requestAnimationFrame))
}

test('a customer is told that an order now goes to a different address, unless the customer has chosen it', async () => {
  const { page, shop } = app
  const { addresses, faults } = shop.state
  await buy('复方丹参片', 2)
  // The total has a digit as soon as the first calculation is there. The fault below must meet the
  // next one, not this.
  await expect.poll(total).toMatch(/\d/)
  // Refuses each calculation until the faults are cleared, so the chosen address is known to the
  // page but not yet calculated.
  faults.set('/api/ordercreate/calculate', { kind: 'refuse', message: '系统繁忙' })
  await page.getByRole('button', { name: /周康宁/ }).tap()
  await page.getByRole('article', { name: '周小宁' }).getByRole('button').first().tap()
  await page.waitForURL(`**${checkout}`)
  await page.getByRole('button', { name: /周小宁/ }).waitFor()
  await app.told('系统繁忙')
  faults.clear()
  await comeBack()
  // The first answer after the choice has the new address, which the customer has picked, so it
  // mustn't count as a change.
  expect(await page.getByText('订单有变化').count()).toBe(0)

  // The customer's salesman does the same by choosing an address for an order.
  const [other] = addresses.of(app.memberOf('kangning').member_id, 1)
  // The same kind of change, but made outside this page. Here the customer has to be told.
  if (other) addresses.makeDefault(other)
  await comeBack()
  await app.told('订单有变化，请核对后重新提交')
  await page.getByRole('button', { name: /周康宁/ }).waitFor()
  await app.button('提交订单').tap()
  await app.button('确认支付').waitFor()
})

test('a way of delivery shows only an address of its own kind', async () => {
  const { page, shop } = app
  // Turns the addresses for local delivery into ones for express, so the customer has none left of
  // kind 2.
  for (const address of shop.state.addresses.of(app.memberOf('kangning').member_id, 2)) address.type = 1
  const place = shop.state.addresses.defaultOf(app.memberOf('kangning').member_id, 1)
  const shown = app.button(`${place?.name} ${place?.mobile} ${place?.full_address} ${place?.address}`)
  await buy('复方丹参片', 2)
  await shown.waitFor()
  await app.button('同城配送').tap()
  // The address book opens for the kind that is missing, not for the one that the customer already
  // has.
  const isInLocalBook = () => page.waitForURL((url) => url.searchParams.get('type') === '2')
  await app.button('请设置收货地址').tap()
  await isInLocalBook()
  await page.goBack()
  // The page says the same in two ways: a short notice if the order is settled on delivery, and a
  // question that leads to the address book if it is paid online.
  await page.getByText('货到付款').tap()
  await app.button('提交订单').tap()
  await app.told('请先选择您的收货地址')
  await page.getByText('在线支付').tap()
  await app.button('提交订单').tap()
  await page.getByText('请先设置收货地址').waitFor()
  await app.button('去设置').tap()
  await isInLocalBook()
  await page.goBack()
  await app.button('快递配送').tap()
  await shown.waitFor()
})

test('an address with only a name and a phone number is shown, and has to be completed first', async () => {
  const { page, shop } = app
  // Each address for express loses its region and its street, so the shop has no complete one to
  // fall back on.
  for (const address of shop.state.addresses.of(app.memberOf('kangning').member_id, 1))
    Object.assign(address, { province_id: 0, full_address: '', address: '' })
  await buy('复方丹参片', 2)
  await page.getByText('请补全收货地址的地区和详细地址').waitFor()
  // The question about the address lies over the page and can hide the row behind it from
  // getByRole, hence includeHidden.
  await page.getByRole('button', { name: /周康宁/, includeHidden: true }).waitFor()
  const place = shop.state.addresses.defaultOf(app.memberOf('kangning').member_id, 1)
  await app.button('确定').tap()
  await page.waitForURL(`**/address_edit/address_edit?id=${place?.id}`)
  await page.goBack()
  // Declining to complete the address leads out of the checkout, back to the cart.
  await app.button('取消').tap()
  await page.waitForURL('**/pages/goods/cart/cart')

  // With this value in the answer, 确定 leads to the cart and not to the form for the address.
  await app.changeAnswer('/api/ordercreate/payment', ({ data }) => (data.address_perfect = 1))
  await page.goto(checkout)
  await app.button('确定').tap()
  await page.waitForURL('**/pages/goods/cart/cart')
})

test('a customer who chooses cash on delivery while the shop checks the order isn’t asked to pay', async () => {
  const { page } = app
  await buy('复方丹参片', 2)
  // Holds the check that runs between submitting and paying, which leaves time to change the
  // settlement.
  const { asked, release } = await app.holdAnswer('/api/ordercreate/verifyarea')
  await app.button('提交订单').tap()
  await asked
  await page.getByText('货到付款').tap()
  release()
  // The submission was for a different settlement, so it is dropped and the customer submits
  // again. No payment may open from the first attempt.
  await app.told('订单有变化，请核对后重新提交')
  await app.button('提交订单').tap()
  await app.told('交易成功')
  expect(newOrders().map(({ settlement }) => settlement.name)).toEqual(['货到付款'])
})

test('an order is only submitted if the customer can see how it will be settled', async () => {
  const { page, shop } = app
  await buy('复方丹参片', 2)
  await page.getByText('货到付款').tap()
  const path = '/api/order/getsettlementtype'
  shop.state.faults.set(path, { kind: 'refuse', message: '系统繁忙', times: 1 })
  // The address is compared in lower case, since the page may write it with capitals, as the
  // routes in the tests below do.
  const answer = page.waitForResponse((response) => response.url().toLowerCase().includes(path))
  await page.reload()
  await answer
  // The chosen settlement can't be shown, because the shop's list hasn't come. What opens is
  // closed again, and no order may have been made with a choice that is out of sight.
  await app.button('提交订单').tap()
  await app.button('关闭').tap()
  expect(newOrders()).toEqual([])

  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  // When the list arrives with the next return to the app, the earlier choice is marked again, and
  // the order can go through.
  await expect.poll(() => page.getByRole('radio', { name: '货到付款' }).isChecked()).toBe(true)
  await app.button('提交订单').tap()
  await app.told('交易成功')
  expect(newOrders().map(({ settlement }) => settlement.name)).toEqual(['货到付款'])
})

test('virtual goods, which offer no choice of settlement, are paid in the app, in the ways that the shop takes', async () => {
  const { page } = app
  // The first entry isn't paid in the app and the second is. The customer gets no choice here, so
  // the page itself has to take the second, with the id 4.
  const types = [
    { id: 1, name: '对公转账', is_pay: 0 },
    { id: 4, name: '在线支付', is_pay: 1 },
  ]
  await page.route('**/getSettlementType*', (route) => route.fulfill({ json: { code: 0, data: types } }))
  // The balance is switched off and a single provider is named, so the payment below has one way
  // and no switch.
  await page.route('**/getBalanceConfig*', (route) =>
    route.fulfill({ json: { code: 0, data: { balance_show: 0 } } }),
  )
  await page.route('**/api/pay/type*', (route) =>
    route.fulfill({ json: { code: 0, data: { pay_type: 'tonglianpay' } } }),
  )
  const checked = app.sentTo('/api/ordercreate/verifyarea')
  await buy('门店陈列指导', 1)
  const { mobile } = app.memberOf('kangning')
  await app.reads('购买虚拟类商品需填写手机号，方便商家与您联系 手机号码')
  await expect.poll(() => app.field('手机号码').inputValue()).toBe(mobile)
  await app.button('提交订单').tap()
  await app.button('确认支付').waitFor()
  // Nothing is delivered, so the address consists of the mobile alone.
  expect(checked).toMatchObject([{ settle_type_id: '4', member_address: JSON.stringify({ mobile }) }])
  const ways = page.getByRole('dialog').getByRole('radio')
  expect(await ways.allInnerTexts()).toEqual([expect.stringContaining('通企付')])
  expect(await page.getByRole('switch', { name: '余额抵扣' }).count()).toBe(0)
})

test('if the usual settlement is outside the app, an order leads to those that are still to be paid, not back to it', async () => {
  const { page } = app
  // Opened first, so that there is a page before the checkout to which the way back can lead.
  await app.openAs('kangning', '/pages/member/index/index')
  // The only settlement has is_pay 0, so the page finds it marked without a choice by the
  // customer.
  const types = [{ id: 1, name: '月结', is_pay: 0 }]
  await page.route('**/getSettlementType*', (route) => route.fulfill({ json: { code: 0, data: types } }))
  await buy('复方丹参片', 2)
  await page.getByRole('radio', { name: '月结' }).waitFor()
  await app.button('提交订单').tap()
  await page.waitForURL('**/pages/order/list/list?status=waitpay')
  // The checkout has been replaced by the list of orders, so one step back leads past it.
  await page.goBack()
  await page.waitForURL('**/pages/member/index/index')
})

test('an order that is settled outside the app needs no payment, and takes nothing from the balance', async () => {
  const { page } = app
  await buy('复方丹参片', 2)
  const sum = await total()
  await app.button('提交订单').tap()
  await page.getByRole('switch', { name: '余额抵扣' }).tap()
  // The balance is offered up to the sum of the order, not with all that it holds.
  await app.reads(`支付金额0.00元 余额抵扣 可用¥${sum.slice(1)} 确认支付`)
  await app.button('关闭').tap()
  // Closing the payment takes the balance out of the order again, so the full sum is back on the
  // screen.
  await expect.poll(total).toBe(sum)

  await page.getByText('货到付款').tap()
  const { asked, release } = await app.holdAnswer('/api/ordercreate/create')
  await app.button('提交订单').tap()
  await asked
  // Both ways of leaving are tried while the order is being made, and the page has to stay until
  // it knows the result. force skips the check that nothing covers the button.
  await app.button('返回').tap({ force: true })
  await page.goBack()
  release()
  await app.told('交易成功')
  await page.waitForURL('**/pages/order/list/list')
  // The order is unpaid although the customer is done, because 货到付款 is settled later. There is one
  // order in spite of the attempts to leave.
  expect(newOrders().map(({ status, settlement }) => [status, settlement.name])).toEqual([
    ['unpaid', '货到付款'],
  ])
})
