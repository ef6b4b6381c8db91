import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()

test('a customer sees the benefits of the present level and of the next one', async () => {
  const { page, button } = app
  await app.openAs('kangning', '/otherpages/member/level/level')
  await page.getByText('当前等级：金牌客户').waitFor()
  const { growth } = app.shop.state.wallets.of(app.memberOf('kangning'))
  await page.getByText(`再获得${30_000 - growth}.00成长值成为铂金客户`).waitFor()
  await page.getByText('赠送500积分').waitFor()

  await page.getByRole('group', { name: '客户等级' }).press('ArrowRight')
  await page.getByText('赠送1000积分').waitFor()
  await button('查看优惠券').tap()
  await page.getByRole('dialog').getByText('大单采购券').waitFor()
  await button('关闭').tap()

  await button('成长规则').tap()
  await page.getByRole('row', { name: '铂金客户 30000' }).waitFor()
})

test('a customer buys a card, and is warned before a different one replaces it', async () => {
  const { page, shop, button } = app
  const buy = '/otherpages/member/card_buy/card_buy'
  const orders = app.sentTo('/api/ordercreate/create')
  const customer = app.memberOf('kangning')
  await app.openAs('kangning', '/otherpages/member/card/card')
  const pay = async (end: string) => {
    await button('确认支付').tap()
    await button(end).tap()
  }
  await button('立即开通').tap()
  await button('月卡 ￥9.90/月').tap()
  await button('立即开通 ￥9.90/月').tap()
  await pay('取消')
  await page.waitForURL('**/pay/result/result?*')

  // The order still exists. While the shop can't say whether it is paid, no new one is made.
  await page.goBack()
  await button('立即开通 ￥9.90/月').tap()
  shop.state.faults.set('/api/pay/info', { kind: 'rubbish', times: 1 })
  await button('确认支付').tap()
  await app.told('网络异常')
  await button('立即开通 ￥9.90/月').tap()
  await pay('成功')
  await page.getByText('支付成功').waitFor()
  expect(orders).toMatchObject([{ level_id: '101', period_unit: 'month' }])
  await button('客户卡').tap()
  const end = () => shop.state.cards.heldBy(customer)?.end.toLocaleDateString('sv')
  await page.getByText(`有效期至：${end()}`).waitFor()
  await page.getByText('部分商品下单可享9.8折优惠').waitFor()

  await page.goto(buy)
  await button('立即续费 ￥3.90/周').waitFor()
  await page.getByText(`有效期至：${end()}`).waitFor()
  await page.getByRole('group', { name: '客户卡' }).press('ArrowRight')
  await button('立即开通 ￥19.90/月').tap()
  await page.getByText('再次购卡会覆盖掉之前的卡').waitFor()
  await button('确定').tap()
  await pay('成功')
  await page.getByText('支付成功').waitFor()
  expect(shop.state.cards.heldBy(customer)?.card.level_name).toBe('铂金采购卡')
  // From now on, the level in the customer centre leads to the card.
  await page.goto('/pages/member/index/index')
  await button('正常 铂金采购卡').tap()
  await page.getByText(`有效期至：${end()}`).waitFor()
})

test('a customer finds coupons by state and kind, and the goods that a coupon is for', async () => {
  const { page, button } = app
  await app.openAs('kangning', '/otherpages/member/coupon/coupon')
  const names = page.getByRole('article').getByRole('heading')
  await page.getByText('感冒用药券').waitFor()
  await page.getByRole('tab', { name: '已过期' }).tap()
  await expect.poll(() => names.allInnerTexts()).toEqual(['饮片折扣券', '年终采购券'])
  await button('折扣券').tap()
  await expect.poll(() => names.allInnerTexts()).toEqual(['饮片折扣券'])
  await page.getByRole('tab', { name: '未使用' }).tap()
  await button('去使用 饮片折扣券').tap()
  await page.waitForURL('**/pages/goods/list/list?coupon=4')
})

test('the card that the customer centre offers is the one that opens', async () => {
  await app.openAs('kangning', '/pages/member/index/index')
  await app.page.getByRole('button', { name: /^开通铂金采购卡/ }).tap()
  await app.page.getByRole('button', { name: /^立即开通 ￥19\.90/ }).waitFor()
})

test('a customer who rotates the phone while reading the agreement comes back to the chosen card', async () => {
  const { page, button } = app
  await app.openAs('kangning', '/otherpages/member/card_buy/card_buy?level_name=黑金采购卡')
  await button('立即开通 ￥19.00/周').waitFor()
  await page.getByRole('button', { name: /^《/ }).tap()
  await page.waitForURL('**/card_agreement')
  await page.setViewportSize({ width: 740, height: 375 })
  await page.goBack()
  // The card in the middle is the one that the price below belongs to.
  const middle = () =>
    page
      .getByRole('group', { name: '客户卡' })
      .evaluate((cards) => cards.scrollLeft / (cards.firstElementChild?.clientWidth ?? 0))
  await expect.poll(middle).toBe(2)
  await button('立即开通 ￥19.00/周').waitFor()
})
