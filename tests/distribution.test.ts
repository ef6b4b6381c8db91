import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, field, loseAnswer, memberOf, openAs, told } = app
const fenxiao = '/otherpages/fenxiao'

const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)
const operator = (query: string) => app.page.request.get(`/_shop/distribution?${query}`)

test('a member applies again after a refusal, with a photo, and becomes a distributor', async () => {
  const { page, shop } = app
  const refuseDetail = (message: string) =>
    shop.state.faults.set('/fenxiao/api/fenxiao/detail', { kind: 'refuse', message, times: 1 })
  refuseDetail('您还不是分销商')
  shop.state.faults.set('/fenxiao/api/apply/status', { kind: 'refuse', message: '没有申请记录', times: 1 })
  await openAs('baihe', `${fenxiao}/index/index`)
  await arrived(`${fenxiao}/apply/apply`)
  await button('重新申请').tap()
  await field('分销商名称').fill('百合药店')

  await field('证件照').tap()
  const chooser = page.waitForEvent('filechooser')
  await button('点击上传').tap()
  const photo = await page.screenshot()
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: photo })
  await button('确认保存').tap()
  await page.getByAltText('已上传的证件照').waitFor()
  await expect.poll(() => field('分销商名称').inputValue()).toBe('百合药店')

  await field('手机号').fill('13800000103')
  await button('申请成为分销商').tap()
  await told('请仔细阅读协议，并勾选')
  await page.getByLabel('我已阅读并了解').check()
  shop.state.faults.set('/fenxiao/api/apply/applyfenxiao', { kind: 'rubbish', times: 1 })
  await button('申请成为分销商').tap()
  await page.getByRole('alert').filter({ hasText: '网络异常' }).waitFor()
  await button('申请成为分销商').tap()
  await page.getByText('您已提交分销商申请，等待平台审核').waitFor()

  await operator('username=baihe')
  refuseDetail('分销商资料维护中')
  await page.goto(`${fenxiao}/index/index`)
  await page.getByText('分销商资料维护中').waitFor()
  await button('重试').tap()
  await page.getByText('铜牌').waitFor()
  expect(shop.state.distribution.applications.at(-1)?.certificate).toMatch(/^upload\//)
})

test('commission is paid into the balance, and only once, even if the answer is lost', async () => {
  const { page, shop } = app
  const balance = () => Number(shop.state.wallets.of(memberOf('kangning')).balance_money)
  const asked = () => shop.state.distribution.withdrawals.filter(({ status }) => status === 'applied')
  await openAs('kangning', `${fenxiao}/index/index`)
  // Refuses the withdrawal that was requested before.
  await operator('username=kangning&to=refused')
  await button('申请提现').tap()
  await loseAnswer('/fenxiao/api/withdraw/apply')
  const before = asked().length
  await button('提现到余额').tap()
  await told('提现申请成功')
  await arrived(`${fenxiao}/withdraw_list/withdraw_list`)
  expect(asked()).toHaveLength(before + 1)

  const { amount = 0, fee = 0 } = asked().at(-1) ?? {}
  const had = balance()
  await operator('username=kangning')
  expect(balance()).toBeCloseTo(had + (amount - fee) / 100)
  await page.getByRole('tab', { name: '已审核' }).tap()
  await page.getByText(((amount - fee) / 100).toFixed(2)).waitFor()
})

test('while the distribution programme is off, the app neither asks the shop for it nor shows it', async () => {
  const { page } = app
  await page.route('**/api/config/init*', async (route) => {
    const response = await route.fetch()
    const { data, ...answer } = await response.json()
    await route.fulfill({ json: { ...answer, data: { ...data, addon_is_exit: { fenxiao: 0 } } } })
  })
  const asked: string[] = []
  page.on('request', (request) => {
    const { pathname } = new URL(request.url())
    if (pathname.startsWith('/fenxiao/')) asked.push(pathname)
  })
  // A visitor isn't asked to log in for it either.
  await page.goto(`${fenxiao}/apply/apply`)
  await arrived('/pages/index/index/index')
  for (const screen of ['index/index', 'withdraw_apply/withdraw_apply', 'bill/bill']) {
    await openAs('kangning', `${fenxiao}/${screen}`)
    await told('商家未开启分销')
  }
  // The operator's own words for the programme are part of the titles.
  expect(asked.filter((path) => !path.endsWith('/words'))).toEqual([])
})
