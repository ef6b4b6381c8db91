/*
 * Drives the shop app in a real browser and checks its composed pages, store lists, notes and
 * add-on screens. A test first shapes the shop through `shop.state` (layouts, faults, cards,
 * add-ons), then opens an address, taps what a customer would tap and compares texts, addresses
 * and requests with what is expected. Layouts and faults have to be in place before the screen
 * that asks for them opens. `app.sentTo` hands out a list that fills as requests go out, so it is
 * called before the action and read after it. The last tests walk through many addresses with the
 * same check.
 */
import { expect, onTestFinished, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { pageEntries, pages } from '../shop/layouts/pages.ts'
import { customerCard } from '../shop/member/levels/cards.ts'
import { bottomNav } from '../shop/site/seed.ts'
import { noLink } from '../src/services/link.ts'
import { useApp } from './support/app.ts'
import { areClear, isClear } from './support/clear.ts'
import { findCrowded } from './support/findCrowded.ts'
import { misfits } from './support/misfits.ts'

const app = useApp()
const { button, told, openAs, memberOf } = app

/**
 * Shows the composed page that the `name` parameter picks. Without a name it leads home, which a
 * test below checks.
 */
const builder = '/otherpages/diy/diy/diy'

test('a composed page shows the customer’s store with its phone number, and coupons', async () => {
  const { page, shop } = app
  // Both lists are requested before the page opens, because its blocks ask for coupons and notes
  // while they load.
  const offered = app.sentTo('/coupon/api/coupon/typepagelists')
  const listed = app.sentTo('/notes/api/notes/lists')
  await openAs('jiren', '/')
  await button('门店服务').tap()
  await page.getByRole('heading', { name: '门店服务', level: 1 }).waitFor()
  await page.getByRole('heading', { name: '西湖提货点' }).waitFor()
  // Has to be there before the first call button is tapped. The numbers are dialled without their
  // dashes: 400-000-0000 becomes tel:4000000000.
  const left = await app.left()
  // The other buttons are at the right.
  expect((await button('拨打电话 400-000-0000').boundingBox())?.x).toBeLessThan(180)
  await button('拨打电话 400-000-0000').tap()
  await page.getByRole('button', { name: /^联系电话/ }).tap()
  await expect.poll(() => left).toEqual(['tel:4000000000', 'tel:05710000001'])

  // Asks the shop and not the screen, so that the check after the second tap proves that the
  // coupon was granted, and just once.
  const held = () => shop.state.coupons.usable(memberOf('jiren').member_id).map(({ type }) => type.name)
  // With `times: 1` the first tap is refused and the second one reaches the shop, so the button
  // has to survive a refusal.
  shop.state.faults.set('/coupon/api/coupon/receive', { kind: 'refuse', times: 1 })
  const received = app.sentTo('/coupon/api/coupon/receive')
  await app.reads('全场商品 有效期：', page.getByRole('article').filter({ hasText: '全场满减券' }))
  await button('领取 全场满减券').tap()
  await told('系统繁忙，请稍后再试')
  await button('领取 全场满减券').tap()
  await told('领取成功')
  expect(held()).toEqual(['全场满减券'])
  await button('去使用 全场满减券').waitFor()
  expect(await button('领取 饮片折扣券').count()).toBe(1)
  await button('去使用 全场满减券').tap()
  await page.waitForURL('**/pages/goods/list/list')
  await page.goBack()

  const forHerbs = page.getByRole('article').filter({ hasText: '饮片折扣券' })
  await app.reads(
    '9折 满200.00元可用 饮片折扣券 领取 指定商品(最大优惠50.00元) 有效期：领取之日起7日内有效',
    forHerbs,
  )
  await button('领取 饮片折扣券').tap()
  await button('去使用 饮片折扣券').tap()
  // This coupon is for certain goods, so its type goes along to the list. The coupon for all goods
  // led to the same list without a parameter.
  await page.waitForURL('**/pages/goods/list/list?coupon=4')
  // The last request counts here: the two before it were the refused and the repeated one for the
  // other coupon.
  expect(received.at(-1)).toMatchObject({ coupon_type_id: '4', get_type: '2' })
  await page.goBack()
  expect(offered[0]).toMatchObject({ page_size: '6', can_receive: '1' })
  // Polled because the notes may be asked for late. Until then `listed[0]` is undefined, which
  // doesn't match, and the check is simply repeated.
  await expect.poll(() => listed[0]).toMatchObject({ page_size: '2' })
  // It floats above the page.
  expect((await button('客服').boundingBox())?.y).toBeLessThan(740)
  await button('客服').tap()
  await page.waitForURL('**/otherpages/chat/room/room')
  await page.goBack()
  await button('客服').waitFor()
  await page.locator('.app__guard').waitFor({ state: 'detached' })
  await button('返回').tap()
  await page.getByRole('heading', { name: '今日主推' }).waitFor()
})

test('the store that a customer has chosen or looks at is sent with every request', async () => {
  const { page, context } = app
  // Runs before the app's own scripts, so the app finds a position as soon as it starts. The
  // distances expected below belong to these coordinates.
  await page.addInitScript(() => {
    localStorage.setItem('location', '{"latitude":30.25,"longitude":120.19}')
  })
  await page.goto('/otherpages/index/storelist/storelist')
  const stores = page.getByRole('article')
  await app.reads(
    '滨江提货点 距离4.5km 营业时间：08:30-20:00 浙江省-杭州市-西湖区示例街 16 号',
    stores.first(),
  )
  await app.seesPictures()
  // The wait begins before the tap, or a quick request could be over before anybody listens. It is
  // awaited two lines on.
  const asked = page.waitForRequest('**/api/diyview/info')
  await page.getByRole('button', { name: /^城北提货点/ }).tap()
  expect(new URLSearchParams((await asked).postData() ?? '').get('store_id')).toBe('2')

  // This loads the whole app anew, so the store chosen above has to outlast a reload.
  await page.goto(`${builder}?name=SERVICES`)
  const store = page.getByRole('region', { name: '门店信息' })
  await app.reads(
    '城北提货点 距离11.7km 营业中 门店自提 营业时间：08:30-20:00 联系电话：0571-0000002 拨打',
    store,
  )
  // Set on the context because the map opens in a new tab, which a route on `page` wouldn't cover.
  // It also keeps the test off the network.
  await context.route('https://uri.amap.com/**', (route) => route.fulfill({ body: 'map' }))
  const map = page.waitForEvent('popup')
  await store.getByRole('button', { name: /示例大道 88 号 导航/ }).tap()
  // The longitude comes first, then the latitude and the name. The store is 0.08 degrees north and
  // 0.08 west of the customer, roughly 8.9 and 7.7 km, which fits the 11.7km above.
  await (await map).waitForURL(({ searchParams }) => searchParams.get('to') === '120.11,30.33,城北提货点')
  await button('切换门店').tap()
  await app.reads('城北提货点', stores.first())
  await button('查看门店：滨江提货点').tap()
  await store.getByRole('heading', { name: '滨江提货点' }).waitFor()
  await page.goBack()
  // Looking at a store counts as choosing it: it has taken the first place from 城北提货点, which was
  // chosen before.
  await app.reads('滨江提货点', stores.first())
  // The chosen store at the top also leads to its page.
  for (const part of [
    stores.first().getByRole('button', { name: /^滨江提货点/ }),
    stores.first().locator('img'),
  ]) {
    await part.tap()
    await page.waitForURL('**/storedetail?store_id=3**')
    await page.goBack()
  }
  await page.goBack()
  await page.getByRole('heading', { name: '滨江提货点' }).waitFor()
})

test('tabs around a page show the goods of each category, and keep their place', async () => {
  const { page, shop } = app
  // Each request for a page of goods is kept as one string of category, level and page, such as
  // "2,1,1". A field that is absent leaves its place empty.
  const asked: string[] = []
  page.on('request', (request) => {
    const fields = new URLSearchParams(request.postData() ?? '')
    const names = ['category_id', 'category_level', 'page']
    if (request.url().endsWith('/api/goodssku/page')) asked.push(names.map((name) => fields.get(name)).join())
  })
  // The home page gets the blocks of the categories page, plus one with corner buttons. This
  // happens before the first visit, as the layout is read on loading.
  const { global, value } = pages.CATEGORIES ?? {}
  const call = { controller: 'MakeTel', bottomPosition: 4, list: [{ imageUrl: 'upload/entry/领券.png' }] }
  shop.state.layouts.set('DIYVIEW_INDEX', {
    global: { ...global, openBottomNav: true },
    value: [...(value ?? []), call],
  })
  const trees = app.sentTo('/api/goodscategory/tree')
  const tab = (name: string) => page.getByRole('tab', { name })
  await page.goto('/')
  await tab('精选').waitFor()
  // An array in toMatchObject must have the same length, so this also proves that the tree of
  // categories was asked for just once.
  await expect.poll(() => trees).toMatchObject([{ level: '3', template: '2' }])
  // The buttons in a corner belong to the first tab.
  const corner = page.locator('.corner-buttons')
  await corner.waitFor()
  await tab('中成药').tap()
  await corner.waitFor({ state: 'hidden' })
  await app.reads('推荐 板蓝根颗粒 ￥登录可见', page.getByRole('button', { name: /板蓝根颗粒/ }))
  // With the card, this customer pays less than others for most goods.
  shop.state.cards.extend(memberOf('jiren'), customerCard, 'month')
  // Empties the very array that the listener above fills, so that the requests made before the
  // login don't count in the check at the end.
  asked.length = 0
  await openAs('jiren', '/')
  await tab('中成药').tap()
  const goods = page.getByRole('button', { name: /板蓝根颗粒/ })
  // The anchors rule out a second price. The next product shows 11.97, which is 95% of 12.60, with
  // the words for a member price, and the third 22.14, which is 90% of 24.60, without them.
  await app.reads(/^推荐 板蓝根颗粒 ￥11.80$/, goods)
  await app.reads('￥11.97 会员价 ￥12.60', page.getByRole('button', { name: /复方感冒灵颗粒/ }))
  await app.reads('川贝枇杷膏 ￥22.14 ￥24.60', page.getByRole('button', { name: /^推荐 川贝枇杷膏/ }))
  await goods.tap()
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('板蓝根颗粒')).sku_id}`)
  await page.goBack()
  await expect.poll(() => tab('中成药').getAttribute('aria-selected')).toBe('true')
  await goods.waitFor()

  // A screen that has just opened takes no taps. Playwright would then move the tabs to try again.
  await page.locator('.app__guard').waitFor({ state: 'detached' })
  expect(await button('心脑血管中药').locator('img').count()).toBe(1)
  await button('心脑血管中药').tap()
  await page.waitForURL('**/pages/goods/list/list?category_id=202')
  await page.goBack()
  await button('首页').tap()
  await page.getByRole('heading', { name: '预售专区' }).waitFor()
  await tab('中成药').tap()
  // The tab was left and opened again several times, yet pages 1 and 2 of category 2 were asked
  // for once each: goods that have been loaded are kept.
  await expect.poll(() => asked).toEqual(['2,1,1', '2,1,2'])
  await app.seesPictures()

  // A finger can also turn the pages.
  await page.locator('.diy-index-page__pages').evaluate((all) => all.scrollBy(all.clientWidth, 0))
  // Scrolling by one full width moves on by one tab, from 中成药 to its neighbour.
  await expect.poll(() => tab('中药饮片').getAttribute('aria-selected')).toBe('true')
  await page.getByRole('button', { name: /枸杞子/ }).waitFor()
})

test('a page that was refused can be loaded again, and an address without a page leads home', async () => {
  const { page, shop } = app
  shop.state.faults.set('/api/diyview/info', { kind: 'refuse', message: '页面正在更新', times: 1 })
  const popWindow = { imageUrl: 'upload/advert/560x700/a.jpg', count: '0' }
  const { PROMOTIONS } = pages
  const global = { ...PROMOTIONS?.global, popWindow, openBottomNav: true }
  shop.state.layouts.set('PROMOTIONS', { ...PROMOTIONS, global })
  const tabs = pageEntries.slice(0, 2).map(({ title, imageUrl, link }) => ({
    text: title,
    link: { ...noLink, ...link },
    iconPath: imageUrl,
    selectedIconPath: imageUrl,
  }))
  bottomNav.list.push(...tabs)
  // The list comes from the imported seed, so other tests in this file would see the added tabs.
  // Registered right after the push, this also runs if the test fails. `tabs` mustn't be empty:
  // splice(-0) would clear the whole list.
  onTestFinished(() => void bottomNav.list.splice(-tabs.length))
  // Whoever shared the link or the poster is kept, for the registration.
  const sharer = () => page.evaluate(() => localStorage.getItem('source_member'))
  // Text that trails a link in a message can end up in `name`. PROMOTIONS has to be found all the
  // same.
  await page.goto(`${builder}?source_member=101&name=PROMOTIONS，回T退订`)
  await button('重试').tap()
  await button('关闭').tap()
  await button('关闭').waitFor({ state: 'detached' })
  await page.getByRole('heading', { name: '拼团专区' }).waitFor()
  // The inner quotes are there because the value is stored as JSON.
  expect(await sharer()).toBe('"101"')
  // The advert opens with its page, not again on the way back to it.
  await button('更多拼团').first().tap()
  await page.waitForURL('**/promotionpages/pintuan/list/list')
  const answer = page.waitForResponse('**/api/diyview/info')
  await page.goBack()
  await (await answer).finished()
  // An advert would only appear after the layout has arrived. Without this pause, a count of 0
  // could merely mean that it was too early.
  await page.waitForTimeout(1000)
  expect(await button('关闭').count()).toBe(0)
  await expect.poll(() => button('优惠会场').getAttribute('aria-current')).toBe('page')
  await button('分类馆').tap()
  await page.waitForURL('**?name=CATEGORIES')
  // `scene` packs several fields into one parameter, with a dash between name and value. It is
  // encoded as a whole, or its `&` would split it. The newer sharer, 102, replaces 101.
  await page.goto(`${builder}?name=GAMES&scene=${encodeURIComponent('a-1&source_member-102')}`)
  await expect.poll(sharer).toBe('"102"')
  for (const path of [builder, '/otherpages/index/storedetail/storedetail']) {
    await page.goto(path)
    await page.waitForURL('**/pages/index/index/index')
  }
  // A heading without a link of its own leads back.
  shop.state.layouts.set('PLAIN', { global: {}, value: [{ controller: 'Title', title: '小标题' }] })
  await page.goto(`${builder}?name=PLAIN`)
  await page.locator('.diy-title').getByRole('button', { name: '返回' }).tap()
  await page.waitForURL('**/pages/index/index/index')
  // A store whose page nobody has composed yet.
  await page.goto('/otherpages/index/storedetail/storedetail?store_id=9')
  await page.getByText('暂无内容').waitFor()
  // An address that the app no longer has.
  await page.goto('/otherpages/member/gone/gone')
  await app.reads('找不到该页面')
  await page.getByRole('main').getByRole('button', { name: '返回' }).tap()
  await page.waitForURL('**/pages/index/index/index')
})

// This test and the next one open many screens, which takes long on a busy machine.
test('every block can be read and tapped on a small phone', { timeout: 120_000 }, async () => {
  const { page, shop } = app
  await openAs('jiren', '/')
  // Starts recording at once and returns a function that reads the sizes later. They are sorted,
  // as blocks may ask in any order. The sort compares strings, so "10" would come before "2".
  const sizesOf = (path: string) => {
    const asked = app.sentTo(path)
    return () => asked.map(({ page_size }) => page_size).sort()
  }
  const commissions = sizesOf('/fenxiao/api/goods/page')
  const topics = sizesOf('/topic/api/topic/page')
  const labelled = sizesOf('/api/goodssku/pagecomponents')
  // A link within a paragraph is as low as the text around it.
  const content = pages.CONTENT?.value.filter(({ controller }) => controller !== 'Text') ?? []
  shop.state.layouts.set('CONTENT', { global: {}, value: content })
  for (const address of ['/', ...Object.keys(pages).map((name) => `${builder}?name=${name}`)]) {
    // All blocks load at once.
    await page.setViewportSize({ width: 375, height: 6000 })
    await page.goto(address)
    await page.locator('.diy-group').waitFor()
    // Sizes and gaps mean little while blocks are still loading, so the checks wait until no
    // loading sign is left.
    await expect.poll(() => page.getByRole('status', { name: '加载中' }).count()).toBe(0)
    await isClear(page)
    // Comparing with an empty list makes a failure print what was found. `findCrowded` is sent
    // into the page as text, so it can't use anything from outside its own body.
    await expect
      .poll(async () => [...(await misfits(page)), ...(await page.evaluate(findCrowded))])
      .toEqual([])
  }
  // Each block has asked for as many as the shop's staff have chosen.
  expect(commissions()).toEqual(['8'])
  // These are exact lists for the whole loop, so a block that asks twice, or one more block in a
  // layout, changes them.
  expect(topics()).toEqual(['2', '2', '4', '6'])
  expect(labelled()).toEqual(['4', '6'])
})

test('lists and notes can be read and tapped on a small phone', { timeout: 120_000 }, async () => {
  await openAs('jiren', '/')
  await areClear(app.page, {
    '/pages/goods/category/category': '对乙酰氨基酚片',
    [`${builder}?name=GOODS`]: '布洛芬缓释胶囊',
    '/otherpages/index/storelist/storelist': '滨江提货点',
    '/otherpages/store_notes/note_list/note_list': '当季枸杞到货，粒大色正',
    '/otherpages/store_notes/note_detail/note_detail?note_id=1': '购买',
    '/otherpages/store_notes/note_detail/note_detail?note_id=5': '急支糖浆',
    '/otherpages/notice/list/list': '新增同城配送区域',
    '/otherpages/notice/detail/detail?notice_id=1': '国庆节期间仓库照常出库',
    '/otherpages/help/list/list': '怎样下单',
    '/otherpages/liveList/liveList': '开始时间',
    '/otherpages/index/storedetail/storedetail?store_id=3': '滨江提货点',
    '/controlSales/goodsPage/index': '新客体验专区',
    '/tosubcontract/salControl/index/index': '新客体验专区',
    '/tosubcontract/salControl/list/index?sale_control=4': '￥',
  })
})

test('visitors who have to log in come back to where they were', async () => {
  const { page } = app
  const home = '/pages/index/index/index'
  // Each row holds an address, the button to tap and the place to come back to. Without a third
  // entry, that place is the address itself: the list of notes returns to itself, a single note to
  // the home screen.
  const roads = [
    ['/', '免洗手消毒凝胶', home],
    [`${builder}?name=PROMOTIONS`, '碳酸钙D咀嚼片', home],
    [`${builder}?name=OFFERS`, '10盒起批', home],
    [`${builder}?name=SERVICES`, '领取 全场满减券', home],
    ['/pages/goods/category/category', '选规格：对乙酰氨基酚片'],
    ['/otherpages/store_notes/note_list/note_list', '点赞'],
    ['/otherpages/store_notes/note_detail/note_detail?note_id=2', '点赞', home],
    ['/otherpages/game/turntable/turntable?id=4', '立即抽奖'],
    ['/otherpages/blindBox/index/index?blindbox_id=2', '拆盲盒'],
    ['/otherpages/blindBox/index/index?blindbox_id=2', '我的奖品'],
  ]
  for (const [address = '', name, place = address] of roads) {
    await page.goto(address)
    await page.getByRole('button', { name }).first().tap()
    await button('立即登录').tap()
    await page.waitForURL('**/otherpages/login/login/login?**')
    // `searchParams` has already decoded the value once. Decoding it again covers an address that
    // was encoded before it was put into the query.
    const back = new URL(page.url()).searchParams.get('back') ?? ''
    expect(decodeURIComponent(back)).toBe(place)
  }
})

test('screens of add-ons that are off say so and lead home', async () => {
  const { page, shop } = app
  shop.state.addons = {}
  const words = {
    'game/turntable/turntable?id=1': '商家未开启幸运抽奖',
    'game/smash_eggs/smash_eggs?id=2': '商家未开启砸金蛋',
    'hongbao/my_hongbao/my_hongbao': '商家未开启红包瓜分',
    'blindBox/list/list': '商家未开启盲盒',
    'store_notes/note_list/note_list': '商家未开启店铺笔记',
    'store_notes/note_detail/note_detail?note_id=1': '商家未开启店铺笔记',
  }
  for (const [address, text] of Object.entries(words)) {
    await openAs('jiren', `/otherpages/${address}`)
    await told(text)
  }
  // Checked for the last screen only, since the loop opens the next address as soon as it has read
  // the message.
  await page.waitForURL('**/pages/index/index/index')
})
