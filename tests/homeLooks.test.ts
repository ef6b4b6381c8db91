/*
 * Opens the shop's screens in a browser and measures where their parts stand. A test first
 * prepares the shop's layouts, answers or faults through the shared `app`, then logs in with
 * `openAs`, goes to an address and waits for something that shows the data has arrived. The first
 * tests use a viewport 320 pixels wide with long texts and expect empty lists of findings, mostly
 * through `hasRoom`. The later ones compare lines of text, counts per line or bounding boxes with
 * what is expected. Measurements are mostly polled, because pictures, data and layout settle some
 * time after navigation.
 */
import { expect, test } from 'vitest'
import { setCategory } from '../shop/layouts/layouts.ts'
import { useApp } from './support/app.ts'
import { areClear, findUnclear, isClear } from './support/clear.ts'
import { findCrowded } from './support/findCrowded.ts'
import { findIllegible } from './support/findIllegible.ts'
import { isUncovered } from './support/isUncovered.ts'
import { longName } from './support/lengthenAnswers.ts'
import { haveLines, linesOf } from './support/linesOf.ts'
import { misfits } from './support/misfits.ts'

const app = useApp()
const { openAs } = app

/** Waits until the screen is clear on a small phone, with room for each text and picture. */
async function hasRoom() {
  // This check runs before the size is set below. The tall viewport stays in force after the
  // helper returns, so a test that needs a short screen must set its size again, as the one with
  // the update log does.
  await isClear(app.page)
  await app.page.setViewportSize({ width: 320, height: 4000 })
  // `findCrowded` runs inside the page and returns its findings, so a failed poll shows them
  // instead of a bare false.
  await expect.poll(() => app.page.evaluate(findCrowded)).toEqual([])
}

test('on a small phone, the blocks of a dark page can be read, however long their texts are', async () => {
  const { page, shop } = app
  // Makes the entries that the blocks take as their `list`: `titled('a', 'b')` gives `[{ title:
  // 'a' }, { title: 'b' }]`.
  const titled = (...titles: string[]) => titles.map((title) => ({ title }))
  // The page gets a dark background below, while `GraphicNav` and `Wholesale` bring a white one of
  // their own. So texts have to be readable on dark and on light ground within the same screen.
  const value = [
    { controller: 'Title', title: '今日主推', rightText: '更多' },
    { controller: 'TextNav', list: titled('帮助中心', '配送说明', '关于我们', '资质下载', '发票说明') },
    { controller: 'Text', list: titled('仅向持有效证照的医药机构供货，'.repeat(3)) },
    {
      controller: 'GraphicNav',
      backgroundColor: '#ffffff',
      textColor: '#1f2329',
      list: titled('心脑血管用药专区', '呼吸系统用药专区', '消化系统用药专区', '皮肤外用药品专区'),
    },
    { controller: 'Notice', list: titled(longName + longName) },
    { controller: 'StoreInfo' },
    { controller: 'GoodsList', style: 2, goodsCount: 2 },
    { controller: 'Wholesale', style: 1, changeType: 2, backgroundColor: '#ffffff' },
    { controller: 'Notes', notesLabel: true, readNum: true, uploadTime: true, goodsCount: 1 },
  ]
  // The layout and the changed answers must be in place before `openAs` loads the home screen,
  // which is built from them.
  shop.state.layouts.set('DIYVIEW_INDEX', { global: { bgColor: '#1f2d3d', openBottomNav: true }, value })
  // The callback edits the answer in place, so fields that aren't named here stay as the shop sent
  // them.
  await app.changeAnswer('/api/store/info', ({ data }) =>
    Object.assign(data, { store_name: longName, address: longName }),
  )
  await app.changeAnswer('/notes/api/notes/lists', ({ data }) => {
    // `join()` without an argument puts commas between the items, so the field becomes one string:
    // `第1个卖点很长,第2个卖点很长` and so on up to the sixth.
    data.list[0].goods_highlights = Array.from({ length: 6 }, (_, index) => `第${index + 1}个卖点很长`).join()
  })
  await app.changeAnswer('/api/goodssku/pagecomponents', ({ data }) => {
    // A Latin name without spaces has few places to break, whereas Chinese text may break between
    // most characters. It tests a narrow card in a way that `longName` may not.
    data.list[0].goods_name = 'Amoxicillin-Clavulanate-Potassium'
  })
  await page.setViewportSize({ width: 320, height: 4000 })
  await openAs('jiren', '/')
  // The sixth highlight exists only in the changed answer, so seeing it proves that the notes have
  // arrived and are drawn. The other blocks may still be loading, hence the wait for the loading
  // signs to go.
  await page.getByText('第6个卖点很长').waitFor()
  await expect.poll(() => page.getByRole('status', { name: '加载中' }).count()).toBe(0)
  await hasRoom()
  // Labels only break between each other.
  const broken = await page.locator('.note-labels span').evaluateAll((labels) =>
    labels.flatMap((label) => {
      // A range over a text yields one rectangle for each line the text takes. More than one means
      // that the label was broken inside, and its text goes into the list that must stay empty.
      const text = new Range()
      text.selectNodeContents(label)
      return text.getClientRects().length > 1 ? label.textContent : []
    }),
  )
  expect(broken).toEqual([])
  // The dots that stand for pages are below the goods.
  const bottom = async (part: string) => {
    const box = await page.locator(part).first().boundingBox()
    // A part that isn't drawn has no box. `NaN` then makes the comparison below fail, where 0
    // would let it pass. With a box at 100 that is 200 high, the dots must start at 300 or lower.
    return box ? box.y + box.height : NaN
  }
  const dots = await page.locator('.van-swipe__indicators').first().boundingBox()
  expect(dots?.y).toBeGreaterThanOrEqual(await bottom('.card-strip-pages .promotion-card'))

  // A heading stays whole beside a long link.
  const heading = {
    controller: 'Title',
    title: '今日主推的常用药',
    rightText: '查看全部秋冬呼吸道用药的优惠',
  }
  shop.state.layouts.set('DIYVIEW_INDEX', { global: {}, value: [heading] })
  await page.reload()
  const title = page.getByRole('heading', { name: heading.title })
  // The text is wider than its box by this difference when it is cut off or runs over, so 0 means
  // that the whole title fits.
  await expect.poll(() => title.evaluate((text) => text.scrollWidth - text.clientWidth)).toBe(0)
})

test('on a small phone, lists and articles can be read, however long their texts are', async () => {
  const { page } = app
  // Changing the first entry alone is enough, because the checks look at the whole screen and the
  // wait below takes the first match of the text.
  await app.changeAnswer('/api/notice/page', ({ data }) =>
    Object.assign(data.list[0], { title: longName, info: longName + longName }),
  )
  await app.changeAnswer('/api/store/page', ({ data }) => Object.assign(data.list[0], { address: longName }))
  await app.changeAnswer('/notes/api/notes/detail', ({ data }) => {
    data.goods_list[0].goods_name = longName + longName
  })
  await openAs('jiren', '/')
  for (const [address, text] of [
    ['/otherpages/notice/list/list', longName],
    ['/otherpages/index/storelist/storelist', longName],
    ['/otherpages/store_notes/note_detail/note_detail?note_id=5', longName],
  ] as const) {
    await page.goto(address)
    await page.getByText(text).first().waitFor()
    await hasRoom()
  }
})

test('on a small phone, a customer reaches each of many categories', async () => {
  const { page, shop } = app
  // Level 2 with template 3 is the layout that shows categories together with goods, as the test
  // of all layouts further down expects.
  setCategory(shop.state.layouts, '2', '3')
  // As many as a large shop has, on each level.
  await app.changeAnswer('/api/goodscategory/tree', ({ data }) => {
    // Returns three copies of a list with new ids: two nodes get 1 and 2, then 1001 and 1002, then
    // 2001 and 2002. The ids stay distinct within a list as long as it has no more than 1000
    // nodes.
    const copies = (nodes: object[]) =>
      [0, 1000, 2000].flatMap((start) =>
        nodes.map((node, index) => ({ ...node, category_id: start + index + 1 })),
      )
    // The child lists are lengthened first, so the copies of the first level made next already
    // carry the long lists.
    for (const node of data) node.child_list = copies(node.child_list)
    // The first third of the copies repeats nodes that are already there, so it is cut off. Five
    // categories give 15 copies, of which 10 are added, making 15 in all. The originals keep their
    // own ids.
    data.push(...copies(data).slice(data.length))
  })
  await openAs('jiren', '/pages/goods/category/category')
  // The copies share their names, so `first()` is needed: Playwright refuses to wait for a locator
  // that matches several elements.
  await page.getByRole('button', { name: '中成药' }).first().waitFor()
  await expect.poll(() => page.getByRole('status', { name: '加载中' }).count()).toBe(0)
  await hasRoom()
})

test('on a small phone, the goods of a category, their sizes, outside pages and the notice of a closed shop can be read', async () => {
  const { page, shop } = app
  await openAs('jiren', '/otherpages/diy/diy/diy?name=CATEGORIES')
  await page.getByRole('tab', { name: '中成药' }).tap()
  await page.getByRole('button', { name: /板蓝根颗粒/ }).waitFor()
  await hasRoom()

  await page.goto('/pages/goods/category/category')
  await page
    .getByRole('button', { name: /^选规格/ })
    .first()
    .tap()
  await page.getByRole('dialog', { name: '加入购物车' }).waitFor()
  // The selector limits the check to the sheet, because the screen behind it is covered while the
  // dialog is open.
  await isClear(page, '.add-cart')

  await page.goto('/otherpages/webview/webview?link=https%3A%2F%2Fshop.example.com%2F')
  // This hint belongs to the app's own screen, so the wait doesn't depend on whether the outside
  // page loads.
  await page.getByText('无法显示？').waitFor()
  await hasRoom()

  // Both faults stay set until something lifts them, so this part has to come last in the test.
  shop.state.faults.set('/api/diyview/info', { kind: 'refuse', code: -3 })
  shop.state.faults.set('/api/site/status', { kind: 'refuse' })
  await page.goto('/')
  await page.getByText('该店铺已打烊...').waitFor()
  await hasRoom()
})

test('on a small phone, liked notes, the goods of a zone in columns and a long update log can be read', async () => {
  const { page, shop } = app
  await app.changeAnswer('/notes/api/notes/lists', ({ data }) => (data.list[0].is_dianzan = 1))
  await openAs('jiren', '/otherpages/store_notes/note_list/note_list')
  // The pressed state comes from the changed answer, so waiting for it makes sure that the liked
  // look is the one being measured.
  await page.getByRole('button', { name: '点赞', pressed: true }).waitFor()
  await hasRoom()

  await page.goto('/tosubcontract/salControl/list/index?sale_control=4')
  await app.button('双列显示').tap()
  // The button is named after the view it leads to. Once it offers the single column, the goods
  // stand in two.
  await app.button('单列显示').waitFor()
  await hasRoom()

  const update_log = Array.from({ length: 30 }, (_, index) => `${index + 1}. 搜索更快`).join('\n')
  Object.assign(shop.state.appVersion, { version_number: 101, update_log })
  // `hasRoom` has left a height of 4000, in which thirty lines would fit without scrolling. The
  // short screen forces the log to scroll.
  await page.setViewportSize({ width: 320, height: 480 })
  await page.goto('/')
  // The log scrolls, so that the buttons stay in view.
  const later = app.button('暂不更新')
  await later.waitFor()
  // `waitFor` is content with a button that is drawn but lies under something else, so being
  // uncovered is asked separately.
  await expect.poll(() => isUncovered(later)).toBe(true)
  await isClear(page, '.prompt-popup')
})

test('on a small phone, articles, the goods of a campaign and the offer of a new version can be read', async () => {
  const { page, shop } = app
  Object.assign(shop.state.appVersion, { version_number: 101, update_log: '搜索更快' })
  await openAs('jiren', '/')
  await areClear(page, { '/otherpages/help/detail/detail?id=1': '在首页或分类中找到商品' })
  await page.goto('/promotionpages/topics/detail/detail?topic_id=1')
  await page.getByText('效期：').first().waitFor()
  await page.setViewportSize({ width: 320, height: 4000 })
  // The four checks are gathered within one try, so a passing try has found nothing in any of
  // them. A failure lists the findings of all four together.
  await expect
    .poll(async () => [
      ...(await page.evaluate(findUnclear, '.app__screen')),
      ...(await findIllegible(page, '.app__screen')),
      ...(await page.evaluate(findCrowded)),
      ...(await misfits(page)),
    ])
    .toEqual([])
  await page.goto('/tosubcontract/app-update/app-update')
  await page.getByText('搜索更快').waitFor()
  await isClear(page, '.prompt-popup')
  await app.button('暂不更新').tap()
  // Declining the update on its own screen has no earlier screen to uncover, so it must lead to
  // the home screen.
  await page.waitForURL('**/pages/index/index/index')
})

test('on screens composed by the shop’s staff, what belongs together stands on one line', async () => {
  // All blocks load at once.
  await app.page.setViewportSize({ width: 375, height: 6000 })
  await openAs('jiren', '/')
  const composed = '/otherpages/diy/diy/diy?name='
  // In the expected lines, `|` separates parts that stand side by side, and numbers appear as 0,
  // so the lines don't depend on prices, dates or sizes.
  await haveLines(app.page, {
    '/': [
      '▫ | 搜索药品名称、厂家、批准文号',
      '西药 | 中成药 | 中药饮片 | 医疗器械 | 营养保健',
      '今日主推 | 更多 | ▫',
      '首页 | 分类 | 购物车 | 我的',
    ],
    [`${composed}OFFERS`]: [
      '阶梯批发 | 更多阶梯 | ▫',
      '阶梯价 | ￥0起',
      '阶梯价 | ￥0起 | 阶梯价 | ￥0起',
      '规格： | 0g×0粒',
    ],
    [`${composed}SERVICES`]: [
      '营业中 | 门店自提',
      '联系电话：0-0 | 拨打',
      '浙江省-杭州市-西湖区示例路 0 号 | 导航 | ▫',
      '掌柜笔记 | 全部笔记 | ▫',
      '效期新 | 整件优惠',
      '0-0-0 | 阅读 0',
    ],
    [`${composed}CONTENT`]: [
      '营养补充',
      '更多品类请看 | 商品分类',
      '感冒用药 | 心脑血管 | 维生素',
      '找药品 | 全部分类 | 更多 | ▫',
    ],
  })
  // This screen is checked apart from the others because the expected lines appear only after a
  // tap on a tab.
  await app.page.goto(`${composed}CATEGORIES`)
  await app.page.getByRole('tab', { name: '中成药' }).tap()
  // `arrayContaining` lets other lines stand on the screen too and doesn't look at the order of
  // the lines.
  await expect
    .poll(() => linesOf(app.page))
    .toEqual(
      expect.arrayContaining([
        '内科用药 | 心脑血管中药 | 骨伤科用药 | 妇科用药 | 五官科用药',
        '复方感冒灵颗粒 | 板蓝根颗粒',
      ]),
    )
})

test('in lists of notices, stores, notes and zones, what belongs together stands on one line', async () => {
  await openAs('jiren', '/')
  await haveLines(app.page, {
    '/otherpages/notice/list/list': [
      '置顶 | 国庆期间正常发货，冷链次日恢复 | 0-0-0',
      '在“首营资料”中重新上传，审核期间不影响采购。 | ▫',
    ],
    '/otherpages/index/storelist/storelist': ['西湖提货点', '营业时间：0:0-0:0 | ▫'],
    '/otherpages/help/list/list': ['购物指南', '怎样下单 | ▫'],
    '/otherpages/store_notes/note_list/note_list': ['效期新 | 整件优惠', '0-0-0 | 阅读 0 | ▫ | 0'],
    '/otherpages/store_notes/note_detail/note_detail?note_id=1': ['阅读 0 | ▫ | 0', '▫ | 购买'],
    '/otherpages/liveList/liveList': ['▫ | 直播列表', '感冒用药联合推荐技巧'],
    '/tosubcontract/salControl/index/index': ['慢病管理专区', '所有客户均可采购'],
    '/promotionpages/topics/detail/detail?topic_id=1': [
      '川贝枇杷膏 0ml | 川贝枇杷膏 0ml',
      '厂家：松屿堂 | 厂家：松屿堂',
    ],
  })
  await openAs('linxiao', '/')
  await haveLines(app.page, {
    '/tosubcontract/varieties/list/list': [
      '推荐 | 布洛芬缓释胶囊',
      '规格：0g×0粒 | 选规格',
      '规格：0粒×0板 | ▫',
    ],
    '/tosubcontract/membersalControl/index/index': ['慢病管理专区', '订单列表 | 人员管理'],
    '/tosubcontract/membersalControl/userlist/index?id=1': ['▫ | 删除', '立即添加'],
  })
})

test('pictures and cards stand beside each other as the shop’s staff have arranged them', async () => {
  const { page } = app
  // All blocks load at once.
  await page.setViewportSize({ width: 375, height: 6000 })
  await openAs('jiren', '/')
  /** How many of these parts are on each line. */
  const countsOf = (parts: string) =>
    page.locator(parts).evaluateAll((all) => {
      // Tops are rounded so that fractions of a pixel don't split a line. Tops of 10, 10, 10 and
      // 80 give `3,1`, in the order in which the parts appear in the document.
      const tops = all.map((part) => Math.round(part.getBoundingClientRect().top))
      return [...new Set(tops)].map((top) => tops.filter((other) => other === top).length).join()
    })
  for (const [name, parts, counts] of [
    ['CONTENT', '.diy-rubik-cube__cell', '3,4,1,2'],
    ['SERVICES', '.note-card__cover img', '1,3,1'],
    ['GOODS', '.diy-goods-list__goods article', '2,2,2,1,1,1,1'],
    ['GOODS', '.topic-card', '1,1,2,2,2,1'],
    ['PROMOTIONS', '.promotion-card', '6,6,1,1,1,6,3'],
    ['OFFERS', '[aria-label=阶梯批发] .offer-card', '1,1,1,2,2'],
  ] as const) {
    const address = `/otherpages/diy/diy/diy?name=${name}`
    // Neighbouring entries with the same screen, such as the two for `GOODS`, are measured without
    // loading it again.
    if (!page.url().endsWith(address)) await page.goto(address)
    await expect.poll(() => countsOf(parts), { message: parts }).toBe(counts)
  }
})

test('the picture of a store, a note’s goods or an offer stands beside its name', async () => {
  const { page } = app
  await page.setViewportSize({ width: 375, height: 6000 })
  await openAs('jiren', '/')
  for (const [address, card, name] of [
    ['/otherpages/diy/diy/diy?name=SERVICES', '.store-info__head', 'h2'],
    ['/otherpages/diy/diy/diy?name=OFFERS', '.offer-card--2', 'h3'],
    ['/otherpages/diy/diy/diy?name=PROMOTIONS', '.promotion-card--wide', '.promotion-card__name'],
    ['/otherpages/store_notes/note_detail/note_detail?note_id=5', '.note-goods', 'strong'],
    ['/tosubcontract/salControl/list/index?sale_control=4', '.zone-goods', 'strong'],
  ] as const) {
    await page.goto(address)
    const places = async () => {
      const first = page.locator(card).first()
      const [picture, text] = [first.locator('img').first(), first.locator(name).first()]
      const [one, other] = [await picture.boundingBox(), await text.boundingBox()]
      // Until both are drawn there is nothing to compare. The word shows in a failure whether a
      // part was absent or merely in the wrong place.
      if (!one || !other) return 'missing'
      // The name must start at or after the picture's right edge and above its lower edge. With a
      // picture at 12, 100 that measures 80 by 80, a name at 100, 110 is beside it, and one at 12,
      // 190 is apart.
      return other.x >= one.x + one.width && other.y < one.y + one.height ? 'beside' : 'apart'
    }
    await expect.poll(places, { message: card }).toBe('beside')
  }
})

test('on a scrolled home screen, the title and the bottom navigation stay in view', async () => {
  const { page } = app
  await page.setViewportSize({ width: 375, height: 667 })
  await openAs('jiren', '/')
  await page.getByRole('heading', { name: '今日主推' }).waitFor()
  // The wheel acts on what lies under the pointer, so the pointer must be over the layout first.
  await page.mouse.move(180, 300)
  const layout = page.locator('.diy-group').first()
  const scrolled = async () => {
    // Each try of the poll scrolls on by another 500 pixels, so it doesn't matter if an early one
    // comes before the content is long enough. The returned top turns negative as the layout moves
    // up.
    await page.mouse.wheel(0, 500)
    return (await layout.boundingBox())?.y
  }
  await expect.poll(scrolled).toBeLessThan(-300)
  for (const part of ['.navbar', '.bottom-nav__bar'])
    await expect.poll(() => isUncovered(page.locator(part).first()), { message: part }).toBe(true)
})

test('in each layout of the category tab, categories and goods have their places', async () => {
  const { page, shop } = app
  await openAs('jiren', '/')
  for (const [level, template, ...lines] of [
    ['1', '1', '西药 | 中成药 | 中药饮片'],
    ['1', '2', '西药 | 中成药 | 中药饮片 | 医疗器械'],
    ['2', '1', '呼吸科用药 | 消化科用药'],
    ['2', '2', '呼吸科用药 | 消化科用药 | 心脑血管用药'],
    ['2', '3', '库存： | 0 | 单位： | 盒', '选规格 | ▫'],
    ['3', '2', '呼吸科用药 | ▫', '感冒发热 | 止咳平喘 | 过敏用药'],
    ['3', '3', '感冒发热 | ▫', '选规格 | ▫'],
  ] as const) {
    setCategory(shop.state.layouts, level, template)
    await page.goto('/pages/goods/category/category')
    // With level 1, the expected lines are looked for in the list of categories itself; the other
    // levels have a content area beside it.
    const place = level === '1' ? '.categories' : '.category-content'
    await expect
      .poll(() => linesOf(page, place), { message: `${level}.${template}` })
      .toEqual(expect.arrayContaining(lines))
    if (level === '1') continue
    // The goods and lower categories are to the right of the first-level categories.
    const pane = await page.locator('.categories__pane').boundingBox()
    const content = await page.locator('.category-content').boundingBox()
    // The message names the layout, such as `missing in 2.3`, since one loop goes through all of
    // them.
    if (!pane || !content) throw new Error(`missing in ${level}.${template}`)
    expect(content.x).toBeGreaterThanOrEqual(pane.x + pane.width)
    // Being further right isn't enough, as the content could still stand below the list. Its top
    // must be above the list's lower edge.
    expect(content.y).toBeLessThan(pane.y + pane.height)
  }
})
