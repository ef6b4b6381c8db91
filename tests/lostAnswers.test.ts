/*
 * Lets the shop carry out what a user sends while the answer never reaches the page, then checks
 * what the user is told and what the shop has stored. The first table runs one shared sequence:
 * open a screen, count in the shop's state, arrange for the answer to get lost, act, wait for the
 * message or screen, count again. The later tests cover cases where the app can't confirm the
 * result at once either, so the user has to come back, repeat the action or decide. Browser and
 * shop state are both reached through the one app object.
 */
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

/**
 * The tables below are built while the file loads, before a test runs, so their callbacks read
 * app.page and app.shop when called instead of taking them out here.
 */
const app = useApp()
const { button, field, loseAnswer, memberOf, openAs, told } = app

/**
 * Looks inside the dialog, so that a button of the same name on the screen below can't be tapped
 * instead.
 */
const confirm = () => app.page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
const idOf = (username: string) => memberOf(username).member_id

/** What the user sends arrives, but not the answer. The user still learns that it is done, and the shop has it once. */
test.each<{
  what: string
  user: string
  address: string
  endpoint: string
  send: () => Promise<unknown>
  /**
   * Has to wait for something that appears after the action, because the second count is taken as
   * soon as this resolves.
   */
  learns: () => Promise<unknown>
  /** Counts what the request adds to the shop or removes from it. */
  count: () => number
  /**
   * The expected difference, 1 if left out. It is negative where the request removes something.
   */
  change?: number
}>([
  {
    what: 'an account for payouts is added',
    user: 'kangning',
    address: '/otherpages/member/account_edit/account_edit',
    endpoint: '/api/memberbankaccount/add',
    async send() {
      await field('姓名').fill('周康宁')
      await field('手机号码').fill('13800000101')
      await button('保存').tap()
    },
    learns: () => told('添加成功'),
    // Reads the list afresh on each call. An account stored twice would make the difference 2
    // instead of 1.
    count: () => app.shop.state.bankAccounts.of(idOf('kangning')).length,
  },
  {
    what: 'a first address is added',
    user: 'xinyuan',
    address: '/otherpages/member/address_edit/address_edit',
    endpoint: '/api/memberaddress/add',
    async send() {
      await field('姓名').fill('王欣')
      await field('联系电话').fill('13800000102')
      await field('详细地址').fill('示例路 2 号')
      // The region picker is opened and confirmed without choosing, which accepts what it starts
      // with.
      await button('请选择省市区县').tap()
      await button('确定').tap()
      await button('保存').tap()
    },
    learns: () => told('保存成功'),
    count: () => app.shop.state.addresses.of(idOf('xinyuan'), 1).length,
  },
  {
    what: 'an exchange of points is closed',
    user: 'kangning',
    address: '/copyPage/order/detail_point/detail_point?order_id=1',
    endpoint: '/pointexchange/api/order/close',
    async send() {
      await button('关闭').tap()
      await confirm()
    },
    learns: () => told('关闭成功'),
    // memberPoints is declared further down. That works because this runs long after the whole
    // file has been loaded.
    count: () => memberPoints('kangning'),
    change: 2000,
  },
  {
    what: 'a customer of the pool is released',
    user: 'linxiao',
    address: '/highseasPage/highseasMain/highseasMain?type=salseman&level=3',
    endpoint: '/staff/api/PublicMember/cancelAppointmentMember',
    send: () => button('取消预约').first().tap(),
    learns: () => told('取消预约成功'),
    // Counts the reservations flagged as released, so releasing one raises the figure by 1.
    count: () => app.shop.state.pool.reservations.filter(({ released }) => released).length,
  },
  {
    what: 'the goods of an order are bought again',
    user: 'kangning',
    address: '/pages/order/list/list?status=complete',
    endpoint: '/api/cart/rebuyOrder',
    async send() {
      // The shop may refuse to list an empty cart.
      app.shop.state.faults.set('/api/cart/lists', { kind: 'refuse', message: '购物车为空', times: 1 })
      await button('再次购买').first().tap()
    },
    learns: () => app.page.waitForURL('**/pages/goods/cart/cart'),
    // Adds up the quantities instead of counting lines, so goods that join an existing line are
    // noticed too.
    count: () => app.shop.state.carts.linesOf(idOf('kangning')).reduce((sum, { num }) => sum + num, 0),
    // One of each of its two goods.
    change: 2,
  },
  {
    what: 'a package is put into the cart',
    user: 'jiren',
    address: '/promotionpages/combo/detail/detail?bl_id=1',
    endpoint: '/api/Cart/editBundling',
    send: () => button('加入购物车').tap(),
    learns: () => told('加入购物车成功'),
    count: () => app.shop.state.carts.setsOf(idOf('jiren')).length,
  },
  {
    what: 'goods are no longer followed',
    user: 'jiren',
    address: '/otherpages/member/collection/collection',
    endpoint: '/api/goodscollect/delete',
    // The pattern covers just the beginning of the name, since more text may follow it.
    send: () =>
      app.page
        .getByRole('button', { name: /^取消关注/ })
        .first()
        .tap(),
    learns: () => told('删除成功'),
    count: () => app.shop.state.remembered.followedBy(idOf('jiren')).length,
    change: -1,
  },
  {
    what: 'a note is liked',
    user: 'jiren',
    address: '/otherpages/store_notes/note_list/note_list',
    endpoint: '/notes/api/record/add',
    send: () => app.page.getByRole('button', { name: '点赞', pressed: false }).first().tap(),
    learns: () => app.page.getByRole('button', { name: '点赞', pressed: true }).waitFor(),
    // The shop is asked about a like by member and note, so the count goes through the notes 1 to
    // 6.
    count: () => [1, 2, 3, 4, 5, 6].filter((note) => app.shop.state.likes.has(idOf('jiren'), note)).length,
  },
  ...[
    { user: 'kangning', place: 'activist/activist' },
    // The salesman's own list doesn't have the refunds of customers.
    { user: 'linxiao', place: 'refund_detail/refund_detail?*' },
    { user: 'linxiao', place: 'refund_detail/refund_detail?*', lacksList: true },
    // Not a salesman, but the manager of this buyer's zone.
    { user: 'kangning', buyer: 'kh106', place: 'refund_detail/refund_detail?*' },
  ].map(({ user, buyer = 'kangning', place, lacksList = false }) => ({
    what: `${lacksList ? 'without a list, ' : ''}${user} gets a refund for ${buyer}`,
    user,
    // A getter, because the order exists only once a test runs. Reading it also settles what is
    // due for the buyer's last order, so it should be read once per test. Spreading the mapped
    // array keeps the getter, whereas spreading the object itself would run it at load time.
    get address() {
      const { orders, payments } = app.shop.state
      const order = orders.of(idOf(buyer)).at(-1)
      payments.settle(order?.due)
      return `/otherpages/order/refund/refund?order_goods_id=${order?.lines[0]?.order_goods_id}`
    },
    endpoint: '/api/orderrefund/refund',
    async send() {
      // Loses the answer with the list of refunds as well, so the app can't find the new refund
      // there. The same screen is still expected.
      if (lacksList) await loseAnswer('/api/orderrefund/lists')
      await app.page.getByRole('button', { name: '退款无需退货' }).tap()
      await field('退款原因：').tap()
      await app.page.getByRole('radio', { name: '质量问题' }).tap()
      await button('确定').tap()
      await button('提交').tap()
    },
    learns: () => app.page.waitForURL(`**/otherpages/order/${place}`),
    // Lines without refunds count as an empty list, so the sum covers all orders of the buyer.
    count: () =>
      app.shop.state.orders
        .of(idOf(buyer))
        .flatMap(({ lines }) => lines.flatMap(({ refunds = [] }) => refunds)).length,
  })),
])('the user hears of it even if the answer gets lost: $what', async (place) => {
  // Comes before the first count, because reading the address can settle an order and so change
  // the shop.
  await openAs(place.user, place.address)
  const before = place.count()
  // Set after the screen has opened, so that it concerns what the user sends next.
  await loseAnswer(place.endpoint)
  await place.send()
  await place.learns()
  // For the closed exchange this means before + 2000, for goods no longer followed before - 1, and
  // without a given change before + 1.
  expect(place.count()).toBe(before + (place.change ?? 1))
})

test('a like that nobody could confirm at first can be taken back', async () => {
  const { shop } = app
  await openAs('jiren', '/otherpages/store_notes/note_list/note_list')
  await loseAnswer('/notes/api/record/add')
  // The question whether the note is liked gets no answer either, so the app can promise neither
  // success nor failure.
  await loseAnswer('/notes/api/record/isDianzan')
  const like = button('点赞').first()
  await like.tap()
  await told('暂时无法确认是否已成功')
  // The shop has had the like since the first tap. The second tap must end with the button
  // pressed, not take the like back.
  await like.tap()
  await expect.poll(() => like.getAttribute('aria-pressed')).toBe('true')
  await like.tap()
  await expect.poll(() => like.getAttribute('aria-pressed')).toBe('false')
  expect(shop.state.likes.has(idOf('jiren'), 1)).toBe(false)
})

const memberPoints = (username: string) => app.shop.state.wallets.of(memberOf(username)).point

test('a gift whose answer got lost is still shown, even if the shop can only confirm it later', async () => {
  const { page, shop } = app
  const before = memberPoints('jiren')
  await loseAnswer('/birthdaygift/api/Config/receive')
  // The next answer about the gift is spoilt only when the request for it leaves the page. Set any
  // earlier, the single fault could be used up while the screen opens.
  page.on('request', (request) => {
    if (!request.url().endsWith('/Config/receive')) return
    shop.state.faults.set('/birthdaygift/api/config/config', { kind: 'rubbish', times: 1 })
  })
  await openAs('jiren', '/pages/member/index/index')
  await told('暂时无法确认是否已成功')
  await page.getByRole('dialog', { name: '迎新采购节' }).getByRole('button', { name: '关闭' }).tap()
  // Leaving the screen and coming back brings up the gift, as the one fault has been used up by
  // then.
  await button('设置').tap()
  await page.goBack()
  await page.getByRole('dialog', { name: '生日贺礼' }).waitFor()
  expect(memberPoints('jiren')).toBe(before + 160)
})

test('a customer who has closed an account is told so, even after going back before the answer', async () => {
  const { page, shop } = app
  shop.state.cancellations.config.is_audit = 0
  await openAs('kangning', '/otherpages/member/info/info')
  await page.getByRole('button', { name: '账号注销' }).tap()
  await page.getByLabel('我已阅读并接受').check()
  await button('下一步').tap()
  let answer = () => {}
  // A promise runs its callback at once, so answer already holds the resolver when it is called
  // below.
  const released = new Promise<void>((resolve) => (answer = resolve))
  const sent = new Promise<void>((resolve) => {
    void page.route('**/membercancel/apply?*', async (route) => {
      // The shop closes the account here. The page keeps waiting until the test releases the
      // request, which then fails.
      await route.fetch()
      resolve()
      await released
      await route.abort()
    })
  })
  await button('申请注销').tap()
  await confirm()
  // Going back before this point could leave the screen while the shop hasn't closed the account
  // yet.
  await sent
  await page.goBack()
  answer()
  await page.getByText('您已成功注销账号').waitFor()
  await expect.poll(() => page.evaluate(() => localStorage.getItem('token'))).toBeNull()
})

test('a shortage whose answer got lost is only registered again if the salesman wants that', async () => {
  const { shop } = app
  await openAs('linxiao', '/subcontractingPages/stockout/stockout')
  await field('客户').tap()
  await app.page.getByText('西溪大药房').first().tap()
  await button('确定').tap()
  for (const name of ['商品名称', '商品规格', '厂家', '缺货数量']) await field(name).fill('三')
  await loseAnswer('/staff/api/salesman/stockoutLog')
  await button('提交').tap()
  await told('网络异常')
  // The same form is sent again unchanged, which has to raise a question before anything more is
  // registered.
  await button('提交').tap()
  await app.page.getByText('可能已经登记成功').waitFor()
  await app.page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  expect(shop.state.stockouts).toHaveLength(1)
})

test.each([
  {
    where: 'from the variety list',
    user: 'jiren',
    address: '/tosubcontract/varieties/list/list?keyword=荆翘清感颗粒',
    question: '/api/cart/lists',
    add: () => button('增加：荆翘清感颗粒').tap(),
    learns: () => app.page.locator('.cart-steps').getByText('1', { exact: true }).waitFor(),
  },
  {
    where: 'from a goods screen that was left',
    user: 'kangning',
    address: '/pages/goods/list/list?keyword=川贝枇杷膏',
    question: '/api/cart/goodsnum',
    // Runs twice. The first time no popup is open. The second time one step back closes the popup
    // and another leaves the goods, so that they are opened as a new screen.
    async add() {
      const { page } = app
      const popup = page.getByRole('dialog', { name: '选择规格和数量' })
      if (await popup.isVisible()) {
        await page.goBack()
        await popup.waitFor({ state: 'hidden' })
        await page.goBack()
      }
      await page.getByRole('article').getByRole('heading').first().tap()
      await page.waitForURL('**/goods/detail/detail*')
      await button('加入购物车').tap()
      await popup.getByRole('button', { name: '加入购物车' }).tap()
    },
    // The customer may have seen the goods in the cart, and want more of them.
    learns: () => told('购物车中已有1件'),
  },
])('goods are added once, even if answer and cart get lost: $where', async (place) => {
  const { page, shop } = app
  await openAs(place.user, place.address)
  let isCut = false
  await page.route(`**${place.question}*`, (route) => (isCut ? route.abort() : route.continue()))
  await page.route('**/api/cart/add', async (route) => {
    await route.fetch()
    // Set before the request fails, so that the app's question about the cart, which follows the
    // failure, is cut as well.
    isCut = true
    await route.abort()
  })
  // Listens before the tap so that the event can't be missed, and filters by address because the
  // failing request to add the goods raises the same event.
  const cut = page.waitForEvent('requestfailed', (request) => request.url().includes(place.question))
  await place.add()
  await cut
  await told('网络异常')
  isCut = false
  await place.add()
  await place.learns()
  const lines = shop.state.carts.linesOf(idOf(place.user))
  // One line with quantity 1. A repeated request would still reach the shop through the route
  // above and show up here as 2 or as a second line.
  expect(lines.map(({ num }) => num)).toEqual([1])
})
