import { expect, test } from 'vitest'
import { goodsNamed } from '../shop/catalogue/catalogue.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, told, openAs, logIn, memberOf } = app

const addressOf = (name: string) => `/pages/goods/detail/detail?sku_id=${goodsNamed(name).skus[0]?.sku_id}`
const price = () => app.page.locator('.goods-name .goods-price__main')

test('a customer chooses a specification and puts it into the cart', async () => {
  const { page, shop } = app
  await openAs('kangning', addressOf('阿莫西林胶囊'))
  await page.getByRole('heading', { name: '阿莫西林胶囊/盒' }).waitFor()
  const usual = await price().innerText()
  expect(usual).toMatch(/^￥\d/)

  await button('加入购物车').tap()
  const selector = page.getByRole('dialog', { name: '选择规格和数量' })
  await selector.getByRole('button', { name: '0.5g×20粒' }).tap()
  await selector.getByText('已选规格：0.5g×20粒').waitFor()
  await selector.getByRole('button', { name: '增加' }).tap()
  await selector.getByRole('button', { name: '加入购物车' }).tap()
  await told('加入购物车成功')

  const [line] = shop.state.carts.linesOf(memberOf('kangning').member_id)
  expect(line).toMatchObject({ num: 2, sku: { values: ['0.5g×20粒'] } })
  await page.getByRole('button', { name: '选择 规格/0.5g×20粒' }).waitFor()
  // This specification has wholesale prices of its own.
  await expect.poll(() => price().innerText()).not.toBe(usual)
  await button('1 购物车').tap()
  await page.waitForURL('**/pages/goods/cart/cart')
  await page.reload()
  await page.getByRole('heading', { name: '购物车' }).waitFor()
  await page.goBack()
  await page.getByRole('heading', { name: '阿莫西林胶囊/盒' }).waitFor()
})

test.each([
  ['closes', /^选择 规格/],
  ['confirms', /^加入购物车$/],
])('the second tap of a double tap never %s the selector that the first one opened', async (_, name) => {
  const { page, shop } = app
  await openAs('kangning', addressOf('川贝枇杷膏'))
  // Taps inside the browser: a busy machine might delay the second tap until the selector takes taps.
  await page.getByRole('button', { name }).evaluate(async (element) => {
    // To a place above the selector.
    element.scrollIntoView()
    const { x, y, width, height } = element.getBoundingClientRect()
    for (const pause of [300, 0]) {
      const tapped = document.elementFromPoint(x + width / 2, y + height / 2)
      tapped?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
      await new Promise((resolve) => setTimeout(resolve, pause))
    }
  })
  await button('增加').tap()
  await button('关闭').tap()
  expect(shop.state.carts.linesOf(memberOf('kangning').member_id)).toEqual([])
})

test('a visitor is asked to log in, and then sees the price', async () => {
  const { page } = app
  await page.goto(`${addressOf('川贝枇杷膏')}&source_member=102`)
  await expect.poll(() => price().innerText()).toBe('￥登录可见')
  await button('加入购物车').tap()
  await button('立即登录').tap()
  await logIn('kangning')
  await expect.poll(() => price().innerText()).toMatch(/^￥\d/)
  expect(page.url()).toContain(addressOf('川贝枇杷膏'))
})

test('a customer without approval reads why the goods can’t be bought', async () => {
  const { page } = app
  await openAs('xinyuan', addressOf('川贝枇杷膏'))
  await button('立即上传').waitFor()
  await button('暂不上传').tap()
  await expect.poll(() => price().innerText()).toBe('￥资质认证后可见')
  await expect.poll(() => button('资质认证后可见').isDisabled()).toBe(true)
  // The specifications can be looked at, but not ordered.
  await page.getByRole('button', { name: /^选择/ }).tap()
  await button('立即购买').tap()
  await told('资质认证后可见')
})

test('goods opened from a card show at once what the card has shown', async () => {
  const { page, shop } = app
  await openAs('kangning', addressOf('折叠轮椅'))
  await button('该商品已下架').waitFor()
  const card = page.locator('.goods-recommend .goods-card__name').first()
  await card.scrollIntoViewIfNeeded()
  const name = await card.innerText()
  shop.state.faults.set('/api/goodssku/detail', { kind: 'silent' })
  await card.tap()
  await page.getByRole('heading', { name: `${name}/` }).waitFor()
  await page.getByRole('button', { name: '查看第1张图片' }).waitFor()
})

test('a package is put into the cart, unless the shop refuses it', async () => {
  const { page, shop } = app
  await openAs('kangning', addressOf('川贝枇杷膏'))
  await page.getByRole('button', { name: /^组合套餐/ }).tap()
  const sheet = page.getByRole('dialog', { name: '组合套餐' })
  const add = sheet.getByRole('button', { name: '加入购物车' })
  shop.state.faults.set('/api/cart/editbundling', { kind: 'refuse', message: '套餐已售罄', times: 1 })
  await add.tap()
  await told('套餐已售罄')
  await sheet.getByRole('button', { name: '增加' }).tap()
  await add.tap()
  await told('加入购物车成功')
  const sets = () => shop.state.carts.setsOf(memberOf('kangning').member_id)
  expect(sets()).toMatchObject([{ num: 2 }])

  // A number that had to be corrected must be seen first.
  await sheet.getByLabel('数量').fill('99999')
  await add.tap()
  await told('库存不足')
  expect(sets()).toMatchObject([{ num: 2 }])
})

test('if the shop refuses to show goods, the customer reads why, and "重试" loads them', async () => {
  const { page, shop } = app
  shop.state.faults.set('/api/goodssku/detail', { kind: 'refuse', message: '系统维护中', times: 1 })
  await openAs('kangning', addressOf('川贝枇杷膏'))
  await page.getByText('系统维护中').waitFor()
  await button('重试').tap()
  await page.getByRole('heading', { name: '川贝枇杷膏/瓶' }).waitFor()

  // What is shown stays when a later load is refused.
  await page.getByRole('button', { name: /^评价/ }).tap()
  await expect.poll(() => page.url()).toContain('evaluate')
  shop.state.faults.set('/api/goodssku/detail', { kind: 'refuse', message: '系统维护中' })
  const reload = page.waitForResponse('**/api/goodssku/detail')
  await page.goBack()
  await reload
  await page.getByRole('heading', { name: '川贝枇杷膏/瓶' }).waitFor()

  // Goods that are gone don't stay.
  shop.state.faults.set('/api/goodssku/detail', { kind: 'refuse', message: '商品已下架' })
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByText('商品已下架').waitFor()
  await expect.poll(() => button('加入购物车').count()).toBe(0)
})

test('goods are added to those that a card is still putting into the cart', async () => {
  const { page, shop } = app
  await openAs('jiren', '/pages/goods/category/category')
  const card = page.locator('.quick-card').first()
  const adding = await app.holdAnswer('/api/cart/add')
  for (const num of ['1', '2']) {
    await card.getByRole('button', { name: /^增加/ }).tap()
    await card.getByText(num, { exact: true }).waitFor()
  }
  await card.getByRole('heading').tap()
  await button('加入购物车').last().tap()
  const selector = page.getByRole('dialog', { name: '选择规格和数量' })
  await selector.getByLabel('购买数量').fill('3')
  await selector.getByRole('button', { name: '加入购物车' }).tap()
  adding.release()
  await expect.poll(() => shop.state.carts.linesOf(memberOf('jiren').member_id)).toMatchObject([{ num: 5 }])
})

test('an impossible quantity is corrected before anything is sent', async () => {
  const { page, shop } = app
  await openAs('kangning', addressOf('川贝枇杷膏'))
  await button('加入购物车').tap()
  const selector = page.getByRole('dialog', { name: '选择规格和数量' })
  const add = selector.getByRole('button', { name: '加入购物车' })
  for (const [typed, reason, corrected] of [
    ['0', '购买数量不能小于等于0', '1'],
    ['-3', '购买数量不能小于等于0', '1'],
    ['1,000', '库存不足', '128'],
    ['2.5', '购买数量须为整数', '2'],
  ] as const) {
    await selector.getByLabel('购买数量').fill(typed)
    await add.tap()
    await told(reason)
    await expect.poll(() => selector.getByLabel('购买数量').inputValue()).toBe(corrected)
  }
  expect(shop.state.carts.linesOf(memberOf('kangning').member_id)).toEqual([])
  await add.tap()
  await told('加入购物车成功')
  expect(shop.state.carts.linesOf(memberOf('kangning').member_id)).toMatchObject([{ num: 2 }])
})

test('a typed quantity stays when the selector is closed and opened by the other button', async () => {
  const { page } = app
  await openAs('kangning', addressOf('川贝枇杷膏'))
  await button('加入购物车').tap()
  const selector = page.getByRole('dialog', { name: '选择规格和数量' })
  const quantity = selector.getByLabel('购买数量')
  await quantity.fill('37')
  await button('关闭').tap()
  await selector.waitFor({ state: 'hidden' })
  await page.getByRole('button', { name: /^选择/ }).tap()
  await selector.getByRole('button', { name: '立即购买' }).waitFor()
  expect(await quantity.inputValue()).toBe('37')
})
