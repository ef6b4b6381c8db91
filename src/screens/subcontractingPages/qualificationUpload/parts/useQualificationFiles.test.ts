/*
 * Calls `downLoadTemplate` from a button in a minimal component and reads the message it leaves.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { openScreen } from '@tests/openScreen'
import { useQualificationFiles } from './useQualificationFiles'

test('a customer reads why a template of an unknown type can’t be saved', async () => {
  // `notice` is shared, so a title left by something earlier could satisfy the check below.
  notice.title = ''
  const Files = {
    setup() {
      const { downLoadTemplate } = useQualificationFiles()
      const save = () => downLoadTemplate('https://shop.example/template.exe')
      return () => h('button', { onClick: save }, '下载模板')
    },
  }
  const { tap } = openScreen(Files, '/subcontractingPages/qualificationUpload/qualificationUpload', {})
  await tap('下载模板')
  await expect.poll(() => notice.title).toBe('不支持该文件类型')
})
