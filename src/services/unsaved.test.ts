import { afterEach, beforeEach, expect, test } from 'vitest'
import { effectScope } from 'vue'
import { beginLogin, endLogin } from './session'
import { useUnsaved } from './unsaved'

let scope = effectScope()
let unsaved: ReturnType<typeof useUnsaved>
let sent: string[] = []
let answer = () => {}

beforeEach(() => {
  scope = effectScope()
  unsaved = scope.run(useUnsaved) ?? expect.fail()
  sent = []
})
afterEach(() => scope.stop())

const change = (ids: number[], num: number) =>
  unsaved.change(ids, num, () => {
    sent.push(`${ids.join()}x${num}`)
    return new Promise((resolve) => (answer = () => resolve(true)))
  })

test('of each line the last quantity goes out, and what still waits ends with the login', async () => {
  change([1], 2)
  change([2], 3)
  change([2], 4)
  answer()
  await expect.poll(() => sent).toEqual(['1x2', '2x4'])
  change([3], 5)
  beginLogin('somebody else')
  answer()
  await unsaved.saved()
  expect(sent).toEqual(['1x2', '2x4'])
  endLogin()
})

test('lines are deleted together, after what is being sent and instead of what waits for them', async () => {
  change([1], 2)
  change([1], 3)
  change([2], 4)
  change([1, 2], 0)
  expect([unsaved.numOf(1), unsaved.numOf(2)]).toEqual([0, 0])
  answer()
  await expect.poll(() => sent).toEqual(['1x2', '1,2x0'])
  answer()
  expect(await unsaved.saved()).toBe(true)
  expect(sent).toEqual(['1x2', '1,2x0'])
})
