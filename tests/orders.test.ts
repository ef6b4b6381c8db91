/*
 * Exercises the list of orders from end to end: its cards, tabs, search and filter, what can be
 * done with an order, and how it follows changes made elsewhere, along with the screen where the
 * documents of goods are downloaded. The tests act through the page and check the result in the
 * shop's state, or change that state behind the page and check what the page makes of it. `card`
 * finds an order by a text on it, and `tap` presses one of its buttons. Held, refused and missing
 * answers are arranged before the tap that causes the request.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { closeOrder } from '../shop/orders/life.ts'
import { completeOrder } from '../shop/orders/moves.ts'
import { writePdf } from '../shop/uploads/pdf.ts'
import { dateText } from '../src/services/time.ts'
import { read, useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'
import { isUncovered } from './support/isUncovered.ts'

const app = useApp()

const list = '/pages/order/list/list'
/**
 * Gives the orders oldest first, so `at(-1)` is the newest and `findLast` searches from the top of
 * the list. They are the shop's own objects: a test can keep one and see its status change.
 */
const ordersOf = (username: string) => app.shop.state.orders.of(app.memberOf(username).member_id)

/** The card of an order. */
const card = (text: string) => app.page.getByRole('article').filter({ hasText: text }).first()
/**
 * The name has to be exact, because the label for paying is also a part of the label for having
 * someone else pay.
 */
const tap = (text: string, name: string) => card(text).getByRole('button', { name, exact: true }).tap()

test('the list shows the state and price of each order, and what can be done with it', async () => {
  const herb = mainSku(goodsNamed('枸杞子'))
  const { attr_place, attr_production_date, attr_factory } = attributesOf(herb)
  const withHerb = ordersOf('kangning').findLast(({ status }) => status === 'paid')
  // Puts a herb into a paid order, as herbs show their place of origin and production date where
  // other goods show an expiry date.
  Object.assign(withHerb?.lines[0] ?? {}, { sku: herb })
  await app.openAs('kangning', list)
  /** The cards without their goods. */
  const cards = async () => {
    const texts = await app.page.getByRole('article').allInnerTexts()
    // Cuts a card down to its state and what follows the goods. '订单号：DD12 待付款 板蓝根颗粒 ￥1.00 共2件商品'
    // becomes '待付款 共2件商品'. The lookahead stops before the total and keeps it.
    return texts.map((text) => text.replace(/\s+/g, ' ').replace(/^订单号：DD\d+ (\S+) .*?(?=共\d)/, '$1 '))
  }
  // Compares the whole array, so the number of cards and their order count as well. The buttons at
  // the end of each text show what its state allows, such as confirming receipt for shipped orders
  // only.
  await expect
    .poll(cards)
    .toEqual([
      expect.stringMatching(
        /^待付款 共11件商品 实付款：￥127.70 结算方式 在线支付 剩余时间： 00:2\d:\d\d 关闭订单 代支付 支付$/,
      ),
      expect.stringMatching(/^待付款 共2件商品 实付款：￥27.40 结算方式 对公转账 .* 上传凭证 关闭订单$/),
      '待发货 共3件商品 实付款：￥52.70 结算方式 在线支付 再次购买',
      '待发货 共4件商品 实付款：￥194.40 结算方式 在线支付 再次购买',
      '已发货 共38件商品 实付款：￥140.00 结算方式 在线支付 确认收货',
      '待使用 共1件商品 实付款：￥199.00 结算方式 在线支付 再次购买',
      '待提货 共1件商品 实付款：￥9.90 结算方式 在线支付 再次购买',
      '已发货 共4件商品 实付款：￥76.40 结算方式 在线支付 查看物流 确认收货',
      '已发货 共1件商品 实付款：￥58.60 结算方式 在线支付 查看物流 确认收货',
      '已完成 共2件商品 实付款：￥360.00 结算方式 在线支付 评价 再次购买',
    ])
  // Two bottles at ￥13.70 make the ￥27.40 that the second card above shows as its price.
  expect((await card('急支糖浆').innerText()).replace(/\s+/g, ' ')).toMatch(
    /急支糖浆 100ml 规格：100ml 单位：瓶 效期：[-\d]+ 厂家：溪堤中药 ￥13.70 ×2 共2件/,
  )
  await card('急支糖浆').locator('img[src*="急支糖浆_"]').waitFor()
  await app.reads(/^订单列表 /)
  await app.reads(
    `枸杞子 250g 规格：250g 单位：袋 产地：${attr_place} 生产日期：${attr_production_date} 厂家：${attr_factory} ￥`,
    card('枸杞子'),
  )
  await app.reads(/药师继续教育课程 规格：30学时 .* 30学时 ￥180.00 ×2 共2件/, card('药师继续教育课程'))
  await isClear(app.page)

  const json = { code: 0, data: { evaluate_audit: 1, evaluate_show: 1, evaluate_status: 0 } }
  await app.page.route('**/api/goodsevaluate/config*', (route) => route.fulfill({ json }))
  await app.page.reload()
  // With reviews switched off, the last card loses its button for them and keeps the one for
  // buying again.
  await expect.poll(async () => (await cards()).at(-1)).toMatch(/在线支付 再次购买$/)
  // The customer centre doesn't count what could be evaluated either.
  await app.page.goto('/pages/member/index/index')
  await app.button('2 待付款').waitFor()
  await app.button('已完成').waitFor()
})

test('an order is paid, sent, received and bought again', async () => {
  const { page, shop } = app
  await app.openAs('kangning', `${list}?status=waitpay`)
  await tap('板蓝根颗粒', '代支付')
  await page.getByText('您是否确定代支付！').waitFor()
  // Searched within the dialog, since the screen has a button of the same name for going back.
  await page.getByRole('dialog').getByRole('button', { name: '返回' }).tap()
  await tap('板蓝根颗粒', '支付')
  await page.getByText('支付金额127.70元').waitFor()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  // The newest order is the one just paid. It is read once, and its status is checked again after
  // the delivery.
  const order = ordersOf('kangning').at(-1)
  expect(order?.status).toBe('paid')

  // Lets the shop send the order, which the customer can't do. The list is asked again when the
  // tab is changed.
  await page.request.get(`/_shop/order?order_id=${order?.order_id}`)
  await page.goBack()
  await page.getByRole('tab', { name: '待收货' }).tap()
  await tap('板蓝根颗粒', '确认收货')
  await page.getByText('您确定已经收到货物了吗？').waitFor()
  await app.button('确定').tap()
  await app.told('收货成功')
  // A completed order no longer belongs under this tab, so its card has to leave without a reload.
  await card('板蓝根颗粒').waitFor({ state: 'detached' })
  expect(order?.status).toBe('completed')

  await page.getByRole('tab', { name: '已完成' }).tap()
  const other = order?.lines.find(({ sku }) => sku.goods.name !== '板蓝根颗粒')?.sku
  if (!other) throw new Error('no other goods')
  // Sells the whole remaining stock of the other goods to another customer. Buying again can then
  // bring just one of the order's goods into the cart, which the length of 1 below confirms.
  shop.state.stock.sell(other, shop.state.stock.of(other), app.memberOf('jiren').member_id)
  // Refuses a single time, so the first tap shows the shop's message and the second goes through.
  shop.state.faults.set('/api/cart/rebuyorder', { kind: 'refuse', message: '商品已下架', times: 1 })
  await tap('板蓝根颗粒', '再次购买')
  await app.told('商品已下架')
  await tap('板蓝根颗粒', '再次购买')
  await page.waitForURL('**/pages/goods/cart/cart')
  await page.getByText('板蓝根颗粒').first().waitFor()
  expect(shop.state.carts.linesOf(app.memberOf('kangning').member_id)).toHaveLength(1)
  await app.button('返回').tap()
  // Back from the cart, the list must still be under the tab for completed orders, where this
  // order now is.
  await card('板蓝根颗粒').waitFor()
  await page.getByRole('tab', { name: '全部' }).tap()
  await card('急支糖浆').waitFor()
})

test('after a login for the completed orders, a customer orders again from them, and sees the new order', async () => {
  const { page } = app
  // The address names a state, and the tab for it must still be selected after the login has come
  // in between.
  await page.goto(`${list}?status=waitrate`)
  await app.logIn('kangning')
  await page.getByRole('tab', { name: '已完成', selected: true }).waitFor()
  await tap('乳清蛋白粉', '再次购买')
  await page.getByRole('button', { name: /^结算/ }).tap()
  await page.getByText('货到付款').tap()
  await app.field('冷链收货人').fill('王药师')
  // Starts recording before the order is placed. The array fills as requests are sent, so its
  // length can be polled later.
  const counted = app.sentTo('/api/cart/count')
  await app.button('提交订单').tap()
  await app.told('交易成功')
  // The number at the cart follows.
  await expect.poll(() => counted.length).toBeGreaterThan(0)
  // The number is looked up after the success message, when the newest order is the one just
  // placed.
  await card(ordersOf('kangning').at(-1)?.order_no ?? '').waitFor()
})

test('orders that are paid together cost the sum of their prices', async () => {
  const { page } = app
  await app.openAs('kangning', '/tosubcontract/membersalControl/menberprderlist/list?id=5&status=waitpay')
  // 25.20 + 105.70 = 130.90, the single amount asked for below.
  for (const price of ['￥25.20', '￥105.70']) await card(price).getByRole('checkbox').check()
  await app.button('合并付款').tap()
  await page.getByText('支付金额130.90元').waitFor()
  const begun = app.sentTo('/api/order/pay')
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  // A joint payment names its orders in one text, separated by commas. The ids are split and
  // compared as text, because those of the shop are numbers.
  const ids = begun.flatMap(({ order_ids = '' }) => order_ids.split(','))
  const paid = app.shop.state.orders.all.filter(({ order_id }) => ids.includes(String(order_id)))
  expect(paid.map(({ status }) => status)).toEqual(['paid', 'paid'])
})

test('an order that was paid elsewhere also shows as paid in the list', async () => {
  const { page, shop } = app
  await app.openAs('kangning', list)
  await card('板蓝根颗粒').getByRole('button', { name: '支付', exact: true }).waitFor()
  // Settles the payment in the shop after the list has loaded, so the card still offers to pay.
  shop.state.payments.settle(ordersOf('kangning').at(-1)?.out_trade_no)
  await card('板蓝根颗粒').getByRole('button').first().tap()
  await page.getByRole('heading', { name: '待发货' }).waitFor()
  await page.goBack()
  // The list isn't reloaded by the test: it has to take over the new state when the customer
  // returns from the details.
  await card('板蓝根颗粒').getByText('待发货').waitFor()
})

test.each(['/pages/order/list/list', '/copyPage/order/detail/detail'])(
  'an order whose time runs out on %s is shown as closed',
  async (screen) => {
    const { page, shop } = app
    const order = ordersOf('kangning').at(-1) ?? expect.fail('no order')
    // The clock has to be replaced before the page opens, or the countdown would already run on
    // the real one.
    await page.clock.install()
    await app.openAs('kangning', `${screen}?order_id=${order.order_id}`)
    await app.button('支付').waitFor()
    // The replaced clock belongs to the page alone. In the shop no time passes, so the order is
    // closed here by hand.
    closeOrder(shop.state, order)
    // `autoClose` is in seconds and the clock takes milliseconds. The two extra seconds carry the
    // countdown safely past zero.
    await page.clock.fastForward((shop.state.orders.autoClose + 2) * 1000)
    await page.getByText('已关闭').first().waitFor()
    await expect.poll(() => app.button('支付').count()).toBe(0)
  },
)

test('an order that is still open after its time to pay shows no countdown', async () => {
  const transfer = ordersOf('kangning').find(
    ({ status, settlement }) => status === 'unpaid' && !settlement.is_pay,
  )
  const { events, order_no } = transfer ?? expect.fail('no order')
  // Moves the events back by the full time to pay, so the deadline has passed although the order
  // is still unpaid.
  events.forEach((event) => (event.time -= app.shop.state.orders.autoClose))
  await app.openAs('kangning', `${list}?status=waitpay`)
  // Waits for the card's button first, since the count of timers on the next line doesn't wait.
  await card(order_no).getByRole('button', { name: '关闭订单' }).waitFor()
  expect(await card(order_no).getByRole('timer').count()).toBe(0)
})

test('if the shop refuses to change an order, the list shows what has become of it meanwhile', async () => {
  const { shop } = app
  await app.openAs('kangning', list)
  const sent = ordersOf('kangning').findLast(({ status }) => status === 'shipped') ?? expect.fail('no order')
  // The old state must be on the screen before the shop changes it. Otherwise the list might load
  // the new one, and the button would not be there to tap.
  await card(sent.order_no).getByText('已发货').waitFor()
  completeOrder(shop.state, sent)
  await tap(sent.order_no, '确认收货')
  await app.button('确定').tap()
  // After the refusal, the card must not stay as it was: it shows the completed order without any
  // further action.
  await app.told('订单当前状态不能确认收货')
  await card(sent.order_no).getByText('已完成').waitFor()

  const unpaid = ordersOf('kangning').at(-1) ?? expect.fail('no order')
  // The same for closing: the order is paid in the shop while its card still offers to close it.
  shop.state.payments.settle(unpaid.due)
  await tap(unpaid.order_no, '关闭订单')
  await app.button('确定').tap()
  await app.told('订单已支付或已关闭，不可以关闭哦!')
  await card(unpaid.order_no).getByText('待发货').waitFor()
})

test('a customer who goes back before a delivery is confirmed sees the order’s new state in the list', async () => {
  const { page } = app
  const order = ordersOf('kangning').findLast(({ status }) => status === 'shipped') ?? expect.fail('no order')
  await app.openAs('kangning', `${list}?order_id=${order.order_id}`)
  await card(order.order_no).getByRole('button').first().tap()
  await page.getByRole('heading', { name: '已发货' }).waitFor()
  // `send` gets its real function inside the promise. The empty one before that satisfies the
  // compiler, which can't tell that the promise calls its function at once.
  let send = () => {}
  const released = new Promise<void>((resolve) => (send = resolve))
  await page.route('**/api/order/takedelivery', async (route) => {
    // Keeps the confirmation from reaching the shop until `send` is called, which gives the
    // customer time to go back.
    await released
    await route.continue()
  })
  await app.button('确认收货').tap()
  await app.button('确定').tap()
  // The disabled button shows that the request is under way, and that a second tap can't send
  // another.
  await expect.poll(() => app.button('确认收货').isDisabled()).toBe(true)
  await page.goBack()
  await card(order.order_no).getByText('已发货').waitFor()
  // For a moment, the app takes the step back for one of its own. Only a test would be quick enough to notice.
  await page.waitForTimeout(200)
  // Only now does the shop confirm the delivery. The screen that asked for it is closed, so the
  // news has to reach the list.
  send()
  await card(order.order_no).getByText('已完成').waitFor()
  // The list began with this order alone, but a customer who comes back sees all of them.
  await card('板蓝根颗粒').waitFor()
})

test('the list stays where it is when a delivery far down is confirmed', async () => {
  const { page } = app
  // Leaves out the thirty newest orders, so the one chosen is well below the cards that are loaded
  // at first.
  const older = ordersOf('kangning').slice(0, -30)
  const old = older.findLast(({ delivery }) => delivery.type === 'express') ?? expect.fail('no old order')
  old.status = 'shipped'
  await app.openAs('kangning', list)
  const comesCloser = async () => {
    // More orders are loaded as the end of the list comes near, so the scrolling is repeated until
    // the card appears.
    await page.locator('.screen').evaluate((screen) => screen.scrollBy(0, 2000))
    return card(old.order_no).isVisible()
  }
  await expect.poll(comesCloser).toBe(true)
  // However far down the customer is, the other states and the search are in view.
  for (const part of [page.getByRole('tab', { name: '待发货' }), page.getByRole('searchbox')])
    expect(await isUncovered(part)).toBe(true)
  await tap(old.order_no, '确认收货')
  await app.button('确定').tap()
  await app.told('收货成功')
  // Runs in the page and is true if at least a part of the card is within the window. A list that
  // began again at the top after the confirmation would fail this.
  const isInView = (one: Element) => {
    const { top, bottom } = one.getBoundingClientRect()
    return bottom > 0 && top < window.innerHeight
  }
  await card(old.order_no).getByText('已完成').waitFor()
  expect(await card(old.order_no).evaluate(isInView)).toBe(true)
})

test('a customer who opens a different screen before the goods are in the cart stays there, and is told', async () => {
  const { page } = app
  await app.openAs('kangning', list)
  const details = '**/copyPage/order/detail/detail?*'
  await page.route('**/api/cart/rebuyOrder*', async (route) => {
    // Holds the request until the details are open, which guarantees that the answer comes after
    // the customer has moved on.
    await page.waitForURL(details)
    await route.continue()
  })
  const counted = app.sentTo('/api/cart/count')
  const again = page.getByRole('button', { name: '再次购买' })
  await again.first().tap()
  // Counts the buttons that can still be pressed. All of them have to be disabled while one
  // purchase is under way, not just the one that was tapped.
  await expect.poll(() => again.and(page.locator(':enabled')).count()).toBe(0)
  await card('急支糖浆').getByRole('button', { name: '急支糖浆' }).first().tap()
  await app.told('加入购物车')
  // The cart would be the usual next screen, as in the test of buying again. Here the customer
  // must not be pulled away from the details.
  await page.waitForURL(details)
  // The number at the cart follows.
  await expect.poll(() => counted.length).toBeGreaterThan(0)
})

test('other goods in the cart aren’t taken for those that were to be bought again', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('kangning')
  await app.openAs('kangning', `${list}?status=complete`)
  // Breaks off the first request and lets the second through.
  await page.route('**/api/cart/rebuyOrder*', (route) => route.abort(), { times: 1 })
  const again = page.getByRole('button', { name: '再次购买' }).first()
  await again.tap()
  await app.told('网络异常')
  // Something is now in the cart that doesn't come from the order. If the app took a filled cart
  // as proof that the first attempt had worked, the second tap would add nothing.
  shop.state.carts.put(member_id, mainSku(goodsNamed('对乙酰氨基酚片')), 2)
  await again.tap()
  await page.waitForURL('**/pages/goods/cart/cart')
  // One line is the goods put in above, which leaves two for the goods of the order.
  expect(shop.state.carts.linesOf(member_id)).toHaveLength(3)
})

test('an order that was just closed can’t be used until the shop is done with it', async () => {
  const { page } = app
  await app.openAs('kangning', list)
  // Cancelling first shows that the order remains open, as the second round needs its button
  // again.
  for (const answer of ['取消', '确定']) {
    await tap('板蓝根颗粒', '关闭订单')
    await page.getByText('您确定要关闭该订单吗？').waitFor()
    await app.button(answer).tap()
  }
  await card('板蓝根颗粒').getByText('订单正在处理中...').waitFor()
  // The other order must stay usable: just the one being closed is blocked.
  await card('急支糖浆').getByRole('button', { name: '关闭订单' }).waitFor()
  await card('板蓝根颗粒').getByRole('button', { name: '再次购买' }).waitFor()

  // The refusal's own message ends up in the middle of a longer sentence, as the text awaited
  // below shows.
  await page.request.get('/_shop/fault?path=/api/order/close&kind=refuse&message=订单已支付，')
  await tap('急支糖浆', '关闭订单')
  await app.button('确定').tap()
  await app.told('当前订单可能存在拼团，维权等操作，订单已支付，不可以关闭哦!')

  app.shop.state.faults.clear()
  // From here on the list gets no answer, so the page can't learn whether the order was closed.
  // The note about processing still has to disappear at some point.
  app.shop.state.faults.set('/api/order/lists', { kind: 'silent' })
  await tap('急支糖浆', '关闭订单')
  await app.button('确定').tap()
  await card('急支糖浆').getByText('订单正在处理中...').waitFor()
  await card('急支糖浆').getByText('订单正在处理中...').waitFor({ state: 'detached' })
})

test('an order that the shop closes with a delay can’t be paid or closed again, even on the screen below', async () => {
  const { page } = app
  const order = ordersOf('kangning').findLast(({ status }) => status === 'unpaid') ?? expect.fail('no order')
  await page.route('**/api/order/close', async (route) => {
    // The page hears of success at once, while the order in the shop is closed 1.2 seconds later.
    // In between, the shop still reports it as unpaid.
    setTimeout(() => closeOrder(app.shop.state, order), 1200)
    await route.fulfill({ json: { code: 0, message: '', data: null } })
  })
  await app.openAs('kangning', list)
  await card(order.order_no).getByRole('button').first().tap()
  await app.button('关闭订单').tap()
  await app.button('确定').tap()
  await expect.poll(() => app.button('关闭订单').count()).toBe(0)
  await page.goBack()
  // The list below the details was loaded while the order was open. It has to show the order as
  // being processed instead of offering the old buttons.
  await card(order.order_no).getByText('订单正在处理中...').waitFor()
  await card(order.order_no).getByRole('button', { name: '再次购买' }).waitFor()
  // The pattern matches every label that contains paying or closing, so paying for someone else is
  // covered too.
  expect(
    await card(order.order_no)
      .getByRole('button', { name: /支付|关闭/ })
      .count(),
  ).toBe(0)
})

test('orders are found by word, day and state, and the list keeps its place', async () => {
  const { page } = app
  const asked = app.sentTo('/api/order/lists')
  await app.openAs('kangning', `${list}?order_id=${ordersOf('kangning').at(-1)?.order_id}`)
  await card('板蓝根颗粒').waitFor()
  // An id in the address limits the list to that order.
  await expect.poll(() => page.getByRole('article').count()).toBe(1)
  await page.getByRole('searchbox').fill('口服液')
  await page.getByRole('searchbox').press('Enter')
  await card('蓝芩口服液').waitFor()
  // The search ignores that limit, as the order it began with disappears and others are found. The
  // request below confirms it with an `order_id` of 0.
  await card('板蓝根颗粒').waitFor({ state: 'detached' })

  await app.button('筛选').tap()
  for (const name of ['开始日期', '结束日期']) {
    await app.button(name).tap()
    const picker = page.getByRole('dialog', { name })
    if (name === '开始日期')
      await picker.getByRole('button', { name: '2001', exact: true }).dispatchEvent('click')
    await picker.getByRole('button', { name: '确定' }).tap()
    await picker.waitFor({ state: 'hidden' })
  }
  await app.button('确认').tap()
  // Just the year of the first day was chosen, so its month and day are matched by shape. The last
  // day was left as offered, which is today.
  const days = { start_time: expect.stringMatching(/^2001-\d\d-\d\d$/), end_time: dateText(new Date()) }
  await expect.poll(() => asked.at(-1)).toMatchObject({ order_status: 'all', keyword: '口服液', ...days })
  await page.getByRole('tab', { name: '待付款' }).tap()
  await page.getByText('暂无相关订单').waitFor()
  // Changing the tab keeps the word and the days, and replaces nothing but the state.
  expect(asked.at(-1)).toMatchObject({ order_status: 'waitpay', keyword: '口服液', order_id: '0', ...days })

  // A new search is for all days.
  await app.button('清空').tap()
  await card('板蓝根颗粒').waitFor()
  // Clearing removes the word and both days together, while the tab stays selected.
  expect(asked.at(-1)).toMatchObject({
    order_status: 'waitpay',
    keyword: '',
    start_time: '',
    end_time: '',
  })
  await page.getByRole('tab', { name: '已完成' }).tap()
  await card('乳清蛋白粉').waitFor()
  // The orders scroll behind the tabs.
  const isAbove = (tabs: Element) =>
    Array.from({ length: 20 }, () => {
      // Scrolls in 20 steps of 20 pixels and looks each time at a point within the tabs. If a card
      // covered them at any step, `elementFromPoint` would return something outside the tabs.
      tabs.closest('.screen')?.scrollBy(0, 20)
      const { left, top } = tabs.getBoundingClientRect()
      return tabs.contains(document.elementFromPoint(left + 60, top + 20))
    }).every(Boolean)
  expect(await page.getByRole('tablist').evaluate(isAbove)).toBe(true)
  // The fortieth order from the end, which the list doesn't hold until it has been scrolled far
  // down.
  const old = card(ordersOf('kangning').at(-40)?.order_no ?? '')
  const comesCloser = async () => {
    await page.locator('.screen').evaluate((screen) => screen.scrollBy(0, 2000))
    return old.isVisible()
  }
  await expect.poll(comesCloser).toBe(true)
  // The tabs stay in view.
  expect((await page.getByRole('tablist').boundingBox())?.y).toBeGreaterThan(0)
  await old.getByRole('button').first().tap()
  await page.waitForURL('**/copyPage/order/detail/detail?*')
  await page.goBack()
  // Tapping the old card shows that it is still there after the return. A list that had started
  // over would not have loaded it.
  await old.getByText('订单号').tap()
})

test('a salesman can look at the orders of a customer, but not change them', async () => {
  const { page } = app
  const { member_id } = app.memberOf('kangning')
  const { member_id: salesman_id } = app.memberOf('linxiao')
  const counts = () => {
    // Without a state, this counts all orders. The numbers come from the shop at the time of the
    // call, except for the 2 unpaid ones, which are written out.
    const numberOf = (status?: string) =>
      ordersOf('kangning').filter((order) => !status || order.status === status).length
    return `全部 ${numberOf()} 待付款 2 待发货 ${numberOf('paid')} 待收货 ${numberOf('shipped')} 已完成 ${numberOf('completed')}`
  }
  const asked = app.sentTo('/api/order/lists')
  await app.openAs('linxiao', `${list}?ifAllType=true&member_id=${member_id}&salesman_id=${salesman_id}`)
  await card('板蓝根颗粒').waitFor()
  // Both ids have to be sent along, for the shop to know whose orders are wanted and who is
  // asking.
  expect(asked.at(-1)).toMatchObject({ member_id: String(member_id), salesman_id: String(salesman_id) })
  const tabs = () => read(page.getByRole('tablist'))
  await expect.poll(tabs).toBe(counts())
  await page.getByRole('searchbox').fill('急支糖浆')
  await page.getByRole('searchbox').press('Enter')
  // The numbers at the tabs follow the search: of the two unpaid orders, one contains this word.
  await page.getByRole('tab', { name: /待付款\s*1/ }).waitFor()
  await app.button('清空').tap()
  await expect.poll(tabs).toBe(counts())
  // Even opening the details is a button on a card, so a count of 0 rules out every action.
  await expect.poll(() => page.getByRole('article').getByRole('button').count()).toBe(0)

  await page.goto(`${list}?disable=true&member_id=${member_id}`)
  await card('板蓝根颗粒').waitFor()
  expect(await page.getByRole('article').getByRole('button').count()).toBe(0)
  // The same address with a member whose orders this salesman may not see leads to a message
  // instead of a list.
  await page.goto(`${list}?disable=true&member_id=20`)
  await page.getByText('您没有查看权限').waitFor()
})

test('the documents of a goods item are saved on the phone', async () => {
  const { page } = app
  const goods_id = ordersOf('kangning').at(-1)?.lines[0]?.sku.goods.goods_id
  await app.openAs(
    'kangning',
    `/subcontractingPages/orderDatdDetail/orderDatdDetail?name=1&goodsId=${goods_id}`,
  )
  await app.reads('下载产品资料 板蓝根颗粒说明书 pdf 药品注册批件 png 生产企业许可证 jpg')
  for (const [name, type, words] of [
    ['药品注册批件', 'png', '图片已保存到相册'],
    ['生产企业许可证', 'jpg', '图片已保存到相册'],
    ['板蓝根颗粒说明书', 'pdf', '文件已保存'],
  ] as const) {
    // The wait begins before the tap, or a quick download could be over before anyone listens for
    // it.
    const saved = page.waitForEvent('download')
    await app.button(`下载${name}`).tap()
    expect((await saved).suggestedFilename()).toBe(`${name}.${type}`)
    await app.told(words)
  }
  await app.button('重置').first().tap()
  // Lets the request for the file fail after it has succeeded before, so the message is about this
  // attempt and not about the document.
  await page.route('**/upload/document/**', (route) => route.abort())
  await app.button('下载板蓝根颗粒说明书').tap()
  await app.told('下载失败')
})

/** Opens the documents of a goods item that has a single report. */
async function openReport(path: string) {
  const reports = [{ name: '检验报告', type: 'pdf', path }]
  // Answers for the shop with one report and no product documents, which lets each test choose the
  // path of the file.
  await app.page.route('**/api/order/orderGoodsAnnex', (route) =>
    route.fulfill({ json: { code: 0, product_data: null, inspection_data: reports } }),
  )
  await app.openAs('kangning', '/subcontractingPages/orderDatdDetail/orderDatdDetail?name=2&goodsId=1')
}

test('a report whose address has a "%" is saved even if the customer leaves the screen', async () => {
  // The "%" is followed by "25", which together are the code for "%" in an address. Decoding this
  // name without encoding it first would turn '5%250ml' into '5%0ml', and the file would not be
  // found.
  const path = 'upload/document/葡萄糖注射液5%250ml 检验报告.pdf'
  app.shop.state.uploads.set(path, writePdf('检验报告'))
  await openReport(`/${path}?sign=a%2Bb%3D`)
  // The pattern contains the signature as it was given. If the app decoded or encoded it again,
  // the request would not match and `asked` would not be fulfilled.
  const report = await app.holdAnswer('/upload/document/*?sign=a%2Bb%3D')
  const saved = app.page.waitForEvent('download')
  await app.button('下载检验报告').tap()
  // The customer leaves once the request is under way and before it is answered, so the file
  // arrives on a different screen.
  await report.asked
  await app.button('返回').tap()
  await app.page.waitForURL('**/pages/index/index/index')
  report.release()
  await saved
  await app.told('文件已保存')
})

test('in the app on an iPhone’s home screen, a report that took long is shared after one more tap', async () => {
  const { page, button } = app
  await page.addInitScript(() => {
    // The outcomes of four attempts in turn: refused because the tap is too long ago, closed by
    // the customer, refused again, and at last shared. The empty text stands for success.
    const outcomes = ['NotAllowedError', 'AbortError', 'NotAllowedError', '']
    const share = () => {
      const name = outcomes.shift()
      return name ? Promise.reject(new DOMException('', name)) : Promise.resolve()
    }
    // Makes the page look like an app on the home screen that can share files. It has to happen
    // before the app's own scripts run.
    Object.assign(navigator, { standalone: true, canShare: () => true, share })
  })
  // Counts ordinary downloads. The count has to stay at 0, because here the file is handed over by
  // sharing.
  let downloads = 0
  page.on('download', () => (downloads += 1))
  const path = 'upload/document/report.pdf'
  app.shop.state.uploads.set(path, writePdf('检验报告'))
  await openReport(`/${path}`)
  // The customer closes the share sheet, and tries again.
  await button('下载检验报告').tap()
  // A fresh tap gives the permission to share that was lost while the report was loading. The
  // first time, the customer closes the sheet, so the whole sequence is repeated.
  await button('保存').tap()
  await button('下载检验报告').tap()
  await button('保存').tap()
  await app.told('文件已保存')
  expect(downloads).toBe(0)
})
