/*
 * Measures the screens around orders on a small phone, to find rows that break, values that leave
 * their names, pictures of a wrong size and pages that scroll sideways. The tests put long texts,
 * many entries or rare states into the shop or its answers, and then hand `areFitting` a map from
 * addresses to a text that each screen must show. `areFitting` opens them one by one, shrinks the
 * window and runs `findBroken` in the page until nothing is reported. The last screen stays open,
 * and some tests go on measuring there.
 */
import { expect, test } from 'vitest'
import { codeOf } from '../shop/orders/deliveryRecord.ts'
import { shanghaiTime, useApp } from './support/app.ts'
import { areClear, isClear } from './support/clear.ts'
import { detailsFor } from './support/details.ts'
import { orderSeeds } from './support/orderSeeds.ts'

const app = useApp()

/** Lines whose parts have to stay beside each other, with the last part at the right edge. */
const lines = `
  .card-frame__line, .pictured-goods, .order-goods__price, .order-buttons__time, .order-list-head__search,
  .checkout-goods__line, .checkout-goods__price, .checkout-money > div, .checkout-bar, .checkout-delivery__place,
  .order-points, .card-offer, .pay-reward__row, .carrier, .evaluate__bar,
  .refund-type, .refund-card__price, .refund-facts__record, .negotiation__entry header,
  .verify-desk__records, .verify-record__head, .verify-item, .code-detail__total`

/**
 * Runs in the browser. Names the lines whose parts aren't beside each other, the names without their value beside them, and the
 * pictures of goods that are too large or too small.
 */
function findBroken(lines: string) {
  // Playwright sends the source of `findBroken` alone to the page. Its helpers therefore have to
  // be inside it, and the selectors come as an argument that hides the constant of the same name.
  const isBroken = (line: Element) => {
    // Parts without a width are left out, since they take no place in the line and their position
    // would distort the comparison.
    const boxes = [...line.children].map((part) => part.getBoundingClientRect()).filter(({ width }) => width)
    const { paddingRight, borderRightWidth } = getComputedStyle(line)
    // The right edge inside padding and border: a line that ends at 320 with a padding of 12 has
    // its edge at 308.
    const edge = line.getBoundingClientRect().right - parseFloat(paddingRight) - parseFloat(borderRightWidth)
    // The parts are beside each other if one horizontal strip crosses them all, so the lowest top
    // must lie above the highest bottom. Parts from 10 to 30 and from 20 to 50 give 20 and 30,
    // which is fine. With the second from 35 to 50, 35 is not above 30, and the line has wrapped.
    const top = Math.max(...boxes.map((box) => box.top))
    const bottom = Math.min(...boxes.map((box) => box.bottom))
    // An empty part at the end leaves a gap.
    return boxes.length > 0 && (top >= bottom || Math.abs((boxes.at(-1)?.right ?? 0) - edge) > 12)
  }
  const isOfWrongSize = (picture: Element) => {
    // Pictures must be square and between 44 and 120 pixels wide, so that they are neither
    // squeezed nor crowd out the text.
    const { width, height } = picture.getBoundingClientRect()
    return width < 44 || width > 120 || width !== height
  }
  /** A value isn't beside its name, or a text beside its icon. */
  const isApart = (name: Element) => {
    // A name without a next element gives undefined here, and the filter then doesn't report it.
    // Otherwise the value must start right of the name and above its lower edge.
    const value = name.nextElementSibling?.getBoundingClientRect()
    const { right, bottom } = name.getBoundingClientRect()
    return value && (value.left < right || value.top >= bottom)
  }
  // Each finding becomes a class name with the first 20 characters of its text, so a failed
  // comparison with the empty list tells which element is at fault.
  return [
    ...[...document.querySelectorAll(lines)].filter(isBroken),
    ...[...document.querySelectorAll('.app__screen dt, .detail-frame__icon')].filter(isApart),
    ...[
      ...document.querySelectorAll('.pictured-goods img, .checkout-goods__line img, .detail-frame__icon'),
    ].filter(isOfWrongSize),
  ].map(({ className, textContent }) => `${className} ${textContent.trim().slice(0, 20)}`)
}

/** Opens the screens like `areClear`, and makes sure that each fits a small phone, with its lines in order. */
async function areFitting(screens: Record<string, string>) {
  const { page } = app
  for (const screen of Object.entries(screens)) {
    await areClear(page, Object.fromEntries([screen]))
    // Remembered because every screen is opened and checked at the usual size first, and is shrunk
    // only afterwards.
    const size = page.viewportSize()
    await page.setViewportSize({ width: 320, height: 480 })
    // The width by which the content exceeds the screen. Anything above 0 would let the customer
    // scroll sideways.
    const extra = () =>
      page.locator('.screen').evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)
    await expect.poll(extra, { message: screen[0] }).toBe(0)
    // Polled, since the layout may still move after the change of size. The address serves as the
    // message, because one test goes through many screens.
    await expect.poll(() => page.evaluate(findBroken, lines), { message: screen[0] }).toEqual([])
    // Without this, the next screen would be opened at the small size. The size is null if the
    // page has no fixed viewport.
    if (size) await page.setViewportSize(size)
  }
}

test('on a small phone, customers can read and tap everything about their orders, however they get the goods', async () => {
  const details = detailsFor(app.shop.state, app.memberOf('kangning'))
  // `detailsFor` also gives addresses outside this folder, such as those of refunds and reviews,
  // which other tests open.
  const orders = details.filter((address) => address.startsWith('/copyPage/order/'))
  await app.openAs('kangning', '/')
  await areFitting(Object.fromEntries(orders.map((address) => [address, '订单编号'])))
})

test.each([
  [
    'ordinary goods, packages and bargains',
    ['/copyPage/order', '/promotionpages/bale', '/promotionpages/bargain', '/promotionpages/combo'],
  ],
  [
    'groups, large quantities and points',
    ['/promotionpages/groupbuy', '/promotionpages/pintuan', '/promotionpages/point'],
  ],
  [
    'presales, flash sales and topics',
    ['/promotionpages/presale', '/promotionpages/seckill', '/promotionpages/topics'],
  ],
])('on a small phone, customers can read and tap everything at the checkouts of %s', async (_, folders) => {
  const { page, shop } = app
  // The script runs before those of the page on every load, so the checkout finds what is to be
  // bought in the local storage. The seeds are passed as an argument, as the script can't reach
  // the variables of the test.
  await page.addInitScript(
    (seeds) => {
      for (const [name, seed] of Object.entries(seeds)) localStorage.setItem(name, JSON.stringify(seed))
    },
    orderSeeds(shop.state, app.memberOf('kangning')),
  )
  await app.openAs('kangning', '/')
  // Each folder has its checkout at the same place below it, so the address can be derived:
  // `/promotionpages/bale` becomes `/promotionpages/bale/payment/payment`.
  await areFitting(Object.fromEntries(folders.map((folder) => [`${folder}/payment/payment`, '提交订单'])))
})

/** As long as some customers' addresses and wishes are. */
const longText = '示例市城东新区示例大道一百八十八号康宁医药物流园三期五号楼北侧卸货平台，请提前半小时致电'

test('on a small phone, customers can read and tap everything about orders with long texts', async () => {
  const { shop } = app
  const buyer = app.memberOf('kangning')
  for (const order of shop.state.orders.of(buyer.member_id)) {
    const { delivery } = order
    order.buyer_message = longText
    // Not every kind of delivery has an address. The address is replaced by a copy, so an object
    // that is also used elsewhere keeps its text.
    if ('address' in delivery) delivery.address = { ...delivery.address, address: longText }
  }
  const details = detailsFor(shop.state, buyer).filter((address) => address.includes('/order/detail'))
  await app.openAs('kangning', '/')
  // Waits for the long text itself. It is also the message of the buyer, so orders without an
  // address show it too.
  await areFitting(Object.fromEntries(details.map((address) => [address, longText])))
})

test('on a small phone, customers can read and tap everything in their lists of orders, and about refunds in each state', async () => {
  const { shop } = app
  // Such orders are paid in the app or outside it, so they have many buttons.
  await app.changeAnswer('/api/order/lists', ({ data }) => {
    for (const order of data.list) order.settle_type = { is_pay: 0 }
  })
  const lines = shop.state.orders.of(app.memberOf('kangning').member_id).flatMap((order) => order.lines)
  // Keeps one line for each state of the latest refund, since a later line with the same state
  // replaces the earlier one. Lines without a refund all end up under undefined, which is removed
  // next.
  const refunded = new Map(lines.map((line) => [line.refunds?.at(-1)?.status, line.order_goods_id]))
  refunded.delete(undefined)
  const refunds = [...refunded.values()].map(
    (id) => `/otherpages/order/refund_detail/refund_detail?order_goods_id=${id}`,
  )
  await app.openAs('kangning', '/')
  await areFitting({
    '/pages/order/list/list': '代支付',
    '/otherpages/order/activist/activist': '查看详情',
    ...Object.fromEntries(refunds.map((address) => [address, '退款编号'])),
  })
})

test('on a small phone, customers can read and tap everything about refunds, reviews and parcels', async () => {
  const { shop } = app
  const buyer = app.memberOf('kangning')
  const sent = shop.state.orders
    .of(buyer.member_id)
    .findLast(({ status, delivery }) => status === 'shipped' && delivery.type === 'express')
  const refunded = shop.state.orders
    .of(buyer.member_id)
    .flatMap(({ lines }) => lines)
    .find(({ refunds }) => refunds?.at(-1)?.status === 'refunded')
  // Fails with the missing part of the address, so that no screen is left out unnoticed.
  const addressOf = (part: string) =>
    detailsFor(shop.state, buyer).find((address) => address.includes(part)) ?? expect.fail(part)
  await app.openAs('kangning', '/')
  // The record of the negotiation comes last on purpose: it is still open when the colours are
  // counted below.
  await areFitting({
    [addressOf('/refund/refund')]: '退款无需退货',
    [addressOf('/order/evaluate/')]: '描述相符',
    [`/otherpages/order/refund_detail/refund_detail?order_goods_id=${refunded?.order_goods_id}&action=consultrecord`]:
      '卖家',
  })
  /** In how many different colours the rows on the screen are shown. */
  const looks = async () => {
    // Rows that share both text and background colour count as one look, however many there are. A
    // result of 2 means that one kind of row stands out from the rest.
    const rows = app.page.getByRole('main').getByRole('listitem')
    const styles = rows.evaluateAll((all) =>
      all.map((row) => `${getComputedStyle(row).color} ${getComputedStyle(row).backgroundColor}`),
    )
    return new Set(await styles).size
  }
  // The customer's own steps differ from those of the shop, and a parcel's newest step from the earlier ones.
  await expect.poll(looks).toBe(2)
  // Opens the parcel, on which the same count is then repeated for its steps.
  await areFitting({ [`/otherpages/order/logistics/logistics?order_id=${sent?.order_id}`]: '运单号' })
  await expect.poll(looks).toBe(2)
})

test('on a small phone, a verifier can read and tap everything about the codes to redeem', async () => {
  const orders = app.shop.state.orders.of(app.memberOf('kangning').member_id)
  const service = orders.findLast(({ delivery }) => delivery.type === 'virtual') ?? expect.fail('no service')
  service.status = 'completed'
  // The event goes with the new state, so the order has a time at which it was completed.
  service.events.push({ status: 'completed', time: shanghaiTime('2026-03-05T23:30') })
  await app.changeAnswer('/api/verify/lists', ({ data }) => {
    const [record] = data.list
    // Adds eight copies with times one day apart, as a day has 86,400 seconds. If the shop has no
    // record to copy, the list stays as it is.
    for (let use = 1; record && use < 9; use++) data.list.push({ ...record, verify_time: use * 86_400 })
  })
  const verification = '/otherpages/verification'
  await app.openAs('linxiao', '/')
  await areFitting({
    [`${verification}/index/index`]: '核销记录',
    [`${verification}/detail/detail?code=${codeOf(service)}`]: '订单明细',
    [`${verification}/list/list`]: '核销员',
  })
})

test('on a small phone, customers can reach each of many stores and trade-up goods', async () => {
  const { page, shop } = app
  // Starts from the usual order data and raises the number to 12. The spread comes first, since it
  // would otherwise overwrite that number.
  await page.addInitScript((seed) => localStorage.setItem('orderCreateData', JSON.stringify(seed)), {
    ...orderSeeds(shop.state, app.memberOf('kangning')).orderCreateData,
    num: 12,
  })
  // The pattern covers both the first answer and the later calculations. With just one of them
  // changed, the added stores and goods would come and go.
  await app.changeAnswer('/api/ordercreate/{payment,calculate}', ({ data }) => {
    const { express_type = [], goods_list } = data.shop_goods_list
    for (const { store_list = [] } of express_type) {
      const [store] = store_list
      // Adds the stores 11 to 17, seven for each way of delivery that has a store to copy. The
      // test later waits for number 17, the end of the list.
      for (let store_id = 11; store && store_id < 18; store_id++)
        store_list.push({ ...store, store_id, store_name: `${store_id}号提货点` })
    }
    for (const { get_goods_free } of goods_list) {
      const [item] = get_goods_free?.getFreeGoods ?? []
      // Four copies, 9001 to 9004, join the original, which makes the five buttons counted below.
      for (let goods_id = 9001; item && goods_id < 9005; goods_id++)
        get_goods_free.getFreeGoods.push({ ...item, goods_id })
    }
  })
  await app.openAs('kangning', '/')
  await areFitting({ '/copyPage/order/payment/payment': '请选择换购商品' })
  // The row scrolls instead of squeezing its goods.
  const teas = page.getByRole('button', { name: /^菊花决明子茶/ })
  await expect.poll(() => teas.count()).toBe(5)
  // The same height on the screen for the first and the last shows that all are in one row, and
  // the width shows that none was squeezed to fit.
  const [first, last] = [await teas.first().boundingBox(), await teas.last().boundingBox()]
  expect(last?.width).toBeGreaterThan(130)
  expect(last?.y).toBe(first?.y)
  expect((await teas.first().locator('img').boundingBox())?.height).toBeLessThan(130)
  await app.button('门店自提').tap()
  await page.getByRole('button', { name: /提货点 营业时间/ }).tap()
  await page.getByText('17号提货点').waitFor()
  await isClear(page, '.bottom-sheet')
  // `findBroken` gets the rows of the sheet as its lines here, while its checks of names and
  // pictures still cover the page.
  await expect.poll(() => page.evaluate(findBroken, '.store-sheet__store')).toEqual([])
  await app.button('关闭').tap()
  await app.button('提交订单').tap()
  const popup = page.getByRole('dialog', { name: '支付方式' })
  // The rows have to be there before they are measured. With none on the screen, `findBroken`
  // would return an empty list and the check would pass for nothing.
  await popup.getByRole('radio').first().waitFor()
  await expect.poll(() => page.evaluate(findBroken, '.payment__row')).toEqual([])
})

test('on a small phone, customers can reach each of many reasons, proofs and parcels', async () => {
  const { page, shop } = app
  const orders = shop.state.orders.of(app.memberOf('kangning').member_id)
  const paid = orders.findLast(({ status }) => status === 'paid')
  const offline = orders.findLast(({ status, settlement }) => status === 'unpaid' && !settlement.is_pay)
  const sent = orders.findLast(({ status, delivery }) => status === 'shipped' && delivery.type === 'express')
  // The order is changed below, so a missing one has to stop the test here. This also removes
  // undefined from its type.
  if (!offline) throw new Error('no order that is paid outside the app')
  const numbers = Array.from({ length: 12 }, (_, index) => index + 1)
  // The query makes twelve different addresses out of a single picture.
  offline.vouchers = numbers.map((number) => `upload/entry/物流.png?${number}`)
  await app.changeAnswer('/api/orderrefund/refundData', ({ data }) => {
    data.refund_reason_type = numbers.map((number) => `原因${number}`)
  })
  await app.changeAnswer('/api/order/package*', ({ data }) => {
    // The copies follow the parcels that the shop already gave, so number 12 is the last and the
    // hardest to reach.
    for (const number of numbers) data.push({ ...data[0], package_name: `第${number}件` })
  })

  await app.openAs(
    'kangning',
    `/otherpages/order/refund/refund?order_goods_id=${paid?.lines[0]?.order_goods_id}`,
  )
  await page.getByRole('button', { name: /^退款无需退货/ }).tap()
  await app.field('退款原因：').tap()
  // The last reason shows that the sheet has its full length before it is checked for anything
  // covered.
  await page.getByText('原因12').waitFor()
  await isClear(page, '.bottom-sheet')

  await page.goto(`/pages/order/list/list?order_id=${offline.order_id}`)
  await app.button('上传凭证').tap()
  await page.getByRole('img', { name: '支付凭证12' }).waitFor()
  await isClear(page, '.bottom-sheet')
  await expect.poll(() => page.evaluate(findBroken, '.upload-pay-img header')).toEqual([])

  await areFitting({ [`/otherpages/order/logistics/logistics?order_id=${sent?.order_id}`]: '第12件' })
  // Tapping the last parcel proves that the row of parcels can be brought that far on a small
  // phone.
  await page.getByText('第12件').tap()
  await isClear(page)
})
