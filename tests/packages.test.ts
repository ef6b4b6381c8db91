/*
 * Shops for packages, specially priced goods, bales and goods for points in a real page, and
 * compares what the page shows with the catalogue and the shop's state. Carts, stock and faults
 * are prepared directly in that state, so a test can create a shortage or a refusal without going
 * through the page. Expected prices come partly from the catalogue's own functions and partly from
 * fixed texts, so changing the goods can break both kinds of expectation. The packages are an
 * array shared between tests, which is cut back to its first length after each one.
 */
import { afterEach, expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { packages, pricesOf } from '../shop/catalogue/offers/bundlings.ts'
import { periodOf } from '../shop/catalogue/offers/offer.ts'
import { bales } from '../shop/promotions/bale/offers.ts'
import { formatCents } from '../src/services/money.ts'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'
import { addShareSheet } from './support/shareSheet.ts'

const app = useApp()
/**
 * Reads the sets from the shop's state on each call, so expectations see what is really stored and
 * not what the page claims.
 */
const cartOf = (username: string) => app.shop.state.carts.setsOf(app.memberOf(username).member_id)

/**
 * Remembers the length before a test adds packages; splicing from that index afterwards removes
 * the added ones and keeps the rest.
 */
const offered = packages.length
afterEach(() => void packages.splice(offered))

test('the chosen number of a package stays while more packages load, goes into the cart and is bought', async () => {
  const { page } = app
  const [first] = packages
  if (!first) throw new Error('no packages')
  // Twenty copies with the ids 101 to 120 make the list long enough to load in portions, so that
  // scrolling to number 14 brings up number 20.
  for (let number = 1; number <= 20; number++) {
    packages.push({ ...first, bl_id: 100 + number, name: `组合${number}号` })
  }
  await app.openAs('jiren', '/tosubcontract/combinedPackage/combinedPackage')
  // Two are in the cart beforehand. Adding the 3 chosen below must give 5, which shows that the
  // shop adds to the quantity and doesn't replace it.
  app.shop.state.carts.putPackage(app.memberOf('jiren').member_id, first, 2)
  const card = page.getByRole('article').filter({ has: app.button(first.name) })
  await app.reads(/蒙脱石散 3g×10袋 国家码 ￥10.54 优惠前：￥12.40 .* 套餐价:￥30.60 立省￥5.40/, card)
  await app.reads('套餐详情：复方感冒灵颗粒14g×10袋x2盒+板蓝根颗粒10g×20袋x1盒+川贝枇杷膏150mlx1瓶')
  await app.seesPictures()
  await card.getByLabel('数量').fill('3')
  await card.getByLabel('数量').blur()
  await app.button('组合14号').scrollIntoViewIfNeeded()
  await app.button('组合20号').waitFor()
  await expect.poll(() => card.getByLabel('数量').inputValue()).toBe('3')
  // The double click must count once: 2 + 3 = 5, whereas a second addition would make it 8.
  await card.getByRole('button', { name: '加入购物车' }).dblclick()
  await app.told('加入购物车成功')
  expect(cartOf('jiren')).toMatchObject([{ pack: first, num: 5 }])
  await app.button(first.name).tap()
  await page.waitForURL(`**/promotionpages/combo/detail/detail?bl_id=${first.bl_id}`)

  await page.goto('/pages/goods/cart/cart')
  // The cart has to charge the reduced price five times, for the two sets from before and the
  // three added here.
  await page.getByText(`￥${formatCents(pricesOf(first).reduced * 5)}`, { exact: true }).waitFor()
  await page.getByRole('button', { name: /^结算/ }).tap()
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(cartOf('jiren')).toEqual([])
})

test('a package that can’t be supplied says so, and one that is withdrawn stays on the screen', async () => {
  const { page, shop } = app
  const [, pack] = packages
  const part = pack?.parts[0]?.goods.skus[0]
  if (!pack || !part) throw new Error('no packages')
  const address = `/promotionpages/combo/detail/detail?bl_id=${pack.bl_id}`
  await app.openAs('jiren', address)
  // Its goods cost less than alone.
  await app.reads(/￥11.09￥12.60 .*数量：2/)
  await app.seesPictures()
  await page.getByText(`套餐价：￥${formatCents(pricesOf(pack).reduced)}`).waitFor()
  await app.button('加入购物车').tap()
  await app.told('加入购物车成功')
  expect(cartOf('jiren')).toMatchObject([{ pack, num: 1 }])
  // A package needs two of them.
  shop.state.stock.take(part, shop.state.stock.of(part) - 1)
  // All but one piece were taken: from a stock of 10, for example, 9 go and 1 remains. That is too
  // few for one package, so the reloaded page must block the purchase.
  await page.reload()
  await expect.poll(() => app.button('库存不足').isDisabled()).toBe(true)

  await page.getByRole('article').first().tap()
  await page.waitForURL('**/pages/goods/detail/detail?*')
  const path = '/bundling/api/bundling/detail'
  // The refusal is set while the customer is on another page, so it meets the request made on
  // going back. The message appears, but the package shown before must not vanish.
  shop.state.faults.set(path, { kind: 'refuse', message: '该套餐已下架', times: 1 })
  await page.goBack()
  await app.told('该套餐已下架')
  await page.getByText(pack.name).waitFor()
})

test('a customer whose login has ended logs in again to take a package, and comes back to it', async () => {
  const path = '/api/cart/editbundling'
  // The ended login is reported once, so the customer can take the package after logging in again.
  app.shop.state.faults.set(path, { kind: 'refuse', message: '请先登录', code: -10009, times: 1 })
  await app.openAs('jiren', '/promotionpages/combo/detail/detail?bl_id=1')
  await app.button('加入购物车').tap()
  await app.button('确定').tap()
  await app.logIn('jiren')
  await app.page.waitForURL('**/combo/detail/detail?bl_id=1')
})

test.each([
  ['huangou', '换购'],
  ['newdiscount', '特价'],
])('%s lists goods marked "%s", which can be searched and put into the cart', async (list, mark) => {
  const { page } = app
  // Opens with a keyword that matches nothing, so that clearing it must bring back the goods.
  await app.openAs('jiren', `/tosubcontract/${list}/list/list?keyword=没有这种药`)
  await page.getByText('暂无商品').waitFor()
  await app.button('清空').tap()
  // A locator is looked up anew at each use, so after the search the card stands for the first
  // marked article among the results.
  const card = page.getByRole('article').filter({ hasText: mark }).first()
  // The name is read from the page, so the search is bound to have a match; the expected count of
  // 1 then shows that other goods are filtered out.
  const name = await card.getByRole('heading').innerText()
  await page.getByRole('searchbox').fill(name)
  await page.getByRole('searchbox').press('Enter')
  await expect.poll(() => page.getByRole('article').count()).toBe(1)
  await card.getByRole('button', { name: '加入购物车' }).tap()
  // The dialog's button may have either of two labels, and the pattern accepts both.
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /确定|加入购物车/ })
    .tap()
  await app.told('加入购物车成功')
  await card.getByRole('button', { name: /已有/ }).waitFor()
})

test('a bale is put together from several goods and sizes, within their stock, and paid', async () => {
  const { page, shop } = app
  const [bale] = bales
  const pads = goodsNamed('热敷贴').skus[0]
  const gauze = goodsNamed('医用纱布块').skus[0]
  if (!bale || !pads || !gauze) throw new Error('no bale')
  // Leaves exactly one pad in stock, so the second tap on its plus button must be refused.
  shop.state.stock.take(pads, pads.stock - 1)
  await app.openAs('jiren', `/promotionpages/bale/detail/detail?id=${bale.id}`)
  const order = app.button('立即下单')
  const foot = page.locator('.package-bar')
  await foot.getByText('29.90元任选3件').waitFor()
  await addShareSheet(page)
  await app.button('分享').tap()
  await app.reads('分享了“29.90元任选3件”')
  // Both times are in seconds, and 86,400 seconds make a day. With 216,000 seconds left the result
  // is 2.5, rounded down to 2 and expected as 02天; with less than a day left, no days are
  // expected.
  const days = Math.floor((periodOf(bale, Date.now() / 1000).end - Date.now() / 1000) / 86_400)
  await app.reads(`距离结束还剩 ${days ? `0${days}天` : ''}`)
  await app.reads('热敷贴 用于家庭康复、热敷和行动辅助。 ￥12.60')
  await expect.poll(() => page.getByRole('article').count()).toBe(bale.goods.length)
  await app.seesPictures()
  await app.button('增加：热敷贴').tap()
  await app.button('增加：热敷贴').tap()
  await app.told('库存不足')
  // One piece doesn't fill a group of three, so it still costs its own price.
  await foot.getByText(`￥${formatCents(pads.price)}`).waitFor()

  await app.button('选规格：医用纱布块').tap()
  const sizes = page.getByRole('dialog', { name: '选择规格和数量' })
  // This size isn't part of the offer. Choosing it gives a message, and the selector stays open
  // for another size.
  await sizes.getByRole('button', { name: '8cm×8cm×100片' }).tap()
  await app.told('该规格未参与打包一口价活动')
  await sizes.getByRole('button', { name: '5cm×5cm×100片' }).tap()
  // The steps of its wholesale prices don't apply here.
  await app.reads(/^￥12.40 建议零售价：.* 已选规格：\S+ 规格 .* 购买数量 立即抢购$/, sizes)
  await sizes.getByLabel('购买数量').fill('3')
  await sizes.getByRole('button', { name: '立即抢购' }).tap()
  // One pad and three pieces of gauze make four. Three of them cost the bale's 29.90, and the
  // piece left over adds the gauze's own 12.40, which makes 42.30.
  await foot.getByText(`￥${formatCents(bale.price + gauze.price)}`).waitFor()
  await expect.poll(() => foot.locator('.badge').innerText()).toBe('4')
  await app.reads(/。 ￥12.40 3$/, page.getByRole('article').filter({ hasText: '医用纱布块' }))
  // Four pieces leave one outside a group of three, so the bale can't be ordered yet.
  await expect.poll(() => order.isDisabled()).toBe(true)

  await foot.getByRole('button', { name: '购物车' }).tap()
  await app.reads(
    '热敷贴 10片 ￥12.60 1 医用纱布块 5cm×5cm×100片 ￥12.40 3 清空购物车',
    page.getByRole('dialog', { name: '购物车' }),
  )
  await isClear(page, '[role=dialog][aria-label=购物车]')
  // Removing one gauze leaves three pieces, so the sum falls back to the bale's price and the
  // order can go ahead.
  await app.button('减少：医用纱布块 5cm×5cm×100片').tap()
  await app.button('关闭').tap()
  await foot.getByText(`￥${formatCents(bale.price)}`).waitFor()
  await order.tap()
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(shop.state.orders.all.at(-1)).toMatchObject({
    lines: [
      { sku: pads, num: 1 },
      { sku: gauze, num: 2 },
    ],
  })
})

test('a visitor’s bale is still there after the login, and each size in it has its own quantity', async () => {
  const { page } = app
  await page.goto('/promotionpages/bale/detail/detail?id=1&source_member=102')
  // Visitors only see the price of whole groups.
  for (const price of ['登录可见', '登录可见', '29.90']) {
    // The first two taps leave the group incomplete and show 登录可见 instead of a sum; the third
    // completes it and shows 29.90.
    await app.button('增加：热敷贴').tap()
    await app.reads(`￥${price} 29.90元任选3件`, page.locator('.package-bar'))
  }
  await app.button('立即下单').tap()
  await app.button('立即登录').tap()
  // The referring member from the address is stored as JSON, hence the quotation marks inside the
  // expected string.
  expect(await page.evaluate(() => localStorage.getItem('source_member'))).toBe('"102"')
  await app.logIn('jiren')
  await app.button('减少：热敷贴').waitFor()
  await expect.poll(() => app.button('立即下单').isEnabled()).toBe(true)

  const sizes = page.getByRole('dialog', { name: '选择规格和数量' })
  const number = sizes.getByLabel('购买数量')
  await app.button('选规格：复方感冒灵颗粒').tap()
  await number.fill('5')
  // The 5 was typed for the size shown before. Switching to a size without a quantity of its own
  // starts at 1 and must not carry the 5 over.
  await sizes.getByRole('button', { name: '14g×15袋' }).tap()
  await expect.poll(() => number.inputValue()).toBe('1')
  await number.fill('2')
  await sizes.getByRole('button', { name: '立即抢购' }).tap()
  // For goods with several sizes, the minus button opens the selector, which shows the quantity
  // already chosen.
  await app.button('减少：复方感冒灵颗粒').tap()
  await expect.poll(() => number.inputValue()).toBe('2')
  // Going back and forth shows that the quantities don't mix: 14g×15袋 keeps its 2, while 14g×10袋
  // still starts at 1. The loop ends on 14g×10袋, so the 3 filled in next belongs to that size.
  for (const [size, chosen] of [
    ['14g×10袋', '1'],
    ['14g×15袋', '2'],
    ['14g×10袋', '1'],
  ]) {
    await sizes.getByRole('button', { name: size }).tap()
    await expect.poll(() => number.inputValue()).toBe(chosen)
  }
  await number.fill('3')
  await sizes.getByRole('button', { name: '立即抢购' }).tap()
  // The selector opens on the size chosen last.
  await app.button('减少：复方感冒灵颗粒').tap()
  await expect.poll(() => number.inputValue()).toBe('3')
  await sizes.getByRole('button', { name: '关闭' }).tap()
  await page.locator('.package-bar').getByRole('button', { name: '购物车' }).tap()
  await app.button('清空购物车').tap()
  await page.locator('.package-bar').getByText('￥0.00').waitFor()
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
})

test('each bale has its own price; one that hasn’t begun can’t be ordered, and a closed one leads home', async () => {
  const { page } = app
  await app.openAs('jiren', '/promotionpages/bale/detail/detail?id=2')
  // Anywhere, not only on the name.
  await page.getByRole('article').filter({ hasText: '维生素E软胶囊' }).tap()
  const { sku_id } = mainSku(goodsNamed('维生素E软胶囊'))
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${sku_id}`)
  await page.goBack()
  // Nothing has been chosen yet, so there is nothing to order.
  await expect.poll(() => app.button('立即下单').isDisabled()).toBe(true)
  // It can be ordered several times at once.
  for (let num = 1; num <= 4; num++) await app.button('增加：维生素E软胶囊').tap()
  await app.button('立即下单').tap()
  await app.reads(/维生素E软胶囊 .*商品金额 ￥118.00/)

  await page.goto('/promotionpages/bale/detail/detail?id=3')
  await app.reads('以下商品39.90元任选4件 活动未开始')
  for (let num = 1; num <= 4; num++) await app.button('增加：热敷贴').tap()
  // Four pieces fill the group and get its price, yet the order stays blocked because the offer
  // hasn't begun.
  await page.locator('.package-bar').getByText('￥39.90').waitFor()
  await expect.poll(() => app.button('立即下单').isDisabled()).toBe(true)
  await page.goto('/promotionpages/bale/detail/detail?id=4')
  await app.told('该活动已关闭')
  await page.waitForURL('**/pages/index/index/index')
})

test('customers who may not buy are told before they fill a bale or spend points', async () => {
  // This customer still lacks a qualification. Putting off the upload must leave the bale empty,
  // so no minus button may appear.
  await app.openAs('xinyuan', '/promotionpages/bale/detail/detail?id=1')
  await app.button('增加：热敷贴').tap()
  await app.button('暂不上传').tap()
  await expect.poll(() => app.button('减少：热敷贴').count()).toBe(0)
  await app.page.goto('/promotionpages/point/detail/detail?id=16')
  await app.reads('200积分 ￥资质认证后可见 库存:50瓶 维生素C片')
  await expect.poll(() => app.button('资质认证后可见').isDisabled()).toBe(true)
  // The customer has 200 points.
  await app.page.goto('/promotionpages/point/detail/detail?id=10')
  await expect.poll(() => app.button('积分不足').isDisabled()).toBe(true)
  await app.page.goto('/promotionpages/combo/detail/detail?bl_id=1')
  await app.reads('套餐价：￥资质认证后可见')
  // In place of the price and the purchase, the button leads by way of a question to the page for
  // uploading the qualification.
  await app.button('资质认证后可见').tap()
  await app.button('立即上传').tap()
  await app.page.waitForURL('**/qualificationUpload')
})
