/*
 * Checks the shop's tabs in a browser page: the home screen with its layout, advert and footer,
 * the links that lead into it, the cart's count, the category screen, and who may see which price.
 * Tests arrange the shop through shop.state, where faults refuse or garble answers and layouts
 * decide what is drawn, or they answer requests in the browser through routes. They then open a
 * screen and wait for what a customer would see. Such arrangements have to come before the request
 * they are meant for, and listeners before the step that sets off the request.
 */
import { expect, onTestFinished, test } from 'vitest'
import { categoryNodes } from '../shop/catalogue/categories.ts'
import { setCategory } from '../shop/layouts/layouts.ts'
import { copyright } from '../shop/site/seed.ts'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'
import { misfits } from './support/misfits.ts'

const app = useApp()

/**
 * The address has two parameters, so a link that is cut off or wrongly escaped at the & shows up
 * in the text of the opened page.
 */
const advert = {
  imageUrl: 'upload/advert/560x1600/a.jpg',
  link: { wap_url: 'https://shop.example.com/?a=1&b=2' },
}

test('the next start shows the stored home screen before the shop answers', async () => {
  const { page } = app
  // Set up before the page opens, so that the very first request is counted.
  const asked = app.sentTo('/api/diyview/info')
  await page.goto('/')
  await page.getByRole('heading', { name: 'Velmaro医药商城', level: 1 }).waitFor()
  await page.getByRole('heading', { name: '今日主推' }).waitFor()
  // The page asks for it while the app is still being loaded. Otherwise customers would wait longer.
  expect(asked).toHaveLength(1)
  // It is in view before the customer scrolls.
  await expect.poll(async () => (await page.getByLabel('底部导航').boundingBox())?.y).toBeLessThan(740)
  const end = page.getByText('互联网药品交易服务资格证书')
  /** How far the page's end is above the navigation once the customer has scrolled down. */
  const room = async () => {
    // Scrolls each element around the text to its end, so the test needn't know which of them is
    // the one that scrolls. The browser limits scrollTop to the highest possible value.
    await end.evaluate((element) => {
      for (let part = element.parentElement; part; part = part.parentElement)
        part.scrollTop = part.scrollHeight
    })
    // With the navigation at 700 and a text of height 20 at 650, the room is 700 - 650 - 20 = 30.
    // Below zero, the navigation would cover the text. While either of them has no box the result
    // is null, and the poll tries again.
    const [text, bar] = [await end.boundingBox(), await page.getByLabel('底部导航').boundingBox()]
    return text && bar && bar.y - text.y - text.height
  }
  await expect.poll(room).toBeGreaterThan(0)
  await page.getByText('正品保障 · 合规经营').waitFor()
  await expect
    .poll(() => page.getByRole('button', { name: '首页' }).getAttribute('aria-current'))
    .toBe('page')

  const entries = page.locator('.diy-graphic-nav').first().getByRole('listitem')
  // Entries in the same row have the same top, so the number of different tops is the number of
  // rows.
  const tops = () => entries.evaluateAll((all) => all.map((entry) => entry.getBoundingClientRect().top))
  // Ten entries with pictures, in rows of five.
  await expect.poll(async () => new Set(await tops()).size).toBe(2)
  expect(await entries.getByRole('button').locator('img').count()).toBe(10)
  await app.seesPictures()
  const pictures = page.locator('.diy-graphic-nav__picture:visible, .bottom-nav__icon img:visible')
  // Measured after the pictures have loaded, since a picture without its file may have no height
  // yet and would pass as small enough.
  const heights = await pictures.evaluateAll((all) => all.map((picture) => picture.clientHeight))
  expect(Math.max(...heights)).toBeLessThan(50)
  // A tab has no way back, not even in its headings.
  await app.reads(/^今日主推 更多$/, page.locator('.diy-title').first())

  // The handler neither answers nor passes on the request, so every call to the API hangs.
  // Whatever appears after the reload was stored by the first visit.
  await page.route('**/api/**', () => undefined)
  await page.reload()
  await page.getByRole('heading', { name: '今日主推' }).waitFor()
  await page.getByRole('button', { name: '购物车' }).tap()
  await page.waitForURL('**/pages/goods/cart/cart')
  await page.getByRole('heading', { name: '购物车', level: 1 }).waitFor()
  // One tab has taken the place of the other.
  expect(await app.button('返回').count()).toBe(0)
})

test('a refused layout can be loaded again, and the navigation stays', async () => {
  const { page, shop } = app
  // Each of these faults refuses one request and is then used up, so the retry succeeds.
  shop.state.faults.set('/api/diyview/info', { kind: 'refuse', times: 1 })
  shop.state.faults.set('/api/config/init', { kind: 'refuse', times: 1 })
  await page.goto('/')
  // The navigation has to be there although both the layout and the settings were refused.
  await page.getByRole('button', { name: '购物车' }).waitFor()
  await page.getByRole('button', { name: '重试' }).tap()
  const layout = page.getByRole('heading', { name: '今日主推' })
  await layout.waitFor()
  // The shop's settings, which switch this block on, were refused at first, too.
  await page.getByRole('region', { name: '限量团购' }).waitFor()

  // One busy answer doesn't remove the layout.
  shop.state.faults.set('/api/diyview/info', { kind: 'refuse', times: 1 })
  await page.getByRole('button', { name: '购物车' }).tap()
  // Listens before the tap, because the answer could otherwise arrive unnoticed.
  const answer = page.waitForResponse('**/api/diyview/info')
  await page.getByRole('button', { name: '首页' }).tap()
  // Waits for the whole refusal to arrive. Checking the layout earlier would prove nothing, as it
  // would still be there from before.
  await (await answer).finished()
  await layout.waitFor()

  // The new layout is a single title, so its heading can only come from the answer to the pull.
  shop.state.layouts.set('DIYVIEW_INDEX', { global: {}, value: [{ controller: 'Title', title: '新版首页' }] })
  await app.pullDown()
  await page.getByRole('heading', { name: '新版首页' }).waitFor()
})

test('screens and blocks of add-ons appear even if the shop’s settings were lost at first', async () => {
  const { page, shop } = app
  const coupons = '/otherpages/goods/coupon/coupon'
  // Without "times" the fault stays until it is cleared, so each request for the settings in
  // between gets rubbish as well.
  shop.state.faults.set('/api/config/init', { kind: 'rubbish' })
  const lost = page.waitForResponse('**/api/config/init**')
  await page.goto(coupons)
  await lost
  // By now the app would have left a screen whose add-on is off.
  await page.waitForTimeout(2500)
  expect(page.url()).toContain(coupons)

  await page.goto('/')
  // The app has started without its settings at this point. The block has to appear later without
  // another start.
  await page.getByRole('button', { name: '首页' }).waitFor()
  shop.state.faults.clear()
  // Coming back online makes the app ask for the settings again, and the shop now answers
  // properly.
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  await page.getByRole('region', { name: '限量团购' }).waitFor()
})

test('the popup advert follows its link and shows until it is closed', async () => {
  const { page, shop, context } = app
  // Answers each request with its own address, so the text in the frame shows exactly which link
  // was opened.
  await context.route('https://shop.example.com/**', (route) =>
    route.fulfill({ body: route.request().url() }),
  )
  shop.state.layouts.set('DIYVIEW_INDEX', { global: { popWindow: { ...advert, count: '1' } } })
  await page.goto('/')
  const picture = page.getByAltText('查看活动')
  // The alternative text is there even if the picture fails to load. A natural width above zero
  // shows that it did load.
  await expect
    .poll(() => picture.evaluate((shown: HTMLImageElement) => shown.naturalWidth))
    .toBeGreaterThan(0)
  await isClear(page, '.diy-popup')
  await page.getByRole('button', { name: '查看活动' }).tap()
  // The linked page sits in a frame within a frame, so both have to be entered to read it.
  await page
    .frameLocator('iframe')
    .frameLocator('iframe')
    .getByText('https://shop.example.com/?a=1&b=2')
    .waitFor()
  await app.button('返回').last().tap()
  await page.waitForURL('**/pages/index/index/index')

  // Following the link doesn't count as closing, so the advert is there again at this start.
  // Closing it stores -1, which marks it as done.
  await page.goto('/')
  await page.getByRole('button', { name: '关闭' }).tap()
  await expect.poll(() => page.evaluate(() => localStorage.getItem('index_popwindow_count'))).toBe('-1')

  // In a different mode, it comes back at each visit.
  shop.state.layouts.set('DIYVIEW_INDEX', {
    global: { openBottomNav: true, popWindow: { ...advert, count: '0' } },
    value: [{ controller: 'Search' }],
  })
  // The search block and the navigation give the customer two ways to leave and come back. The -1
  // from before is still stored, and must not keep the advert away in this mode.
  await page.goto('/')
  await page.getByRole('button', { name: '关闭' }).tap()
  await page.getByRole('button', { name: '搜索商品' }).tap()
  await page.waitForURL('**/otherpages/goods/search/search')
  await page.goBack()
  await page.getByRole('button', { name: '关闭' }).tap()
  await page.getByRole('button', { name: '分类' }).tap()
  await page.getByRole('button', { name: '首页' }).tap()
  await page.getByRole('button', { name: '查看活动' }).waitFor()
})

test('the footer has the shop’s logo, and leads to its page', async () => {
  const { page, context } = app
  const address = 'https://shop.example.com/about?a=1&b=2'
  await context.route('https://shop.example.com/**', (route) =>
    route.fulfill({ body: route.request().url() }),
  )
  copyright.copyright_link = address
  // The object is shared with the other tests in this module, so the link is taken out again even
  // if this test fails.
  onTestFinished(() => void (copyright.copyright_link = ''))
  await page.goto('/')
  const owner = app.button('Velmaro医药商城')
  await expect
    .poll(() => owner.locator('img').evaluate((logo: HTMLImageElement) => logo.naturalWidth))
    .toBeGreaterThan(0)
  await owner.tap()
  await page.frameLocator('iframe').frameLocator('iframe').getByText(address).waitFor()
})

test('an invitation opens the registration once', async () => {
  const { page } = app
  // The part after "m-" is the member who invites, so m-15 has to end up as the invitation code
  // 15.
  await page.goto('/pages/index/index/index?scene=m-15')
  await page.waitForURL('**/otherpages/login/register/register*')
  // A customer who goes on in a different browser only has the address.
  await page.evaluate(() => localStorage.clear())
  // With the storage empty, the code can only come from the address of the registration screen.
  await page.reload()
  await expect.poll(() => app.field('邀请码：').inputValue()).toBe('15')
  await page.getByRole('button', { name: '返回' }).tap()
  await page.getByRole('heading', { name: '今日主推' }).waitFor()
  // If the address kept the scene, opening the home screen again would lead to the registration
  // once more.
  await expect.poll(() => page.url()).not.toContain('scene')
})

test('a link shared in a chat opens the home screen, and a different browser still knows who has shared it', async () => {
  const { page } = app
  // Unlike m-15 in the test above, this scene is no invitation, so the home screen stays. The
  // member who shared the link is in source_member.
  await page.goto('/?source_member=102&from=singlemessage&isappinstalled=0&scene=1')
  await page.getByRole('heading', { name: '今日主推' }).waitFor()
  // This address doesn't name the member. The app has to add it from what it remembers, so that it
  // survives in a browser without that storage.
  await page.goto('/otherpages/login/login/login')
  await page.waitForURL('**source_member=102')
  await page.evaluate(() => localStorage.clear())
  await page.reload()
  await app.button('立即注册').tap()
  await expect.poll(() => app.field('邀请码：').inputValue()).toBe('102')
})

test('a screen keeps its position, even when it is left while scrolling', async () => {
  const { page } = app
  await page.goto('/')
  const more = page.getByRole('button', { name: '今日主推 更多' })
  // Scrolls and clicks in one go inside the page. The browser reports scrolling later, so the
  // screen is left before any scroll listener has run. Two separate steps from the test would give
  // such a listener time to note the position.
  await more.evaluate((button: HTMLElement) => {
    button.closest('.screen')?.scrollTo(0, 200)
    button.click()
  })
  await page.waitForURL('**/promotionpages/topics/list/list')
  await page.goBack()
  await more.waitFor()
  // Polled, because the position can be restored only after the content is tall enough again.
  await expect.poll(() => page.locator('.screen').evaluate(({ scrollTop }) => scrollTop)).toBe(200)
  // The title stays in view.
  const title = await page.getByRole('heading', { name: 'Velmaro医药商城', level: 1 }).boundingBox()
  expect(title?.y).toBeGreaterThanOrEqual(0)
})

test('the cart tab shows how many items are in the cart, whichever tab opens first', async () => {
  const { page, openAs } = app
  // The shop isn't asked for the count: the browser answers 3 for everybody, so no goods have to
  // be put into a cart first.
  await page.route('**/api/cart/count**', (route) => route.fulfill({ json: { code: 0, data: 3 } }))
  for (const tab of ['/', '/pages/member/index/index']) {
    await openAs('kangning', tab)
    // The count is part of the button's name and comes before its label.
    await page.getByRole('button', { name: '3 购物车' }).waitFor()
  }
  // From a screen above the tabs, the cart leads back to that screen.
  await page.goto('/pages/goods/list/list')
  await page.getByRole('button', { name: '3 购物车' }).tap()
  await page.waitForURL('**/pages/goods/cart/cart')
  await app.button('返回').tap()
  await page.waitForURL('**/pages/goods/list/list')
  await page.getByRole('button', { name: '3 购物车' }).tap()
  await page.waitForURL('**/pages/goods/cart/cart')
})

test('on the category tab, a customer finds goods in all of a category, or by a search', async () => {
  const { page, openAs, button } = app
  await openAs('jiren', '/pages/goods/category/category')
  const asked = app.sentTo('/api/goodssku/page')
  await page.getByRole('heading', { name: '商品分类', level: 1 }).waitFor()
  // Taps happen in this order, and it matters: the last entry means all of the category opened
  // before it, 中成药, and so sends 2 again. As each id differs from the one before, an older request
  // can't satisfy the poll.
  const choices = { 心脑血管用药: '103', 中成药: '2', 心脑血管中药: '202', 全部: '2' }
  for (const [name, id] of Object.entries(choices)) {
    await button(name).tap()
    await expect.poll(() => asked.at(-1)?.category_id).toBe(id)
  }
  await expect.poll(() => button('全部').getAttribute('aria-pressed')).toBe('true')
  expect(await button('心脑血管中药').getAttribute('aria-pressed')).toBe('false')
  await button('搜索商品').tap()
  await page.waitForURL('**/otherpages/goods/search/search')
  // The category chosen before the search has to be selected still.
  await page.goBack()
  await expect.poll(() => button('中成药').getAttribute('aria-pressed')).toBe('true')

  // The sizes of a goods item can be looked at again.
  const sizes = page.getByRole('button', { name: /^选规格/ }).first()
  const sheet = page.getByRole('dialog', { name: '加入购物车' })
  // The second round shows that closing the sheet by going back leaves it ready to open again.
  for (let looks = 0; looks < 2; looks++) {
    await sizes.tap()
    await sheet.waitFor()
    await page.goBack()
    await sheet.waitFor({ state: 'detached' })
  }
  await sizes.tap()
  await sheet.getByRole('button', { name: '14g×15袋' }).tap()
  await app.reads(/^复方感冒灵颗粒 换购 热销 ￥17.90 .* 规格：14g×15袋 /, sheet)
  await sheet.locator('.sku-picture img[src*="14g×15袋"]').waitFor()
  // Exactly one size is pressed, so the choice has replaced the one that the sheet started with.
  expect(await sheet.getByRole('button', { pressed: true }).allInnerTexts()).toEqual(['14g×15袋'])
})

test('categories without levels below them lead to their goods, or show them', async () => {
  const { page, shop, button } = app
  const route = '/pages/goods/category/category'
  await app.openAs('jiren', '/')
  for (const [level, template, category_id, name] of [
    ['1', '1', 3, '中药饮片'],
    ['2', '2', 107, '骨科'],
  ] as const) {
    // Arranged before the screen is opened, as it reads its layout while it loads. In the first
    // round categories end at the first level, in the second at the second, so a tap there leads
    // to the list of goods.
    setCategory(shop.state.layouts, level, template)
    await page.goto(route)
    await button(name).tap()
    await page.waitForURL(`**/pages/goods/list/list?category_id=${category_id}`)
  }
  // With this template the goods appear on the category screen itself, and no other page opens.
  setCategory(shop.state.layouts, '1', '3')
  const asked = app.sentTo('/api/goodssku/page')
  await page.goto(route)
  await button('中药饮片').tap()
  await expect.poll(() => asked.at(-1)).toMatchObject({ category_id: '3', page: '1', page_size: '10' })
  await page.locator('.quick-card').first().waitFor()
  await page.locator('.category-advert[src*="中药饮片_"]').waitFor()

  // The categories of the lowest level show their first goods, one after another.
  setCategory(shop.state.layouts, '3', '3')
  const shelves = categoryNodes[0]?.child_list[0]?.child_list ?? []
  // The ids are turned into strings because that is how the recorded requests hold them.
  const goodsOf = shelves.map(({ category_id: id }) => ({ category_id: String(id), page_size: '10' }))
  // Emptied in place, since new requests are added to this same array. A new array would stay
  // empty.
  asked.length = 0
  await page.goto(route)
  // An array has to match in length and order, so this expects one request for each category, in
  // the order in which they are listed.
  await expect.poll(() => asked).toMatchObject(goodsOf)
})

test('categories can be read and tapped on a small phone, whatever their layout', async () => {
  const { page, shop } = app
  await app.openAs('jiren', '/')
  // Three levels with three templates each make nine layouts, and each is loaded afresh.
  for (const level of ['1', '2', '3'])
    for (const template of ['1', '2', '3']) {
      setCategory(shop.state.layouts, level, template)
      await page.goto('/pages/goods/category/category')
      await app.button('中成药').waitFor()
      // Positions and sizes are checked once nothing is loading, as content that arrives later
      // could still shift them.
      await expect.poll(() => page.getByRole('status', { name: '加载中' }).count()).toBe(0)
      await isClear(page)
      await expect.poll(() => misfits(page)).toEqual([])
      // Only the second template has pictures of the categories.
      expect((await page.locator('.category-tiles img').count()) > 0).toBe(template === '2')
    }
})

test('a category with only a few goods shows them instead of its subcategories', async () => {
  const { page, shop } = app
  await app.openAs('jiren', '/')
  // Each string is taken apart into its characters, so '21' means level 2 with template 1. The
  // fallbacks below are there for the type checker, as both characters exist.
  for (const [level, template] of ['21', '22', '31']) {
    setCategory(shop.state.layouts, level ?? '', template ?? '')
    await page.goto('/pages/goods/category/category')
    await app.button('药房服务').tap()
    await page.getByRole('heading', { name: '药师继续教育课程' }).waitFor()
  }
})

test('on the category tab, a customer who may not buy certain goods reads why', async () => {
  await app.openAs('kangning', '/pages/goods/category/category')
  await app.button('中药饮片').tap()
  await app.button('活血理气').tap()
  const card = app.page.locator('.quick-card').filter({ hasText: '姜半夏' })
  await app.reads('姜半夏 禾岐饮片 ￥仅限诊所采购 库存：', card)
  // The button stays, although the price gives way to the reason. Tapping it repeats the reason as
  // a message.
  await card.getByRole('button', { name: /^加入购物车/ }).tap()
  await app.told('仅限诊所采购')
  // Checked after the message has appeared, when the tap has been dealt with. A control for
  // raising the amount would mean that the goods had gone into the cart.
  expect(await app.button('增加：姜半夏').count()).toBe(0)
})

test('a closed shop can’t be used until it opens again', async () => {
  const { page, shop } = app
  // The code makes the difference: a refusal without it offers a retry, as in the test further up,
  // while -3 shows the shop as closed.
  shop.state.faults.set('/api/diyview/info', { kind: 'refuse', code: -3 })
  shop.state.faults.set('/api/site/status', { kind: 'refuse' })
  await page.goto('/')
  await page.getByText('该店铺已打烊...').waitFor()
  // Going back must not lead the customer past the notice.
  await page.evaluate(() => history.back())
  const checked = page.waitForResponse('**/api/site/status')
  // Returning to the page makes it ask for the status. That is still refused, so the notice has to
  // stay.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await checked
  await expect.poll(() => page.getByText('该店铺已打烊...').isVisible()).toBe(true)

  // The next check finds the shop open, and the home screen comes back without a reload.
  shop.state.faults.clear()
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByRole('heading', { name: '今日主推' }).waitFor()
})

test('prices appear as soon as the customer may see them', async () => {
  const { page, shop, button, memberOf, openAs } = app
  const groupBuy = page.getByRole('region', { name: '限量团购' })
  await page.goto('/')
  await groupBuy.getByText('￥登录可见').first().waitFor()
  // The price that is struck through is hidden, too.
  const cards = groupBuy.locator('.promotion-card')
  // One such text for each card: the price that is struck through doesn't add a second one.
  expect(await groupBuy.getByText('￥登录可见').count()).toBe(await cards.count())
  // Everybody can look at bargains.
  await groupBuy.scrollIntoViewIfNeeded()
  await page.getByRole('region', { name: '砍价专区' }).getByText('￥29.90').first().tap()
  await page.waitForURL('**/promotionpages/bargain/detail/detail?**')

  await openAs('baihe', '/')
  await groupBuy.getByText('￥资质审核中').first().waitFor()
  // Approves the customer directly in the state. Changing tabs then has to be enough for the
  // prices to appear, without a reload or a new login.
  for (const record of shop.state.qualifications.of(memberOf('baihe'))) record.status = 1
  await button('我的').tap()
  await button('首页').tap()
  await groupBuy.getByText('￥9.90').waitFor()
})
