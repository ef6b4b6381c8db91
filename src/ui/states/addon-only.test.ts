/*
 * Mounts the add-on gate around a paragraph and checks whether that content shows, which notice
 * appears and which screen is on top afterwards. Each test sets `appState` to what the phone
 * knows, opens the gate, then lets fake time pass in two steps: a short one for the notice and a
 * long one for the way home. `appState`, the notice and the screen stack are shared by the tests,
 * so the setup before each one also puts them back.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, KeepAlive, nextTick } from 'vue'
import { notice } from '@/platform/dialogs/dialogs'
import { mount } from '@tests/mount'
import { back, push, relaunch, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import AddonOnly from './addon-only.vue'

beforeEach(() => {
  vi.useFakeTimers()
  // The tests replace `addonIsExit` as a whole or set it through `Object.assign`, so keeping the
  // old reference is enough to restore it.
  const { addonIsExit, configured } = appState
  relaunch({ path: '/coupons', query: {} })
  notice.shown = false
  // Vitest runs a function returned from `beforeEach` as the cleanup after the test.
  return () => {
    // A pending trip home has to fire while the timers are still fake and before the last
    // `relaunch`, or it could move the screen of the next test.
    vi.runAllTimers()
    vi.useRealTimers()
    Object.assign(appState, { addonIsExit, configured })
    relaunch({ path: '/', query: {} })
  }
})

/**
 * Mounts the gate at once and returns a function that can be called repeatedly, so one test can
 * look at the same mounted gate before and after a change.
 */
function open(options?: object) {
  const page = mount({
    render: () =>
      h(AddonOnly, { addon: 'coupon', refusal: '优惠券插件未开启', options }, () => h('p', '满300减30')),
  })
  /** What the user sees and reads, and two seconds later the screen. */
  return async () => {
    await vi.advanceTimersByTimeAsync(10)
    // Read before the long wait, because by then the user may have been led home.
    const seen = [page.querySelector('p')?.textContent, notice.shown ? notice.title : undefined]
    await vi.advanceTimersByTimeAsync(2500)
    return [...seen, topScreen.value.path]
  }
}

const home = '/pages/index/index/index'

// Each row gives what the phone knows and the expected text, notice and path. With `configured`
// false, an add-on listed as on opens already, while an empty list shows neither content nor
// notice and leaves the user where they are.
test.each([
  ['on', true, { coupon: 1 }, ['满300减30', undefined, '/coupons']],
  ['off', true, { seckill: 1 }, [undefined, '优惠券插件未开启', home]],
  ['on, as far as the phone knows,', false, { coupon: 1 }, ['满300减30', undefined, '/coupons']],
  ['unknown', false, {}, [undefined, undefined, '/coupons']],
])('the screen of an add-on that is %s opens only then', async (_, configured, addonIsExit, seen) => {
  Object.assign(appState, { configured, addonIsExit })
  expect(await open()()).toEqual(seen)
})

test('a screen opens once the shop says that its add-on is on, and closes if it is switched off later', async () => {
  Object.assign(appState, { configured: false, addonIsExit: {} })
  const look = open()
  await look()
  // The undecided gate marks its screen as waiting, and the mark has to go once the shop has
  // answered.
  expect(topScreen.value.waits).toBe(true)
  Object.assign(appState, { configured: true, addonIsExit: { coupon: 1 } })
  await nextTick()
  expect(await look()).toEqual(['满300减30', undefined, '/coupons'])
  expect(topScreen.value.waits).toBe(false)
  appState.addonIsExit = { coupon: 0 }
  expect(await look()).toEqual([undefined, '优惠券插件未开启', home])
})

// The phone starts with the add-on on in each row, so only the first answer contradicts it. A
// failed answer decides nothing, and what the phone knows then stands.
test.each([
  ['off', { code: 0, data: { coupon: 0 } }, [undefined, '优惠券插件未开启', home]],
  ['on', { code: 0, data: { coupon: 1 } }, ['满300减30', undefined, '/coupons']],
  ['nothing', { code: -1, message: '系统繁忙' }, ['满300减30', undefined, '/coupons']],
])(
  'where the shop is asked anew and says “%s”, that counts more than what the phone knows',
  async (_, answer, seen) => {
    vi.stubGlobal('fetch', async () => Response.json(answer))
    Object.assign(appState, { configured: true, addonIsExit: { coupon: 1 } })
    expect(await open({ anew: true })()).toEqual(seen)
  },
)

test('a user who has gone on isn’t told that the add-on of the former screen has been switched off', async () => {
  Object.assign(appState, { configured: true, addonIsExit: { coupon: 1 } })
  await open()()
  push({ path: '/orders', query: {} })
  await vi.advanceTimersByTimeAsync(100)
  expect(notice.shown).toBe(false)
  appState.addonIsExit = { coupon: 0 }
  await vi.advanceTimersByTimeAsync(100)
  expect(notice.shown).toBe(false)
  // Longer than the 2500 ms after which the other tests find the user at home, so a late redirect
  // would be noticed.
  await vi.advanceTimersByTimeAsync(3000)
  expect(topScreen.value.path).toBe('/orders')
})

test('a user who comes back to a screen whose add-on has been switched off is told so, and led home', async () => {
  Object.assign(appState, { configured: true, addonIsExit: { coupon: 1 } })
  // Taken before the push, so that the render function below can tell this screen from the one
  // that covers it.
  const { id } = topScreen.value
  const Screen = defineComponent(() => () => h(AddonOnly, { addon: 'coupon', refusal: '优惠券插件未开启' }))
  // While another screen is on top the slot is empty, and `KeepAlive` deactivates the gate instead
  // of unmounting it. Going back activates the same instance again.
  mount({ render: () => h(KeepAlive, () => (topScreen.value.id === id ? h(Screen) : undefined)) })
  push({ path: '/orders', query: {} })
  await nextTick()
  appState.addonIsExit = { coupon: 0 }
  await nextTick()
  // The change came while the gate was hidden, so nothing may be said until the user is back.
  expect(notice.shown).toBe(false)
  back()
  await vi.advanceTimersByTimeAsync(10)
  expect([notice.shown, notice.title]).toEqual([true, '优惠券插件未开启'])
  await vi.advanceTimersByTimeAsync(2500)
  expect(topScreen.value.path).toBe(home)
})
