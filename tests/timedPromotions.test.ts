/*
 * Walks through the promotion pages in a browser as various customers: flash sales, campaigns, and
 * bargains whose price friends cut. The tests use one app from useApp, steering its page while
 * they read or change the shop's state directly, which stands for events on another phone or for
 * time that has passed. Answers are replaced, held back or lost on their way, so the test decides
 * the order of events. Such a setup has to come before the tap or page load that it is meant to
 * affect. Many checks poll, because the screen follows an answer with some delay.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { bargains } from '../shop/catalogue/offers/bargains.ts'
import { periodOf } from '../shop/catalogue/offers/offer.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { topics } from '../shop/promotions/topic/offers.ts'
import { timeText, useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'

const app = useApp()

/** How much of a bar is filled, in per cent. */
const filled = (bar: Locator) =>
  bar.evaluate((element) => {
    // Both widths are measured as drawn, so this tests the styling and not an attribute. A part 68
    // px wide in a bar of 200 px gives 34, and a bar without a child counts as empty.
    const part = element.firstElementChild?.getBoundingClientRect().width ?? 0
    return Math.round((part / element.getBoundingClientRect().width) * 100)
  })

test('a customer can buy as soon as a flash sale begins, and sees the goods of the sale that was chosen last or is on', async () => {
  const { page } = app
  // Five minutes before noon, in the local time zone because the text names none. Of the three
  // sales below, the first is over, the second is about to begin and the third comes later, which
  // gives three different labels.
  const time = new Date('2026-03-05T11:55:00')
  // The hours become seconds since midnight, so 12 is sent as 43200.
  const sale = (id: number, start: number, end: number) => ({
    id,
    seckill_start_time: start * 3600,
    seckill_end_time: end * 3600,
  })
  // The clock must be replaced before the page opens, so that the page's own timers and dates
  // follow it and can be moved on below.
  await page.clock.install({ time })
  await page.route(/seckill\/lists/, (route) =>
    route.fulfill({
      json: {
        code: 0,
        timestamp: time.getTime() / 1000,
        data: { list: [sale(2, 8, 9), sale(4, 12, 14), sale(5, 16, 18)] },
      },
    }),
  )
  const asked = app.sentTo('/seckill/api/seckillgoods/page')
  await app.openAs('kangning', '/promotionpages/seckill/list/list')
  const goods = page.getByRole('article').filter({ hasText: '布洛芬混悬液' })
  await app.reads('08:00 已结束 12:00 即将开始 16:00 敬请期待')
  // The goods of the coming sale are shown at once, with both prices, although they can't be
  // bought yet.
  await app.reads(/^秒杀 布洛芬混悬液 规格：60ml .*秒杀 ￥12.64 ￥15.80 原价 即将开始$/, goods)
  await app.seesPictures()

  // The answer for 08:00 is held back while 12:00 is chosen, so the answers arrive in the opposite
  // order to the taps.
  const late = await app.holdAnswer('/seckill/api/seckillgoods/page')
  await page.getByRole('tab', { name: '08:00' }).tap()
  // Without this wait, the second tap could come before the first request has left, and the wrong
  // answer might be held.
  await late.asked
  expect(asked.at(-1)).toMatchObject({ seckill_time_id: '2' })
  await page.getByRole('tab', { name: '12:00' }).tap()
  await goods.waitFor()
  expect(asked.at(-1)).toMatchObject({ seckill_time_id: '4' })
  late.release()
  // The late answer has to arrive before the check. Otherwise the goods would be visible simply
  // because nothing could have replaced them yet.
  await page.waitForLoadState('networkidle')
  await expect.poll(() => goods.isVisible()).toBe(true)

  // 310 seconds are 5 minutes and 10 seconds, which takes the clock from 11:55 to just past 12:00.
  // The page isn't reloaded, so the button has to appear by itself.
  await page.clock.fastForward(310_000)
  await goods.getByRole('button', { name: '抢' }).tap()
  const popup = page.getByRole('dialog')
  await popup.getByText('￥12.64').waitFor()
  await popup.getByRole('button', { name: '加入购物车', exact: true }).tap()
  await app.told('加入购物车成功')

  // Four more hours lead past 16:00. The sale that ended at 14:00 must give way to the next one
  // without a tap, and the goods of that one must be asked for.
  await page.clock.fastForward('04:00:00')
  await page.getByRole('tab', { name: '16:00', selected: true }).waitFor()
  await expect.poll(() => asked.at(-1)).toMatchObject({ seckill_time_id: '5' })
})

test('a customer who may buy, but not see prices, can buy in a flash sale, if there is one', async () => {
  const { page } = app
  // Only the answer is changed: the price is hidden, buying stays allowed, and the message takes
  // the place of the price on the button as well as in the popup.
  await app.changeAnswer('/seckillgoods/page', ({ data }) => {
    for (const goods of data.list)
      goods.sale_control = { view_price: 0, is_member_by: 1, not_buy_msg: '价格保密' }
  })
  await app.openAs('kangning', '/promotionpages/seckill/list/list')
  await page.getByRole('button', { name: '秒杀 ￥价格保密 抢' }).first().tap()
  const popup = page.getByRole('dialog', { name: '加入购物车' })
  await popup.getByText('￥价格保密').waitFor()
  await popup.getByRole('button', { name: '加入购物车' }).tap()
  await app.told('加入购物车成功')

  // Some days have no sales.
  await page.route(/seckill\/lists/, (route) =>
    route.fulfill({ json: { code: 0, timestamp: Date.now() / 1000, data: { list: [] } } }),
  )
  // The empty list is set up after the page has loaded, so it takes a reload to be asked for.
  await page.reload()
  await page.getByText('当前活动暂未开启').waitFor()
})

test('a flash sale asks for a login or for certificates, and stays chosen after a visit to its goods', async () => {
  const { page } = app
  const sales = '/promotionpages/seckill/list/list'
  // A locator looks for its element anew at each use, so this one serves all three visits. The
  // name of the button begins with the price, hence the match at its end.
  const grab = page.getByRole('article').getByRole('button', { name: /抢$/ }).first()
  // Opened without openAs, so nobody has logged in yet.
  await page.goto(sales)
  await grab.tap()
  await app.button('立即登录').waitFor()

  await app.openAs('xinyuan', sales)
  await grab.tap()
  await page.getByRole('dialog', { name: '请先完成资质认证' }).waitFor()

  await app.openAs('kangning', sales)
  await grab.waitFor()
  const other = page.getByRole('tab', { selected: false }).first()
  // The text is read before the tap, because afterwards the same locator finds a different tab:
  // the first one that isn't selected then.
  const time = await other.innerText()
  await other.tap()
  const chosen = page.getByRole('tab', { selected: true })
  await expect.poll(() => chosen.innerText()).toBe(time)
  await page.getByRole('article').getByRole('heading').first().tap()
  await page.waitForURL('**/pages/goods/detail/detail?*')
  // Listening starts before going back, or the answer could come too early to be noticed. The
  // sales are loaded again on return, and this mustn't reset the chosen tab.
  const slots = page.waitForResponse(/seckill\/lists/)
  await page.goBack()
  await slots
  await page.waitForLoadState('networkidle')
  await expect.poll(() => chosen.innerText()).toBe(time)
})

test('a campaign leads to its goods', async () => {
  const { page } = app
  const now = Math.floor(Date.now() / 1000)
  const topic = topics.find(({ name }) => name === '道地药材节')
  // If no campaign has this name, start and end are undefined, and the expected text below won't
  // match a real period.
  const { start, end } = topic ? periodOf(topic, now) : {}
  // The first ten characters are the day, as in 2026-03-05.
  const dayText = (seconds?: number) => timeText(seconds).slice(0, 10)
  await app.openAs('kangning', '/promotionpages/topics/list/list')
  await app.reads(`道地药材节 活动时间：${dayText(start)}~${dayText(end)} 进行中`)
  await app.seesPictures()
  // Anywhere, not only on the name.
  await page.getByRole('article').filter({ hasText: '道地药材节' }).tap()
  await page.waitForURL('**/promotionpages/topics/detail/detail?*')
  const card = page.getByRole('article').filter({ hasText: '枸杞子 250g' })
  await app.reads('￥16.90 ￥15.50', card)
  await page.locator('img.topic-goods__banner').waitFor()
  await app.seesPictures()
  // The button and the picture must both open the goods, so the card is visited twice. Before the
  // second tap, the guard element has to be gone from the page.
  for (const part of [card.getByRole('button'), card.locator('img')]) {
    await part.tap()
    await page.waitForURL('**/promotionpages/topics/goods_detail/goods_detail?*')
    await app.button('立即抢购').waitFor()
    await page.goBack()
    await page.locator('.app__guard').waitFor({ state: 'detached' })
  }

  await page.goto('/promotionpages/topics/detail/detail?topic_id=1')
  // The expected words are taken from the catalogue, so the test still holds when the attributes
  // of these goods change there.
  const { attr_factory, attr_specs, attr_validity } = attributesOf(mainSku(goodsNamed('川贝枇杷膏')))
  await app.reads(`厂家：${attr_factory} 规格：${attr_specs} 效期：${attr_validity}`)

  // The shop may still list a campaign that is over.
  await app.changeAnswer('/topic/api/topic/page', ({ data }) => {
    // One minute ago is enough to be over. Nothing else in the answer changes, so the page has to
    // draw its label from the end time.
    for (const listed of data.list) listed.end_time = now - 60
  })
  await page.goto('/promotionpages/topics/list/list')
  // The period is matched loosely, since its last day has moved with the changed end time.
  await app.reads(/道地药材节 活动时间：\S+ 已结束/)
})

test('a bargain whose start was never confirmed can be found from its goods', async () => {
  const { page, shop } = app
  // This is the shop's own array, which grows with each start, so the number is noted before the
  // test begins one.
  const { launches } = shop.state.bargains
  const before = launches.length
  await app.openAs('jiren', `/promotionpages/bargain/detail/detail?bargain_id=${bargains[0]?.id}`)
  await page.getByRole('button', { name: /^去砍价/ }).tap()
  // The shop carries out the start, but the phone never hears of it.
  await app.loseAnswer('/bargain/api/bargain/launch')
  await app.button('立即抢购').tap()
  await app.button('正在砍价').tap()
  await page.waitForURL('**/promotionpages/bargain/launch/launch?*')
  // Exactly one more: finding the bargain again mustn't start a second one.
  expect(launches).toHaveLength(before + 1)
})

test('a customer who is refused a bargain can try again, or find the one that has begun on another phone', async () => {
  const { page, shop } = app
  const [offer] = bargains
  const [line] = offer?.lines ?? []
  // Stops with a clear message if the catalogue has no bargain, and lets the compiler treat both
  // values as present from here on.
  if (!offer || !line) throw new Error('no bargain')
  await app.openAs('jiren', `/promotionpages/bargain/detail/detail?bargain_id=${offer.id}`)
  await page.getByRole('button', { name: /^去砍价/ }).tap()
  // The refusal applies once, so the second attempt reaches the shop's real rules.
  shop.state.faults.set('/bargain/api/bargain/launch', { kind: 'refuse', message: '活动太火爆了', times: 1 })
  await app.button('立即抢购').tap()
  await app.told('活动太火爆了')
  // Started directly in the shop, so the open page doesn't know of it and still offers to begin.
  // The second attempt is then refused because this one is running.
  shop.state.bargains.launch({ offer, line }, app.memberOf('jiren'))
  await app.button('立即抢购').tap()
  await app.told('您正在砍价中')
  await app.button('关闭').tap()
  await app.button('正在砍价').tap()
  await page.waitForURL('**/promotionpages/bargain/launch/launch?*')
})

test('friends cut a price, and the customer who has started the bargain buys at the price reached', async () => {
  const { page, context } = app
  // A function, since the price is read once before the friend's cut and again after it.
  const reached = () => page.locator('.bargain-goods__reached b').innerText()
  // The pictures are set before any page loads. Their file names are looked for in the images
  // further down.
  app.memberOf('kangning').headimg = 'upload/head/周康宁.png'
  app.memberOf('jiren').headimg = 'upload/head/孙济仁.png'
  await app.openAs('kangning', '/promotionpages/bargain/list/list')
  await app.reads('护腰带 M码 已砍至￥48.17 已砍17% 还剩 01天2')
  const running = page.locator('.pictured-goods').filter({ hasText: '护腰带' })
  // The share here is of the full price: 58.00 − 48.17 = 9.83, and 9.83 of 58.00 is 16.9 per cent,
  // shown as 17.
  await expect.poll(() => filled(running.locator('.share-bar__line'))).toBe(17)
  await running.tap()
  await page.waitForURL('**/promotionpages/bargain/launch/launch?*')
  await app.button('不砍了，直接购买').waitFor()
  await app.reads(
    /护腰带 M码 原价 ￥58.00 最低可砍至 ￥29.90 已有4人帮砍 剩余数量128 还剩 01天2\S+ 已砍至48.17元 最低29.90元 \+ 已有4人帮砍/,
  )
  // This bar counts only what can be cut: 58.00 − 29.90 = 28.10, of which 9.83 is 34.98 per cent.
  // The page shows 34, not 35.
  await expect.poll(() => page.getByRole('progressbar').getAttribute('aria-valuenow')).toBe('34')
  await expect.poll(() => filled(page.getByRole('progressbar'))).toBe(34)
  const before = Number(await reached())
  // Without these permissions the page can't read back the link that it has copied.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.button('邀请好友').first().tap()
  await app.told('链接已复制')
  const invitation = new URL(await page.evaluate(() => navigator.clipboard.readText()))
  expect(invitation.searchParams.get('source_member')).toBe(String(app.memberOf('kangning').member_id))

  // Only the path and the query are passed on, so the friend opens the same invitation, including
  // who sent it.
  await app.openAs('jiren', invitation.pathname + invitation.search)
  // Two quick taps must count as a single cut: the helpers go from 4 to 5 below, and the price
  // drops by the told amount once.
  await app.button('帮好友砍一刀').dblclick()
  const told = await page.getByRole('dialog').getByText('您已成功帮砍').innerText()
  // Takes the first number in the message. Without one the result is NaN, which fails the next
  // check.
  const money = Number(/[\d.]+/.exec(told)?.[0])
  expect(money).toBeGreaterThan(0)
  await isClear(page, '[role=dialog][aria-label=砍价成功]')
  await app.button('关闭').tap()
  await app.button('我也要低价拿').waitFor()
  await app.reads('已有5人帮砍，查看砍价记录')
  // In the list of cuts the friend's name is masked, and the amount has two decimals even if it is
  // a round one.
  await app.reads(`济******所 好友助力，帮砍一刀 砍掉￥${money.toFixed(2)}`)
  for (const [part, name] of [
    ['bargain__head', '周康宁'],
    ['cut-faces', '孙济仁'],
    ['cut-list', '孙济仁'],
  ])
    await page.locator(`.${part} img[src*="head/${name}"]`).waitFor()
  // Compared with a tolerance, because subtracting decimals can leave tiny remainders.
  expect(Number(await reached())).toBeCloseTo(before - money)
  // A friend who invites others does so in the friend's own name.
  await app.button('邀请好友').first().tap()
  await app.told('链接已复制')
  const next = new URL(await page.evaluate(() => navigator.clipboard.readText()))
  expect(next.searchParams.get('source_member')).toBe(String(app.memberOf('jiren').member_id))

  await app.openAs('kangning', '/promotionpages/bargain/my_bargain/my_bargain')
  await page.getByRole('tab', { name: '正在砍价' }).tap()
  // Back with the owner, the list of own bargains must show the price after the friend's cut.
  // toFixed hides any remainder of the subtraction.
  await app.reads(
    new RegExp(`正在砍价 护腰带 M码 已砍至${(before - money).toFixed(2)}元 01天2\\S+后结束 \\+ 继续砍价`),
  )
  await app.seesPictures()
  await app.button('继续砍价').tap()
  await app.button('不砍了，直接购买').tap()
  // The order has to take over the same price, neither the original one nor the lowest.
  await page
    .getByText(`￥${(before - money).toFixed(2)}`)
    .first()
    .waitFor()
  await app.button('提交订单').waitFor()
})

test('once friends have reached the lowest price, the customer can buy for it, but only once', async () => {
  const { page } = app
  const own = '/promotionpages/bargain/my_bargain/my_bargain'
  await app.openAs('kangning', own)
  const cards = page.getByRole('article')
  // The order matters: the tab for won bargains comes last, because the lines after the loop work
  // on its single card.
  for (const [state, count] of [
    ['正在砍价', 1],
    ['全部', 3],
    ['砍价成功', 1],
  ] as const) {
    await page.getByRole('tab', { name: state }).tap()
    await expect.poll(() => cards.count()).toBe(count)
  }
  await app.reads(/砍价成功 西洋参片 50g 已砍至29.90元 ￥45.60/, cards)
  await app.button('购买商品').tap()
  await app.button('立即购买').tap()
  await app.reads(/西洋参片 50g .*￥29.90 x1/)
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  await page.goto(own)
  await page.getByRole('tab', { name: '砍价成功' }).tap()
  await app.button('查看详情').tap()
  // This button shows that the page has loaded. Counting before that would find no button for
  // buying on a blank page, too.
  await app.button('低价拿更多商品').waitFor()
  await expect.poll(() => app.button('立即购买').count()).toBe(0)
})

test('a friend who is too late to cut a price is told, and a customer who may not buy can’t start a bargain', async () => {
  const { page, shop } = app
  const { launches } = shop.state.bargains
  // Members are compared as objects, so this relies on memberOf returning the very object that the
  // shop keeps in its launches.
  const launch = launches.find(({ member, offer }) => member === app.memberOf('kangning') && offer.id === 2)
  // More friends than the list shows at first.
  for (let member_id = 901; member_id <= 908; member_id++) {
    // Eight cuts by different members join the four that are there already, which makes the 12
    // expected below.
    launch?.cuts.push({ member: { ...app.memberOf('xinyuan'), member_id }, money: 1 })
  }
  await app.openAs('jiren', `/promotionpages/bargain/launch/launch?id=${launch?.launch_id}`)
  await app.reads('康******房 “我发现一件好物，快来帮我砍一刀”')
  await page.getByText('已有12人帮砍，查看砍价记录').waitFor()
  // This cut comes while the page is open, so it takes a pull to show the 13th.
  launch?.cuts.push({ member: { ...app.memberOf('xinyuan'), member_id: 909 }, money: 1 })
  await app.pullDown()
  await page.getByText('已有13人帮砍，查看砍价记录').waitFor()
  await page.getByRole('button', { name: /查看砍价记录/ }).tap()
  // The heading must end up near the top of the screen, which shows that the tap has scrolled to
  // the list.
  await expect
    .poll(async () => (await page.getByRole('heading', { name: '砍价记录' }).boundingBox())?.y)
    .toBeLessThan(200)
  const cuts = page.getByRole('listitem').filter({ hasText: '砍掉￥' })
  await expect
    .poll(async () => {
      // Reaching the last entry brings in more of them, so each round of the poll scrolls again
      // until all 13 are there.
      await cuts.last().scrollIntoViewIfNeeded()
      return cuts.count()
    })
    .toBe(13)
  // An end time of 0 is long past. The open page still offers the cut, and the refusal has to come
  // from the shop.
  if (launch) launch.end_time = 0
  await app.button('帮好友砍一刀').tap()
  await app.told('砍价已结束')
  await app.button('我也要低价拿').waitFor()

  const before = launches.length
  await app.openAs('xinyuan', '/promotionpages/bargain/detail/detail?bargain_id=5')
  await app.button('暂不上传').tap()
  await page.getByRole('button', { name: /^去砍价/ }).tap()
  await app.told('资质认证后可见')
  // The refusal must come before anything is started, so the number of launches stays the same.
  expect(launches).toHaveLength(before)
})

test('a salesman starts a bargain for a customer and buys the goods', async () => {
  const { page, shop } = app
  const { launches } = shop.state.bargains
  const before = launches.length
  // Setting the entry again replaces the former customer, so the salesman acts for one customer at
  // a time.
  const bind = (username: string) =>
    shop.state.staff.bindings.set(app.memberOf('linxiao').member_id, app.memberOf(username).member_id)
  await app.openAs('linxiao', '/promotionpages/bargain/detail/detail?bargain_id=5')
  const start = page.getByRole('button', { name: /^去砍价/ })
  await start.waitFor()
  // Everything for the first customer must have loaded before the binding changes, or the page
  // might already know the new one.
  await page.waitForLoadState('networkidle')
  // The salesman has chosen a different customer on another phone.
  bind('jiren')
  await start.tap()
  await app.told('客户已切换为“济仁诊所”')
  // A start meant for one customer mustn't be booked for another, so the first tap only tells of
  // the switch.
  expect(launches).toHaveLength(before)
  bind('kangning')
  await page.reload()
  await start.tap()
  await app.button('不砍了，直接购买').tap()
  await app.button('代客提交').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  // The order belongs to the bound customer, although the salesman has submitted and paid for it.
  expect(app.shop.state.orders.all.at(-1)).toMatchObject({
    promotion: { type: 'bargain' },
    buyer: { username: 'kangning' },
  })
})

test('a new bargain is only listed among the running ones, and leaves them when it has ended', async () => {
  const { page, shop } = app
  const name = '儿童钙铁锌颗粒'
  const running = page.locator('.running-bargains')
  await app.openAs('kangning', '/promotionpages/bargain/list/list')
  await running.waitFor()
  // This one begins on another phone.
  const [offer] = bargains
  const [line] = offer?.lines ?? []
  if (offer && line) shop.state.bargains.launch({ offer, line }, app.memberOf('kangning'))
  await app.pullDown()
  await running.getByText('乳清蛋白粉').waitFor()
  // The name must stand at the beginning of the button's text, which picks the offer itself.
  await page.getByRole('button', { name: new RegExp(`^${name}`) }).tap()
  await page.getByRole('button', { name: '去砍价' }).tap()
  await app.button('不砍了，直接购买').waitFor()
  await app.reads('砍价记录 现在还没有砍价记录！')
  await page.goBack()
  await running.getByText(name).waitFor()
  // Checked after the running list shows the goods, so the one place left is that list and the
  // offers no longer include them.
  await expect.poll(() => page.getByText(name).count()).toBe(1)

  await page.goto('/promotionpages/bargain/my_bargain/my_bargain')
  await page.getByRole('tab', { name: '正在砍价' }).tap()
  const card = page.getByRole('article').filter({ hasText: name })
  await card.getByRole('button', { name: '继续砍价' }).tap()
  await app.button('不砍了，直接购买').waitFor()
  // Ends the bargains of all members in the shop, while the page behind still has the old list.
  // Going back must therefore ask for it again.
  for (const launch of shop.state.bargains.launches) launch.end_time = 0
  await page.goBack()
  await card.waitFor({ state: 'detached' })
  await page.getByText('暂无砍价订单').waitFor()
  await app.button('去逛逛').tap()
  await page.waitForURL('**/promotionpages/bargain/list/list')
})

test('late answers about a bargain don’t follow the customer to a different screen', async () => {
  const { page, shop } = app
  const launchOf = (username: string, offer: number) =>
    shop.state.bargains.launches.find(
      (launch) => launch.member === app.memberOf(username) && launch.offer.id === offer,
    )?.launch_id
  const list = '**/promotionpages/bargain/list/list'
  await app.openAs('jiren', `/promotionpages/bargain/launch/launch?id=${launchOf('kangning', 2)}`)
  const cut = await app.holdAnswer('/bargain/api/bargain/bargain')
  await app.button('帮好友砍一刀').tap()
  // The request has to be on its way before the customer leaves, or there would be no late answer.
  await cut.asked
  await app.button('返回').tap()
  await page.waitForURL('**/pages/index/index/index')
  cut.release()
  await page.waitForLoadState('networkidle')
  // By now the answer has arrived, and its message mustn't pop up on the home page.
  await expect.poll(() => page.getByText('您已成功帮砍').count()).toBe(0)

  await app.openAs('kangning', `/promotionpages/bargain/launch/launch?id=${launchOf('kangning', 4)}`)
  await app.button('低价拿更多商品').tap()
  await page.waitForURL(list)
  const path = '/bargain/api/bargain/info'
  shop.state.faults.set(path, { kind: 'refuse' })
  // The refusal is prepared first and then held, so it arrives when the customer has already moved
  // on from the bargain to the list.
  const refusal = await app.holdAnswer(path)
  await page.goBack()
  await refusal.asked
  await app.button('低价拿更多商品').tap()
  await page.waitForURL(list)
  refusal.release()
  await page.waitForLoadState('networkidle')
  // A refused bargain may lead to another screen, but not once the customer has left it.
  expect(page.url()).toContain('/bargain/list/list')
})

test('a bargain that doesn’t exist leads to the customer’s own bargains, and from there to the customer centre', async () => {
  const { page, shop } = app
  const { launches } = shop.state.bargains
  const failed = launches.find(({ member, offer }) => member === app.memberOf('kangning') && offer.id === 3)
  // With these, there are two pages.
  for (let launch_id = 901; failed && launch_id <= 911; launch_id++) launches.push({ ...failed, launch_id })
  await app.openAs('kangning', '/promotionpages/bargain/launch/launch?id=999')
  await page.waitForURL('**/promotionpages/bargain/my_bargain/my_bargain')
  await page.getByRole('tab', { name: '砍价失败' }).tap()
  // Scrolling to the tenth card brings in the second page.
  await page.getByRole('article').nth(9).scrollIntoViewIfNeeded()
  await expect.poll(() => page.getByRole('article').count()).toBe(12)
  await app.reads(
    `发起砍价 ${timeText(failed?.start_time)} 砍价失败 深海鱼油软胶囊 100粒 已砍至59.30元 ￥68.00 … 重新砍价`,
  )
  await page.goBack()
  await page.waitForURL('**/pages/member/index/index')
})

test('pulling down the list of bargains, or a single one, shows how far friends have cut the price meanwhile', async () => {
  const { page } = app
  // The two changed answers read this variable when they are sent, so a new value shows up with
  // the next request.
  let curr_price = '48.10'
  // Changes the bargain in place, which serves for a whole list as well as for a single one.
  const cut = (bargain: { curr_price: string }) => Object.assign(bargain, { curr_price })
  await app.changeAnswer('/bargain/api/bargain/launchPage', ({ data }) => data.list.forEach(cut))
  await app.changeAnswer('/bargain/api/bargain/info', ({ data }) => cut(data))
  await app.openAs('kangning', '/promotionpages/bargain/list/list')
  await page.getByText('已砍至￥48.10').first().waitFor()
  curr_price = '45.20'
  await app.pullDown()
  await page.getByText('已砍至￥45.20').first().waitFor()
  await page.locator('.running-bargains').getByRole('button').first().tap()
  await page.getByText('已砍至45.20元').waitFor()
  curr_price = '40.30'
  await app.pullDown()
  await page.getByText('已砍至40.30元').waitFor()
})
