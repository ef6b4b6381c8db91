/*
 * Follows goods from their card in a list, through the popup that asks for a quantity, into the
 * cart, and shows what stops customers who may not buy. Expected stock and attributes are taken
 * from the shop's own data, so the texts on the screen are checked against what the shop holds.
 * The popup's locator is looked up again at each use, which lets one constant serve for several
 * openings.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const list = '/pages/goods/list/list'
const goods = '布洛芬缓释胶囊'

/**
 * Matches only the end of the name, since the start changes with the cart: 加入购物车：… becomes
 * 加入购物车（已有4盒）：… once there are four.
 */
const cartButton = () => app.page.getByRole('button', { name: new RegExp(`：${goods}$`) })

test('a customer puts goods into the cart from a list, and adds more of them later', async () => {
  await app.openAs('kangning', list)
  const sheet = app.page.getByRole('dialog', { name: '加入购物车' })
  /** What the customer reads there, on one line. */
  const read = async (part: Locator) => (await part.innerText()).replace(/\s+/g, ' ')
  const price = '￥16.07￥18.90 惠后约￥14.36 建议零售价：￥30.90'
  const stock = app.shop.state.stock.of(mainSku(goodsNamed(goods)))
  await expect
    .poll(() => read(app.page.getByRole('article').filter({ hasText: goods })))
    .toContain(`特价 ${goods} 岚川制药 热销 ${price} 库存：${stock} 单位：盒 规格：0.3g×20粒 效期：20`)

  await cartButton().tap()
  await expect.poll(() => read(sheet)).toContain(`${goods} 特价 热销 ${price}`)
  // Long pictures show as a whole, on the card and in the popup.
  for (const part of [app.page.getByRole('article').first(), sheet]) {
    const picture = part.locator('.shop-picture').first()
    expect(await picture.evaluate((image) => getComputedStyle(image).objectFit)).toBe('contain')
  }
  await app.seesPictures()
  await sheet.getByText('提示：当前商品优惠不限制购买数量').waitFor()
  await sheet.getByLabel('购买数量', { exact: true }).fill('4')
  await sheet.getByRole('button', { name: '加入购物车' }).tap()
  await app.told('加入购物车成功')
  await app.button(`加入购物车（已有4盒）：${goods}`).getByText('4', { exact: true }).waitFor()
  // The cart's badge says 1 although it holds four boxes, because it counts the kinds of goods and
  // not the pieces.
  await app.reads('首页 分类 1 购物车 我的', app.page.getByRole('navigation'))
  // The other cards don't count them.
  expect(await app.page.getByRole('button', { name: '已有' }).count()).toBe(1)

  // Opened and closed without a change. The 5 expected below is 4 + 1, so closing must not have
  // added anything.
  await cartButton().tap()
  await sheet.getByRole('button', { name: '关闭' }).tap()
  await sheet.waitFor({ state: 'detached' })
  await cartButton().tap()
  await sheet.getByRole('button', { name: '增加' }).tap()
  await sheet.getByRole('button', { name: '加入购物车' }).tap()
  await app.told('修改购物车成功')
  await cartButton().getByText('5', { exact: true }).waitFor()
  // The number on the button must come back after a reload, when nothing that the page kept in
  // memory is left.
  await app.page.reload()
  await cartButton().getByText('5', { exact: true }).waitFor()
})

test('a corrected quantity is shown before it goes into the cart', async () => {
  const { page, shop, memberOf } = app
  // Reads the quantities from the shop itself, because the screen alone can't show that nothing
  // was added.
  const numbers = () => shop.state.carts.linesOf(memberOf('kangning').member_id).map(({ num }) => num)
  await app.openAs('kangning', `${list}?keyword=金银花露`)
  await page.getByRole('button', { name: /：金银花露$/ }).tap()
  const sheet = page.getByRole('dialog', { name: '加入购物车' })
  const quantity = sheet.getByLabel('购买数量', { exact: true })
  await sheet.getByText('12瓶起售').waitFor()
  // 20 isn't a multiple of 12, so the tap only corrects it, down to 12, and explains why. One less
  // is then refused too, as 12 is also the least. The cart stays empty until the customer confirms
  // the corrected number.
  await quantity.fill('20')
  await sheet.getByRole('button', { name: '加入购物车' }).tap()
  await app.told('必须为当前商品起售数量的倍数才能购买')
  await expect.poll(() => quantity.inputValue()).toBe('12')
  await sheet.getByRole('button', { name: '减少' }).tap()
  await app.told('最低购买')
  expect(numbers()).toEqual([])
  await sheet.getByRole('button', { name: '加入购物车' }).tap()
  await app.told('加入购物车成功')
  expect(numbers()).toEqual([12])
})

test('goods that were sold out meanwhile are shown as such, and the list keeps the customer’s search', async () => {
  const { page, shop } = app
  await app.openAs('kangning', list)
  await page.getByRole('searchbox').fill(goods)
  await expect.poll(() => page.getByRole('article').count()).toBe(1)
  await cartButton().tap()
  const sku = mainSku(goodsNamed(goods))
  // Another member buys all that is left while the popup is open, so the popup still offers goods
  // that are gone.
  shop.state.stock.sell(sku, shop.state.stock.of(sku), app.memberOf('jiren').member_id)
  // The wait starts before the tap and is awaited after it. Started later, it could miss an answer
  // that comes quickly.
  const reloaded = page.waitForResponse('**/api/goodssku/page')
  const sheet = page.getByRole('dialog', { name: '加入购物车' })
  await sheet.getByRole('button', { name: '加入购物车' }).tap()
  await sheet.waitFor({ state: 'detached' })
  await reloaded

  await cartButton().tap()
  await sheet.getByRole('button', { name: '库存不足' }).waitFor()
  await expect.poll(() => page.getByRole('searchbox').inputValue()).toBe(goods)
})

test('a customer without approval is asked for certificates, and a visitor is asked to log in', async () => {
  await app.openAs('xinyuan', list)
  await cartButton().tap()
  await app.page.getByRole('dialog', { name: '请先完成资质认证' }).waitFor()

  // Pages of one context share their localStorage, so it has to be emptied before the new page
  // opens as a visitor's.
  await app.page.evaluate(() => localStorage.clear())
  const visitor = await app.context.newPage()
  await visitor.goto(list)
  const card = visitor.getByRole('article').filter({ hasText: goods })
  await app.reads(`${goods} 岚川制药 ￥登录可见 库存：`, card)
  await visitor.getByRole('button', { name: goods }).tap()
  await visitor.getByRole('dialog', { name: '您还未登录' }).waitFor()
  // Each button is tried from a freshly opened category, since the one before has led away to the
  // login.
  for (const name of [/^选规格/, /^增加/]) {
    await visitor.goto('/pages/goods/category/category')
    await visitor.getByRole('button', { name }).first().tap()
    await visitor.getByRole('button', { name: '立即登录' }).tap()
    // The login leads back to the category.
    await visitor.waitForURL(/back=.*category/)
  }
})

test('the cart button says why a customer may not buy', async () => {
  await app.openAs('kangning', `${list}?keyword=双歧杆菌活菌胶囊`)
  await app.page.getByRole('button', { name: '加入购物车：双歧杆菌活菌胶囊' }).tap()
  await app.told('无经营权限')
  await app.reads(
    '双歧杆菌活菌胶囊 北渚生物 冷链配送 国家码 追溯码 ￥无经营权限 库存：',
    app.page.getByRole('article'),
  )
})

test('herbs are described by their origin and production, from the list to the cart', async () => {
  const { page } = app
  const herb = '当归片'
  const sku = mainSku(goodsNamed(herb))
  // The attributes come from the shop's function for descriptions, so the expected texts follow
  // the goods' data.
  const { attr_place, attr_goods_attr, attr_production_date: made, attr_factory } = attributesOf(sku)
  const stock = `库存：${app.shop.state.stock.of(sku)}`
  await app.openAs('jiren', `${list}?keyword=${herb}`)
  await app.reads(
    `${stock} 单位：袋 产地：${attr_place} 商品规格：${attr_goods_attr} 生产日期：${made}`,
    page.getByRole('article'),
  )
  await app.button(`加入购物车：${herb}`).tap()
  const sheet = page.getByRole('dialog', { name: '加入购物车' })
  await app.reads(`规格：250g ${stock} 产地：${attr_place} 生产日期：${made} 厂家：${attr_factory}`, sheet)
  await sheet.getByRole('button', { name: '加入购物车' }).tap()
  await app.told('加入购物车成功')
  await page.goto('/pages/goods/cart/cart')
  // The same stock as before is expected here, since goods in a cart aren't taken out of it.
  const facts = `规格：250g 单位：袋 ${stock} 产地：${attr_place} 生产日期：${made} 厂家：${attr_factory}`
  await app.reads(facts, page.locator('.cart-item'))
})

test('goods in a package show their price and quantity in it', async () => {
  await app.openAs('kangning', '/tosubcontract/combinedPackage/combinedPackage')
  await app.reads('￥11.09 优惠前：￥12.60 套餐数量：2')
  // The package's price and the saving add up to 61.60, which is what its goods cost apart.
  await app.reads(
    '套餐详情：复方感冒灵颗粒14g×10袋x2盒+板蓝根颗粒10g×20袋x1盒+川贝枇杷膏150mlx1瓶 套餐价:￥54.21 立省￥7.39',
  )
})
