import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()
const rowNamed = (name: string) => app.page.getByRole('article').filter({ hasText: name })

test.each([
  ['pintuan/list/list', '去拼团', 'pintuan/detail/detail'],
  ['huangou/list/list', '去换购', 'pintuan/detail/detail'],
  ['groupbuy/list/list', '去团购', 'groupbuy/detail/detail'],
  ['rebate/rebate/list', '立即拼团', 'rebate/rebate/detail'],
  ['presale/list/list', '去付定金', 'presale/detail/detail'],
  ['wholesale/list/list', '件起批', 'pages/goods/detail/detail?sku_id='],
])('%s lists goods under "%s", which open at %s', async (list, button, detail) => {
  await app.openAs('kangning', `/promotionpages/${list}`)
  await rowNamed(button).first().getByRole('button').tap()
  await expect.poll(() => app.page.url()).toContain(detail)
})

test('a visitor has to log in to open a group purchase, and comes back to the list', async () => {
  const list = '/promotionpages/pintuan/list/list'
  await app.page.goto(list)
  await rowNamed('去拼团').first().getByRole('button').tap()
  await app.button('立即登录').tap()
  await app.logIn('kangning')
  await app.page.waitForURL(`**${list}`)
})

/** Answers as the shop does, but with other add-on switches, and not before `ready`. */
const switchAddons = (path: string, change: (data: object) => object, ready?: () => Promise<unknown>) =>
  app.page.route(`**${path}*`, async (route) => {
    const response = await route.fetch()
    const { data, ...answer } = await response.json()
    await ready?.()
    await route.fulfill({ json: { ...answer, data: change(data) } })
  })

test('a list whose promotion turns out to be off says so and leads home', async () => {
  const { page } = app
  await page.addInitScript(() => localStorage.setItem('memberAddonIsExit', '{"pintuan":1}'))
  await switchAddons(
    '/api/config/init',
    (data) => ({ ...data, addon_is_exit: { pintuan: 0 } }),
    () => rowNamed('去拼团').first().waitFor(),
  )
  await page.goto('/promotionpages/pintuan/list/list')
  await app.told('商家未开启拼团')
  await page.waitForURL('**/pages/index/index/index')
})

test('the wholesale list closes when the shop’s newest switches don’t name it', async () => {
  await switchAddons('/api/addon/addonisexit', () => ({ pintuan: 1 }))
  await app.page.goto('/promotionpages/wholesale/list/list')
  await app.told('阶梯活动未开启')
  await app.page.waitForURL('**/pages/index/index/index')
})
