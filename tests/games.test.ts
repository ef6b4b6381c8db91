import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, memberOf, openAs, told } = app

const popup = (name: string) => app.page.getByRole('dialog', { name })

test('the wheel stops on what the shop has drawn, and the customer finds his prize', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  const before = shop.state.wallets.of(customer)
  const [points, balance] = [before.point, Number(before.balance)]
  shop.state.draws.luck = () => 0.3
  shop.state.faults.set('/turntable/api/turntable/lottery', {
    kind: 'refuse',
    message: '活动太火爆，请稍后再试',
    times: 1,
  })
  await openAs('kangning', '/otherpages/game/turntable/turntable?id=1')
  const start = page.getByRole('button', { name: '立即抽奖' })
  await start.tap()
  await told('活动太火爆，请稍后再试')
  await page.locator('[aria-busy=true]').waitFor({ state: 'detached' })
  await start.tap()
  await popup('中奖了').getByText('恭喜您抽中2元红包').waitFor()
  await page.locator('.wheel__slot--lit', { hasText: '2元红包' }).waitFor()
  await button('继续抽奖').tap()
  await page.getByText('剩余4次').waitFor()
  await page.getByText(`我的积分：${points - 10}`).waitFor()

  await button('我的中奖记录').tap()
  await page.getByText('奖励详情：2.00元红包').first().waitFor()
  await button('查看').first().tap()
  await page.getByText('抽奖中奖').first().waitFor()
  expect(Number(shop.state.wallets.of(customer).balance)).toBeCloseTo(balance + 2)
})

test('a draw whose answer is lost has counted, and the eggs can be smashed again', async () => {
  const { page, shop } = app
  shop.state.draws.luck = () => 0.99
  await openAs('kangning', '/otherpages/game/smash_eggs/smash_eggs?id=2')
  await page.getByText('您还有3次机会').waitFor()
  await app.loseAnswer('/egg/api/egg/lottery')
  await button('砸第1个金蛋').tap()
  await told('网络异常')
  await page.getByText('您还有2次机会').waitFor()
  await button('砸第2个金蛋').tap()
  await popup('未中奖').getByText('很遗憾，这次没有中奖').waitFor()
  await button('继续抽奖').tap()
  await page.getByText('您还有1次机会').waitFor()
})

test('each scratch card is uncovered once, and a new one takes its place', async () => {
  const { page, shop } = app
  shop.state.draws.luck = () => 0.1
  await openAs('jiren', '/otherpages/game/cards/cards?id=3')
  const scratch = page.getByRole('button', { name: '点我刮奖' })
  await scratch.tap()
  await page.getByText('恭喜您中奖了').waitFor()
  await scratch.waitFor({ state: 'detached' })
  await button('再刮一次').tap()
  await scratch.waitFor()
  expect(await page.getByText('恭喜您中奖了').count()).toBe(0)
})
