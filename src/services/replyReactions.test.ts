import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { announceCustomer } from './replyReactions'
import { beginLogin, changeCustomer, endLogin } from './session'

test.each([
  ['kangning', '康宁大药房', '客户已切换为“康宁大药房”，请核对后再操作'],
  ['kangning', '', '客户已切换为“kangning”，请核对后再操作'],
  ['', '', '未绑定客户'],
])('a salesman whose customer is now “%s” with the name “%s” reads “%s”', (username, nickname, text) => {
  vi.useFakeTimers()
  onTestFinished(() => {
    vi.runAllTimers()
    vi.useRealTimers()
    endLogin()
  })
  beginLogin('a salesman')
  changeCustomer({ username, nickname })
  announceCustomer()
  expect(notice.title).toBe(text)
})
