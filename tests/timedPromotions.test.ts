import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()

test('whoever waits for a flash sale can buy as soon as it begins, and sees the goods of the sale he chose last', async () => {
  const { page } = app
  const time = new Date('2026-03-05T11:59:30')
  const sale = (id: number, start: number, end: number) => ({
    id,
    seckill_start_time: start * 3600,
    seckill_end_time: end * 3600,
  })
  await page.clock.install({ time })
  await page.route('**/seckill/api/seckill/lists', (route) =>
    route.fulfill({
      json: { code: 0, timestamp: time.getTime() / 1000, data: { list: [sale(2, 8, 9), sale(4, 12, 14)] } },
    }),
  )
  await app.openAs('kangning', '/promotionpages/seckill/list/list')
  const goods = page.getByRole('article').filter({ hasText: '布洛芬混悬液' })
  await goods.getByText('即将开始').waitFor()

  const late = await app.holdAnswer('/seckill/api/seckillgoods/page')
  await page.getByRole('tab', { name: '08:00' }).tap()
  await late.asked
  await page.getByRole('tab', { name: '12:00' }).tap()
  await goods.waitFor()
  late.release()
  await page.waitForLoadState('networkidle')
  expect(await goods.isVisible()).toBe(true)

  await page.clock.fastForward(40_000)
  await goods.getByRole('button', { name: '抢' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '加入购物车', exact: true }).tap()
  await app.told('加入购物车成功')
})

test('a campaign leads to its goods', async () => {
  const { page } = app
  await app.openAs('kangning', '/promotionpages/topics/list/list')
  await app.button('道地药材节').tap()
  await page.waitForURL('**/promotionpages/topics/detail/detail?*')
  await page
    .getByRole('button', { name: /^枸杞子/ })
    .first()
    .tap()
  await page.waitForURL('**/promotionpages/topics/goods_detail/goods_detail?*')
  await app.button('立即抢购').waitFor()
})
