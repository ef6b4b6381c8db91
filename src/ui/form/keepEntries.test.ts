/*
 * Opens the same form several times in scopes of their own and checks which entries come back
 * after the browser, the customer or the login has changed.
 */
import { expect, test } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { beginLogin, changeCustomer, dropLogin } from '@/services/session'
import { keepEntries } from './keepEntries'

function open() {
  const scope = effectScope()
  const text = ref('')
  const before = scope.run(() => keepEntries('form', () => ({ text: text.value })))
  return { text, before, leave: () => scope.stop() }
}

test.each([
  ['customer', () => changeCustomer({ username: 'baihe', nickname: '百合诊所' })],
  ['login', () => beginLogin('other')],
])('what is entered outlasts the browser, but isn’t for another %s', async (_, change) => {
  open().text.value = '请核对'
  await nextTick()
  // The first scope is still running here, as stopping it would remove the entry.
  sessionStorage.clear()
  const again = open()
  expect(again.before).toEqual({ text: '请核对' })
  change()
  again.text.value = '尚未提交'
  await nextTick()
  expect(open().before).toBeUndefined()
  again.leave()
  dropLogin()
})
