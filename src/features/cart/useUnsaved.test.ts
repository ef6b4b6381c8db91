/*
 * A save that the test answers by hand holds the queue open, so that it can pile up changes and
 * switch the login meanwhile.
 */
import { expect, test } from 'vitest'
import { effectScope } from 'vue'
import { beginLogin, endLogin } from '@/services/session'
import { useUnsaved } from './useUnsaved'

test('of each line the last quantity goes out, and what still waits ends with the login', async () => {
  const sent: string[] = []
  let answer = () => {}
  const scope = effectScope()
  const unsaved = scope.run(useUnsaved) ?? expect.fail()
  const change = (id: number, num: number) =>
    unsaved.change(id, num, () => {
      sent.push(`${id}x${num}`)
      return new Promise((resolve) => (answer = () => resolve(true)))
    })
  change(1, 2)
  change(2, 3)
  // Row 2 still waits behind row 1, so 4 replaces 3 before anything of it is sent.
  change(2, 4)
  answer()
  await Promise.resolve()
  await Promise.resolve()
  expect(sent).toEqual(['1x2', '2x4'])
  change(3, 5)
  // 2x4 is under way and 3x5 waits. The new login empties the queue at once, so the answer finds
  // nothing more to send.
  beginLogin('somebody else')
  answer()
  await unsaved.saved()
  expect(sent).toEqual(['1x2', '2x4'])
  scope.stop()
  endLogin()
})
