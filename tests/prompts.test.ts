/*
 * Drives the app through its prompts: the offer of a newer version, the gifts after a login, and
 * the login itself. The update tests share openWithUpdate, which changes the shop's state, opens
 * the home screen and hands back the dialog, so a simulated shell has to be registered before that
 * call. The same forced update can be declined in a browser but not in a shell. The last test
 * walks through two groups of screens, which differ in how a visitor gets to the login.
 */
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()

/** Opens the home screen on an Android phone while a newer version is available. */
async function openWithUpdate(version: object) {
  // The caller's fields come last and so win over the 101, which is one above the 100 that the
  // dialog names as current.
  Object.assign(app.shop.state.appVersion, { version_number: 101 }, version)
  app.shop.state.layouts.set('DIYVIEW_INDEX', { global: {} })
  // Taken before the page opens, since the question goes out while it loads.
  const asked = app.sentTo('/api/config/getVersion')
  await app.page.goto('/')
  const dialog = app.page.getByRole('dialog', { name: '版本更新' })
  await dialog.getByRole('heading', { name: '发现新版本' }).waitFor()
  await dialog.getByText('搜索更快，支持拼音首字母').waitFor()
  await dialog.getByText('当前版本100->服务端版本101').waitFor()
  expect(asked[0]).toMatchObject({ version_type: '0' })
  return dialog
}

test('in a browser, even a forced update can be declined', async () => {
  const dialog = await openWithUpdate({ is_force_update: 1 })
  await dialog.getByRole('button', { name: '暂不更新' }).tap()
  await dialog.waitFor({ state: 'detached' })
})

test('a browser downloads the package itself, even from a different host', async () => {
  const download_address = 'https://packages.example.com/mall.apk'
  // Routed on the context, because the download opens in a page of its own, which a route on
  // app.page wouldn't cover.
  await app.context.route(download_address, (route) => route.fulfill({ body: 'package' }))
  const dialog = await openWithUpdate({ is_force_update: 1, download_address })
  const opened = app.context.waitForEvent('page')
  await dialog.getByRole('button', { name: '立即更新' }).tap()
  await (await opened).waitForURL(download_address)
})

test('a native shell installs the package, or leaves it to the browser if the download fails', async () => {
  const { page } = app
  // Init scripts run before the page's own, so the shell is there when the app starts.
  await page.addInitScript(() => {
    const installed = (file: Blob) => Promise.resolve(void document.body.append(`installed ${file.size}`))
    Object.assign(window, { appShell: { versionCode: 100, installPackage: installed, restart: () => {} } })
  })
  const dialog = await openWithUpdate({ is_force_update: 1 })
  await expect.poll(() => dialog.getByRole('button').allInnerTexts()).toEqual(['立即更新'])
  // Neither Escape nor going back may close a forced update: the taps below need the same dialog.
  await page.keyboard.press('Escape')
  await page.goBack()
  const update = dialog.getByRole('button', { name: '立即更新' })
  await update.tap()
  await page.getByRole('button', { name: '安装' }).tap()
  await page.getByText('installed 2000000').waitFor()

  // With times: 1 a single download fails. The next tap on the button then has to open a new page.
  await page.route('**/mall.apk', (route) => route.fulfill({ status: 404 }), { times: 1 })
  await update.tap()
  await app.told('下载失败')
  const opened = app.context.waitForEvent('page')
  await update.tap()
  await opened
})

test('a new customer sees the gifts after the login', async () => {
  const { page } = app
  await app.changeAnswer('/api/login/login', ({ data }) => (data.can_receive_registergift = 1))
  await page.goto('/otherpages/login/login/login')
  await app.logIn('kangning')

  const reward = page.getByRole('dialog', { name: '注册奖励' })
  await reward.getByText('满300减30').waitFor()
  await reward.getByRole('button', { name: '立即查看' }).last().tap()
  await page.waitForURL('**/otherpages/member/coupon/coupon')
  // Going back from the coupons has to lead to the member centre, not to the login form.
  await page.goBack()
  await page.waitForURL('**/pages/member/index/index')
})

test.each([
  [
    'asked to log in',
    [
      'otherpages/member/account/account',
      'otherpages/member/balance/balance',
      'otherpages/member/level/level',
      'otherpages/member/signin/signin',
      'otherpages/recharge/order_list/order_list',
      'otherpages/fenxiao/bill/bill',
      'otherpages/fenxiao/index/index',
      'otherpages/fenxiao/order/order',
      'otherpages/fenxiao/promote_code/promote_code',
      'otherpages/fenxiao/withdraw_list/withdraw_list',
      'tosubcontract/history/history',
      'tosubcontract/invoicelist/team/team',
      'tosubcontract/valet/team/team',
    ],
  ],
  [
    'led to the login',
    [
      'otherpages/member/apply_withdrawal/apply_withdrawal',
      'otherpages/fenxiao/apply/apply',
      'otherpages/fenxiao/follow/follow',
      'otherpages/fenxiao/level/level',
      'otherpages/fenxiao/withdraw_apply/withdraw_apply',
    ],
  ],
])(
  'a visitor who opens the wallet, the referral programme or a list of customers is %s, and the login knows the way back',
  async (way, screens) => {
    for (const screen of screens) {
      await app.page.goto(`/${screen}`)
      if (way === 'asked to log in') await app.button('立即登录').tap()
      // searchParams has already decoded the address once. The second decoding undoes a doubly
      // encoded one: %252Fa becomes %2Fa, then /a.
      const leadsBack = ({ searchParams }: URL) =>
        decodeURIComponent(searchParams.get('back') ?? '') === `/${screen}`
      await app.page.waitForURL(leadsBack)
    }
  },
  120_000,
)
