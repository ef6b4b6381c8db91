/*
 * Drives a phone-sized page through the goods blocks that a shop's layout can hold: lists with
 * tabs, flash sales, distribution goods and promotions. A test first prepares what the shop will
 * answer, by a layout, a route or a fault, and only then opens the page, because the blocks load
 * their goods on opening. After that it taps, waits for text or an address, and compares the
 * requests that were sent. Changing contents are read through functions inside polls, so a check
 * holds as soon as the page has caught up.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { goodsNamed } from '../shop/catalogue/catalogue.ts'
import { read, useApp } from './support/app.ts'
import { isUncovered } from './support/isUncovered.ts'

const app = useApp()

test('goods tabs choose the goods of their block, which can be put into the cart', async () => {
  await app.openAs('jiren', '/otherpages/diy/diy/diy?name=GOODS')
  const { page } = app
  const goods = page.locator('.diy-goods-list').first()
  // A function, so that each poll reads the headings afresh. A list read once would still hold the
  // goods from before the tap.
  const names = () => goods.getByRole('heading').allTextContents()
  await goods.getByText('布洛芬缓释胶囊').waitFor()
  // As many as the layout asks for.
  await expect.poll(async () => (await names()).length).toBe(6)
  await page.getByRole('tab', { name: '精选 店长推荐' }).tap()
  // Compares the whole list in its order, so the poll goes on until the six goods from before have
  // gone. The later tabs only look for one of their goods.
  await expect.poll(names).toEqual(['枸杞子', '医用纱布块', '维生素C片'])
  // Other blocks keep their own goods.
  await page.getByText('新品上架').scrollIntoViewIfNeeded()
  const others = page.locator('.diy-goods-list').nth(1)
  await app.reads('清咽利喉含片', others)
  await expect.poll(() => others.getByRole('heading').count()).toBe(4)
  // The first block has two columns, this one has one.
  const second = (block: Locator) => block.getByRole('article').nth(1).boundingBox()
  // x is measured from the left edge of the screen. In two columns the second card starts beyond
  // 180, in one column it lies below the first and starts near the edge. A card without a box
  // gives undefined, which fails both checks.
  expect((await second(goods))?.x).toBeGreaterThan(180)
  expect((await second(others))?.x).toBeLessThan(180)
  await page.getByRole('tab', { name: '中成药' }).tap()
  await expect.poll(names).toContain('复方感冒灵颗粒')
  await page.getByRole('tab', { name: '特价' }).tap()
  await expect.poll(names).toContain('铝碳酸镁咀嚼片')
  // Goes back to the tab whose goods include 枸杞子, since the button tapped next is only there while
  // they are shown.
  await page.getByRole('tab', { name: '精选' }).tap()

  await goods.getByRole('button', { name: '加入购物车：枸杞子' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '加入购物车', exact: true }).tap()
  await app.told('加入购物车成功')

  // The first tab brings back the goods that were there from the start.
  await page.getByRole('tab', { name: '西药' }).tap()
  await expect.poll(names).toContain('布洛芬缓释胶囊')
})

test('a flash sale asks visitors to log in, and goods can’t be bought before their sale begins', async () => {
  // Start and end are seconds since midnight. 86,400 is 24 × 3,600, so sale 1 runs from 0:00 to
  // 24:00, while sale 3 starts at the very end of the day, under the tab 24:00 that is tapped
  // below.
  const day = (id: number, start: number, end: number) => ({
    id,
    seckill_start_time: start,
    seckill_end_time: end,
  })
  const address = '/otherpages/diy/diy/diy?name=OFFERS'
  const { page } = app
  // Has to be in place before the page opens, or the first answer would hold the shop's own sale
  // times. The timestamp is in seconds, hence the division.
  await page.route(/seckill\/lists/, (route) =>
    route.fulfill({
      json: {
        code: 0,
        timestamp: Date.now() / 1000,
        // A sale that is on all day, and one that never begins.
        data: { list: { 1: day(1, 0, 86_400), 3: day(3, 86_400, 90_000) } },
      },
    }),
  )
  await page.goto(address)
  const sale = page.getByRole('region', { name: '限时秒杀' })
  const first = sale.first().getByRole('article').first()
  await first.getByText('￥登录可见').waitFor()
  await first.getByRole('button').tap()
  await page.getByRole('dialog').waitFor()

  // Begun before the customer's page opens, so that the requests sent while it loads are among
  // those compared further down.
  const asked = app.sentTo('/seckill/api/seckillgoods/page')
  await app.openAs('jiren', address)
  await app.reads('布洛芬混悬液 秒杀价 ￥12.64 原价 ￥15.80', first)
  // Turns the timer's text into seconds: the numbers 1, 2 and 3 give (1 × 60 + 2) × 60 + 3 =
  // 3,723. Numbers that aren't shown yet count as 0, and the poll then reads again.
  const left = async () => {
    const [hours = 0, minutes = 0, seconds = 0] = (
      (await read(sale.first().getByRole('timer'))).match(/\d+/g) ?? []
    ).map(Number)
    return (hours * 60 + minutes) * 60 + seconds
  }
  // Hour 24 of today is the next midnight in local time, which is when sale 1 ends. The check
  // allows for nearly five seconds between the two readings.
  const untilMidnight = () => (new Date().setHours(24, 0, 0, 0) - Date.now()) / 1000
  await expect.poll(async () => Math.abs(untilMidnight() - (await left()))).toBeLessThan(5)
  const wholesale = page.getByRole('region', { name: '阶梯批发' }).nth(1).getByRole('article').first()
  await app.reads('阿莫西林胶囊 阶梯价 ￥7.02起 建议零售价 ￥12.90', wholesale)
  const list = sale.nth(1)
  await list.scrollIntoViewIfNeeded()
  // Both blocks ask for sale 1 but for different numbers of goods. The order of the two requests
  // doesn't matter, and others may lie between them.
  await expect
    .poll(() => asked.map(({ seckill_time_id, page_size }) => `${page_size} of ${seckill_time_id}`))
    .toEqual(expect.arrayContaining(['10 of 1', '4 of 1']))
  // Set only after both blocks have loaded, since it refuses a single request. The tap on the tab
  // uses it up, and the retry gets its goods.
  app.shop.state.faults.set('/seckill/api/seckillgoods/page', { kind: 'refuse', times: 1 })
  await list.getByRole('tab', { name: '24:00' }).tap()
  await list.getByRole('button', { name: '重试' }).tap()
  await list.getByText('敬请期待').or(list.getByText('即将开始')).first().waitFor()
  // The sale hasn't begun, so even the cart button leads to the goods.
  await list
    .getByRole('button', { name: /^加入购物车/ })
    .first()
    .tap()
  await page.waitForURL('**/pages/goods/detail/detail?**')
  await page.goBack()
  await sale.first().getByRole('button', { name: '更多秒杀' }).tap()
  await page.waitForURL('**/promotionpages/seckill/list/list')
})

test('distribution goods can be followed and unfollowed, and a refusal changes nothing', async () => {
  const address = '/otherpages/diy/diy/diy?name=COMMISSIONS'
  const block = { controller: 'FenxiaoGoodsList', sources: 'category', categoryId: '1' }
  // Two blocks that differ in where their goods come from: one names a category, the other
  // overrides the source and lists goods by their ids.
  app.shop.state.layouts.set('COMMISSIONS', {
    global: {},
    value: [block, { ...block, sources: 'diy', goodsId: ['5', '7'] }],
  })
  await app.page.goto(address)
  await app.page.waitForURL('**/otherpages/login/login/login?**')
  const asked = app.sentTo('/fenxiao/api/goods/page')
  await app.openAs('jiren', address)
  const goods = app.page.getByRole('article').first()
  await app.reads('布洛芬缓释胶囊 0.3g×20粒 佣金 ￥0.64 ￥16.07 关注', goods)
  await app.seesPictures(goods)
  // The two blocks send the last two requests in the order of the layout. The chosen ids travel as
  // one text, so 5 and 7 become “5,7”.
  await expect
    .poll(() => asked.slice(-2))
    .toMatchObject([
      { page_size: '0', category_id: '1' },
      { page_size: '0', goods_id_arr: '5,7' },
    ])
  await goods.getByRole('heading').tap()
  await app.page.waitForURL(`**/detail?sku_id=${goodsNamed('布洛芬缓释胶囊').skus[0]?.sku_id}`)
  await app.page.goBack()
  // Found by the start of its accessible name, which stays the same when the visible text turns to
  // 已关注. One locator therefore serves for following and unfollowing.
  const follow = app.page.getByRole('button', { name: /^关注：/ }).first()
  await follow.tap()
  await app.told('关注成功')
  await follow.tap()
  await app.button('暂不取消').tap()
  // Refuses one attempt only. The button must still say 已关注 after it, and the same steps then
  // succeed.
  app.shop.state.faults.set('/fenxiao/api/goodscollect/delete', { kind: 'refuse', times: 1 })
  await follow.tap()
  await app.button('取消关注').tap()
  await app.told('系统繁忙')
  await expect.poll(() => follow.textContent()).toContain('已关注')
  await follow.tap()
  await app.button('取消关注').tap()
  await app.told('取消成功')
  // Compares the whole text, because 已关注 contains 关注 too and a looser check would pass before
  // anything had changed.
  await expect.poll(async () => (await follow.textContent())?.trim()).toBe('关注')
  await app.page.getByRole('button', { name: '更多' }).tap()
  await app.page.waitForURL('**/otherpages/fenxiao/goods_list/goods_list')
  // The search box stays in view above the goods.
  const found = app.page.locator('.fenxiao-card')
  await found.last().scrollIntoViewIfNeeded()
  const words = app.page.getByRole('searchbox')
  await expect.poll(() => isUncovered(words)).toBe(true)
  await words.fill('布洛芬缓释胶囊')
  await words.press('Enter')
  await expect.poll(() => found.count()).toBe(1)
  await app.button('清空').tap()
  await expect.poll(() => found.count()).toBeGreaterThan(1)
  // The category is chosen first and then taken back, so that 0 is a real change. The empty
  // keyword shows that the cleared search isn't sent again.
  for (const [name, category_id] of [
    ['中成药', '2'],
    ['全部', '0'],
  ] as const) {
    await app.button('筛选').tap()
    await app.button(name).tap()
    await app.button('确定').tap()
    await expect.poll(() => asked.at(-1)).toMatchObject({ keyword: '', category_id })
  }
})

test('promotions show their goods with counts and prices, and lead to them and to all the others', async () => {
  const promotions = '/promotionpages'
  const box = goodsNamed('智能分药盒').goods_id
  // What each kind of promotion must show and where it must lead. The controller's name is also
  // given to the block as its title, by which the loop finds its region.
  const kinds = [
    {
      controller: 'Pintuan',
      card: '川贝枇杷膏 150ml 2人团 已拼289件 ￥19.90 ￥22.14 去拼团',
      goods: `${promotions}/pintuan/detail/detail?pintuan_id=2`,
      more: '更多拼团',
      list: `${promotions}/pintuan/list/list`,
    },
    {
      controller: 'Pinfan',
      card: '菊花决明子茶 5g×30袋 3人团 已拼289件 ￥15.90 ￥18.90 立即拼团 返50积分',
      goods: `${promotions}/rebate/rebate/detail?pinfan_id=2`,
      more: '更多拼团',
      list: `${promotions}/rebate/rebate/list`,
    },
    {
      controller: 'Groupbuy',
      card: '已团289件 一次性医用口罩 蓝色 50只 ￥7.50 ￥9.80',
      goods: `${promotions}/groupbuy/detail/detail?groupbuy_id=2`,
      more: '更多团购',
      list: `${promotions}/groupbuy/list/list`,
    },
    {
      controller: 'Bargain',
      card: '已砍289件 护腰带 M码 ￥29.90 ￥58.00',
      goods: `${promotions}/bargain/detail/detail?bargain_id=2`,
      more: '更多砍价',
      list: `${promotions}/bargain/list/list`,
    },
    {
      controller: 'Presale',
      card: '智能分药盒 七格 ￥68.00',
      goods: `${promotions}/presale/detail/detail?id=${box}`,
      more: '更多预售',
      list: `${promotions}/presale/list/list`,
    },
    {
      controller: 'Wholesale',
      card: '阿莫西林胶囊 10盒起批 ￥7.02起 已售641盒',
      goods: `/pages/goods/detail/detail?sku_id=${goodsNamed('阿莫西林胶囊').skus[0]?.sku_id}`,
      more: '更多阶梯',
      list: `${promotions}/wholesale/list/list?site_id=0`,
    },
  ]
  const { page, shop } = app
  // Gives each block a single card, because a tap needs a locator that matches just one element.
  // Wholesale is limited by its number, the others by a chosen id: 2 for a promotion, but the id
  // of the goods themselves for a presale.
  const value = kinds.map(({ controller }) => {
    if (controller === 'Wholesale') return { controller, goodsCount: 1, list: { title: controller } }
    const goodsId = [controller === 'Presale' ? box : 2]
    return { controller, sources: 'diy', goodsId, style: 2, list: [{ style: 2, title: controller }] }
  })
  const pagesOfThree = {
    controller: 'Groupbuy',
    goodsCount: 4,
    changeType: 2,
    list: [{ style: 1, title: '翻页' }],
  }
  const chosen = {
    ...pagesOfThree,
    sources: 'diy',
    goodsId: ['1', '2', '3'],
    goodsCount: 1,
    list: [{ style: 1, title: '精选' }],
  }
  shop.state.layouts.set('DIYVIEW_INDEX', { global: {}, value: [...value, pagesOfThree, chosen] })
  await app.openAs('jiren', '/')
  for (const { controller, card, goods, more, list } of kinds) {
    const block = page.getByRole('region', { name: controller })
    // The card is the button in the block that lacks the text of the link to all the others.
    const item = block.getByRole('button').filter({ hasNotText: more })
    await app.reads(card, item)
    await app.seesPictures(item)
    await item.tap()
    await page.waitForURL(`**${goods}`)
    await page.goBack()
    await block.getByRole('button', { name: more }).tap()
    await page.waitForURL(`**${list}`)
    await page.goBack()
  }
  // Cards are told from the link to the list by the price in their name. Those that are scrolled
  // out of view count as well, so all four goods are found.
  const cardsOf = (name: string) => page.getByRole('region', { name }).getByRole('button', { name: /￥/ })
  await expect.poll(() => cardsOf('翻页').count()).toBe(4)
  // The number only limits goods that nobody has chosen.
  await expect.poll(() => cardsOf('精选').count()).toBe(3)
  await expect.poll(() => page.getByRole('status', { name: '加载中' }).count()).toBe(0)
})
