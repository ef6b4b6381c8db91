/*
 * These tests drive the goods search, the goods list and the coupon screens in a real page, with a
 * shop behind it whose state they can read and change. Most steps act on the page, then check what
 * it shows, what it asked the shop for, or both. Recorders from `app.sentTo` fill up while a test
 * runs, so their last entry is polled rather than read once. Where timing matters, an answer is
 * held back or a fault is set before the tap that meets it. Expected ids, stock and dates are
 * often worked out from the catalogue and the shop's state instead of being written down.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku, makers } from '../shop/catalogue/catalogue.ts'
import { couponTypes, endOf } from '../shop/catalogue/offers/couponTypes.ts'
import { labelNames } from '../shop/catalogue/table.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { read, useApp } from './support/app.ts'
import { isUncovered } from './support/isUncovered.ts'
import { addShareSheet } from './support/shareSheet.ts'

const app = useApp()
const { button, told, openAs, logIn } = app

const list = '/pages/goods/list/list'
/**
 * A function, so that `app.page` is read when a test runs and not when the module loads.
 */
const cards = () => app.page.locator('.goods-card')

test('a search reaches the list as it was typed, and stays in the history', async () => {
  const { page } = app
  // Compares the decoded keyword. With a bare `&` in the link, 维C&钙+锌 would end at 维C, and a bare
  // `+` would be read as a space, so this also checks the encoding.
  const isAskedFor = (keyword: string) =>
    page.waitForURL((url) => url.pathname === list && url.searchParams.get('keyword') === keyword)
  /** For half a second after a search the screen takes no new one. */
  const goBack = async () => {
    await page.goBack()
    await page.waitForTimeout(500)
  }
  await openAs('kangning', '/otherpages/goods/search/search?keyword=钙片')
  const box = page.getByRole('searchbox')
  await expect.poll(() => box.inputValue()).toBe('钙片')
  // The keyboard opens at once.
  await box.and(page.locator(':focus')).waitFor()
  const asked = app.sentTo('/api/goodssku/page')
  await box.fill(' 维C&钙+锌 ')
  await box.press('Enter')
  await page.getByText('暂无商品').waitFor()
  // The empty list has been awaited, so the request is out and needs no poll. An array with one
  // entry matches only an array of one: the search was sent once, without the spaces around the
  // words.
  expect(asked).toMatchObject([{ keyword: '维C&钙+锌' }])
  await goBack()

  await box.fill('没有这样的商品')
  await page.getByText('暂无数据').waitFor()

  // Late suggestions for the first letters don't replace the others.
  const late = await app.holdAnswer('/api/goodssku/searchGoodsByKeyWord')
  await box.fill('阿')
  // The request for 阿 has to be on its way before more is typed, or there would be no earlier
  // answer to come late.
  await late.asked
  await box.fill('布洛芬缓')
  // A suggestion joins name and maker with `--`, but only the name goes into the box and the
  // history, as the checks below show.
  const suggestion = button('布洛芬缓释胶囊--岚川制药')
  await suggestion.waitFor()
  expect(await page.getByText('暂无数据').count()).toBe(0)
  // Set up before the release, since the answer could otherwise arrive before anybody waits for
  // it.
  const answer = page.waitForResponse('**/searchGoodsByKeyWord')
  late.release()
  await (await answer).finished()
  // Nothing marks the moment at which a late answer has been ignored, so the page gets a little
  // time to show it wrongly. The tap that follows would then find no suggestion.
  await page.waitForTimeout(200)
  await suggestion.tap()
  await cards().filter({ hasText: '布洛芬缓释胶囊' }).first().waitFor()
  await goBack()
  expect(await box.inputValue()).toBe('布洛芬缓释胶囊')
  const history = page.locator('section', { hasText: '历史搜索' }).getByRole('listitem')
  // The newest search comes first. 没有这样的商品 is missing because it was typed but never sent off.
  await expect.poll(() => history.allInnerTexts()).toEqual(['布洛芬缓释胶囊', '维C&钙+锌'])
  await history.first().getByRole('button').press('Delete')
  await button('确定').tap()
  await expect.poll(() => history.allInnerTexts()).toEqual(['维C&钙+锌'])

  // An empty box searches for the words that it suggests.
  await box.fill('')
  await page.getByPlaceholder('感冒灵').press('Enter')
  await isAskedFor('感冒灵')
  await goBack()
  await button('血压计').tap()
  await isAskedFor('血压计')
  await goBack()
  // 感冒灵 was searched from the empty box and isn't kept, whereas the tapped 血压计 is.
  await expect.poll(() => history.allInnerTexts()).toEqual(['血压计', '维C&钙+锌'])
  // A long press asks whether to remove the words, a short one searches for them.
  await history.last().getByRole('button').click({ delay: 700 })
  await button('取消').tap()
  await history.last().tap()
  await isAskedFor('维C&钙+锌')
  await page.getByText('暂无商品').waitFor()
  await goBack()
  expect(await page.getByRole('dialog').count()).toBe(0)
  // Words that are searched again move to the front instead of being listed twice.
  await expect.poll(() => history.allInnerTexts()).toEqual(['维C&钙+锌', '血压计'])
  await button('删除全部历史记录').tap()
  await button('取消').tap()
  // The count is taken once the dialog is gone, so that it shows what cancelling left behind.
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  await expect.poll(() => history.count()).toBe(2)
  await button('删除全部历史记录').tap()
  await button('确定').tap()
  await expect.poll(() => history.count()).toBe(0)

  // Many words take two lines, until the customer wants to see them all.
  const many = Array.from({ length: 30 }, (_, index) => `感冒灵颗粒${index}`)
  // The history is a JSON array in localStorage under `search`. It is written behind the screen's
  // back, so the page has to be loaded again to see it.
  await page.evaluate((words) => localStorage.setItem('search', JSON.stringify(words)), many)
  await page.reload()
  // Number 12 lies beyond the first two lines and is matched by one entry only. 感冒灵颗粒1 would also
  // match 10 to 19.
  const isInView = () => isUncovered(history.filter({ hasText: '感冒灵颗粒12' }))
  await expect.poll(isInView).toBe(false)
  await button('展开').tap()
  await expect.poll(isInView).toBe(true)
})

test('a list of goods can be sorted, filtered and read to its end', async () => {
  const { page } = app
  await openAs('jiren', list)
  await page.getByRole('heading', { name: '商品列表' }).waitFor()
  await page.getByRole('navigation').getByText('购物车').waitFor()
  await cards().first().waitFor()
  /** The prices on the cards, without price ranges. */
  const prices = async () => {
    const shown = await page.locator('.goods-price__main').allInnerTexts()
    // The first character is the currency sign. What remains of a price range isn't a number, so
    // it becomes NaN and is filtered out.
    return shown.map((price) => Number(price.slice(1))).filter(Boolean)
  }
  // Sorts a copy, because `sort` changes its array and the comparison would then always hold.
  const inOrder = (numbers: number[]) => [...numbers].sort((one, other) => one - other)

  await button('价格').tap()
  await expect.poll(prices).toSatisfy((shown: number[]) => String(shown) === String(inOrder(shown)))
  await button('价格').tap()
  await expect.poll(prices).toSatisfy((shown: number[]) => String(shown) === String(inOrder(shown).reverse()))

  await button('筛选').tap()
  await page.getByLabel('最低价').fill('50')
  await page.getByLabel('最高价').fill('40')
  await button('确定').tap()
  // The refused range leaves the drawer open, so the lower price can be corrected in place.
  await told('最低价不能大于最高价')
  await page.getByLabel('最低价').fill('4')
  // A category applies at once, with everything else that is chosen.
  await button('西药').tap()
  await expect.poll(prices).toSatisfy((shown: number[]) => Math.max(...shown) <= 40)
  await button('确定').tap()

  // The list keeps its filter when the drawer is reset, but closed by a tap beside it.
  await button('筛选').tap()
  await button('重置').tap()
  // This point lies beside the drawer. Closing it this way drops the reset, and the button still
  // shows an active filter.
  await page.touchscreen.tap(20, 400)
  await page.getByRole('dialog', { name: '筛选' }).waitFor({ state: 'hidden' })
  await expect.poll(() => button('筛选').getAttribute('aria-pressed')).toBe('true')

  // Begins to wait before the scrolling that causes the request. The word boundaries let `page=2`
  // match but not `page=20`.
  const nextPage = page.waitForRequest((request) => /\bpage=2\b/.test(request.postData() ?? ''))
  // Each round scrolls to the card that is last at that moment, which brings in more cards until
  // the end is reached.
  await expect
    .poll(async () => {
      await cards().last().scrollIntoViewIfNeeded()
      return page.getByText('没有更多了').isVisible()
    })
    .toBe(true)
  await nextPage
  // The search box stays in view.
  await expect.poll(() => isUncovered(page.getByRole('searchbox'))).toBe(true)
  // The falling order chosen at the start has to hold across the pages, through the filter and the
  // reset that wasn't applied.
  const shown = await prices()
  expect(inOrder(shown).reverse()).toEqual(shown)

  // The locator is looked up anew at each use. After going back it finds the same name only if all
  // the pages that were read are there again, and a top below 740 pixels means that the scroll
  // position is back, too.
  const last = cards().last().getByRole('heading')
  const name = await last.innerText()
  await last.tap()
  await page.getByRole('heading', { name, level: 1 }).waitFor()
  await page.goBack()
  await last.filter({ hasText: name }).waitFor()
  await expect.poll(() => last.evaluate((heading) => heading.getBoundingClientRect().top)).toBeLessThan(740)
})

test('a link to the list narrows it by all that it names, and so does every choice in its filter', async () => {
  const { page } = app
  const asked = app.sentTo('/api/goodssku/page')
  // The filter has no say over these four: they are expected in every later request, even after a
  // reset. Category and brand are added separately because choices in the drawer replace them.
  const linked = { keyword: '片', coupon: '5', goods_id_arr: '1010101,1010102', controlSales_id: '3' }
  await openAs('jiren', `${list}?${new URLSearchParams({ ...linked, category_id: '4', brand_id: '2' })}`)
  await expect.poll(() => asked.at(-1)).toMatchObject({ ...linked, category_id: '4', brand_id: '2' })

  // Sales start with the highest, while makers start in rising order.
  await button('销量').tap()
  await expect.poll(() => asked.at(-1)).toMatchObject({ order: 'sale_num', sort: 'desc' })
  // Tapped again, it turns the list around.
  for (const sort of ['asc', 'desc']) {
    await button('厂家').tap()
    await expect.poll(() => asked.at(-1)).toMatchObject({ order: 'manufactor', sort })
  }
  await button('筛选').tap()
  // The entries are tapped in this order, each replacing the one before, so 特价 is what remains for
  // the check further down.
  const activities = { 秒杀: 'seckill', 换购: 'getfree', 阶梯: 'wholesale', 特价: 'discount' }
  for (const [name, activity_type] of Object.entries(activities)) {
    await page.getByRole('region', { name: '参与活动' }).getByRole('button', { name }).tap()
    // A category applies at once, with everything else that is chosen.
    await button('医疗器械').tap()
    await expect.poll(() => asked.at(-1)).toMatchObject({ category_id: '4', activity_type })
  }
  for (const choice of ['包邮', '有库存']) await button(choice).tap()
  await page.getByLabel('最低价').fill('4.5')
  await page.getByLabel('最高价').fill('40')
  for (const choice of ['中成药', '新品', '松屿堂']) await button(choice).tap()
  // 确定 isn't tapped here, yet the request holds the prices and switches along with the category,
  // label and maker. Ids are positions plus one, so the first label is 1, and 0 is left to mean
  // none.
  await expect
    .poll(() => asked.at(-1))
    .toMatchObject({
      ...linked,
      order: 'manufactor',
      is_free_shipping: '1',
      is_ifstock: '1',
      activity_type: 'discount',
      min_price: '4.5',
      max_price: '40',
      category_id: '2',
      labelsId: String(labelNames.indexOf('新品') + 1),
      brand_id: String(makers.indexOf('松屿堂') + 1),
    })

  await button('重置').tap()
  await button('确定').tap()
  // A reset returns switches to 0 and texts to empty, but touches neither what the link named nor
  // the chosen order.
  const none = { is_free_shipping: '0', is_ifstock: '0', activity_type: '', min_price: '', max_price: '' }
  await expect
    .poll(() => asked.at(-1))
    .toMatchObject({ ...linked, ...none, category_id: '0', labelsId: '0', brand_id: '', order: 'manufactor' })
})

test('the national agent sees what was sold of each goods item, and opens the orders behind it', async () => {
  const { page } = app
  const path = '/api/goodssku/goodsBreedPage'
  const asked = app.sentTo(path)
  const orders = app.sentTo('/getNationalAgencyPage')
  // The Swedish locale writes dates as year-month-day, such as 2026-03-05, which is the form that
  // the requests use.
  const today = new Date().toLocaleDateString('sv-SE')
  const answer = page.waitForResponse(`**${path}`)
  // The agent has looked at the sales of a month before.
  await page.addInitScript(() => localStorage.setItem('list_screen_time', '["2026-03-01","2026-03-31"]'))
  await openAs('quanguo', `${list}?keyword=胶囊&showCar=false&showCommission=true&ifAllType=true`)
  // The totals are taken from the answer that the screen itself received, so the card is compared
  // with the very numbers it was given.
  const { data } = await (await answer).json()
  const [{ total_order_count, total_order_money }] = data
  const sku = mainSku(goodsNamed('布洛芬缓释胶囊'))
  const facts = `库存：${app.shop.state.stock.of(sku)} 单位：盒 规格：0.3g×20粒 效期：${attributesOf(sku).attr_validity}`
  await expect
    .poll(() => read(cards().first()))
    .toContain(`${facts} 销售量：${total_order_count} 销售额：￥${total_order_money.toFixed(2)}`)
  await button('销售订单').first().tap()
  // The days of March left in localStorage must not narrow the orders, since no days are chosen in
  // this list yet.
  await expect.poll(() => orders.at(-1)).toMatchObject({ create_time: '', end_time: '' })
  await page.goBack()

  await button('请选择下单客户').tap()
  await page.getByPlaceholder('请输入客户姓名/账号/电话').fill('康宁')
  await page.getByRole('button', { name: '康宁大药房' }).tap()
  await button('确定').tap()
  // Part of the name was enough to find the customer, but the list is asked by id.
  await expect.poll(() => asked.at(-1)).toMatchObject({ member_id: '101' })

  await button('筛选').tap()
  await button('开始时间').tap()
  const picker = page.getByRole('dialog', { name: '开始时间' })
  // Confirmed without turning the wheels, the picker gives today. It has to be hidden before the
  // drawer's own 确定 is tapped.
  await picker.getByRole('button', { name: '确定' }).tap()
  await picker.waitFor({ state: 'hidden' })
  // The zeros are there on purpose: a lower limit of 0 or 0.0 has to arrive as it was typed and
  // not be dropped like an empty one.
  const typed = { 销售价: ['1', '900'], 销售额: ['0.0', '80000'], 销售量: ['0', '7000'] }
  for (const [name, [from = '', to = '']] of Object.entries(typed)) {
    // Each region has two boxes, the lower limit first and the upper one last.
    const range = page.getByRole('region', { name }).getByRole('textbox')
    await range.first().fill(from)
    await range.last().fill(to)
  }
  for (const choice of ['有', '营养保健', '新品', '禾沐营养']) await button(choice).tap()
  await button('确定').tap()
  await expect
    .poll(() => asked.at(-1))
    .toMatchObject({
      goods_name: '胶囊',
      member_id: '101',
      is_ifstock: '1',
      start_time: today,
      end_time: '',
      min_price: '1',
      max_price: '900',
      min_money: '0.0',
      max_money: '80000',
      min_count: '0',
      max_count: '7000',
      category_id: '5',
      label_id: String(labelNames.indexOf('新品') + 1),
      brand_id: String(makers.indexOf('禾沐营养') + 1),
    })

  // The filter leaves this item at the top, so the first button of each kind below belongs to it.
  const { goods_id } = goodsNamed('叶黄素软胶囊')
  await button('销售订单').first().tap()
  await page.waitForURL(`**/order/q_order?ifAllType=true&goods_id=${goods_id}&needTime=true`)
  // They are from the days chosen in the list.
  await expect
    .poll(() => orders.at(-1))
    .toMatchObject({ goods_id: String(goods_id), create_time: today, end_time: '' })
  await page.goBack()
  await button('提成详情').first().tap()
  await page.waitForURL(`**/commission/commission?ifAllType=true&goodsId=${goods_id}&title=**`)
  await page.goBack()

  // A second tap takes the choice of a customer back.
  await button('康宁大药房').tap()
  await page.getByPlaceholder('请输入客户姓名/账号/电话').waitFor()
  await page.getByRole('button', { name: '康宁大药房' }).tap()
  await button('确定').tap()
  await button('请选择下单客户').waitFor()
  // Giving up the customer leaves the rest of the filter alone, as category 5 shows.
  await expect.poll(() => asked.at(-1)).toMatchObject({ member_id: '', category_id: '5' })
  // Without the filter, the orders are from all days again.
  await button('筛选').tap()
  await button('重置').tap()
  await button('确定').tap()
  // A reset empties the category in this list, while the customers' list sends 0. Waiting for the
  // request makes sure that the reset is applied before the orders are opened.
  await expect.poll(() => asked.at(-1)).toMatchObject({ start_time: '', category_id: '' })
  await button('销售订单').first().tap()
  await expect.poll(() => orders.at(-1)).toMatchObject({ create_time: '', end_time: '' })
})

test('salesmen read in the goods list what they earn, and their managers open the details', async () => {
  const { page } = app
  const route = `${list}?showCar=false&showCommission=true`
  await openAs('linxiao', route)
  await page.getByRole('heading', { name: '品种查询' }).waitFor()
  await expect.poll(() => read(cards().first())).toContain('特价提成：0.19')
  // The tabs are for customers.
  expect(await page.getByRole('navigation').count()).toBe(0)
  expect(await read(cards().nth(1))).toContain('普通提成：0.11')
  // Counting doesn't wait, so it comes after the commission has appeared; on a page still loading,
  // zero would prove nothing.
  expect(await page.getByRole('button', { name: /^加入购物车|提成详情/ }).count()).toBe(0)
  // No Enter follows: filling the box has to be enough to bring this item to the top.
  await page.getByRole('searchbox').fill('维生素C片')
  await app.reads('秒杀提成：0.03', cards().first())
  await openAs('heshuting', route)
  // The same holds for managers: their button is awaited first, then the absence of amounts is
  // checked.
  await button('提成详情').first().waitFor()
  expect(await page.getByText(/^(特价|普通)提成/).count()).toBe(0)
  await button('提成详情').first().tap()
  await page.waitForURL(/commission\?level=1&goodsId=1010101&title=/)
})

test('a coupon received on another phone can be used at once', async () => {
  const { page, shop, memberOf } = app
  await openAs('kangning', '/otherpages/goods/coupon/coupon')
  await expect
    .poll(() => read(page.getByRole('article').filter({ hasText: '岚川制药品牌券' })))
    .toBe('￥25 满200.00元可用 岚川制药品牌券 领取 指定商品 有效期：领取之日起15日内有效')
  // Locators look for their element only when used, so the second can be made before its button
  // exists.
  const [receive, use] = ['领取 岚川制药品牌券', '去使用 岚川制药品牌券'].map(button)
  // The fault is used up by the first tap, so the second one reaches the shop.
  shop.state.faults.set('/coupon/api/coupon/receive', { kind: 'refuse', times: 1 })
  await receive?.tap()
  await told('系统繁忙')
  const type = couponTypes.find(({ name }) => name === '岚川制药品牌券')
  // Stands for the other phone: the shop hands out the coupon while this page still offers it.
  if (type) shop.state.coupons.receive(type, memberOf('kangning').member_id)
  await receive?.tap()
  await told('您已领取过该优惠券，快去使用吧')
  await button('领取 全场满减券').tap()
  await told('领取成功')
  await button('去使用 全场满减券').waitFor()
  // Others are quicker.
  const [scarce] = couponTypes.filter(({ name }) => name === '限时闪购券')
  while (scarce && shop.state.coupons.isLeft(scarce)) shop.state.coupons.give(scarce, 102)
  // The page was loaded while some were left, so it still offers the coupon and learns from the
  // refusal that none remain.
  await button('领取 限时闪购券').tap()
  await told('已被领取完了')
  await button('已抢光 限时闪购券').waitFor()
  await use?.tap()
  // Cards have to be there first, or the count of goods from other makers would be zero on an
  // empty list.
  await cards().first().waitFor()
  await expect.poll(() => cards().filter({ hasNotText: '岚川制药' }).count()).toBe(0)
})

test('a visitor can’t receive coupons, and comes back to the coupon centre after logging in', async () => {
  const { page } = app
  const centre = '/otherpages/goods/coupon/coupon'
  // Both ways to receive coupons have to lead to the login. The centre is opened afresh each time
  // because the round before ended on the login screen.
  for (const name of ['领取 全场满减券', '一键领取']) {
    await page.goto(centre)
    await button(name).tap()
    await button('立即登录').tap()
    await page.waitForURL('**/otherpages/login/login/login?**')
  }
  await logIn('kangning')
  await page.waitForURL(`**${centre}`)
  await button('领取 全场满减券').waitFor()
})

test('the coupon centre lists coupons by kind, and a customer receives all that are left at once', async () => {
  const { page } = app
  await openAs('kangning', '/otherpages/goods/coupon/coupon')
  const asked = app.sentTo('/coupon/api/coupon/typepagelists')
  const names = () => page.getByRole('article').getByRole('heading').allInnerTexts()
  await button('已抢光 周末无门槛券').waitFor()
  // The order counts as well as the names. The kind doesn't follow from the name: 器械折扣券 is listed
  // under 无门槛券.
  for (const [kind, expected] of [
    ['折扣券', ['饮片折扣券', '营养保健券']],
    ['无门槛券', ['器械折扣券', '新客无门槛券', '周末无门槛券', '云汀本草品牌券']],
    [
      '满减券',
      [
        '全场满减券',
        '大单采购券',
        '感冒用药券',
        '岚川制药品牌券',
        '限时闪购券',
        '心脑血管用药券',
        '年终采购券',
      ],
    ],
  ] as const) {
    await page.getByRole('tab', { name: kind }).tap()
    await expect.poll(names).toEqual(expected)
    // It would receive coupons of the other kinds, too.
    expect(await button('一键领取').count()).toBe(0)
  }
  // The tabs were tapped in the order discount, no threshold, threshold, which the shop knows as
  // 3, 4 and 2.
  expect(asked.slice(-3).map(({ sort }) => sort)).toEqual(['3', '4', '2'])
  await page.getByRole('tab', { name: '全部' }).tap()
  await page.getByText('每单限用一张').waitFor()
  // The button stays in view below the long list.
  const end = () => button('一键领取').evaluate((all) => all.getBoundingClientRect().bottom)
  await button('领取 限时闪购券').waitFor()
  expect(await end()).toBeLessThan(740)
  // Its bar leaves the last coupon uncovered.
  const gap = async () => {
    const last = page.getByRole('article').last()
    // The list scrolls inside `.screen` and not with the window. The distance is larger than
    // needed, as scrolling stops at the end.
    await last.evaluate((coupon) => coupon.closest('.screen')?.scrollBy(0, 10_000))
    const [coupon, bar] = [await last.boundingBox(), await button('一键领取').boundingBox()]
    // The room between the coupon's lower edge and the bar. A coupon at 500 that is 120 high,
    // above a bar at 640, gives 20; a negative number means that it is covered.
    return coupon && bar && bar.y - coupon.y - coupon.height
  }
  await expect.poll(gap).toBeGreaterThanOrEqual(0)
  // A customer who scrolls on sees them all.
  const countAll = async () => {
    await page.getByRole('article').last().scrollIntoViewIfNeeded()
    // More coupons are loaded on the way down, so the count grows from poll to poll.
    return (await names()).length
  }
  await expect.poll(countAll).toBe(couponTypes.length)
  await button('一键领取').tap()
  await told('成功领取')
  // One button in the list stands for the rest: the coupon that could be received before can now
  // be used.
  await button('去使用 限时闪购券').waitFor()
})

test('a visitor who follows a shared coupon comes back to it after logging in', async () => {
  const { page, context, shop } = app
  // Without these permissions the test couldn't read back the link that the page copies.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  // The scene packs its parameters into one value: `%26` is an encoded `&`, and a hyphen takes the
  // place of `=`. It names coupon 7, shared by member 102.
  await page.goto(
    '/otherpages/goods/coupon_receive/coupon_receive?scene=coupon_type_id-7%26source_member-102',
  )
  await button('领取').tap()
  await button('立即登录').tap()
  await logIn('kangning')
  await button('领取').waitFor()
  shop.state.faults.set('/coupon/api/coupon/receive', { kind: 'refuse', times: 1 })
  await button('领取').tap()
  await told('系统繁忙')
  await button('领取').tap()
  await told('领取成功')
  // One is all that a customer may have of this coupon, so the button changes after the first
  // success.
  await button('该优惠券领取已达到上限').waitFor()
  await expect
    .poll(() => read(page.getByRole('article')))
    .toContain('新客无门槛券 ￥5.00 无门槛优惠券 领取之日起30天内有效')
  await app.seesPictures()
  // Values are stored as JSON, hence the quotation marks inside the string.
  expect(await page.evaluate(() => localStorage.getItem('source_member'))).toBe('"102"')

  await button('分享').tap()
  await told('链接已复制')
  const link = await page.evaluate(() => navigator.clipboard.readText())
  // The link now names 101, the customer who shares it, and no longer 102, from whom it came.
  expect(link).toContain('/coupon_receive?coupon_type_id=7&source_member=101')

  const [other] = couponTypes
  await page.goto('/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=1')
  // `endOf` counts in seconds and `Date` in milliseconds, so the time is divided by 1000 on the
  // way in and multiplied on the way out.
  const end = other && new Date(endOf(other, Date.now() / 1000) * 1000).toLocaleString('sv-SE')
  await expect
    .poll(() => read(page.getByRole('article')))
    .toContain(`全场满减券 ￥30.00 满300.00元使用 有效期至 ${end}`)
  await page.goto('/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=4')
  await app.reads(
    '饮片折扣券 9.00折 满200.00元使用 领取之日起7天内有效 该优惠券领取已达到上限',
    page.getByRole('article'),
  )
  // Added after the page has loaded and before the tap. With a share sheet the button hands over a
  // text instead of copying the link.
  await addShareSheet(page)
  await button('分享').tap()
  await app.reads('分享了“恭喜您获得一张9.00折的优惠券,满200.00部分商品可用”')
  await page.goto('/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=99')
  // An unknown coupon is reported first, then the customer is taken to the home screen.
  await told('不存在')
  await page.waitForURL('**/pages/index/index/index')
})
