/*
 * Drives promotion checkouts in a browser page, from the data a goods screen leaves in
 * localStorage to the order in `shop.state`. `open` stores such data, signs in and waits for the
 * submit button; the tests then submit, confirm and pay, and compare the shop's records with the
 * sums and texts on the page. Orders are counted from a mark taken before each test. Some tests
 * edit imported offers or goods while a checkout is open, and these are shared by the tests of
 * this module, so such edits are undone when the test finishes.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { catalogue } from '../shop/catalogue/catalogue.ts'
import { typesOf } from '../shop/catalogue/offers/couponTypes.ts'
import { pointOffers } from '../shop/promotions/point/offers.ts'
import { presales } from '../shop/catalogue/offers/presales.ts'
import { toCents } from '../src/services/money.ts'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'
import { orderSeeds } from './support/orderSeeds.ts'

const app = useApp()

/**
 * Number of orders that existed when the current test began. `newOrders` cuts the list there,
 * which relies on new orders being added at the end.
 */
let earlier = 0
beforeEach(() => {
  earlier = app.shop.state.orders.all.length
})
const newOrders = () => app.shop.state.orders.all.slice(earlier)
/**
 * Returns the sum as text without its leading currency sign, so "￥29.90" becomes "29.90". A
 * presale labels its sum as a deposit, hence the two alternatives in the pattern.
 */
const total = async () =>
  (
    await app.page
      .getByText(/合计：|定金：/)
      .locator('strong')
      .innerText()
  ).slice(1)

/** Opens a checkout with what a goods screen has stored for it. */
async function open(address: string, key: keyof ReturnType<typeof orderSeeds>) {
  // The data is worked out from the shop's state at this moment, so a test that needs different
  // state has to change it before calling `open`.
  const seed = JSON.stringify(orderSeeds(app.shop.state, app.memberOf('jiren'))[key])
  // An init script runs at each page load, before the page's own scripts. It therefore has to be
  // added before `openAs`, and it stores the same data again on a reload.
  await app.page.addInitScript(([name = '', text = '']) => localStorage.setItem(name, text), [key, seed])
  await app.openAs('jiren', `/promotionpages/${address}`)
  await app.button('提交订单').waitFor()
}

// The columns are the promotion type, the name of its activity, the terms in its dialog, the order
// line, the address and the storage key. Empty activity and terms, as for the bargain, skip the
// dialog. The type `pintuan` comes twice because two checkouts take the same stored data and make
// the same type of order.
test.each([
  [
    'seckill',
    '限时秒杀',
    ':00 场',
    / x\d+ 活动优惠 限时秒杀/,
    'seckill/payment/payment',
    'seckillOrderCreateData',
  ],
  [
    'topic',
    '专题活动',
    '秋冬呼吸健康',
    '川贝枇杷膏 150ml 150ml ￥22.10 x2',
    'topics/payment/payment',
    'topicOrderCreateData',
  ],
  [
    'groupbuy',
    '团购',
    '团购5件起,享团购价 9.90元',
    '免洗手消毒凝胶 300ml 300ml ￥9.90 x5',
    'groupbuy/payment/payment',
    'groupbuyOrderCreateData',
  ],
  [
    'pintuan',
    '拼团',
    '碳酸钙D咀嚼片 3人团',
    '碳酸钙D咀嚼片 60片 60片 ￥24.50 x1',
    'pintuan/payment/payment',
    'pintuanOrderCreateData',
  ],
  [
    'pintuan',
    '拼团',
    '碳酸钙D咀嚼片 3人团',
    '碳酸钙D咀嚼片 60片 60片 ￥24.50 x1',
    'huangou/payment/payment',
    'pintuanOrderCreateData',
  ],
  [
    'pinfan',
    '拼团返利',
    '红枣姜茶 5人团',
    '红枣姜茶 10g×12袋 10g×12袋 ￥9.40 x1',
    'rebate/rebate/payment',
    'pinfanOrderCreateData',
  ],
  ['bargain', '', '', '乳清蛋白粉 400g 400g ￥98.00 x1', 'bargain/payment/payment', 'bargainOrderCreateData'],
  [
    'bale',
    '打包一口价',
    '29.90元任选3件',
    '对乙酰氨基酚片 0.5g×12片 0.5g×12片 ￥5.47 x1',
    'bale/payment/payment',
    'baleOrderCreateData',
  ],
  [
    'bundling',
    '组合套餐',
    '家庭常备药箱 - ￥5.40',
    /蒙脱石散 3g×10袋 厂家：望榆药业 规格：3g×10袋 效期：\S+ ￥10.54 x1/,
    'combo/payment/payment',
    'comboOrderCreateData',
  ],
] as const)(
  'an order in the promotion "%s" has the terms and the price that are shown',
  async (type, activity, terms, line, address, key) => {
    const { page, shop } = app
    // The buyer must own coupons before the page opens; otherwise a missing coupon row would say
    // nothing about whether this promotion accepts them.
    for (const coupon of typesOf('7')) shop.state.coupons.give(coupon, app.memberOf('jiren').member_id)
    // The shop has questions about goods that must stay cold, but not in all promotions.
    const asks = !['topic', 'bale', 'bundling'].includes(type)
    for (const goods of catalogue) {
      const { labels } = goods
      // Assigns a new array instead of changing the old one, so that the saved `labels` can be put
      // back untouched. The catalogue is imported data, and without the restoring callback later
      // tests would meet the extra questions too.
      goods.labels = ['冷链配送']
      onTestFinished(() => void (goods.labels = labels))
    }
    // Here only the proposal includes the coupons.
    await app.changeAnswer('/ordercreate/calculate', ({ data }) => (data.shop_goods_list.coupon_list = []))
    await open(address, key)
    // The terms can be read again.
    for (const name of activity ? [activity, activity] : []) {
      // Runs twice for a named activity, so the dialog has to open again after it was confirmed.
      // The button carries the activity's name, and its dialog carries the terms.
      await page.getByRole('button', { name: `活动优惠 ${name}` }).tap()
      await app.reads(terms, page.getByRole('dialog'))
      await app.button('确定').tap()
    }
    await app.field('买家留言').fill('请工作日送达')
    if (asks) await app.field('冷链收货人').fill('王敏')
    await app.reads(line)
    await app.seesPictures()
    await app.reads('发票')
    // This one reading is compared with three things below: the rows of the checkout, the amount
    // in the payment popup and the money in the stored order.
    const sum = await total()
    const takesCoupons = type !== 'seckill' && type !== 'bundling'
    await expect.poll(() => page.getByText('优惠券', { exact: true }).isVisible()).toBe(takesCoupons)
    // Taking out the currency sign leaves a leading minus or plus in place, so "-￥5.00" counts as
    // -5. A row without a number would become NaN and fail the comparison of the sums.
    const rows = (await page.locator('.checkout-money dd').allInnerTexts()).map((text) =>
      Number(text.replace('￥', '')),
    )
    // Adding decimal fractions leaves tiny rounding errors, so the sums are compared to two
    // decimals instead of exactly.
    expect(rows.reduce((left, row) => left + row, 0)).toBeCloseTo(Number(sum))
    // The second click must not lead to a second order. The check of `newOrders` below would
    // notice one, because `toMatchObject` also compares the length of an array.
    await app.button('提交订单').dblclick()
    await page.getByText(`支付金额${sum}元`).waitFor()
    await app.button('确认支付').tap()
    await app.button('成功').tap()
    await page.getByText('支付成功').waitFor()
    // The init script would fill this key again at a full page load, so the null also depends on
    // the page staying loaded from the submission to the end of the payment.
    if (type === 'bale') expect(await page.evaluate((name) => localStorage.getItem(name), key)).toBeNull()
    expect(newOrders()).toMatchObject([{ promotion: { type }, buyer_message: '请工作日送达' }])
    const answers = expect.arrayContaining([expect.objectContaining({ val: '王敏' })])
    expect(newOrders()[0]?.form).toEqual(asks ? answers : undefined)
    // The order holds cents while the page shows yuan. Rounding is needed because a product such
    // as 19.99 * 100 comes out slightly below 1999.
    expect(newOrders()[0]?.money.pay_money).toBe(Math.round(Number(sum) * 100))
  },
)

test.each([
  ['bargain/payment/payment', 'bargainOrderCreateData', '**/pages/order/list/list'],
  ['presale/payment/payment', 'presaleOrderCreateData', '**/promotionpages/presale/order_list/order_list'],
] as const)(
  'an order at %s whose answer got lost is made once, and can be paid in its list',
  async (...place) => {
    const [address, key, list] = place
    const { page, shop } = app
    // A presale is booked in a list of its own, and the other checkout makes an ordinary order.
    // Adding both lengths lets one check serve both rows of the table.
    const count = () => newOrders().length + shop.state.presales.length
    const before = count()
    await open(address, key)
    // The wildcard leaves the start of the last path part open, so differently named create calls
    // can match. A path ending in "calculate" doesn't end in "reate" and is left alone.
    await app.loseAnswer('/ordercreate/*reate')
    await app.button('提交订单').tap()
    // The presale has one more step, a popup in which the customer accepts that the deposit isn't
    // refunded.
    if (key === 'presaleOrderCreateData') await app.button('同意并下单').tap()
    await app.button('确认支付').tap()
    await app.told('订单已提交，请在订单中支付')
    await page.waitForURL(list)
    // The order exists although the page got no answer. Exactly one more shows that the page led
    // to the list instead of sending the order again.
    expect(count()).toBe(before + 1)
  },
)

test('if a salesman’s customer changes on another phone, no package is ordered before the salesman knows', async () => {
  const { page, shop } = app
  // Setting the same key again replaces the salesman's customer. The second call below thus plays
  // the part of the other phone, without the open page hearing of it.
  const bind = (username: string) =>
    shop.state.staff.bindings.set(app.memberOf('linxiao').member_id, app.memberOf(username).member_id)
  bind('kangning')
  // `open` doesn't fit here: it signs in as a different member and waits for a submit button with
  // another text than the salesman's.
  await page.addInitScript(() => localStorage.setItem('comboOrderCreateData', '{"bl_id":1,"num":1}'))
  await app.openAs('linxiao', '/promotionpages/combo/payment/payment')
  await page.getByText('康宁大药房').first().waitFor()
  await app.button('代客提交').tap()
  // The payment popup has to be open before the customer changes, so that the order was prepared
  // for the first customer and is confirmed for the second.
  await page.getByText('支付金额').waitFor()
  bind('jiren')
  await app.button('确认支付').tap()
  await app.told('客户已切换为“济仁诊所”')
  expect(newOrders()).toEqual([])
})

test.each([
  ['bale/payment/payment', 'baleOrderCreateData'],
  ['presale/payment/payment', 'presaleOrderCreateData'],
] as const)('an order at %s only goes to the address that its customer has seen', async (address, key) => {
  const { page, shop } = app
  const count = () => newOrders().length + shop.state.presales.length
  const before = count()
  await open(address, key)
  await app.button('提交订单').tap()
  if (key === 'presaleOrderCreateData') await app.button('同意并下单').tap()
  // Waiting for the popup makes sure that the order was submitted with the old address before the
  // address changes.
  await app.button('确认支付').waitFor()
  // A colleague changes the address.
  const [place] = shop.state.addresses.of(app.memberOf('jiren').member_id, 1)
  // Writes into the existing address object. If the buyer had no address, the name would go into a
  // throwaway object, and the expected message would not come.
  Object.assign(place ?? {}, { name: '周仓' })
  await app.button('确认支付').tap()
  await app.told('订单有变化，请核对后重新提交')
  await page.getByRole('button', { name: /周仓/ }).waitFor()
  expect(count()).toBe(before)
})

const openRebate = () => open('rebate/rebate/payment', 'pinfanOrderCreateData')

test('a non-refundable deposit needs the customer’s consent, and the balance pays no more than is due', async () => {
  const { page, shop } = app
  const before = shop.state.presales.length
  await open('presale/payment/payment', 'presaleOrderCreateData')
  // The consent switch and the button that opens the agreement share one name, so the role is what
  // tells them apart.
  const consent = page.getByRole('switch', { name: '我已同意定金不退等预售协议' })
  await page.getByRole('button', { name: '我已同意定金不退等预售协议' }).tap()
  await app.reads('定金支付后不予退还', page.getByRole('dialog'))
  await app.button('确定').tap()
  // The switch is on at first. This tap turns it off, which is why the submission is refused, and
  // the next tap turns it on again.
  await consent.tap()
  await app.button('提交订单').tap()
  await app.told('请确定同意定金不退款协议')
  await consent.tap()
  await app.button('提交订单').tap()
  await app.reads('预售商品定金不支持退款', page.getByRole('dialog'))
  await isClear(page, '.confirm-popup')
  // Backing out of the popup must leave nothing booked, as the unchanged number of presales shows.
  await app.button('我再想想').tap()
  expect(shop.state.presales).toHaveLength(before)

  const deposit = await total()
  await app.reads('智能分药盒 七格 ￥68.00 x2 发票 无需发票')
  await app.reads('阶段一：付定金 ￥20.00 阶段二：付尾款 ￥126.00')
  await isClear(page)
  // The usable amount in the payment popup must equal the deposit, here 20.00, even if the buyer's
  // wallet holds more.
  const submit = async () => {
    await app.button('提交订单').tap()
    await app.button('同意并下单').tap()
    await page.getByText(`可用¥${deposit}`).waitFor()
  }
  await submit()
  const offer = presales.find(({ is_deposit_back }) => is_deposit_back)
  if (!offer) throw new Error('no presale')
  const { worth } = offer
  // The offer changes while the payment popup is open, so the confirmation must be refused. Half
  // as much worth again adds a deduction of ￥10.00, and the balance falls from ￥126.00 to ￥116.00.
  offer.worth = worth * 1.5
  onTestFinished(() => void (offer.worth = worth))
  await app.button('确认支付').tap()
  await app.told('订单有变化，请核对后重新提交')
  await app.reads(/定金膨胀 -￥10.00 .* 阶段二：付尾款 ￥116.00/)
  await submit()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  // One entry proves that the refused attempt booked nothing. The deposit is stored in cents, so
  // "20.00" has to match 2000.
  expect(shop.state.presales.slice(before)).toMatchObject([
    { status: 'booked', deposit: Number(deposit) * 100 },
  ])
  const buyer = app.memberOf('jiren')
  // Brings an account to a fixed level by booking the difference, which may be negative: with
  // 100.00 in the account and a target of 1000 cents, it books -9000.
  const setBalance = (account: 'balance' | 'balance_money', cents: number) => {
    const amount = cents - toCents(shop.state.wallets.of(buyer)[account])
    shop.state.wallets.book(buyer, { account, amount, from_type: 'order', type_tag: 0 })
  }
  // Both accounts count towards the payment: 1000 and 2050 cents make the 30.50 expected below.
  // That is less than the balance due, so here the wallet is the limit and not the price.
  setBalance('balance', 1000)
  setBalance('balance_money', 2050)
  await app.button('查看订单').tap()
  await page.waitForURL('**/promotionpages/presale/order_list/order_list')
  const booked = page.getByRole('article').first()
  await booked.getByRole('button', { name: '支付尾款' }).tap()
  await page.getByText('可用¥30.50').waitFor()
  await page.goBack()
  await booked.getByRole('button', { name: offer.goods.name }).tap()
  await page.waitForURL('**/presale/order_detail/order_detail?*')
  await page.getByRole('button', { name: offer.goods.name }).tap()
  // The address contains the id of the offer changed above, which confirms that the booking
  // belongs to this offer.
  await page.waitForURL(`**/presale/detail/detail?id=${offer.id}`)
  await app.button('去付尾款').tap()
  await page.waitForURL('**/promotionpages/presale/order_list/order_list')
})

test('an invoice costs what the checkout shows, is checked, and stays after a visit to the address book', async () => {
  const { page } = app
  await openRebate()
  const plain = await total()
  await page.getByRole('button', { name: '发票 无需发票' }).tap()
  await app.button('不需要').tap()
  await app.button('需要').tap()
  await app.button('电子').tap()
  await app.button('企业').tap()
  // Types key by key, so the field handles spaces while the text grows. The order at the end must
  // have lost the outer spaces and kept the inner one.
  await app.field('发票抬头').pressSequentially(' 集仁 大药房 ')
  await app.field('纳税人识别号').fill('91330106MA00000000')
  await app.field('邮箱').fill('li.na@example')
  await app.button('确定').tap()
  await app.told('请填写正确的邮箱')
  // Leaves the form with the bad address still in it. Submitting must then repeat the message and
  // open the form again, because the next step fills the same field.
  await page.goBack()
  await app.button('提交订单').tap()
  await app.told('请填写正确的邮箱')
  await app.field('邮箱').fill('li.na@my-shop.com.cn')
  await app.button('确定').tap()
  await page.getByText('税费(3%)').waitFor()
  await expect.poll(total).not.toBe(plain)

  // Choosing an address leaves the checkout and comes back to it. The invoice must survive this,
  // both in its label and in the tax that keeps the total above `plain`.
  await page.locator('.checkout-delivery__place').tap()
  await page.getByRole('article').getByRole('button').first().tap()
  await page.getByRole('button', { name: /^发票 电子发票/ }).waitFor()
  await expect.poll(total).not.toBe(plain)
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(newOrders()).toMatchObject([{ invoice: { invoice_type: 2, invoice_title: '集仁 大药房' } }])
})

test.each([
  ['seckill/payment/payment', 'seckillOrderCreateData'],
  ['groupbuy/payment/payment', 'groupbuyOrderCreateData'],
  ['pintuan/payment/payment', 'pintuanOrderCreateData'],
  ['bargain/payment/payment', 'bargainOrderCreateData'],
  ['bale/payment/payment', 'baleOrderCreateData'],
] as const)('submitting an incomplete invoice at %s opens its form', async (address, key) => {
  const { page } = app
  await open(address, key)
  await page.getByRole('button', { name: '发票 无需发票' }).tap()
  await app.button('需要').tap()
  // Closes the form while its fields are still empty. The last step can fill the title only if the
  // refused submission has opened the form again.
  await page.goBack()
  await app.button('提交订单').tap()
  await app.told('请填写发票抬头')
  await app.field('发票抬头').fill('集仁大药房')
})

test('the checkout shows the newest of several calculations, and says why an order is refused', async () => {
  const { page, shop } = app
  await openRebate()
  const express = await total()
  // Holds back the calculation for city delivery, while the later one for pickup gets through. The
  // older answer then arrives last and must not replace the newer total.
  const { release } = await app.holdAnswer('/pinfan/api/ordercreate/calculate')
  await app.button('同城配送').tap()
  await app.button('门店自提').tap()
  await expect.poll(total).not.toBe(express)
  const pickup = await total()
  // The wait has to start before the release, or the response could pass unnoticed.
  const late = page.waitForResponse('**/pinfan/api/ordercreate/calculate')
  release()
  await late
  expect(await total()).toBe(pickup)

  const path = '/pinfan/api/ordercreate/verifyareaorstock'
  // Refuses a single call, so the next tap gets past this check and reaches the creation of the
  // order, which is refused in turn.
  shop.state.faults.set(path, { kind: 'refuse', message: '系统繁忙', times: 1 })
  await app.button('提交订单').tap()
  await app.told('系统繁忙')
  shop.state.faults.set('/pinfan/api/ordercreate/create', { kind: 'refuse', message: '活动已结束', times: 1 })
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.told('活动已结束')
  expect(newOrders()).toEqual([])
})

test('a reloaded checkout keeps its goods even if another one has stored others, and shows why it is refused', async () => {
  const { page, shop } = app
  await openRebate()
  const sum = await total()
  // Runs after the script that has stored the first goods.
  await page.addInitScript(() => localStorage.setItem('pinfanOrderCreateData', '{"pintuan_goods_id":1}'))
  shop.state.faults.set('/pinfan/api/ordercreate/payment', {
    kind: 'refuse',
    message: '系统维护中',
    times: 1,
  })
  await page.reload()
  await page.getByText('系统维护中').waitFor()
  await app.button('重试').tap()
  // The same sum as before the reload shows that the checkout went by its own goods and not by
  // those now stored under the key.
  await expect.poll(total).toBe(sum)
})

test('after the choice of an address, a trade-up continues in a different checkout, which closes once it is paid', async () => {
  const { page } = app
  // Puts the order list into the history first. Going back after the payment must end there, so
  // neither of the two checkouts may remain in between.
  await app.openAs('jiren', '/pages/order/list/list')
  await open('huangou/payment/payment', 'pintuanOrderCreateData')
  await page.locator('.checkout-delivery__place').tap()
  await page.getByRole('article').getByRole('button').first().tap()
  await page.waitForURL('**/promotionpages/pintuan/payment/payment')
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  await page.goBack()
  await page.waitForURL('**/pages/order/list/list')
})

test('an exchange for points alone is made once, at the shown price, and one that also costs money is paid for', async () => {
  const { page, shop } = app
  const pointsLeft = () => shop.state.wallets.of(app.memberOf('jiren')).point
  const before = pointsLeft()
  const coupon = pointOffers.find(({ kind }) => kind === 'coupon')
  if (!coupon) throw new Error('no coupon')
  const { point } = coupon
  await open('point/payment/payment', 'exchangeOrderCreateData')
  await app.reads(new RegExp(`${coupon.name} x1 .*合计：${point}积分`))
  // Raises the price after the page has shown it. The first submission must be refused with the
  // points untouched, and the new price must appear before the customer submits again.
  coupon.point = point + 100
  onTestFinished(() => void (coupon.point = point))
  await app.button('提交订单').tap()
  await app.told('订单有变化，请核对后重新提交')
  await page.getByText(`合计：${point + 100}积分`).waitFor()
  expect(pointsLeft()).toBe(before)

  await app.loseAnswer('/pointexchange/api/ordercreate/create')
  await app.button('提交订单').dblclick()
  await page.getByText('兑换成功').waitFor()
  // The points are taken once, at the raised price, despite both the double click and the lost
  // answer.
  expect(pointsLeft()).toBe(before - point - 100)
  await app.button('回到首页').tap()
  await page.waitForURL('**/pages/index/index/index')

  // Opens the exchange checkout for two pieces of the named goods. `goto` makes a full page load,
  // which runs the added script. Earlier scripts write the same key during that load, so the new
  // data counts only if it is written last.
  const exchange = async (goods: string) => {
    const id = pointOffers.find(({ name }) => name === goods)?.id
    const seed = JSON.stringify({ id, num: 2 })
    await page.addInitScript((text) => localStorage.setItem('exchangeOrderCreateData', text), seed)
    await page.goto('/promotionpages/point/payment/payment')
  }
  await exchange('弹性绷带')
  // Two pieces at 300 points and ￥2.90 make 600 points and ￥5.80; with ￥10.00 for delivery, the
  // money comes to ￥15.80.
  await app.reads(
    /弹性绷带 .*厂家：\S+ 规格：\S+ 效期：\S+ 300积分\+￥2.90 x2 .*所需积分 600积分 运费 \+￥10.00 .*合计：600积分\+￥15.80/,
  )
  await app.seesPictures()
  await isClear(page)
  await app.button('门店自提').tap()
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  await app.button('查看订单').tap()
  // Takes the number of orders as the id of the newest one, which holds as long as ids count up
  // from 1 without gaps.
  await page.waitForURL(`**/detail_pickup?order_id=${shop.state.orders.all.length}`)

  // Without money for the delivery, these goods only cost points.
  await exchange('防水创可贴')
  await app.button('门店自提').tap()
  await app.reads(/合计：300积分 提交订单/)
  // No payment popup follows, since pickup leaves nothing to pay in money and the submission
  // itself completes the exchange.
  await app.button('提交订单').tap()
  await page.getByText('兑换成功').waitFor()
})

test('a prize is sent once, and costs nothing', async () => {
  const { page, shop } = app
  const [box, course] = shop.state.blindBoxes
  const screen = '/otherpages/blindBox/fillAddress/fillAddress?blindbox_goods_id=1&out_trade_no='
  await app.openAs('kangning', `${screen}${box?.out_trade_no}`)
  await app.button('门店自提').waitFor()
  const sums = await app.holdAnswer('/api/ordercreate/calculate')
  await app.button('门店自提').tap()
  await app.field('预留手机').fill('1380000')
  // The customer confirms while the calculation is still held back. Once it arrives, the short
  // phone number must be reported.
  await app.button('确定').tap()
  sums.release()
  await app.told('请输入正确的预留手机')
  await app.field('预留手机').fill('13800000101')
  await app.loseAnswer('/blindbox/api/order/create')
  await app.button('确定').tap()
  await app.told('提交成功')
  await page.waitForURL('**/pages/order/list/list?order_id=*')
  // One order, although the answer to its creation was lost, and with nothing to pay.
  expect(newOrders()).toMatchObject([{ delivery: { type: 'store' }, money: { pay_money: 0 } }])

  await page.goto(`${screen}${course?.out_trade_no}`)
  await app.field('手机号码').fill('')
  await app.button('确定').tap()
  await app.told('请输入您的手机号码')
})
