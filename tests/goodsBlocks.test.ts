import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()

test('goods tabs choose the goods of their block, which can be put into the cart', async () => {
  await app.openAs('jiren', '/otherpages/diy/diy/diy?name=GOODS')
  const { page } = app
  const goods = page.locator('.diy-goods-list').first()
  const names = () => goods.getByRole('heading').allTextContents()
  await goods.getByText('布洛芬缓释胶囊').waitFor()
  await page.getByRole('tab', { name: '精选' }).tap()
  await expect.poll(names).toEqual(['枸杞子', '医用纱布块', '维生素C片'])

  await goods.getByRole('button', { name: '加入购物车：枸杞子' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '加入购物车', exact: true }).tap()
  await app.told('加入购物车成功')

  // The first tab brings back the goods that were there from the start.
  await page.getByRole('tab', { name: '西药' }).tap()
  await expect.poll(names).toContain('布洛芬缓释胶囊')
})

test('a flash sale asks visitors to log in, and goods can’t be bought before their sale begins', async () => {
  const day = (id: number, start: number, end: number) => ({
    id,
    seckill_start_time: start,
    seckill_end_time: end,
  })
  const address = '/otherpages/diy/diy/diy?name=OFFERS'
  const { page } = app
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

  await app.openAs('jiren', address)
  await first.getByText('秒杀价').waitFor()
  const list = sale.nth(1)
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
})

test('distribution goods can be followed and unfollowed, and a refusal changes nothing', async () => {
  const address = '/otherpages/diy/diy/diy?name=COMMISSIONS'
  await app.page.goto(address)
  await app.page.waitForURL('**/otherpages/login/login/login?**')
  await app.openAs('jiren', address)
  const follow = app.page.getByRole('button', { name: /^关注：/ }).first()
  await follow.tap()
  await app.told('关注成功')
  app.shop.state.faults.set('/fenxiao/api/goodscollect/delete', { kind: 'refuse', times: 1 })
  await follow.tap()
  await app.button('取消关注').tap()
  await app.told('系统繁忙')
  await expect.poll(() => follow.textContent()).toContain('已关注')
  await follow.tap()
  await app.button('取消关注').tap()
  await app.told('取消成功')
  await expect.poll(async () => (await follow.textContent())?.trim()).toBe('关注')
})
