/*
 * Plays a shop whose bound customer can differ from the one that the phone has named. `open` stubs
 * `fetch`, logs a salesman in and mounts a bare component around `useCustomerCheck`. The tests
 * then change the customer on either side and await the returned check, or call `requestCustomer`
 * and `customerMayHaveChanged` directly.
 */
import { nextTick, ref } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { dismissModals, modals, notice } from '@/platform/dialogs/dialogs'
import { wait } from '@/platform/wait'
import { beginLogin, changeCustomer, currentCustomer, endLogin, servedCustomer } from '@/services/session'
import { customerMayHaveChanged, requestCustomer, useCustomerCheck } from './servedCustomer'

const nobody = { username: '', nickname: '' }
const kangning = { username: 'kangning', nickname: '康宁大药房' }
const jiren = { username: 'jiren', nickname: '济仁诊所' }
/** Has the same name, but a different account. */
const branch = { username: 'kangning2', nickname: '康宁大药房' }
const again = '返回后重新打开'

/** Opens a form of a salesman who serves 康宁 or somebody else, and returns its check. */
function open(meant: typeof nobody, bound: () => typeof nobody | undefined, follows?: () => boolean) {
  vi.stubGlobal('fetch', (path: string) => {
    // `bound` runs at each request, so a test can change the shop's answer midway. Other paths get
    // a member record with `staff_type` 1; with any other type the check would pass without asking
    // for the customer.
    const data = path.includes('getAgent') ? { cusMember: bound() } : { member_id: 7, staff_type: 1 }
    return Promise.resolve(Response.json({ code: 0, data }))
  })
  onTestFinished(() => {
    dismissModals()
    endLogin()
    localStorage.clear()
    notice.shown = false
  })
  beginLogin('token')
  // Must come before the mount, because `useCustomerCheck` reads the customer whom the salesman
  // means during setup.
  servedCustomer.set(meant)
  let check: ReturnType<typeof useCustomerCheck> | undefined
  mount({
    setup() {
      check = useCustomerCheck(follows)
      return () => undefined
    },
  })
  return () => check?.()
}

// The last column is the text of the only dialog, or undefined if sending is allowed. For nobody
// against 济仁 the name is empty, so the text leaves out the advice to switch back.
test.each([
  ['康宁, still served', kangning, kangning, undefined],
  ['nobody, and nobody is served', nobody, undefined, undefined],
  [
    '康宁 instead of 济仁',
    kangning,
    jiren,
    `此页是为“康宁大药房”打开的，现在的客户是“济仁诊所”。请切换回原客户再提交，或${again}`,
  ],
  [
    'a branch',
    kangning,
    branch,
    `此页是为“康宁大药房”打开的，现在的客户是“康宁大药房”。请切换回原客户再提交，或${again}`,
  ],
  [
    '康宁, who is no longer served',
    kangning,
    undefined,
    `此页是为“康宁大药房”打开的，现在未绑定客户。请切换回原客户再提交，或${again}`,
  ],
  ['nobody, but 济仁 is served', nobody, jiren, `此页打开时未绑定客户，现在的客户是“济仁诊所”。请${again}`],
])('what a salesman sends for %s', async (_, meant, cusMember, refusal) => {
  const check = open(meant, () => cusMember)
  expect(await check()).toBe(refusal === undefined)
  expect(modals.map(({ content }) => content)).toEqual(refusal ? [refusal] : [])
})

test('the shop is asked each time whom the salesman serves, but only once by parts that ask at the same time', async () => {
  let bound = kangning
  open(kangning, () => bound)
  const [one, other] = [requestCustomer(), requestCustomer()]
  // The same promise, not just an equal reply: the second call finds the first one's question
  // still in `asked`.
  expect(one).toBe(other)
  expect((await one).data).toMatchObject(kangning)
  for (const customer of [branch, jiren]) {
    bound = customer
    const user = currentCustomer()
    expect((await requestCustomer()).data).toMatchObject(customer)
    expect(servedCustomer.get()).toMatchObject(customer)
    // Everything on the phone follows.
    expect(currentCustomer()).not.toBe(user)
  }
})

test('a form belongs to the next customer as soon as nothing is left of what was entered', async () => {
  const isEmpty = ref(false)
  const check = open(
    kangning,
    () => jiren,
    () => isEmpty.value,
  )
  changeCustomer(jiren)
  await nextTick()
  expect(await check()).toBe(false)
  isEmpty.value = true
  // The watcher has to run while the form is empty, as it then adopts 济仁. Without this pause
  // `isEmpty` would be false again before the watcher saw a change, and 康宁 would still be meant.
  await nextTick()
  isEmpty.value = false
  expect(await check()).toBe(true)
})

test('a screen without entries follows the salesman from one customer to the next', async () => {
  const check = open(
    kangning,
    () => jiren,
    () => true,
  )
  changeCustomer(jiren)
  await nextTick()
  expect(await check()).toBe(true)
  expect(modals).toEqual([])
})

test('a change of the customer on another phone only casts doubt on what was sent before it', async () => {
  open(kangning, () => jiren)
  const early = Date.now()
  expect(await customerMayHaveChanged(early)).toBe(true)
  // The comparison is `>=`, so a time in the same millisecond as the discovered change would still
  // count as before it.
  await wait(5)
  expect(await customerMayHaveChanged(Date.now())).toBe(false)
  expect(await customerMayHaveChanged(early)).toBe(true)
})
