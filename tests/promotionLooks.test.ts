/*
 * Checks how promotion and game screens look: whether texts and buttons can be read and reached on
 * a small phone, and whether different states look different. A test first shapes the shop's
 * answers or state into a crowded, finished or sold-out case, then opens the screens and has the
 * helpers examine them. That order matters, since a changed answer only reaches a screen that asks
 * for it afterwards. Helpers that take addresses are given a text to expect on each, while those
 * that examine the open page need the test to wait for its content first.
 */
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'
import { areClear, isClear } from './support/clear.ts'
import { differ, lookOf } from './support/differ.ts'
import { isUncovered } from './support/isUncovered.ts'
import { orderSeeds } from './support/orderSeeds.ts'
import { scrollToEnd } from './support/scrollToEnd.ts'

const app = useApp()
const { button, openAs } = app

/** The rules of a promotion, in two paragraphs. */
const remark = '一、每位客户限参与一次。\n二、红包存入账户余额。'

test('on a small phone, customers can read and tap everything about a red packet, however many share it', async () => {
  const { page } = app
  // Everybody in the group is built alike, with an empty picture address, so the list can be made
  // as long as a case needs.
  const member = (member_id: number) => ({ member_id, headimg: '', money: '3.20' })
  // The changed answer below reads this variable at each request. Setting it and opening the
  // packet again is therefore enough to move the group to its next state.
  let status = 0
  await app.changeAnswer('/hongbao/api/hongbao/info', ({ data }) => {
    // The times in the answer are in seconds, while Date.now() gives milliseconds. Taking the time
    // at each request keeps the group halfway through its two hours, however long the test runs.
    const now = Date.now() / 1000
    data.remark = remark
    // The customer leads the group and is its first member. With status 1 there are 39 others,
    // which makes the full 40; with any other status there are 11, so 12 of 40 places are taken.
    data.group_info = {
      group_id: 9,
      status,
      num: 40,
      header_id: data.member_id,
      member_list: [
        data.member_id,
        ...Array.from({ length: status === 1 ? 39 : 11 }, (_, each) => each + 900),
      ].map(member),
      start_time: now - 3600,
      end_time: now + 3600,
    }
  })
  await openAs('kangning', '/')
  const packet = '/otherpages/hongbao/index/index?hongbao_id=1'
  await areClear(page, { [packet]: '邀请好友' })
  // innerText follows the layout, so the line break in the rules is found only if the screen
  // really shows two paragraphs. If the break collapsed into a space, this would fail.
  await expect.poll(() => page.getByRole('main').innerText()).toContain(remark)
  await button('活动说明').tap()
  const rules = page.getByRole('dialog', { name: '活动规则' })
  await expect.poll(() => rules.innerText()).toContain(remark)
  // Limits the check to the dialog, which lies over the rest of the screen.
  await isClear(page, '[role=dialog]')
  // Set before the packet is opened again, so that the next answer holds the full group.
  status = 1
  await areClear(page, { [packet]: '成功瓜分现金红包' })
  status = 2
  await areClear(page, { [packet]: '组队失败' })
})

test('on a small phone, customers can read and tap everything about a group purchase, however many take part', async () => {
  const { page } = app
  // With 9 of 20 places taken, 11 are left, the number that both screens must show below. The
  // member ids run from 900 to 908, so the head of the group, 901, is the second in the list.
  const group = {
    sku_name: '川贝枇杷膏 150ml',
    pintuan_num: 20,
    pintuan_count: 9,
    member_list: Array.from({ length: 9 }, (_, each) => ({ member_id: each + 900, member_img: '' })),
    head_id: 901,
  }
  // Adds what the order's answer needs beyond the group itself. The end lies an hour ahead, in
  // seconds, so the group is still open while the test runs.
  const own = { ...group, group_id: 3, pintuan_price: '19.90', group_end_time: Date.now() / 1000 + 3600 }
  await openAs('kangning', '/')
  // Both promotions go through the same steps with the same group. The first name goes into the
  // paths of the requests, and the other two are the screens for sharing and for joining.
  for (const [promotion, share, invitation] of [
    ['pintuan', 'pintuan/share/share', 'pintuan/order/order?pintuan_id=2&group_id=3'],
    ['pinfan', 'rebate/rebate/share', 'rebate/rebate/order?pinfan_id=2&group_id=13'],
  ] as const) {
    // This answer is made up entirely, so the share screen opens with id 1 whether or not the shop
    // has such an order.
    await page.route(`**/${promotion}/api/order/detail`, (route) =>
      route.fulfill({ json: { code: 0, timestamp: Math.floor(Date.now() / 1000), data: own } }),
    )
    // Merges just the group's fields into the shop's own answer, which keeps its other fields,
    // such as those that the group doesn't set.
    await app.changeAnswer(`/${promotion}/api/${promotion}group/info`, ({ data }) =>
      Object.assign(data, group),
    )
    await areClear(page, {
      [`/promotionpages/${invitation}`]: '仅剩11个名额',
      [`/promotionpages/${share}?id=1`]: '还差11人成团',
    })
  }
})

test('on a small phone, customers can read and tap everything about blind boxes, packages, presales and goods for points', async () => {
  const { page, shop } = app
  const [box] = shop.state.blindBoxes
  // Two goods fit into the row of a package. With more, some are only half in view.
  await app.changeAnswer('/bundling/api/bundling/page', ({ data }) => {
    // Removes everything from the third goods on. A package with one or two stays as it is.
    for (const one of data.list.data) one.bundlingGoods.splice(2)
  })
  const prize = `/otherpages/blindBox/fillAddress/fillAddress?blindbox_goods_id=1&out_trade_no=${box?.out_trade_no}`
  await openAs('kangning', '/otherpages/blindBox/goods_list/goods_list?blindbox_id=1')
  // isClear is given no text to expect, so the content has to be awaited here before the screen is
  // examined.
  await button('乳清蛋白粉 ￥98.00').waitFor()
  await isClear(page)
  await areClear(page, {
    [prize]: '门店自提',
    '/promotionpages/point/result/result': '兑换成功',
    '/tosubcontract/combinedPackage/combinedPackage': '立省',
  })
  // Found by its status rather than by a fixed number. The order is then opened as jiren, while
  // the screens before it were opened as kangning.
  const presale = shop.state.presales.find(({ status }) => status === 'completed')
  await openAs('jiren', '/')
  await areClear(page, {
    [`/promotionpages/presale/order_detail/order_detail?order_id=${presale?.id}`]: '阶段二',
  })
})

test('what has ended, is sold or comes later looks different from what a customer can have now', async () => {
  const { page, shop } = app
  // A difference counts only in these properties, so a change of words or size alone doesn't pass
  // as a different look.
  const styles = ['color', 'fontWeight', 'opacity', 'backgroundColor', 'backgroundImage'] as const

  const booked = shop.state.presales.find(({ status }) => status === 'booked')
  await openAs('jiren', `/promotionpages/presale/order_detail/order_detail?order_id=${booked?.id}`)
  await page.getByText('阶段二').waitFor()
  // Compares the two stages of one booked presale, the first child of the list with the last.
  await differ(page, ['.presale-stages > :first-child', '.presale-stages > :last-child'], styles)

  // One second after the start of 1970, so the first topic is over by any clock. The others are
  // left alone, which puts both states on the same screen for the comparison.
  await app.changeAnswer('/topic/api/topic/page', ({ data }) => (data.list[0].end_time = 1))
  await openAs('kangning', '/promotionpages/topics/list/list')
  await page.getByText('已结束').first().waitFor()
  await differ(page, ['.topics__state:has-text("进行中")', '.topics__state:has-text("已结束")'], styles)

  await page.goto('/otherpages/blindBox/index/index?blindbox_id=1')
  await button('第2个盲盒，已售').waitFor()
  await differ(page, ['[aria-label="第1个盲盒"] svg', '[aria-label="第2个盲盒，已售"] svg'], styles)

  await page.goto('/otherpages/game/smash_eggs/smash_eggs?id=2')
  // Holds back the result of the draw, so that the egg just hit stays in its waiting state while
  // it is compared. This must be in place before the tap, or the answer could slip through.
  const draw = await app.holdAnswer('/egg/api/egg/lottery')
  await button('砸第2个金蛋').tap()
  await draw.asked
  await differ(page, ['[aria-label="砸第1个金蛋"]', '[aria-label="砸第2个金蛋"]'], styles)
  // Let go only after the comparison, as the result would change the screen.
  draw.release()

  await page.goto('/otherpages/game/cards/cards?id=3')
  await button('点我刮奖(0积分)').waitFor()
  // The button keeps its words when no tries are left, so the look is all that can tell the two
  // states apart. It is recorded here, while the card can still be used.
  const before = await lookOf(page.locator('.scratch-card__button'), styles)
  await app.changeAnswer('/cards/api/cards/info', ({ data }) => (data.surplus_num = 0))
  // The count was changed after the card had loaded, so the card has to ask for it again.
  await page.reload()
  await button('点我刮奖(0积分)').waitFor()
  await expect.poll(() => lookOf(page.locator('.scratch-card__button'), styles)).not.toBe(before)
})

test('the prizes of a wheel lie clockwise around its button, as the light moves', async () => {
  const { page } = app
  await openAs('kangning', '/otherpages/game/turntable/turntable?id=1')
  await page.locator('.wheel__slot').last().waitFor()
  // Everything in this callback runs in the browser, so its helpers are defined inside it.
  const places = await page.locator('.wheel > *').evaluateAll((parts) => {
    const boxes = parts.map((part) => part.getBoundingClientRect())
    // The button must be the last child of the wheel: it is taken off the list and serves as the
    // centre for the prizes that remain.
    const middle = boxes.pop() ?? new DOMRect()
    // Turns a distance into a direction, with less than 10 pixels counting as in line. A slot 4
    // pixels left of the button gives 0, and one 90 pixels left gives -1. Top left corners are
    // compared, not centres.
    const side = (distance: number) => (Math.abs(distance) < 10 ? 0 : Math.sign(distance))
    return boxes.map(({ x, y }) => `${side(x - middle.x)} ${side(y - middle.y)}`).join(', ')
  })
  // Each pair is across, then down, and y grows downwards, so -1 -1 is the top left. From there
  // the slots run along the top, down the right side, back along the bottom and up the left.
  expect(places).toBe('-1 -1, 0 -1, 1 -1, 1 0, 1 1, 0 1, -1 1, -1 0')
})

test('in promotions, the search and the button to order stay in view, however far a customer scrolls', async () => {
  const { page } = app
  await openAs('kangning', '/')
  // A height of 400 pixels leaves more of each screen to scroll than the usual size would.
  await page.setViewportSize({ width: 375, height: 400 })
  for (const [address, name] of [
    ['/promotionpages/point/list/goods_list', '请输入商品关键词'],
    ['/promotionpages/bale/detail/detail?id=1', '立即下单'],
    ['/promotionpages/combo/detail/detail?bl_id=1', '加入购物车'],
    ['/promotionpages/point/detail/detail?id=1', '兑换'],
    ['/promotionpages/groupbuy/detail/detail?groupbuy_id=3', '立即抢购'],
  ] as const) {
    await page.goto(address)
    // The name belongs to a search field on the first screen and to a button on the others, so
    // both are tried. Where several match, the last in the document is taken.
    const control = page.locator('.app__screen').getByLabel(name).or(button(name)).last()
    await control.waitFor()
    // Content that arrives late could make the screen longer after it was scrolled to its end.
    await page.waitForLoadState('networkidle')
    // A screen that hardly scrolls would keep its button in view anyway and prove nothing, so more
    // than 100 is required.
    await expect.poll(() => scrollToEnd(page), { message: address }).toBeGreaterThan(100)
    await expect.poll(() => isUncovered(control), { message: address }).toBe(true)
  }
})

test('on a small phone, customers can change and clear the cart of a bale, however much is in it', async () => {
  const { page } = app
  const count = 8
  // Makes eight goods out of the first one. Each gets ids of its own, 900 to 907, so that they
  // count as separate entries in the cart, and a numbered name from 1号 to 8号.
  await app.changeAnswer('/api/goodssku/page', ({ data }) => {
    const [goods] = data.list
    data.list = Array.from({ length: count }, (_, each) => ({
      ...goods,
      goods_id: each + 900,
      sku_id: each + 900,
      goods_name: `${each + 1}号${goods.goods_name}`,
      goods_spec_format: null,
    }))
  })
  await openAs('jiren', '/promotionpages/bale/detail/detail?id=1')
  // The name of a button is matched by a part of it, so the number in front of the goods is enough
  // to pick the right one.
  for (let place = 1; place <= count; place++)
    await page.getByRole('button', { name: `增加：${place}号` }).tap()
  // Looked for in the bar only, since the dialog that it opens has the same name.
  await page.locator('.package-bar').getByRole('button', { name: '购物车' }).tap()
  const cart = page.getByRole('dialog', { name: '购物车' })
  await expect.poll(() => cart.getByRole('listitem').count()).toBe(count)
  await isClear(page, '[role=dialog][aria-label=购物车]')
  // Made smaller after the first check, so that eight entries no longer fit and the cart has to
  // scroll.
  await page.setViewportSize({ width: 320, height: 480 })
  // The heading and the button stay while the goods scroll.
  for (const part of [cart.getByRole('heading', { name: '购物车' }), button('清空购物车')])
    await expect.poll(() => isUncovered(part)).toBe(true)
})

test('texts on pictures can still be read if the pictures don’t load', async () => {
  const { page } = app
  await openAs('kangning', '/')
  // Set after the customer is logged in, and applies to the screens opened from here on. The
  // pattern isn't tied to the end of an address, so pictures with parameters are stopped too.
  await page.route(/\.(png|jpe?g|svg)/, (route) => route.abort())
  for (const [address, text] of [
    ['/promotionpages/point/list/list', '积分换红包'],
    ['/promotionpages/bargain/launch/launch?id=1', '砍价记录'],
    ['/promotionpages/pintuan/order/order?pintuan_id=2&group_id=3', '去参团'],
    ['/promotionpages/topics/list/list', '进行中'],
    ['/promotionpages/bale/detail/detail?id=1', '距离结束还剩'],
    ['/otherpages/hongbao/index/index?hongbao_id=1', '立即领取'],
    ['/otherpages/blindBox/index/index?blindbox_id=1', '拆盲盒'],
    ['/otherpages/game/cards/cards?id=3', '点我刮奖'],
  ] as const) {
    await page.goto(address)
    await page.getByText(text).first().waitFor()
    await isClear(page)
  }
})

test('on a small phone, customers can read what they have won, however long its name is', async () => {
  const { page, shop } = app
  const name = '示例牌蛋白质粉礼盒装家庭分享版（含量杯和收纳罐）400g×3罐'
  // The name is given under both fields, whichever of them a screen reads.
  const prize = { is_winning: true, award_type: 3, award_id: 99, award_name: name, relate_name: name }
  // Both games use the same form of path. The prize overwrites the result of the draw, so the long
  // name is won whatever the shop drew.
  for (const game of ['egg', 'cards'])
    await app.changeAnswer(`/${game}/api/${game}/lottery`, ({ data }) => Object.assign(data, prize))
  await app.changeAnswer('/blindbox/api/order/boxDetail', ({ data }) => (data.sku_name = name))
  // Gives each draw the same number, so the outcome doesn't vary from run to run.
  shop.state.draws.luck = () => 0.3
  await openAs('kangning', '/otherpages/game/smash_eggs/smash_eggs?id=2')
  await button('砸第2个金蛋').tap()
  await page.getByRole('dialog', { name: '中奖了' }).getByText(name).waitFor()
  await isClear(page, '[role=dialog]')
  await page.goto('/otherpages/game/cards/cards?id=3')
  await button('点我刮奖(0积分)').tap()
  await page.getByText(name).waitFor()
  // The guide on the card has to be gone before the result is examined, as the name alone can
  // already be there while the guide still is.
  await page.locator('.scratch-card__guide').waitFor({ state: 'detached' })
  await isClear(page)
  await page.goto('/otherpages/blindBox/index/index?blindbox_id=1')
  await button('第1个盲盒').tap()
  await button('拆盲盒').tap()
  // Has to be switched on before the payment is confirmed, as the box is opened through the
  // payment.
  await page.getByRole('switch', { name: '余额抵扣' }).tap()
  await button('确认支付').tap()
  await page.getByRole('dialog', { name: '开盒奖品' }).getByText(name).waitFor()
  await isClear(page, '[role=dialog][aria-label=开盒奖品]')
})

test('on a small phone, customers can read and tap everything about promotions that are over, sold out or yet to begin', async () => {
  const { page } = app
  await app.changeAnswer('/turntable/api/turntable/info', ({ data }) => (data.status = 2))
  await app.changeAnswer('/hongbao/api/hongbao/info', ({ data }) => (data.group_info = null))
  await app.changeAnswer('/blindbox/api/goods/info', ({ data }) => (data.blindbox_inventory = 0))
  await app.changeAnswer('/bargain/api/bargain/info', ({ data }) => (data.status = 1))
  // A second after the start of 1970, so the group is over whatever the time is.
  await app.changeAnswer('/pintuan/api/pintuangroup/info', ({ data }) => (data.end_time = 1))
  await app.changeAnswer('/groupbuy/api/goods/detail', ({ data }) => {
    Object.assign(data.goods_sku_detail, { goods_stock: 0, sku_spec_format: null })
  })
  // Only the first goods of the package runs out, and that must be enough for the whole package to
  // say so.
  await app.changeAnswer('/bundling/api/bundling/detail', ({ data }) => (data.bundling_goods[0].stock = 0))
  await openAs('kangning', '/')
  // Some states come from the changed answers above, others from the shop's own entries, such as
  // egg game 5, which hasn't begun, and card game 6, which is over.
  await areClear(page, {
    '/otherpages/game/turntable/turntable?id=1': '活动已经结束',
    '/otherpages/game/smash_eggs/smash_eggs?id=5': '活动尚未开始',
    '/otherpages/game/cards/cards?id=6': '活动已经结束',
    '/otherpages/hongbao/index/index?hongbao_id=4': '来晚了',
    '/otherpages/blindBox/index/index?blindbox_id=1': '商品库存不足',
    '/promotionpages/bargain/launch/launch?id=1': '低价拿',
    '/promotionpages/bale/detail/detail?id=3': '活动未开始',
    '/promotionpages/pintuan/order/order?pintuan_id=2&group_id=3': '活动已结束',
    '/promotionpages/groupbuy/detail/detail?groupbuy_id=3': '库存不足',
    '/promotionpages/combo/detail/detail?bl_id=1': '库存不足',
  })
})

test('on a small phone, customers can read and tap everything in lists of red packets, prizes and rewards, however long their names are', async () => {
  const { page } = app
  const name = '示例市连锁药店联盟周年庆典采购节限时专享大礼包（第一期）'
  // The lists keep their names in different fields, so all three are set. It changes the row in
  // place, which is why the result of map can be ignored below.
  const lengthen = (row: object) => Object.assign(row, { name, award_name: name, relate_name: name })
  for (const path of [
    '/hongbao/api/hongbao/lists',
    '/hongbao/api/hongbao/launchPage',
    '/api/game/recordPage',
    '/pointexchange/api/goods/page',
    '/pointexchange/api/order/page',
  ])
    await app.changeAnswer(path, ({ data }) => data.list.map(lengthen))
  await openAs('kangning', '/')
  // The point screens appear three times, because their goods and their orders come from different
  // answers and are laid out differently.
  await areClear(page, {
    '/otherpages/hongbao/list/list': '去瓜分',
    '/otherpages/hongbao/my_hongbao/my_hongbao': '组队成功',
    '/otherpages/game/record/record?id=2': '中奖时间',
    '/promotionpages/point/list/list': '积分换红包',
    '/promotionpages/point/list/goods_list': '积分',
    '/promotionpages/point/order_list/order_list': '积分',
  })
})

test('on a small phone, customers can read and tap everything about a group rebate, and the poster of a red packet', async () => {
  const { page, shop } = app
  // The payment screen is opened by its address, without the steps that would normally lead to it,
  // so the order it reads from storage is prepared here.
  const seed = JSON.stringify(orderSeeds(shop.state, app.memberOf('jiren')).pinfanOrderCreateData)
  // The text is handed over as an argument, because the function runs in the browser and can't see
  // the test's variables. It is stored before the page's scripts run.
  await page.addInitScript((text) => localStorage.setItem('pinfanOrderCreateData', text), seed)
  // An hour ahead, in seconds. The payment time, 7200 seconds earlier, therefore lies an hour in
  // the past.
  const end = Date.now() / 1000 + 3600
  // The extra fields come last and so override the common ones. Order 2 uses this to have all 20
  // members, while orders 1 and 3 keep 9 of 20.
  const order = (id: number, fields: object) => ({
    id,
    pintuan_id: 2,
    order_id: id,
    sku_name: '示例牌蛋白质粉礼盒装家庭分享版（含量杯和收纳罐）400g×3罐',
    sku_image: '',
    pintuan_num: 20,
    pintuan_count: 9,
    member_list: Array.from({ length: 9 }, (_, each) => ({ member_id: each + 900, member_img: '' })),
    delivery_type: 'express',
    pay_time: end - 7200,
    order_money: '12345.60',
    group_end_time: end,
    ...fields,
  })
  // Replaces the whole list, so that orders in three different states stand below each other on
  // one screen.
  await app.changeAnswer('/pinfan/api/order/page', ({ data }) => {
    data.list = [
      order(1, { pintuan_status: 2 }),
      order(2, { pintuan_status: 3, pintuan_count: 20 }),
      order(3, { pintuan_status: 1, reward_type: 1, m_related_id: 4 }),
    ]
  })
  await openAs('jiren', '/')
  await areClear(page, {
    '/promotionpages/rebate/rebate/payment': '提交订单',
    '/promotionpages/rebate/rebate/my_rebate': '示例牌蛋白质粉',
    '/otherpages/hongbao/poster/poster?hongbao_id=1': '长按图片',
  })
})
