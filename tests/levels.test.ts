/*
 * Drives the shop in a browser as one customer and checks the screens for levels, bought cards and
 * coupons. The tests share the app helper, whose shop state they both change and read, so expected
 * texts such as growth or end dates come from the same data as the screen. Values that settle late
 * are polled, whereas colours are read once, so a text of the new card is awaited first. Lists of
 * sent requests are set up before the steps that send them.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { read, timeText, useApp } from './support/app.ts'

const app = useApp()
const isChosen = (name: string) =>
  app.page.getByRole('button', { name, exact: true, pressed: true }).waitFor()

const groundOf = (card: Locator) => card.evaluate((element) => getComputedStyle(element).backgroundColor)

test('a customer sees the benefits of the present level and of the next one', async () => {
  const { page, button } = app
  app.memberOf('kangning').headimg = 'upload/head/周康宁.png'
  await app.openAs('kangning', '/otherpages/member/level/level')
  await app.reads('康宁大药房 当前等级：金牌客户')
  await page.locator('img[src*="head/周康宁"]').waitFor()
  const { growth } = app.shop.state.wallets.of(app.memberOf('kangning'))
  const levels = page.getByRole('group', { name: '客户等级' })
  // A locator is looked up again at each use. After an arrow key moves the selection, this one
  // therefore means the newly selected card, whose wrapper is no longer inert.
  const card = levels.locator('div:not([inert]) > article')
  // The next level begins at 30,000 growth: a customer with 12,000 would read that 18000.00 more
  // are needed.
  const ahead = `当前成长值 ${growth} 再获得${30_000 - growth}.00成长值成为铂金客户`
  await expect.poll(() => read(card)).toBe(`金牌客户 当前等级 ${ahead}`)
  const progress = card.getByRole('progressbar')
  // 30,000 growth fill the bar, so one percent is 300 growth: 12,000 give 40. The attribute is
  // rounded, while the drawn width, compared next, may differ by less than half a percentage
  // point.
  expect(Number(await progress.getAttribute('aria-valuenow'))).toBe(Math.round(growth / 300))
  const width = async (part: Locator) => (await part.boundingBox())?.width ?? 0
  expect((100 * (await width(progress.locator('span')))) / (await width(progress))).toBeCloseTo(
    growth / 300,
    0,
  )
  await expect
    .poll(() => page.getByRole('listitem').allInnerTexts())
    .toEqual([
      '享受消费折扣服务\n\n提供9.70折消费折扣',
      '享受积分回馈服务\n\n提供1倍积分回馈倍率',
      '积分礼包\n\n赠送500积分',
      '优惠券礼包\n\n赠送2张优惠券',
    ])
  await app.reads(/客户权益 享受消费折扣服务 .* 客户礼包 积分礼包 /)

  const ground = await groundOf(card)
  await levels.press('ArrowRight')
  await page.getByText('赠送1000积分').waitFor()
  // The growth still lacking reads the same as before, but the mark for the present level is gone,
  // since this level is merely being looked at.
  await expect.poll(() => read(card)).toBe(`铂金客户 ${ahead}`)
  // The cards differ in their colours, and the selected one is larger.
  expect(await groundOf(card)).not.toBe(ground)
  const aside = levels.locator('div[inert] > article').first()
  await expect.poll(async () => (await width(card)) - (await width(aside))).toBeGreaterThan(10)
  await button('查看优惠券').tap()
  await expect
    .poll(() => page.getByRole('dialog').getByRole('listitem').allInnerTexts())
    .toEqual(['全场满减券\n30.00元', '大单采购券\n120.00元', '营养保健券\n8.8折'])
  await button('关闭').tap()
  // Each level has its own.
  await levels.press('ArrowRight')
  await page.getByText('赠送4张优惠券').waitFor()
  await button('查看优惠券').tap()
  await expect.poll(() => page.getByRole('dialog').getByRole('listitem').count()).toBe(4)
  await button('关闭').tap()

  await button('成长规则').tap()
  await page.getByRole('row', { name: '铂金客户 30000' }).waitFor()
  await page.goBack()
  await page.waitForURL('**/level/level')
  await button('返回').tap()
  await page.waitForURL('**/pages/member/index/index')
})

test('a customer buys a card, and is warned before a different one replaces it', async () => {
  const { page, shop, button } = app
  const buy = '/otherpages/member/card_buy/card_buy'
  const orders = app.sentTo('/api/ordercreate/create')
  const customer = app.memberOf('kangning')
  await app.openAs('kangning', '/otherpages/member/card/card')
  // Goes through a payment from the price to its outcome: the second argument names the button
  // that ends it, 取消 to give up or 成功 to pay. A wrong price fails before anything is confirmed.
  const pay = async (price: string, end: string) => {
    await page.getByText(`支付金额${price}元`).waitFor()
    await button('确认支付').tap()
    await button(end).tap()
  }
  await button('立即开通').tap()
  await app.reads(
    '白银采购卡 白银采购卡可享受消费折扣和 客户大礼包等权益 卡种选择 周卡 ￥3.90/周 月卡 ￥9.90/月 ' +
      '客户权益 消费折扣 部分商品下单可享9.8折优惠 开卡礼包 积分礼包 赠送50积分 立即开通 ￥3.90/周 购买即视为同意《客户卡购买协议》',
  )
  await isChosen('周卡 ￥3.90/周')
  await button('月卡 ￥9.90/月').tap()
  await isChosen('月卡 ￥9.90/月')
  await button('立即开通 ￥9.90/月').tap()
  await pay('9.90', '取消')
  await page.waitForURL('**/pay/result/result?*')

  // The order still exists. While the shop can't say whether it is paid, no new one is made.
  await page.goBack()
  await button('立即开通 ￥9.90/月').tap()
  // The fault spoils one answer. The following confirmation uses it up, so the attempt after that
  // gets through.
  shop.state.faults.set('/api/pay/info', { kind: 'rubbish', times: 1 })
  await button('确认支付').tap()
  await app.told('网络异常')
  await button('立即开通 ￥9.90/月').tap()
  await pay('9.90', '成功')
  await page.getByText('支付成功').waitFor()
  // An array must match in length too. Three attempts, one cancelled, one disturbed and one paid,
  // may result in a single order, for the month that was chosen.
  expect(orders).toMatchObject([{ level_id: '101', period_unit: 'month' }])
  await button('客户卡').tap()
  // A function, because the date has to be read anew: the card bought later replaces the one held
  // now. The Swedish locale writes dates in the form 2030-01-31, as the screen does.
  const end = () => shop.state.cards.heldBy(customer)?.end.toLocaleDateString('sv')
  await app.reads(`康宁大药房 有效期至：${end()} 白银采购卡 `)
  await page.getByText('部分商品下单可享9.8折优惠').waitFor()
  await page.getByAltText('猜你喜欢').waitFor()

  // The way back leaves out the payment.
  await page.goBack()
  await page.waitForURL('**/pages/member/index/index')
  await button('正常 白银采购卡').tap()
  await button('立即续费').tap()
  await page.waitForURL(`**${buy}`)
  await button('立即续费 ￥3.90/周').waitFor()
  await page.getByText(`有效期至：${end()}`).waitFor()
  // The same card is extended, so there is nothing to warn of.
  await button('立即续费 ￥3.90/周').tap()
  await button('确认支付').waitFor()
  await page.goBack()
  await button('月卡 ￥9.90/月').tap()
  const card = page.getByRole('group', { name: '客户卡' }).locator('div:not([inert]) > article')
  const ground = await groundOf(card)
  await page.getByRole('group', { name: '客户卡' }).press('ArrowRight')
  for (const text of ['赠送200积分', '赠送2张优惠券', '享受商品包邮服务'])
    await page.getByText(text).waitFor()
  expect(await groundOf(card)).not.toBe(ground)
  // Only the coupons of a level can be looked at.
  expect(await button('查看优惠券').count()).toBe(0)
  // Cancelling has to leave the screen as it was, so the second round taps the same button and is
  // warned again. Confirming leads on to the payment below.
  for (const answer of ['取消', '确定']) {
    await button('立即开通 ￥19.90/月').tap()
    await page.getByText('再次购卡会覆盖掉之前的卡').waitFor()
    await button(answer).tap()
  }
  await pay('19.90', '成功')
  await page.getByText('支付成功').waitFor()
  expect(shop.state.cards.heldBy(customer)?.card.level_name).toBe('铂金采购卡')
  // From now on, the level in the customer centre leads to the card.
  await page.goto('/pages/member/index/index')
  await expect.poll(() => page.getByRole('button', { name: /^开通/ }).count()).toBe(0)
  await button('正常 铂金采购卡').tap()
  await page.getByText(`有效期至：${end()}`).waitFor()
  await button('客户卡说明').tap()
  await page.getByRole('dialog').getByText('全场包邮。与其他优惠同时满足时').waitFor()
})

test('a customer finds coupons by state and kind, and the goods that a coupon is for', async () => {
  const { page, shop, button } = app
  const asked = app.sentTo('/api/coupon/memberpage')
  await app.openAs('kangning', '/otherpages/member/coupon/coupon?related_id=9')
  const names = page.getByRole('article').getByRole('heading')
  // Only at first, the coupons are those of one reward.
  await page.getByText('暂无优惠券').waitFor()
  await button('满减券').tap()
  await page.getByText('感冒用药券').waitFor()
  // Comparing the whole list proves that there were two requests so far: the first with the reward
  // from the address and no kind, the second with the chosen kind and the reward reset to 0.
  expect(asked.map(({ related_id, type }) => [related_id, type])).toEqual([
    ['9', ''],
    ['0', 'reward'],
  ])
  const [coupon] = shop.state.coupons.usable(app.memberOf('kangning').member_id)
  await expect
    .poll(() => read(page.getByRole('article').first()))
    .toBe(`￥12 满100.00元可用 感冒用药券 去使用 指定商品 有效期：${timeText(coupon?.end)}`)
  await button('无门槛券').tap()
  await isChosen('无门槛券')
  await expect.poll(() => names.allInnerTexts()).toEqual(['云汀本草品牌券'])
  await button('全部').tap()
  await page.getByRole('tab', { name: '已过期' }).tap()
  await expect.poll(() => names.allInnerTexts()).toEqual(['饮片折扣券', '年终采购券'])
  await expect.poll(() => page.getByRole('article').getByText('已过期').count()).toBe(2)
  await page.getByRole('tab', { name: '已使用' }).tap()
  await expect.poll(() => page.getByRole('article').getByText('已使用').count()).toBeGreaterThan(0)
  await expect.poll(() => page.getByText('去使用').count()).toBe(0)
  await page.getByRole('tab', { name: '已过期' }).tap()
  await button('折扣券').tap()
  await expect.poll(() => names.allInnerTexts()).toEqual(['饮片折扣券'])
  await page.getByRole('tab', { name: '未使用' }).tap()
  await button('去使用 饮片折扣券').tap()
  await page.waitForURL('**/pages/goods/list/list?coupon=4')

  // More than the first page.
  const { member_id } = app.memberOf('kangning')
  // Twelve more of one type are given. Without a usable coupon to take the type from, the loop
  // would give none.
  for (let more = 0; coupon && more < 12; more++) shop.state.coupons.give(coupon.type, member_id)
  await page.goto('/otherpages/member/coupon/coupon')
  // Scrolling to the last heading makes further coupons load. Repeated by the poll, this goes on
  // until the list is as long as the shop's own.
  const shown = async () => {
    await names.last().scrollIntoViewIfNeeded()
    return names.count()
  }
  await expect.poll(shown).toBe(shop.state.coupons.usable(member_id).length)
})

test('the card that the customer centre offers is the one that opens', async () => {
  await app.openAs('kangning', '/pages/member/index/index')
  await app.page.getByRole('button', { name: /^开通铂金采购卡/ }).tap()
  await app.page.getByRole('button', { name: /^立即开通 ￥19\.90/ }).waitFor()
  // An end date would mean that a card is held, so the purchase in an earlier test mustn't carry
  // over to this one.
  expect(await app.page.getByText('有效期至').count()).toBe(0)
})

test('a customer who rotates the phone while reading the agreement comes back to the chosen card', async () => {
  const { page, button } = app
  await app.openAs('kangning', '/otherpages/member/card_buy/card_buy?level_name=铂金采购卡')
  await button('立即开通 ￥19.90/月').waitFor()
  // The address selects the second card, at index 1, and the key moves on to index 2, which is
  // checked after the rotation.
  await page.getByRole('group', { name: '客户卡' }).press('ArrowRight')
  await button('年卡 ￥588.00/年').tap()
  await button('充值开通 ￥588.00/年').waitFor()
  await page.getByRole('button', { name: /^《/ }).tap()
  await page.waitForURL('**/card_agreement')
  await page.getByText('客户卡自支付成功之时起生效').waitFor()
  await page.setViewportSize({ width: 740, height: 375 })
  await page.goBack()
  // The card in the middle is the one that the price below belongs to.
  const middle = () =>
    page
      .getByRole('group', { name: '客户卡' })
      .evaluate((cards) => cards.scrollLeft / (cards.firstElementChild?.clientWidth ?? 0))
  // Scroll position divided by card width gives the index. With cards 300 wide, index 2 is at 600;
  // if they grew to 600 and the position stayed, the result would be 1. Without a card, the
  // division by 0 can't give 2.
  await expect.poll(middle).toBe(2)
  await button('充值开通 ￥588.00/年').waitFor()
  await button('返回').tap()
  await page.waitForURL('**/pages/member/index/index')
})
