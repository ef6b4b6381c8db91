import { expect, test } from 'vitest'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import { modals } from '@/platform/dialogs/dialogs'
import AboutUs from './index.vue'

test('version 100 is only offered a newer one', async () => {
  const answers = { getVersion: { version_number: 99 } }
  const { tap, shows } = openScreen(AboutUs, '/tosubcontract/aboutus/index/index', answers)
  await shows('版本号：100')
  await tap('检测是否有新版本')
  await shows('已是最新版本！')
  expect(modals).toHaveLength(0)
  answers.getVersion.version_number = 101
  await tap('已是最新版本！')
  const question = await nextQuestion()
  expect(question.content).toBe('发现新版本')
  question.answer(false)
})
