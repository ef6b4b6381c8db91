import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()

/** The home screen finds a newer version. */
async function openWithUpdate(version: object) {
  Object.assign(app.shop.state.appVersion, { version_number: 101 }, version)
  app.shop.state.layouts.set('DIYVIEW_INDEX', { global: {} })
  await app.page.goto('/')
  const dialog = app.page.getByRole('dialog', { name: '版本更新' })
  await dialog.getByText('当前版本100->服务端版本101').waitFor()
  return dialog
}

test('an update can be declined, unless it is forced', async () => {
  const dialog = await openWithUpdate({})
  await dialog.getByRole('button', { name: '暂不更新' }).tap()
  await dialog.waitFor({ state: 'detached' })

  await openWithUpdate({ is_force_update: 1 })
  expect(await dialog.getByRole('button').allTextContents()).toEqual(['立即更新'])
})

test('a lost update can be fetched again, and a fetched one is handed to the phone', async () => {
  const { page } = app
  const dialog = await openWithUpdate({})
  const update = dialog.getByRole('button', { name: '立即更新' })

  await page.route('**/mall.apk', (route) => route.fulfill({ status: 404 }), { times: 1 })
  await update.tap()
  await page.getByRole('status').filter({ hasText: '下载失败' }).waitFor()

  await update.tap()
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: '安装' }).tap()
  expect((await download).suggestedFilename()).toBe('mall.apk')
  await page.getByText('安装包已保存').waitFor()
})
