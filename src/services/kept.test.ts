/*
 * Checks who finds what a screen has kept on the phone, and when it is dropped. The tests act as
 * the app would: they log in, change a form, wait for the watcher to store it, then switch the
 * user or leave, and open the form again to see what it gets. Session and storage are shared by
 * the tests, so the order of logout and leaving decides what remains.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { effectScope, nextTick, reactive, ref } from 'vue'
import { mount } from '@tests/mount'
import { push, relaunch, topScreen } from '@/platform/screens'
import { keepEntries, useHandedOver } from './kept'
import { beginLogin, changeCustomer, endLogin, nameMember } from './session'

/**
 * Stopping the scope stands for leaving the screen. Opening alone stores nothing, as the watcher
 * waits for a change.
 */
function open() {
  const scope = effectScope()
  const text = ref('')
  const before = scope.run(() => keepEntries('form', () => ({ text: text.value })))
  return { text, before, leave: () => scope.stop() }
}

function logIn(member_id: number) {
  beginLogin(`of ${member_id}`)
  nameMember(member_id)
}

test.each([
  ['the member after a new login', true, () => logIn(7)],
  ['the member after many logins of others', true, () => [...Array(40).fill(8), 7].forEach(logIn)],
  ['nobody else', false, () => logIn(8)],
  [
    'the salesman, whichever customer a colleague has served since',
    true,
    () => {
      logIn(8)
      changeCustomer({ username: 'b', nickname: 'B' })
      logIn(7)
    },
  ],
  ['nobody for a salesman’s next customer', false, () => changeCustomer({ username: 'a', nickname: 'A' })],
])('what was entered when a login ended is found again by %s', async (_, isFound, change) => {
  logIn(7)
  const form = open()
  form.text.value = '请核对'
  await nextTick()
  // The logout has to come before leaving: in a login that still runs, leaving removes the entry.
  endLogin()
  form.leave()
  logIn(7)
  change()
  const again = open()
  expect(again.before).toEqual(isFound ? { text: '请核对' } : undefined)
  again.text.value = '尚未提交'
  await nextTick()
  again.leave()
  expect(open().before).toBeUndefined()
  endLogin()
})

test('what a salesman types for one customer, even after the switch to the next, isn’t kept for the next', async () => {
  logIn(11)
  changeCustomer({ username: 'a', nickname: 'A' })
  const form = open()
  form.text.value = '送到 A'
  // Customers are told apart by the millisecond of the switch.
  await new Promise((resolve) => setTimeout(resolve, 2))
  changeCustomer({ username: 'b', nickname: 'B' })
  // If this were stored, it would be marked with the customer of that moment, B, and the next form
  // would show it.
  form.text.value = '送到 A 的仓库'
  await nextTick()
  expect(open().before).toBeUndefined()
  form.leave()
  endLogin()
})

test('what a visitor has entered is still there after the login', async () => {
  endLogin()
  const form = open()
  form.text.value = '请核对'
  await nextTick()
  // The login comes while the form is open, so leaving it afterwards doesn't count as giving up
  // the entry.
  logIn(9)
  form.leave()
  expect(open().before).toEqual({ text: '请核对' })
  endLogin()
})

test('a change deep within a form is kept, and found again after a reload', async () => {
  const form = reactive({ name: '', lines: [{ num: 1 }] })
  const scope = effectScope()
  // Both calls share one scope that is still running, as after a reload, when nothing has been
  // left on purpose.
  const open = () => scope.run(() => keepEntries('lines', () => form))
  expect(open()).toBeUndefined()
  const [line] = form.lines
  if (line) line.num = 5
  await nextTick()
  expect(open()).toEqual({ name: '', lines: [{ num: 5 }] })
  scope.stop()
})

test('a screen has what the last one handed over even after a reload, and leads back if that got lost', async () => {
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  /** Opens a checkout, which may have been open before. */
  const open = async (before?: string) => {
    // Puts a screen below the checkout, for the lost case to lead back to.
    relaunch({ path: '/goods', query: {} })
    push({ path: '/checkout', query: {} }, before)
    const { id } = topScreen.value
    const take = vi.fn(() => ({ sku_id: 7 }))
    let found: object | undefined
    mount({
      setup() {
        found = useHandedOver('seed', { sku_id: 0 }, take)
        return () => null
      },
    })
    await nextTick()
    return { id, found, takes: take.mock.calls.length, path: topScreen.value.path }
  }
  const first = await open()
  expect(first).toMatchObject({ found: { sku_id: 7 }, takes: 1, path: '/checkout' })
  // What could be taken now may be for different goods.
  expect(await open(first.id)).toMatchObject({ found: { sku_id: 7 }, takes: 0, path: '/checkout' })
  expect(await open('lost')).toMatchObject({ found: undefined, takes: 0, path: '/goods' })
})
