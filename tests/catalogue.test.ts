import { expect, test } from 'vitest'
import { couponTypes } from '../shop/catalogue/offers/couponTypes.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, told, openAs, logIn } = app

const cards = () => app.page.locator('.goods-card')

test('a search reaches the list as it was typed, and stays in the history', async () => {
  const { page } = app
  await openAs('kangning', '/otherpages/goods/search/search')
  const box = page.getByRole('searchbox')
  await box.fill(' 维C&钙+锌 ')
  const asked = page.waitForRequest('**/api/goodssku/page')
  await box.press('Enter')
  expect(new URLSearchParams((await asked).postData() ?? '').get('keyword')).toBe('维C&钙+锌')
  await page.getByText('暂无商品').waitFor()

  await page.goBack()
  // For half a second after a search the screen takes no new one.
  await page.waitForTimeout(500)
  await box.fill('布洛芬缓')
  await button('布洛芬缓释胶囊--岚川制药').tap()
  await cards().filter({ hasText: '布洛芬缓释胶囊' }).first().waitFor()
  await page.goBack()
  const history = page.locator('section', { hasText: '历史搜索' }).getByRole('listitem')
  await expect.poll(() => history.allInnerTexts()).toEqual(['布洛芬缓释胶囊', '维C&钙+锌'])
  await history.first().getByRole('button').press('Delete')
  await button('确定').tap()
  await expect.poll(() => history.allInnerTexts()).toEqual(['维C&钙+锌'])
})

test('a list of goods can be sorted, filtered and read to its end', async () => {
  const { page } = app
  await openAs('jiren', '/pages/goods/list/list')
  await cards().first().waitFor()
  /** The prices on the cards, without price ranges. */
  const prices = async () => {
    const shown = await page.locator('.goods-price__main').allInnerTexts()
    return shown.map((price) => Number(price.slice(1))).filter(Boolean)
  }
  const inOrder = (numbers: number[]) => [...numbers].sort((one, other) => one - other)

  await button('价格').tap()
  await expect.poll(prices).toSatisfy((shown: number[]) => String(shown) === String(inOrder(shown)))
  await button('价格').tap()
  await expect.poll(prices).toSatisfy((shown: number[]) => String(shown) === String(inOrder(shown).reverse()))

  await button('筛选').tap()
  await page.getByLabel('最低价').fill('50')
  await page.getByLabel('最高价').fill('40')
  await button('确定').tap()
  await told('最低价不能大于最高价')
  await page.getByLabel('最低价').fill('4')
  // A category applies at once, with everything else that is chosen.
  await button('西药').tap()
  await expect.poll(prices).toSatisfy((shown: number[]) => Math.max(...shown) <= 40)
  await button('确定').tap()

  // The list keeps its filter when the drawer is reset, but closed by a tap beside it.
  await button('筛选').tap()
  await button('重置').tap()
  await page.touchscreen.tap(20, 400)
  await page.getByRole('dialog', { name: '筛选' }).waitFor({ state: 'hidden' })
  await expect.poll(() => button('筛选').getAttribute('aria-pressed')).toBe('true')

  const nextPage = page.waitForRequest((request) => /\bpage=2\b/.test(request.postData() ?? ''))
  await expect
    .poll(async () => {
      await cards().last().scrollIntoViewIfNeeded()
      return page.getByText('没有更多了').isVisible()
    })
    .toBe(true)
  await nextPage
  const shown = await prices()
  expect(inOrder(shown).reverse()).toEqual(shown)

  const last = cards().last().getByRole('heading')
  const name = await last.innerText()
  await last.tap()
  await page.getByRole('heading', { name, level: 1 }).waitFor()
  await page.goBack()
  await last.filter({ hasText: name }).waitFor()
  await expect.poll(() => last.evaluate((heading) => heading.getBoundingClientRect().top)).toBeLessThan(740)
})

test('a coupon received on another phone can be used at once', async () => {
  const { shop, memberOf } = app
  await openAs('kangning', '/otherpages/goods/coupon/coupon')
  const [receive, use] = ['领取 岚川制药品牌券', '去使用 岚川制药品牌券'].map(button)
  shop.state.faults.set('/coupon/api/coupon/receive', { kind: 'refuse', times: 1 })
  await receive?.tap()
  await told('系统繁忙')
  const type = couponTypes.find(({ name }) => name === '岚川制药品牌券')
  if (type) shop.state.coupons.receive(type, memberOf('kangning').member_id)
  await receive?.tap()
  await told('您已领取过该优惠券，快去使用吧')
  await use?.tap()
  await cards().first().waitFor()
  await expect.poll(() => cards().filter({ hasNotText: '岚川制药' }).count()).toBe(0)
})

test('a visitor who follows a shared coupon comes back to it after logging in', async () => {
  const { page } = app
  await page.goto(
    '/otherpages/goods/coupon_receive/coupon_receive?scene=coupon_type_id-7%26source_member-102',
  )
  await button('领取').tap()
  await button('立即登录').tap()
  await logIn('kangning')
  await button('领取').tap()
  await told('领取成功')
  await button('该优惠券领取已达到上限').waitFor()
  expect(await page.evaluate(() => localStorage.getItem('source_member'))).toBe('"102"')
})
