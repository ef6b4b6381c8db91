/*
 * Checks the countdown and the key of `useSmsCode`, and the input of the row that shows it. `open`
 * calls the composable in the setup of a bare component and gives it an `ask` that numbers its
 * keys, so a key tells which request it came from. `stateOf` joins the button's text, its
 * readiness and the key for one comparison.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import SmsCodeRow from './sms-code-row.vue'
import { useSmsCode } from './useSmsCode'

const reply = { code: 0, message: '', timestamp: 0, answered: true, lost: false, data: { key: '' } }

function open() {
  let keys = 0
  const ask = vi.fn(async () => ({ ...reply, data: { key: `key ${++keys}` } }))
  let smsCode: ReturnType<typeof useSmsCode> | undefined
  // The comma expression stores the composable's result, then returns a render function that draws
  // nothing.
  mount({ setup: () => ((smsCode = useSmsCode(ask)), () => undefined) })
  return smsCode ?? expect.fail('not open')
}

/** What the button says, whether it looks ready, and the key that belongs to the last code. */
const stateOf = ({ codeText, waiting, key }: ReturnType<typeof useSmsCode>) =>
  [codeText.value, waiting.value ? 'waits' : 'ready', key.value].join()

test('after two minutes a new code can be sent, and only its key counts', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const code = open()
  expect(stateOf(code)).toBe('获取动态码,ready,')
  for (const key of ['key 1', 'key 2']) {
    await code.sendMobileCode()
    // The countdown is at 120 by now, so this call must not ask again; otherwise the key would be
    // one number ahead.
    await code.sendMobileCode()
    expect(stateOf(code)).toBe(`120s后可重新获取,waits,${key}`)
    await vi.advanceTimersByTimeAsync(119_000)
    expect(stateOf(code)).toBe(`1s后可重新获取,waits,${key}`)
    await vi.advanceTimersByTimeAsync(1000)
    expect(stateOf(code)).toBe(`获取动态码,ready,${key}`)
  }
})

test.each([
  ['is wrong', { code: -1, message: '动态码错误' }, 'waits'],
  ['has expired', { code: -1, message: '请先获取动态码' }, 'ready'],
  ['may be used up', { code: -Infinity, answered: false, lost: true }, 'ready'],
])('if a code %s, the button for a new one %s', async (_, answer, state) => {
  const code = open()
  await code.sendMobileCode()
  // `used` ends the countdown if there was no answer or the shop asks for a new code. A code that
  // is merely wrong leaves it running.
  await code.used(Promise.resolve({ ...reply, ...answer }))
  expect(stateOf(code)).toContain(state)
})

test('of a pasted message, only the code is taken', () => {
  const typed = vi.fn()
  const page = mount(SmsCodeRow, { smsCode: open(), modelValue: '', 'onUpdate:modelValue': typed })
  const field = page.querySelector('input') ?? expect.fail('no field')
  // The message has further digits, in the minutes and the phone number, so collecting all digits
  // would give more than the code.
  field.value = '动态码482913，5分钟内有效，客服400-800-1234'
  field.dispatchEvent(new Event('input'))
  expect(typed).toHaveBeenLastCalledWith('482913')
})
