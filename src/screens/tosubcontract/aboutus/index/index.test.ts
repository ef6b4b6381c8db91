/*
 * Checks what the screen says when the shop knows an older version, a newer one, or refuses to
 * tell. The numbers are counted from `versionCode`, so the tests hold for whatever version the app
 * has.
 */
import { expect, test } from 'vitest'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import { versionCode } from '@/features/site/version'
import { modals, notice } from '@/platform/dialogs/dialogs'
import AboutUs from './index.vue'

test('a user is only offered an update if the shop has a newer version', async () => {
  const answers = { getVersion: { version_number: versionCode - 1 } }
  const { tap, shows } = openScreen(AboutUs, '/tosubcontract/aboutus/index/index', answers)
  await shows(`版本号：${versionCode}`)
  await tap('检测是否有新版本')
  await shows('已是最新版本！')
  expect(modals).toHaveLength(0)
  // Changes the answer that the open screen gets next. The entry now shows the last result, and a
  // tap on it asks again.
  answers.getVersion.version_number = versionCode + 1
  await tap('已是最新版本！')
  const question = await nextQuestion()
  expect(question.content).toBe('发现新版本')
  // Declines, so the question doesn't stay open.
  question.answer(false)
})

test('a user whose version can’t be compared isn’t told that it is the newest', async () => {
  const answers = { getVersion: { code: -1, message: '版本服务升级' } }
  const { tap, text } = openScreen(AboutUs, '/tosubcontract/aboutus/index/index', answers)
  await tap('检测是否有新版本')
  await expect.poll(() => notice.title).toBe('版本服务升级')
  expect(text()).not.toContain('已是最新版本')
})
