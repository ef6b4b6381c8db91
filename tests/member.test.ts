import type { Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, logIn, memberOf, openAs, told } = app
const memberCentre = '/pages/member/index/index'

const header = (name: string) => app.page.getByRole('heading', { name, exact: true })

test('a visitor gets to the orders through the login, and then sees the account', async () => {
  const { page } = app
  await page.goto(memberCentre)
  await button('待付款').tap()
  await button('立即登录').tap()
  await logIn('kangning')
  await page.waitForURL(
    ({ pathname, searchParams }) =>
      pathname === '/pages/order/list/list' && searchParams.get('status') === 'waitpay',
  )

  await page.goto(memberCentre)
  await header('康宁大药房').waitFor()
  await button('2 待付款').waitFor()
  await page.getByRole('tab', { name: '首营资料' }).tap()
  const download = page.waitForEvent('download')
  await button('下载首营资料').tap()
  expect((await download).suggestedFilename()).toBe('101.pdf')
})

test('late answers for an ended login change nothing, and the next user only sees the new account', async () => {
  const { page, shop } = app
  const token = shop.state.logIn(memberOf('kangning'))
  await page.goto('/')
  await page.evaluate((text) => localStorage.setItem('token', text), JSON.stringify(token))
  await page.goto(memberCentre)
  await header('康宁大药房').waitFor()
  const backToForeground = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  const late: Route[] = []
  await page.route('**/api/member/info*', (route) =>
    late.length < 2 ? void late.push(route) : route.fallback(),
  )
  await backToForeground()
  await expect.poll(() => late.length).toBe(1)

  shop.state.sessions.clear()
  await backToForeground()
  await expect.poll(() => late.length).toBe(2)
  await page.getByText('登录已失效').waitFor()
  await button('确定').tap()
  await late[1]?.fulfill({ json: { code: 0, data: { member_id: 101, nickname: '康宁大药房' } } })
  const userInfo = () => page.evaluate(() => localStorage.getItem('userInfo'))
  await expect.poll(userInfo).toBeNull()

  await logIn('baihe')
  await header('百合药店').waitFor()
  await late[0]?.fulfill({ json: { code: -1, message: '请先登录' } })
  await backToForeground()
  await header('百合药店').waitFor()
  await expect.poll(userInfo).toContain('百合药店')
  await expect.poll(() => page.getByText('康宁大药房').count()).toBe(0)
})

test('a lost member record loads later, a refused one stays as it was, and an unknown member is logged out', async () => {
  const { page, shop } = app
  const path = '/api/member/info'
  shop.state.faults.set(path, { kind: 'rubbish', times: 1 })
  await openAs('kangning', memberCentre)
  await button('重试').waitFor()
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  await header('康宁大药房').waitFor()

  // A user whose record can't be shown can still log out.
  await page.evaluate(() => localStorage.removeItem('userInfo'))
  shop.state.faults.set(path, { kind: 'refuse', message: '系统繁忙，请稍后再试' })
  await page.reload()
  await button('退出登录').tap()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  shop.state.faults.clear()
  await header('康宁大药房').waitFor()

  shop.state.faults.set(path, { kind: 'refuse', message: '账号已停用', times: 1 })
  await page.reload()
  await told('账号已停用')
  await header('康宁大药房').waitFor()

  await page.route(`**${path}*`, (route) =>
    route.fulfill({ json: { code: 0, message: '操作成功', data: null } }),
  )
  await page.reload()
  await button('立即登录/注册 登录体验更多功能').waitFor()
})

test('once the shop has ended a login, nothing of its user is left, even if the question about it is dismissed', async () => {
  const { page, shop } = app
  await openAs('kangning', memberCentre)
  await header('康宁大药房').waitFor()
  shop.state.faults.set('/api/member/info', { kind: 'refuse', code: -10009, message: '请先登录', times: 1 })
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByRole('dialog').getByText('请先登录').waitFor()
  await page.keyboard.press('Escape')
  await page.getByText('立即登录/注册').waitFor()
  await expect.poll(() => page.getByText('康宁大药房').count()).toBe(0)
})

test.each([
  ['logs out', ['设置', '退出登录', '确定']],
  ['switches to a linked account', ['关联账户', '切换']],
])('a change of the cart is still saved when the customer %s', async (_, way) => {
  const { page, shop } = app
  const { carts } = shop.state
  const { member_id } = memberOf('kangning')
  carts.put(member_id, mainSku(goodsNamed('对乙酰氨基酚片')), 2)
  await openAs('kangning', '/pages/goods/cart/cart')
  const answer = await app.holdAnswer('/api/cart/edit')
  const more = page
    .getByRole('article')
    .filter({ hasText: '对乙酰氨基酚片' })
    .getByRole('button', { name: '增加' })
  await more.tap()
  await answer.asked
  await more.tap()
  const token = () => page.evaluate(() => localStorage.getItem('token'))
  const before = await token()
  await button('我的').tap()
  for (const name of way) await button(name).tap()
  answer.release()
  await expect.poll(() => carts.linesOf(member_id).at(-1)).toMatchObject({ num: 4 })
  await expect.poll(token).not.toBe(before)
})

test('certificates that can’t be loaded aren’t shown as complete, neither to customers nor to salesmen', async () => {
  const { page, shop } = app
  const warnings = '/api/qualification/qualificationearlywarning'
  shop.state.faults.set(warnings, { kind: 'refuse', message: '系统繁忙' })
  for (const username of ['kangning', 'linxiao']) {
    await app.openAs(username, '/pages/member/index/index')
    await page.getByRole('tab', { name: /资质管理/ }).tap()
    await page.getByRole('tabpanel').getByText('系统繁忙').waitFor()
    await app.button('资质上传').waitFor()
  }
})
