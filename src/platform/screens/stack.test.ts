/*
 * The real stack and history modules run against jsdom's history, and the tests compare the open
 * screens with the browser's address or state. The app's side changes at once while the browser
 * follows asynchronously, so a test calls settled() before it relies on the browser's position.
 * The browser's history outlives each test and each call of start(), which is what makes a reload
 * testable; the modules' own state doesn't.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

let leavePage = () => {}

/** Starts the app at the browser's current entry, as after a reload. */
async function start() {
  // The previous instance must stop listening first, or two stacks would answer the same popstate
  // event and move the same history.
  leavePage()
  vi.resetModules()
  const stack = await import('./stack')
  // The spy still calls the real addEventListener. It has to be in place before startScreens,
  // whose popstate listener can only be removed by its own reference.
  const listening = vi.spyOn(window, 'addEventListener')
  stack.startScreens({ entry: home, table: { [home]: { tab: true }, [cart]: { tab: true } }, title: '' })
  const listeners = listening.mock.calls
  leavePage = () => listeners.forEach(([type, listener]) => removeEventListener(type, listener))
  await settled()
  return stack
}

type Stack = Awaited<ReturnType<typeof start>>

/** jsdom needs a few timers to go back. They are faked, so that a busy machine makes no difference. */
const settled = () => vi.advanceTimersByTimeAsync(30)

const browserBack = async () => {
  history.back()
  await settled()
}

const at = (path: string, query = {}) => ({ path, query })
const goods = '/pages/goods/detail/detail'
const home = '/pages/index/index/index'
const cart = '/pages/goods/cart/cart'
const list = '/pages/goods/list/list'

const paths = (stack: Stack) => stack.openScreens.value.map(({ path }) => path)

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // An entry without state counts as opened from outside, so the next start() opens the entry
  // screen instead of the previous test's stack.
  history.pushState(null, '', '/')
  await settled()
})
afterEach(() => void vi.useRealTimers())

test('the same address can be open twice', async () => {
  const stack = await start()
  stack.push(at(goods, { sku_id: '1' }))
  stack.push(at(goods, { sku_id: '1' }))
  const [, first, second] = stack.openScreens.value
  expect(first?.id).not.toBe(second?.id)
  await settled()
  await browserBack()
  expect(stack.topScreen.value.id).toBe(first?.id)
})

test('going back several steps and relaunching clean up the history', async () => {
  const stack = await start()
  for (const path of [list, goods, goods]) stack.push(at(path))
  stack.back(2)
  await settled()
  expect([paths(stack), location.pathname]).toEqual([[home, list], list])
  // The browser is at home and list, and nothing matches the new stack. It goes back to the depth
  // of one entry and overwrites that with goods.
  stack.relaunch(at(goods, { sku_id: '3' }))
  await settled()
  expect([paths(stack), location.pathname + location.search]).toEqual([[goods], `${goods}?sku_id=3`])
  // The forward entries remain, as in any browser, but there is nothing to go back to.
  expect(history.state.screens).toHaveLength(1)
})

test('a reload restores the stack, and an address from outside starts a new one', async () => {
  let stack = await start()
  stack.push(at(list))
  // The entry stores the formatted address, so "%" and "&" in the name must survive being encoded
  // there and parsed again after the reload.
  stack.push(at(goods, { name: '5%葡萄糖&氯化钠' }))
  await settled()
  stack = await start()
  expect(paths(stack)).toEqual([home, list, goods])
  expect(stack.topScreen.value.query).toEqual({ name: '5%葡萄糖&氯化钠' })
  await browserBack()
  expect(paths(stack)).toEqual([home, list])

  history.pushState(null, '', `${goods}?sku_id=8`)
  stack = await start()
  expect(paths(stack)).toEqual([goods])

  history.pushState(null, '', '/?scene=m-15')
  stack = await start()
  expect(stack.topScreen.value).toMatchObject({ path: home, query: { scene: 'm-15' } })
})

test('there is one of each tab, and it stays alive', async () => {
  const stack = await start()
  const tab = stack.topScreen.value
  stack.push(at(goods))
  stack.relaunch(at(cart))
  // Home has left the stack but is still among the tabs, where screenAt finds it by its path, so
  // the same object returns. Goods is no tab and is dropped.
  stack.relaunch(at(home))
  await settled()
  expect(stack.topScreen.value).toBe(tab)
  expect(stack.keptScreens.value.map(({ path }) => path)).toEqual([home, '/pages/goods/cart/cart'])
})

test('a handler can hold the back key', async () => {
  const stack = await start()
  stack.push(at(goods))
  await settled()
  // The handler may refer to `release` because it is called only on a later key press, when the
  // constant is set.
  const release = stack.holdBackKey(() => {
    release()
    return true
  })
  await settled()
  await browserBack()
  expect(paths(stack)).toEqual([home, goods])
  await browserBack()
  expect(paths(stack)).toEqual([home])

  // Released without the back key, the guard is removed.
  stack.push(at(goods))
  await settled()
  stack.holdBackKey(() => true)()
  await settled()
  await browserBack()
  expect(paths(stack)).toEqual([home])

  // A handler that never releases the key blocks it, but not the app's own back.
  stack.push(at(goods))
  await settled()
  // On each press the handler returns true, and lead() puts the guard entry back on top before the
  // next one.
  stack.holdBackKey(() => true)
  await settled()
  await browserBack()
  await browserBack()
  expect(paths(stack)).toEqual([home, goods])
  // back() doesn't ask the handlers. They are kept by screen id, so home has none, and the browser
  // goes back two entries, past the guard and goods.
  stack.back()
  await settled()
  expect([paths(stack), location.pathname]).toEqual([[home], home])
})

test('the browser returns to the top screen after moving further than the app does', async () => {
  const stack = await start()
  stack.push(at(list))
  await settled()
  stack.relaunch(at(goods))
  await settled()
  // The relaunch overwrote only the lowest entry. The one above still holds home and list, and
  // going forward opens that stack again.
  history.forward()
  await settled()
  // The entry below now says goods, so after the step back it has to be overwritten with home.
  stack.back()
  await settled()
  expect([paths(stack), location.pathname]).toEqual([[home], home])

  // The browser may skip the guard together with the entries below it.
  for (const path of [list, goods]) stack.push(at(path))
  await settled()
  const release = stack.holdBackKey(() => {
    release()
    return true
  })
  await settled()
  // From the guard, three steps lead past goods and list to home. The handler keeps the stack as
  // it is, so list and goods are added again, one entry at a time.
  history.go(-3)
  await settled()
  expect([paths(stack), location.pathname]).toEqual([[home, list, goods], goods])
  await browserBack()
  expect([paths(stack), location.pathname]).toEqual([[home, list], list])
  await browserBack()
  expect([paths(stack), location.pathname]).toEqual([[home], home])
})

test('changes that the browser refuses for a while are made later, unless the user has gone back', async () => {
  const stack = await start()
  const push = vi.spyOn(history, 'pushState')
  // An error makes the step count as refused; it is tried again after a second, which the 1100
  // milliseconds below cover.
  push.mockImplementationOnce(() => {
    throw new DOMException('Too many calls', 'SecurityError')
  })
  for (const path of [list, goods]) stack.push(at(path))
  await vi.advanceTimersByTimeAsync(1100)
  expect(location.pathname).toBe(goods)

  // This refusal is silent and shows only in the unchanged entry. The user goes back during the
  // wait, which replaces the wanted stack, so the second goods is never added.
  push.mockImplementationOnce(() => undefined)
  stack.push(at(goods))
  await settled()
  await browserBack()
  await vi.advanceTimersByTimeAsync(1100)
  expect([paths(stack), location.pathname]).toEqual([[home, list], list])
})

test('if the browser still has the state of the screen that was left, the address shows where it is', async () => {
  const stack = await start()
  for (const path of [list, goods]) stack.push(at(path))
  await settled()
  const above = history.state
  // The state keeps naming home, list and goods while the address is already that of list, so
  // here() has to cut the stack after list.
  const state = vi.spyOn(history, 'state', 'get').mockReturnValue(above)
  await browserBack()
  expect(paths(stack)).toEqual([home, list])
  state.mockRestore()
})

test('after any steps the browser is where the app is, and each press of the back key leads one screen back', async () => {
  const stack = await start()
  let random = 1
  // A fixed start value gives the same sequence in each run, and `most` is included. The first act
  // is 48271 % 7 = 6, closing a popup when none is open yet.
  const upTo = (most: number) => (random = (random * 48_271) % 2_147_483_647) % (most + 1)
  const ids = () => stack.openScreens.value.map(({ id }) => id)
  let closePopup: (() => void) | undefined
  const popup = () => {
    closePopup?.()
    const release = stack.holdBackKey(() => {
      release()
      return true
    })
    closePopup = release
  }
  // With three screens open, the browser goes back by one or two entries, so it stays within the
  // app's own. back() may be asked for more than there are and stops at the first screen.
  const acts = [
    () => stack.push(at(goods)),
    () => stack.push(at(list)),
    () => stack.replace(at(goods)),
    () => stack.back(1 + upTo(2)),
    () => ids().length > 1 && history.go(-1 - upTo(ids().length - 2)),
    popup,
    () => closePopup?.(),
  ]
  for (let steps = 0; steps < 300; steps++) {
    acts[upTo(acts.length - 1)]?.()
    // Some steps follow each other without a pause.
    if (upTo(3)) await settled()
  }
  // A guard left on top would take up one press of the back key and spoil the count below.
  closePopup?.()
  await settled()
  // This makes sure that at least two screens are open, so that the loop has something to check.
  stack.push(at(goods))
  await settled()
  for (let open = ids(); open.length > 1; open = open.slice(0, -1)) {
    expect(history.state.screens.map(({ id }: { id: string }) => id)).toEqual(open)
    expect(ids()).toEqual(open)
    await browserBack()
  }
})

test('a delayed step is dropped when the user has gone elsewhere', async () => {
  const stack = await start()
  const late = vi.fn()
  const left = stack.topScreen.value
  // The pause remembers the stack array, and push replaces it, so this call is dropped. Only the
  // last of the three starts on the top screen and sees no change.
  stack.afterPause(10, late)
  stack.push(at(goods))
  // For a screen that was already left.
  stack.afterPause(10, late, left)
  stack.afterPause(10, late)
  await settled()
  expect(late).toHaveBeenCalledTimes(1)
})
