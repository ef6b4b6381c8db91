import { expect, onTestFinished, test, vi } from 'vitest'
import { effectScope, nextTick, reactive, ref } from 'vue'
import { mount } from '@tests/mount'
import { push, relaunch, topScreen } from '@/platform/screens'
import { keepEntries, useHandedOver } from './kept'
import { beginLogin, changeCustomer, endLogin, nameMember } from './session'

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

test('what a salesman still types for the last customer isn’t there for the next one', async () => {
  logIn(11)
  changeCustomer({ username: 'a', nickname: 'A' })
  const form = open()
  form.text.value = '送到 A'
  await nextTick()
  changeCustomer({ username: 'b', nickname: 'B' })
  form.text.value = '送到 A 的仓库'
  await nextTick()
  expect(open().before).toBeUndefined()
  form.leave()
  endLogin()
})

test('what a visitor has entered is there after the login', async () => {
  endLogin()
  const form = open()
  form.text.value = '请核对'
  await nextTick()
  logIn(9)
  form.leave()
  expect(open().before).toEqual({ text: '请核对' })
  endLogin()
})

test('each change within a long form is kept, and found again after a reload', async () => {
  const form = reactive({ name: '', lines: [{ num: 1 }] })
  const scope = effectScope()
  const open = () => scope.run(() => keepEntries('lines', () => form))
  expect(open()).toBeUndefined()
  const [line] = form.lines
  if (line) line.num = 5
  await nextTick()
  expect(open()).toEqual({ name: '', lines: [{ num: 5 }] })
  scope.stop()
})

test('what the last screen has handed over is there again after a reload, and if it is lost, the screen leads back', async () => {
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const open = async (isAgain: boolean) => {
    relaunch({ path: '/goods', query: {} })
    push({ path: '/checkout', query: {} }, isAgain ? 'before' : undefined)
    const take = vi.fn(() => ({ sku_id: 7 }))
    let found: object | undefined
    mount({
      setup() {
        found = useHandedOver('seed', { sku_id: 0 }, take)
        return () => null
      },
    })
    await nextTick()
    return [found, take.mock.calls.length, topScreen.value.path]
  }
  expect(await open(false)).toEqual([{ sku_id: 7 }, 1, '/checkout'])
  // The next seed may be for different goods by now.
  expect(await open(true)).toEqual([undefined, 0, '/goods'])
})
