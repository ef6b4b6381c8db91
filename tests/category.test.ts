/*
 * These tests use the category tab as a customer does: choosing categories, changing quantities on
 * the cards and picking sizes in the popup. Whether an order arrived is read from the shop's cart
 * and not from the screen, since the screen counts a tap before the shop has answered. Several
 * tests hold an answer back, act again and then release or lose it, to check that the last action
 * wins. The others change stock, cards or the layout in the shop's state before the page is
 * opened.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { onSale } from '../shop/goods/find.ts'
import { setCategory } from '../shop/layouts/layouts.ts'
import { customerCard } from '../shop/member/levels/cards.ts'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'
import { isUncovered } from './support/isUncovered.ts'

const app = useApp()
const { button, field, told, openAs, memberOf } = app

const route = '/pages/goods/category/category'
/**
 * One number for each line of the cart, as the shop has it: `[2]` is one line of two, `[]` an
 * empty cart.
 */
const quantities = (username: string) =>
  app.shop.state.carts.linesOf(memberOf(username).member_id).map(({ num }) => num)

test('a customer orders from the category tab without leaving it', async () => {
  const { page, shop } = app
  const sku = mainSku(goodsNamed('复方丹参片'))
  // Only three are left.
  shop.state.stock.sell(sku, shop.state.stock.of(sku) - 3, memberOf('kangning').member_id)
  await openAs('jiren', route)
  await button('中成药').tap()
  await isClear(page, '[aria-label=二级分类]')
  await button('心脑血管中药').tap()
  const card = page.locator('.quick-card').first()
  const { attr_validity } = attributesOf(sku)
  const facts = `库存：3 单位：盒 规格：0.32g×60片 效期：${attr_validity}`
  await app.reads(`换购 复方丹参片 松屿堂 热销 国家码 ￥26.30 建议零售价：￥42.90 ${facts} 选规格`, card)
  await app.seesPictures(card)
  // The label goes on after this word, so only its beginning is compared.
  const plus = card.getByRole('button', { name: /^增加/ })
  await plus.tap()
  await told('加入购物车成功')
  await plus.tap()
  // The second tap raises the line that the first one made. Two lines would read `[1, 1]`.
  await expect.poll(() => quantities('jiren')).toEqual([2])

  // What the shop refuses is taken back.
  shop.state.faults.set('/api/cart/edit', { kind: 'refuse', times: 1 })
  await plus.tap()
  await told('系统繁忙，请稍后再试')
  // An exact match, because a 2 also occurs in the price and the other facts on the card.
  await card.getByText('2', { exact: true }).waitFor()
  await plus.tap()
  await card.getByText('3', { exact: true }).waitFor()
  // A fourth one is more than the stock of three, so the card has to return to 3.
  await plus.tap()
  await told('库存不足')
  await card.getByText('3', { exact: true }).waitFor()

  await card.getByRole('button', { name: /^选规格/ }).tap()
  await page.getByText('购物车中共有3盒此商品').waitFor()
  // The popup sets the quantity and doesn't add to it: 3 becomes 1, not 4.
  await field('购物车中的数量').fill('1')
  await button('加入购物车').tap()
  await told('修改购物车成功')
  expect(quantities('jiren')).toEqual([1])
  await card.getByRole('button', { name: /^减少/ }).tap()
  // Going below one removes the line instead of keeping it with zero.
  await expect.poll(() => quantities('jiren')).toEqual([])
})

test('the cart gets the quantity that the customer sees, even if the answer to an earlier tap is lost', async () => {
  await openAs('jiren', route)
  const card = app.page.locator('.quick-card').first()
  const shows = (num: number) => card.getByText(String(num), { exact: true }).waitFor()
  const plus = card.getByRole('button', { name: /^增加/ })
  const adding = await app.holdAnswer('/api/cart/add')
  await plus.tap()
  await adding.asked
  await plus.tap()
  // The card shows 2 while the first answer is still held.
  await shows(2)
  adding.lose()
  // A result of 1 would mean that the second tap was lost with the answer, and 3 that a tap was
  // counted twice.
  await expect.poll(() => quantities('jiren')).toEqual([2])

  const minus = card.getByRole('button', { name: /^减少/ })
  const removal = await app.holdAnswer('/api/cart/delete')
  // From 2 down to 0, which asks the shop to delete the line. The plus that follows comes while
  // that answer is held, so the cart has to end with 1.
  await minus.tap()
  await minus.tap()
  await removal.asked
  await plus.tap()
  await shows(1)
  removal.lose()
  await expect.poll(() => quantities('jiren')).toEqual([1])
})

test('the popup of a goods card knows what is still on its way into the cart', async () => {
  await openAs('jiren', route)
  const card = app.page.locator('.quick-card').first()
  const adding = await app.holdAnswer('/api/cart/add')
  await card.getByRole('button', { name: /^增加/ }).tap()
  await adding.asked
  // A tap on the quantity itself opens the popup, at a time when the page doesn't know yet whether
  // the first one was added.
  await card.getByText('1', { exact: true }).tap()
  await field('购物车中的数量').fill('3')
  await button('加入购物车').tap()
  // Released only now, so that the popup's 3 is chosen before the first answer is in. The message
  // then speaks of a change, and the cart holds 3 in one line, not 4.
  adding.release()
  await told('修改购物车成功')
  expect(quantities('jiren')).toEqual([3])
})

test('the popup shows the goods that were tapped last', async () => {
  const { page } = app
  await openAs('jiren', route)
  const { asked, release } = await app.holdAnswer('/api/goodssku/getInfoForCategory')
  const choices = page.getByRole('button', { name: /^选规格/ })
  // The label ends with the name of the goods, which the popup's heading is compared with.
  const last = await choices.nth(1).getAttribute('aria-label')
  await choices.nth(0).tap()
  await asked
  await choices.nth(1).tap()
  const name = () => page.getByRole('dialog').getByRole('heading').first().innerText()
  await expect.poll(async () => `选规格：${await name()}`).toBe(last)
  const answer = page.waitForResponse('**/api/goodssku/getInfoForCategory')
  release()
  await (await answer).finished()
  await page.waitForTimeout(200)
  // Read once and not polled: the name was right before, and the late answer must not have changed
  // it.
  expect(`选规格：${await name()}`).toBe(last)
})

test('a customer with a card sees the price for it in the popup, and isn’t offered one on the goods screen', async () => {
  const { page, shop } = app
  shop.state.cards.extend(memberOf('jiren'), customerCard, 'month')
  // Everybody else pays the usual price.
  await page.route('**/api/goodssku/getInfoForCategory', async (route) => {
    // In this handler `route` is the caught request, not the path from the top of the module.
    const response = await route.fetch()
    // From here on `discount_price` no longer says 5.32, so a popup that simply showed it would
    // fail the check below.
    const body = (await response.text()).replace('"discount_price":"5.32"', '"discount_price":"5.60"')
    await route.fulfill({ response, body })
  })
  await openAs('jiren', route)
  await button('选规格：对乙酰氨基酚片').tap()
  await page.getByRole('dialog').getByText('￥5.32').waitFor()

  const offers = app.sentTo('/membercard/recommendcard')
  await page.goto(`/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('复方丹参片')).sku_id}`)
  await page.getByText('慢病用药交流群').waitFor()
  // A request that must not come can't be awaited, so the offers are checked once the network is
  // quiet.
  await page.waitForLoadState('networkidle')
  expect(offers).toEqual([])
})

test('the popup keeps the sizes and its button in view on a short phone', async () => {
  const { page, shop } = app
  const height = 553
  await page.setViewportSize({ width: 375, height })
  // With one in the cart the popup has an extra line of text, which leaves less room for the rest.
  shop.state.carts.put(memberOf('jiren').member_id, mainSku(goodsNamed('布洛芬缓释胶囊')), 1)
  await openAs('jiren', route)
  await button('选规格：布洛芬缓释胶囊').tap()
  await page.getByText('购物车中共有1').waitFor()
  const end = async () => {
    const box = await button('加入购物车').boundingBox()
    // A button that isn't drawn counts as infinitely far down, so the poll goes on instead of
    // passing.
    return box ? box.y + box.height : Infinity
  }
  await expect.poll(end).toBeLessThan(height)
  const isInView = () =>
    button('0.3g×24粒').evaluate((size) => {
      // Asks the browser what lies on top just above the size's lower edge. If the bar with the
      // button covered it, the answer would be an element outside the size.
      const { left, bottom } = size.getBoundingClientRect()
      return size.contains(document.elementFromPoint(left + 20, bottom - 2))
    })
  await expect.poll(isInView).toBe(true)

  await button('0.3g×24粒').tap()
  await app.reads(/产品属性 规格：0.3g×24粒 库存：128 效期/, page.getByRole('dialog'))
  const picture = page.getByRole('button', { name: '查看大图' }).locator('img')
  await expect.poll(async () => decodeURI((await picture.getAttribute('src')) ?? '')).toContain('0.3g×24粒')
  await page.getByRole('button', { name: '0.3g×24粒', pressed: true }).waitFor()
  // The second size is the larger one. Prices are kept in hundredths, so 2630 would be shown as
  // 26.30.
  const [, larger] = goodsNamed('布洛芬缓释胶囊').skus
  await app.reads(`￥${((larger?.price ?? 0) / 100).toFixed(2)}`, page.getByRole('dialog'))
  await button('加入购物车').tap()
  await told('加入购物车成功')
  const lines = shop.state.carts.linesOf(memberOf('jiren').member_id)
  // Sizes of the same goods have lines of their own, and the one already in the cart keeps its
  // quantity.
  expect(lines).toMatchObject([{ num: 1 }, { num: 1, sku: { values: ['0.3g×24粒'] } }])
})

test('a late answer never shows the goods of a category that was left', async () => {
  const { page } = app
  await openAs('jiren', route)
  await page.locator('.quick-card').first().waitFor()
  // Holds the answer for the category that is left again, while the next one is answered as usual.
  const { asked, release } = await app.holdAnswer('/api/goodssku/page')
  await button('中药饮片').tap()
  await asked
  await button('医疗器械').tap()
  await page.getByText('上臂式电子血压计').first().waitFor()
  // The rows below the first one may not be drawn yet.
  const first = () => page.locator('.goods-card__name').first().innerText()
  const shown = await first()
  const answer = page.waitForResponse('**/api/goodssku/page')
  release()
  await (await answer).finished()
  await page.waitForTimeout(200)
  expect(await first()).toBe(shown)
})

test('a customer who scrolls on sees all goods of a category, and is back there after a look at one', async () => {
  await openAs('jiren', route)
  await button('中成药').tap()
  await button('内科用药').tap()
  // The same goods in the same order as on the screen, so the last one here tells when the end of
  // the list is reached.
  const goods = onSale.filter(({ categories }) => categories.some(({ name }) => name === '内科用药'))
  const last = app.page.locator('.quick-card').last().getByRole('heading')
  await expect
    .poll(async () => {
      await last.scrollIntoViewIfNeeded()
      return last.innerText()
    })
    .toBe(goods.at(-1)?.name)
  await last.tap()
  await app.page.waitForURL('**/pages/goods/detail/detail?**')
  await app.page.goBack()
  await expect.poll(() => last.innerText()).toBe(goods.at(-1)?.name)
  // The name alone would be found even if the list were scrolled elsewhere, so the card also has
  // to be in view.
  await expect.poll(() => isUncovered(last)).toBe(true)

  // Another category begins with all of its goods, from the first one.
  await button('西药').tap()
  const colourOf = (name: string) =>
    app.page.getByText(name, { exact: true }).evaluate((choice) => getComputedStyle(choice).color)
  for (const [name, other] of [
    ['西药', '中成药'],
    ['全部', '心脑血管用药'],
  ] as const) {
    // The colours are read once, so the choice has to be marked as pressed before that.
    await app.page.getByRole('button', { name, exact: true, pressed: true }).waitFor()
    expect(await colourOf(name)).not.toBe(await colourOf(other))
  }
  const first = app.page.locator('.quick-card').first().getByRole('heading')
  // The list was at its end before, so a first card in view means that it went back to the top.
  await expect.poll(() => isUncovered(first)).toBe(true)
})

test('a lost advert leaves the categories below it in view', async () => {
  const { page, shop } = app
  setCategory(shop.state.layouts, '2', '2')
  // Every picture of this size fails to load, which makes the screen fall back on its default one.
  await page.route('**/540x160/**', (route) => route.abort())
  await openAs('jiren', route)
  const advert = page.locator('.category-advert')
  await expect.poll(() => advert.getAttribute('src')).toContain('default_ad')
  await expect.poll(async () => (await advert.boundingBox())?.height).toBeLessThan(100)
})

test('every category leads to its own goods, whatever the layout, and some show them at once', async () => {
  const { page, shop } = app
  const asked = app.sentTo('/api/goodscategory/tree')
  await openAs('jiren', route)
  // Level, template, the category to arrive at, and the names to tap on the way. With level 3 and
  // template 3 it takes two taps to reach 10302, with template 2 a single tap leads to 103.
  for (const [level, template, category_id, ...names] of [
    ['1', '2', 3, '中药饮片'],
    ['2', '1', 107, '骨科'],
    ['3', '1', 10301, '高血压'],
    ['3', '3', 10302, '心脑血管用药', '血脂与抗栓'],
    ['3', '2', 103, '心脑血管用药'],
  ] as const) {
    // The layout is changed before the page is opened, because the screen asks for the tree that
    // fits it while loading.
    setCategory(shop.state.layouts, level, template)
    await page.goto(route)
    for (const name of names) await button(name).tap()
    expect(asked.at(-1)).toMatchObject({ level, template })
    await page.waitForURL(`**/pages/goods/list/list?category_id=${category_id}`)
  }
  await page.getByRole('heading', { name: '苯磺酸氨氯地平片' }).waitFor()

  await page.goBack()
  await button('药房服务').tap()
  // Back in the last layout of the loop, this category shows its goods on the spot and opens no
  // list.
  await page.getByText('药师继续教育课程').waitFor()
})
