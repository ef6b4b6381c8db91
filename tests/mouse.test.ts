/*
 * Checks the app at the size of a PC, with a mouse instead of touch. One test opens goods in a
 * page of its own, drags to the second picture, opens it by a click, and then measures where the
 * order button stands.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { useApp } from './support/app.ts'
import { isUncovered } from './support/isUncovered.ts'

const app = useApp()

test('at a PC the app is a column in the middle, where a mouse turns pictures by dragging, and opens them by a click', async () => {
  // A page made by the browser gets a new context, so it needs the base address again.
  const page = (await app.context.browser()?.newPage({ baseURL: app.url })) ?? expect.fail('no browser')
  await page.goto(`/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('复方感冒灵颗粒')).sku_id}`)
  // The goods have a video, too, which shows first.
  await page.getByRole('button', { name: '图片' }).click()
  const picture = (place: number) => page.getByRole('button', { name: `查看第${place}张图片` })
  const { x, y } = (await picture(1).boundingBox()) ?? expect.fail('no picture')
  await page.mouse.move(x + 300, y + 100)
  await page.mouse.down()
  // The steps send moves in between, as a hand would.
  await page.mouse.move(x + 50, y + 100, { steps: 10 })
  await page.mouse.up()
  await expect.poll(() => isUncovered(picture(2))).toBe(true)
  await picture(2).click()
  await page.getByRole('dialog').getByText('2 / 3').waitFor()
  await page.keyboard.press('Escape')
  // On a wide window the app is a column in the middle, with its bars.
  const order = page.getByRole('button', { name: '加入购物车' }).first()
  const { x: left, width } = (await order.boundingBox()) ?? expect.fail('no button')
  // Playwright's usual window is 1280 wide, so 400 to 880 is its middle.
  expect(left).toBeGreaterThan(400)
  expect(left + width).toBeLessThan(880)
  await page.close()
})
