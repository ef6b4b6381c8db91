/*
 * Checks how screens with goods look on a phone: texts can be read, buttons can be tapped, rows
 * stay together, pictures are sharp and whole. Functions that run in the browser return the names
 * of what is wrong, and the tests poll until that list is empty, so a failure shows the culprits.
 * Carts, answers and routes are prepared before the app opens, because screens read them while
 * loading. Most screens go through one helper that opens an address and applies these checks in
 * turn, leaving the last screen open for the test to go on with.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { packages } from '../shop/catalogue/offers/bundlings.ts'
import { useApp } from './support/app.ts'
import { areClear, findUnclear, isClear } from './support/clear.ts'
import { differ } from './support/differ.ts'
import { findHidden } from './support/findHidden.ts'
import { isUncovered } from './support/isUncovered.ts'
import { lengthenAnswers } from './support/lengthenAnswers.ts'
import { orderSeeds } from './support/orderSeeds.ts'
import { scrollToEnd } from './support/scrollToEnd.ts'

const app = useApp()
const { button } = app
const addressOf = (name: string) => `/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed(name)).sku_id}`

/** Runs in the browser. Names the pictures that are tiny, lie on top of each other, or look blurred at their size. */
function findPoor() {
  // Takes only pictures that are rendered, each with its box, so that the checks below compare
  // positions from the same moment.
  const pictures = [...document.querySelectorAll<HTMLImageElement>('.app__screen .shop-picture')]
    .filter((picture) => picture.checkVisibility())
    .map((picture) => ({ picture, box: picture.getBoundingClientRect() }))
  // The pictures of a swipe wait out of view, where they may lie on others.
  const still = pictures.filter(({ picture }) => !picture.closest('.van-swipe'))
  // Two boxes meet when they share more than 4 pixels both across and down. If one ends at 100 and
  // the other starts at 97, the 3 pixels are let pass. Boxes that are apart give a negative
  // number.
  const meet = (one: DOMRect, other: DOMRect) =>
    Math.min(one.right, other.right) - Math.max(one.left, other.left) > 4 &&
    Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top) > 4
  // Compares a picture only with those before it, so a pair is found once and the later one is
  // named. The index has to be the place within the same list that is sliced.
  const isAstray = (box: DOMRect, index: number) =>
    box.width < 24 || box.height < 24 || still.slice(0, index).some((other) => meet(box, other.box))
  // Pictures need 1.5 pixels for each one of the layout: shown 100 wide, a picture must be at
  // least 150 wide itself. One that hasn't loaded has a width of 0 and is passed over. Pictures in
  // a swipe are left out of the first check but not of this one.
  return [
    ...still.filter(({ box }, index) => isAstray(box, index)),
    ...pictures.filter(({ picture, box }) => picture.naturalWidth && picture.naturalWidth < 1.5 * box.width),
  ].map(({ picture, box }) => `${decodeURI(picture.src)}, ${box.width} × ${box.height}`)
}

/** The parts of each of these stay beside each other, however small the phone is. */
const rows = `
  .goods-card:not(.goods-card--stacked), .goods-section__head, .goods-attributes div, .goods-name__facts,
  .related-goods, .related-goods button, .trade-up-offers li, .bundling-goods, .tie-in-goods,
  .goods-bundlings__open, .member-card-offer, .community-card, .promotion-band, .goods-action__bar,
  .goods-evaluation header, .goods-evaluations__all, .goods-description header,
  .cart-head, .cart-item, .cart-item__goods, .cart-bar__row, .bundle-card header, .invalid-goods header,
  .sku-summary, .goods-sku__quantity, .sku-offers li, .add-cart__goods, .add-cart__quantity,
  .goods-service, .attribute-sheet div, .goods-reduction, .coupon-ticket`

/** Runs in the browser. Names the rows whose parts are below each other, and the pictures in them that are too large. */
function findScattered(rows: string) {
  const isScattered = (row: Element) => {
    // The notes of a coupon are below its name.
    const boxes = [...row.children]
      .filter((part) => !part.matches('.coupon-ticket__notes'))
      .filter((part) => !/absolute|fixed/.test(getComputedStyle(part).position))
      .map((part) => part.getBoundingClientRect())
      .filter(({ width, height }) => width && height)
    // A row is scattered when one part starts at or below the end of another. Tops 10 and 50 with
    // bottoms 40 and 80 are scattered, as 50 is past 40; with tops 10 and 20 the parts overlap in
    // height and are fine. A row without visible parts compares minus infinity with infinity and
    // passes.
    return Math.max(...boxes.map(({ top }) => top)) >= Math.min(...boxes.map(({ bottom }) => bottom))
  }
  // On a screen 320 wide, this means more than 128.
  const isLarge = (picture: Element) => picture.getBoundingClientRect().width > 0.4 * innerWidth
  // The selector comes in as an argument, because a function sent to the browser can't reach the
  // constants of this module.
  const found = [...document.querySelectorAll(rows)]
  return [
    ...found.filter(isScattered),
    ...found.flatMap((row) => [...row.querySelectorAll('.shop-picture')].filter(isLarge)),
  ].map(({ className, textContent }) => `${className} ${textContent.trim().slice(0, 20)}`)
}

/**
 * Narrows the screen for the check and puts the former size back, so that callers can go on with
 * the screen or popup they have open.
 */
async function isTogether() {
  const { page } = app
  const size = page.viewportSize()
  await page.setViewportSize({ width: 320, height: 740 })
  await expect.poll(() => page.evaluate(findScattered, rows)).toEqual([])
  if (size) await page.setViewportSize(size)
}

/** Opens screens, and waits until each shows its text, and all of it can be read and tapped. */
async function lookRight(screens: Record<string, string>) {
  for (const [address, text] of Object.entries(screens)) {
    // Passes one address at a time, so that the two checks after it still find this very screen
    // open.
    await areClear(app.page, { [address]: text })
    await expect.poll(() => app.page.evaluate(findPoor)).toEqual([])
    await isTogether()
  }
}

test('on a small phone, customers can read and tap everything in lists of goods, the search, coupons and evaluations', async () => {
  const written = '包装完好。\n效期新鲜。'
  // Changes the first evaluation before the app asks for it. The line break in it is what the end
  // of the test looks for.
  await app.changeAnswer('/api/goodsevaluate/page', ({ data }) => (data.list[0].content = written))
  await app.openAs('jiren', '/')
  // The evaluations have to come last, since the check below reads from the screen that is left
  // open. innerText gives line breaks as they are rendered, so it equals the text only if the page
  // shows the paragraphs.
  await lookRight({
    '/pages/goods/list/list': '布洛芬缓释胶囊',
    '/pages/goods/category/category': '选规格',
    '/otherpages/goods/search/search': '血压计',
    '/otherpages/goods/coupon/coupon': '全场满减券',
    '/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=7': '新客无门槛券',
    [`/otherpages/goods/evaluate/evaluate?goods_id=${goodsNamed('布洛芬缓释胶囊').goods_id}`]: '商家回复',
  })
  // An evaluation keeps its paragraphs.
  expect(await app.page.locator('.goods-evaluation__content').first().innerText()).toBe(written)
})

// Each entry is a test of its own: the first part completes its title, the second maps addresses
// to the text that shows the screen is ready.
test.each([
  [
    'goods at a special price',
    {
      [addressOf('川贝枇杷膏')]: '组合套餐',
      [addressOf('阿莫西林胶囊')]: '阶梯价',
      [addressOf('布洛芬缓释胶囊')]: '最大优惠价',
    },
  ],
  [
    'goods that are sold together with others, or have a video',
    {
      [addressOf('复方丹参片')]: '换购：以下商品',
      [addressOf('布地奈德鼻喷雾剂')]: '需购买以下商品',
      [addressOf('西洋参片')]: '视频',
    },
  ],
])('on a small phone, customers can read and tap everything on the screens of %s', async (_, screens) => {
  const { member_id } = app.memberOf('kangning')
  app.shop.state.carts.put(member_id, mainSku(goodsNamed('复方丹参片')), 12)
  await app.openAs('kangning', '/')
  // Leaves the last screen of the entry open, and the pictures measured below are those of that
  // screen.
  await lookRight(screens)
  // Most pictures of goods are square.
  const pictures = await app.page.locator('.goods-media').boundingBox()
  expect(pictures?.height).toBe(pictures?.width)
})

test('goods with long names and high prices leave room for what is beside them', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('jiren')
  for (const name of ['布洛芬缓释胶囊', '川贝枇杷膏'])
    shop.state.carts.put(member_id, mainSku(goodsNamed(name)), 12)
  // Must come before the app opens, so that the first answers are lengthened as well.
  await lengthenAnswers(page)
  await app.openAs('jiren', '/')
  await lookRight({
    '/pages/goods/list/list': '布洛芬缓释胶囊',
    '/pages/goods/category/category': '选规格',
    '/otherpages/goods/coupon/coupon': '全场满减券',
    [addressOf('川贝枇杷膏')]: '组合套餐',
    [addressOf('复方丹参片')]: '换购：以下商品',
  })
  await page.goto(addressOf('医用丁腈检查手套'))
  await button('加入购物车').tap()
  await page.getByText('L码').last().waitFor()
  await isClear(page, '.goods-sku')
  await page.goto('/pages/goods/list/list?keyword=川贝枇杷膏')
  // The pattern leaves room for the quantity already in the cart, between the first words and the
  // name, and for whatever follows the name.
  await page.getByRole('button', { name: /^加入购物车.*：川贝枇杷膏/ }).tap()
  await page.getByText('产品属性').waitFor()
  await isClear(page, '.add-cart')
  await page.goto('/pages/goods/cart/cart')
  await page.getByText('购物车合计').waitFor()
  await page.setViewportSize({ width: 320, height: 740 })
  await expect.poll(() => page.evaluate(findUnclear, '.cart-row article')).toEqual([])
  await expect.poll(() => page.evaluate(findPoor)).toEqual([])
}, 120_000)

test('on a small phone, customers can read and tap everything on the screens of a trade-up', async () => {
  const { pintuanOrderCreateData } = orderSeeds(app.shop.state, app.memberOf('kangning'))
  await app.openAs('kangning', '/')
  // localStorage belongs to the address of the app, so the order can only be stored once one of
  // its pages is open. It has to be there before the payment screen is reached.
  await app.page.evaluate(
    (seed) => localStorage.setItem('pintuanOrderCreateData', seed),
    JSON.stringify(pintuanOrderCreateData),
  )
  await lookRight({
    '/promotionpages/huangou/list/list': '去换购',
    '/promotionpages/huangou/detail/detail?getfree_id=3': '团购价',
    '/promotionpages/huangou/payment/payment': '提交订单',
  })
})

test('many wholesale prices, and many goods that must be bought along, have room on a small phone', async () => {
  await app.changeAnswer('/api/goodssku/detail', ({ data }) => {
    for (const list of [
      data.promotion_info?.price_json,
      data.goods_sku_detail.bundle_goods?.bundleSaleGoods,
    ]) {
      // Appends the list to itself twice, which makes it four times as long: 3 prices become 6,
      // then 12. The copy is spread before it is added, so the loop ends. Goods without such an
      // offer have no list and are skipped.
      for (let times = 0; list && times < 2; times++) list.push(...list)
    }
  })
  await app.openAs('kangning', '/')
  await lookRight({
    [addressOf('阿莫西林胶囊')]: '阶梯价',
    [addressOf('布地奈德鼻喷雾剂')]: '需购买以下商品',
  })
})

test('the picture of a wide package is shown whole on every screen', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('jiren')
  for (const name of ['川贝枇杷膏', '大山楂丸']) shop.state.carts.put(member_id, mainSku(goodsNamed(name)), 1)
  if (packages[0]) shop.state.carts.putPackage(member_id, packages[0], 1)
  // An empty drawing twice as wide as it is high. Its ratio of 2 lies above the 1.9 by which wide
  // pictures are recognised below.
  const body = '<svg xmlns="http://www.w3.org/2000/svg" width="480" height="240"></svg>'
  await page.route('**/upload/goods/**', (route) => route.fulfill({ contentType: 'image/svg+xml', body }))
  await app.openAs('jiren', '/')
  // The place is only used in the message of a failure, so that it tells which screen or popup had
  // the picture.
  const areWhole = async (place: string) => {
    await page.waitForLoadState('networkidle')
    // A strip only has room for the middle of each picture. A tap shows all of it.
    const cutOff = () =>
      page
        .locator('.shop-picture[src*="/upload/goods/"]:visible:not(.picture-strip img)')
        .evaluateAll((pictures: HTMLImageElement[]) => {
          // A picture that hasn't loaded has 0 for both sides and doesn't count as wide.
          const wide = pictures.filter(
            ({ naturalWidth, naturalHeight }) => naturalWidth > 1.9 * naturalHeight,
          )
          // Answers with a text if there are no wide pictures yet. An empty list would end the
          // poll at once and pass a screen that has shown nothing.
          return wide.length
            ? wide
                .filter((picture) => !/contain|scale-down/.test(getComputedStyle(picture).objectFit))
                .map(({ src, parentElement }) => `${parentElement?.className} ${decodeURI(src)}`)
            : 'no pictures'
        })
    await expect.poll(cutOff, { message: place }).toEqual([])
  }
  for (const [address, text] of Object.entries({
    '/pages/goods/cart/cart': '失效商品',
    '/pages/goods/list/list': '布洛芬缓释胶囊',
    '/pages/goods/category/category': '选规格',
    [addressOf('川贝枇杷膏')]: '组合套餐',
    [addressOf('复方丹参片')]: '换购：以下商品',
    [addressOf('布地奈德鼻喷雾剂')]: '需购买以下商品',
    [addressOf('阿莫西林胶囊')]: '阶梯价',
  })) {
    await page.goto(address)
    await page.getByText(text).first().waitFor()
    await areWhole(address)
  }
  // Taps on the screen that the loop left open, so the address of 阿莫西林胶囊 has to stay the last one.
  await button('加入购物车').tap()
  await page.getByText('购买数量').waitFor()
  await areWhole('selector')
  await page.goto('/pages/goods/list/list')
  await button('加入购物车：布洛芬缓释胶囊').tap()
  await page.getByText('产品属性').waitFor()
  await areWhole('popup')
}, 60_000)

/** Runs in the browser. Counts the tags in a list, and those that don't lie on the picture of their goods. */
function countTags() {
  const tags = [
    ...document.querySelectorAll('.app__screen :is(.recommended-tag, .goods-card__picture .goods-label)'),
  ]
  // A tag may stand out by one pixel, which allows for rounding. One without a picture beside it
  // in the same parent counts as fallen.
  const fallen = tags.filter((tag) => {
    const box = tag.getBoundingClientRect()
    const picture = tag.parentElement?.querySelector('img')?.getBoundingClientRect()
    return (
      !picture || box.top < picture.top - 1 || box.bottom > picture.bottom + 1 || box.left < picture.left - 1
    )
  })
  // Tells whether there were tags at all, since a list without them would have no fallen ones
  // either. The test asks for both.
  return { hasTags: tags.length > 0, fallen: fallen.length }
}

test('tags of goods lie on their pictures', async () => {
  await app.openAs('kangning', '/')
  for (const address of [
    '/pages/goods/list/list',
    '/promotionpages/groupbuy/list/list',
    '/promotionpages/pintuan/list/list',
  ]) {
    await app.page.goto(address)
    await expect
      .poll(() => app.page.evaluate(countTags), { message: address })
      .toEqual({ hasTags: true, fallen: 0 })
  }
})

test('the buttons to order, the tabs and the search stay in view, however far a customer scrolls', async () => {
  const { page } = app
  // Three kinds of goods make the cart long enough to be scrolled by the distance asked for below.
  for (const name of ['川贝枇杷膏', '大山楂丸', '布洛芬缓释胶囊'])
    app.shop.state.carts.put(app.memberOf('kangning').member_id, mainSku(goodsNamed(name)), 2)
  await app.openAs('kangning', '/')
  // As low as with the keyboard open.
  await page.setViewportSize({ width: 375, height: 360 })
  const evaluations = `/otherpages/goods/evaluate/evaluate?goods_id=${goodsNamed('布洛芬缓释胶囊').goods_id}`
  // The parts are locators, which are looked up only when used. They can therefore be listed here
  // before their screens are open.
  for (const [address, parts] of [
    [addressOf('布洛芬缓释胶囊'), [button('加入购物车'), button('首页')]],
    ['/otherpages/goods/coupon/coupon', [button('一键领取'), page.getByRole('tab', { name: '折扣券' })]],
    [evaluations, [page.getByRole('tab', { name: /^好评/ })]],
    ['/otherpages/fenxiao/goods_list/goods_list', [page.getByRole('searchbox'), button('价格')]],
    ['/pages/goods/cart/cart', [page.getByRole('button', { name: /^结算/ })]],
  ] as const) {
    await page.goto(address)
    await parts[0].waitFor()
    const areInView = async () => {
      for (const part of parts) await expect.poll(() => isUncovered(part), { message: address }).toBe(true)
    }
    await areInView()
    // The screen must really have moved, by more than 80. Otherwise the second look at the parts
    // would prove no more than the first.
    await expect.poll(() => scrollToEnd(page), { message: address }).toBeGreaterThan(80)
    await areInView()
  }
})

/** Runs in the browser. Names the buttons within the strip at the foot of the screen, where the phone has its own bar. */
function findInStrip(strip: number) {
  const areas = [...document.querySelectorAll('*')].filter((part) =>
    /auto|scroll/.test(getComputedStyle(part).overflowY),
  )
  // Scrolls everything to its end first. Further up, a button within the strip could still be
  // scrolled out of it, but at the end there is no way left to reach it.
  for (const area of areas) area.scrollTop = area.scrollHeight
  return [...document.querySelectorAll('button, a, input')]
    .filter((part) => {
      const { left, top, width, height } = part.getBoundingClientRect()
      const [x, y] = [left + width / 2, top + height / 2]
      // Takes the middle of a button, where a finger would land. With a screen 740 high and a
      // strip of 34, it must not lie below 706. Buttons under something else don't count, nor do
      // those outside the screen, where elementFromPoint finds nothing.
      return y > innerHeight - strip && part.contains(document.elementFromPoint(x, y))
    })
    .map(({ className, textContent }) => `${className} ${textContent.trim()}`)
}

test('on a phone without a home button, the phone’s own bar covers none of the app’s buttons', async () => {
  const { page, shop } = app
  shop.state.carts.put(app.memberOf('kangning').member_id, mainSku(goodsNamed('川贝枇杷膏')), 2)
  const strip = 34
  // Runs again on each page load, before the app's own scripts, so that every address opened below
  // has the strip. The height is handed over as an argument because the script runs in the
  // browser.
  await page.addInitScript((height) => {
    // Waits for the document, as its root element may not exist yet when the script starts.
    document.addEventListener('DOMContentLoaded', () =>
      document.documentElement.style.setProperty('--safe-bottom', `${height}px`),
    )
  }, strip)
  await app.openAs('kangning', '/')
  const isFree = (place: string) =>
    expect.poll(() => page.evaluate(findInStrip, strip), { message: place }).toEqual([])
  for (const [address, text] of Object.entries({
    [addressOf('川贝枇杷膏')]: '商品详情',
    '/pages/goods/list/list': '布洛芬缓释胶囊',
    '/pages/goods/cart/cart': '购物车合计',
    '/pages/goods/category/category': '选规格',
    '/otherpages/goods/coupon/coupon': '一键领取',
    '/otherpages/member/address/address': '默认',
  })) {
    await page.goto(address)
    await page.getByText(text).first().waitFor()
    await isFree(address)
  }
  await page.goto(addressOf('医用丁腈检查手套'))
  await button('加入购物车').tap()
  await page.getByText('L码').last().waitFor()
  await isFree('selector')
  await page.goto('/pages/goods/list/list')
  await button('加入购物车：布洛芬缓释胶囊').tap()
  await page.getByText('产品属性').waitFor()
  await isFree('popup')
  await page.goto('/pages/goods/list/list')
  await button('筛选').tap()
  await page.getByText('全部分类').waitFor()
  await isFree('filter')
})

test('on a small phone, customers can read and tap everything in the popups that add goods to the cart', async () => {
  const { page } = app
  await app.openAs('kangning', addressOf('医用丁腈检查手套'))
  await button('加入购物车').tap()
  await page.getByText('L码').last().waitFor()
  await isClear(page, '.goods-sku')
  // Looks at the rows of the popup as well as those behind it, so the popup has to stay open until
  // this is done.
  await isTogether()
  await page.goto('/pages/goods/list/list')
  await button('加入购物车：布洛芬缓释胶囊').tap()
  await page.getByText('产品属性').waitFor()
  await isClear(page, '.add-cart')
  await isTogether()
})

test('on a small phone, customers can read and tap everything in their cart', async () => {
  const { member_id } = app.memberOf('jiren')
  const { carts } = app.shop.state
  // The quantities bring different states of a line into one cart, so that its hints, the package
  // and the goods that can't be bought are there together.
  for (const [name, num] of Object.entries({
    对乙酰氨基酚片: 2,
    川贝枇杷膏: 23,
    大山楂丸: 1,
    阿莫西林胶囊: 5,
    // More than there are.
    急支糖浆: 1200,
  })) {
    carts.put(member_id, mainSku(goodsNamed(name)), num)
  }
  if (packages[0]) carts.putPackage(member_id, packages[0], 2)
  await app.openAs('jiren', '/pages/goods/cart/cart')
  await app.page.getByText('失效商品').waitFor()
  for (const part of ['.cart-head', '.bundle-card', '.invalid-goods', '.cart-bar'])
    await isClear(app.page, part)
  // A line's name may be small, because its picture does the same.
  await app.page.setViewportSize({ width: 320, height: 480 })
  const line = 'article:has(.cart-item__tip)'
  // Joins two searches, for parts that are hidden and for parts that aren't clear, so that one
  // poll waits until both find nothing.
  const unclear = async () => [
    ...(await app.page.evaluate(findHidden, line)),
    ...(await app.page.evaluate(findUnclear, line)),
  ]
  await expect.poll(unclear).toEqual([])
  await isTogether()
  await expect.poll(() => app.page.evaluate(findPoor)).toEqual([])
})

test('on a small phone, customers can read and tap everything in the popups about offers, the quantity and the filter', async () => {
  const { page, shop } = app
  shop.state.carts.put(app.memberOf('kangning').member_id, mainSku(goodsNamed('川贝枇杷膏')), 2)
  // Opens a popup by the start or end of its button's name and checks it by its label. It stays
  // open afterwards, and closing it is left to the caller.
  const opens = async (name: RegExp, label: string) => {
    await page.getByRole('button', { name }).first().tap()
    await page.getByRole('dialog', { name: label }).waitFor()
    await isClear(page, `[role=dialog][aria-label="${label}"]`)
    await isTogether()
  }
  await app.openAs('kangning', addressOf('川贝枇杷膏'))
  for (const [name, label] of [
    [/^领券/, '优惠券'],
    [/^促销/, '促销'],
    [/^服务/, '服务说明'],
    [/^组合套餐/, '组合套餐'],
  ] as const) {
    await opens(name, label)
    // Some of these popups have a button to close them, others only one to confirm. Whichever
    // comes first is tapped.
    await page
      .getByRole('dialog', { name: label })
      .getByRole('button', { name: '关闭' })
      .or(button('确定'))
      .first()
      .tap()
    // The next button can't be tapped while this popup still covers it.
    await page.getByRole('dialog', { name: label }).waitFor({ state: 'hidden' })
  }
  await page.goto('/pages/goods/cart/cart')
  await opens(/修改数量$/, '请输入数量')
  // The keyboard covers the lower half.
  const bottom = async () => {
    const popup = await page.getByRole('dialog', { name: '请输入数量' }).boundingBox()
    return popup ? popup.y + popup.height : NaN
  }
  await expect.poll(bottom).toBeLessThan((page.viewportSize()?.height ?? 0) / 2)
  await page.goto('/pages/goods/list/list')
  await opens(/^筛选/, '筛选')
})

test('wrong quantities, former prices, sold-out sizes and coupons look different from the others, and ratings show their stars', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('jiren')
  // 20 isn't a multiple of the 12 in which 金银花露 is sold, which brings up the hint compared below.
  for (const [name, num] of Object.entries({ 金银花露: 20, 对乙酰氨基酚片: 36, 布洛芬缓释胶囊: 2 })) {
    shop.state.carts.put(member_id, mainSku(goodsNamed(name)), num)
  }
  await app.openAs('jiren', '/pages/goods/cart/cart')
  const line = (name: string) => `article:has-text("${name}")`
  // Each pair is an element in the special state and its ordinary counterpart, found by selectors
  // that stay within one line of the cart where that matters.
  for (const [one, other] of [
    // A hint that the quantity is wrong.
    [`${line('金银花露')} li:has-text("倍数")`, '.cart-hint'],
    // The cart already has all that are in stock.
    [`${line('对乙酰氨基酚片')} [aria-label=增加]`, `${line('对乙酰氨基酚片')} [aria-label=减少]`],
    [`${line('布洛芬缓释胶囊')} del`, `${line('布洛芬缓释胶囊')} .goods-price__main`],
  ] as const)
    await differ(page, [one, other])
  await page.goto(addressOf('阿莫西林胶囊'))
  await button('加入购物车').tap()
  // text-is matches the whole text of a button, so a size can't be confused with one that merely
  // contains it.
  const size = (name: string) => `.specifications button:text-is("${name}")`
  await differ(page, [size('0.25g×36粒'), size('0.5g×20粒')])
  await page.goto('/otherpages/goods/coupon/coupon')
  const coupon = (text: string) => `article:has(button:text-is("${text}"))`
  // Compares the coupon as a whole, then its strong text, then its button, so each of the three
  // must differ by itself.
  for (const part of ['', ' strong', ' button'])
    await differ(page, [coupon('已抢光') + part, coupon('领取') + part])

  await page.goto(`/otherpages/goods/evaluate/evaluate?goods_id=${goodsNamed('布洛芬缓释胶囊').goods_id}`)
  const ratings = page.getByRole('img', { name: /^\d星$/ })
  await ratings.first().waitFor()
  /** Which part of the five stars is coloured, and how many stars there are. */
  const shown = await ratings.evaluateAll((all) =>
    all.map((rating) => {
      // The stars are coloured by a gradient that is clipped to their text, and the first
      // percentage in it says where the colour ends.
      const { backgroundImage, webkitBackgroundClip } = getComputedStyle(rating)
      return [webkitBackgroundClip, Number(/([\d.]+)%/.exec(backgroundImage)?.[1]), rating.ariaLabel]
    }),
  )
  // One star is 20 percent of five, so 80% gives 80 / 20 = 4 and must belong to the rating named
  // 4星. Without a percentage the sum is NaN and matches no name.
  for (const [clip, percent, name] of shown)
    expect([clip, `${Number(percent) / 20}星`]).toEqual(['text', name])
})
