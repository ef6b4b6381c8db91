/*
 * Drives the app in a browser through its about screen and its update popup. The shop's side is
 * changed either in `shop.state` or by intercepting a request, and the phone's side by scripts
 * that run before the app's own. The tests cover three surroundings: a plain browser, an iPhone,
 * and a native shell that offers `appShell`. In each, a higher version number from the shop sets
 * off the offer.
 */
import { expect, test } from 'vitest'
import { privacyPolicy, userAgreement } from '../shop/account/agreements.ts'
import { appVersion } from '../shop/site/appVersion.ts'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'

const app = useApp()

test('the profile leads to the agreements, and to what the app says about itself', async () => {
  const { page } = app
  await app.openAs('kangning', '/otherpages/member/info/info')
  for (const [name, { title }] of [
    ['用户协议', userAgreement],
    ['隐私政策', privacyPolicy],
  ] as const) {
    await app.button(name).tap()
    await page.getByRole('heading', { name: title, exact: true }).waitFor()
    // Both agreements are reached from the profile, so the loop has to return there before the
    // next tap.
    await page.goBack()
  }
  await app.button('关于我们').tap()
  await app.reads(
    `应用名称：Tarnis商城 版本号：${appVersion.version_number} 开发者：Quorvane医药有限公司 检测`,
  )
  await app.button('检测是否有新版本').tap()
  await app.button('已是最新版本！').waitFor()
  // From here on the shop reports a higher version, so the same button that has just said the app
  // is up to date now opens the offer.
  await page.route('**/api/config/getVersion', (route) =>
    route.fulfill({ json: { code: 0, data: { ...appVersion, version_number: 101 } } }),
  )
  await app.button('已是最新版本！').tap()
  await app.button('暂不更新').tap()
  await app.button('暂不更新').waitFor({ state: 'detached' })
  // Declining must not lead to the store hint, which appears below only after the update is
  // accepted.
  expect(await page.getByText('请在应用商店中更新').count()).toBe(0)
  await app.button('已是最新版本！').tap()
  await app.button('去更新').tap()
  await app.told('请在应用商店中更新')
})

test('an iPhone leads to the app store for a new version, and shows the advert afterwards', async () => {
  const { page, shop } = app
  Object.assign(shop.state.appVersion, { version_number: 101, app_type: 1 })
  const popWindow = { imageUrl: 'upload/advert/560x700/a.jpg', count: '0' }
  shop.state.layouts.set('DIYVIEW_INDEX', { global: { popWindow } })
  // An init script runs before the page's own scripts, so the app sees the iPhone from its first
  // line on.
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'userAgent', { value: 'Mozilla/5.0 (iPhone) Safari/604.1' })
  })
  // Recording starts before the page opens, or the request sent at the start would be missed.
  const asked = app.sentTo('/api/config/getVersion')
  await page.goto('/')
  await app.button('去更新').waitFor()
  await isClear(page, '.prompt-popup')
  // Each change has its own line.
  const log = await page.locator('.app-update__log').innerText()
  // `innerText` gives the lines as rendered, so a log whose line breaks collapse would come out
  // too short.
  expect(log.split('\n')).toHaveLength(appVersion.update_log.split('\n').length)
  await app.button('去更新').tap()
  await app.told('请在应用商店中更新')
  expect(asked[0]).toMatchObject({ version_type: '1' })
  // The advert has to wait: it stays away even after the tap on the update, and comes only once
  // the popup is declined.
  expect(await app.button('查看活动').count()).toBe(0)
  await app.button('暂不更新').tap()
  await app.button('查看活动').waitFor()
})

test('in the native app, an update that isn’t forced can be declined, and the app restarts after others', async () => {
  const { page, shop } = app
  shop.state.appVersion.version_number = 101
  await page.addInitScript(() => {
    // The stub leaves a visible word in the page, which the test can wait for in place of a real
    // restart.
    const restart = () => document.body.append('restarted')
    Object.assign(window, { appShell: { versionCode: 100, installPackage: () => {}, restart } })
  })
  await page.goto('/')
  await app.button('立即更新').waitFor()
  await app.button('暂不更新').tap()
  await app.button('立即更新').waitFor({ state: 'detached' })
  // Declining holds only for this visit: after a reload the offer is there again.
  await page.reload()
  await app.button('立即更新').tap()
  await app.button('安装').tap()
  await page.getByText('restarted').waitFor()

  // Nobody can install a forced update without a package, so the app stays usable.
  shop.state.appVersion.is_force_update = 1
  // Without a download address even a forced update can be declined, as the next steps show.
  await app.changeAnswer('/api/config/getVersion', ({ data }) => (data.download_address = ''))
  await page.reload()
  await app.button('暂不更新').tap()
  await app.button('暂不更新').waitFor({ state: 'detached' })
})

test('in the native app, a user can refuse to install an update, gets it in the browser if the download fails, and can’t close a forced one', async () => {
  const { page, shop, context } = app
  shop.state.appVersion.version_number = 101
  await page.addInitScript(() => {
    const installPackage = () => document.body.append('installed')
    Object.assign(window, { appShell: { versionCode: 100, installPackage, restart: () => {} } })
  })
  await page.goto('/')
  await app.button('立即更新').tap()
  await app.button('取消').tap()
  await app.button('取消').waitFor({ state: 'detached' })
  // The package has been downloaded but not confirmed, so the shell must not have been asked to
  // install it.
  expect(await page.getByText('installed').count()).toBe(0)

  // Makes each download of the package fail, also after the reload further down.
  await page.route('**/mall.apk', (route) => route.abort())
  await app.button('立即更新').tap()
  await app.told('下载失败，请重试')
  // The wait has to begin before the tap, because the new page could open before a later listener
  // is there.
  const opened = context.waitForEvent('page')
  await app.button('立即更新').tap()
  await opened

  shop.state.appVersion.is_force_update = 1
  await page.reload()
  await app.button('立即更新').waitFor()
  await expect.poll(() => app.button('暂不更新').count()).toBe(0)
  // Escape must not close a forced update. The failure message at the end proves that the button
  // still works and the popup is therefore still open.
  await page.keyboard.press('Escape')
  // A popup that closes still shows for a moment, but its buttons do nothing.
  await app.button('立即更新').tap()
  await app.told('下载失败，请重试')
})
