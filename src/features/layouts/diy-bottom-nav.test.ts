/*
 * Checks the bottom bar: where its items lead, which one is selected, and how icons, words and the
 * cart's number show. `show` builds a stack of screens, puts the bar's items into the shared
 * `appState` and mounts the bar on the last screen. `open` then reads the stack back, so a test
 * can tell whether a tap went back, opened a screen or did nothing.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@tests/mount'
import { openScreens, parseAddress, push, relaunch } from '@/platform/screens'
import { appState } from '@/services/appState'
import { cart } from '@/services/cart'
import { noLink, type DiyLink } from '@/services/link'
import { noBottomNav, type BottomNavLayout } from '@/services/siteConfig'
import DiyBottomNav from './diy-bottom-nav.vue'

const home = '/pages/index/index/index'
const list = '/pages/goods/list/list'
const diy = '/otherpages/diy/diy/diy'

/** Opens these screens, mounts a bar with these links on the last one, and returns its items. */
function show(
  screens: string[],
  links: string[],
  props: Record<string, unknown> = {},
  look: Partial<BottomNavLayout> = {},
  program: Partial<DiyLink> = {},
) {
  // The first address starts a new stack, and the rest are put on top of it in order.
  const [first = home, ...others] = screens
  relaunch(parseAddress(first))
  for (const address of others) push(parseAddress(address))
  const list = links.map((wap_url) => ({
    text: wap_url,
    iconPath: 'usual.png',
    selectedIconPath: 'chosen.png',
    link: { ...noLink, wap_url, ...program },
  }))
  // The bar takes its items from here, not from its props, so this must come before mounting.
  appState.setTabbarList({ ...noBottomNav, ...look, list })
  const page = mount(DiyBottomNav, props)
  return [...page.querySelectorAll('button')]
}

/**
 * Of the query only `name` is kept, as it tells composed pages apart. A list opened with a
 * `category_id` reads as the plain list.
 */
const open = () => openScreens.value.map(({ path, query }) => path + (query.name ?? ''))

test('an item goes back to its screen when that is open', () => {
  // The item has no query, yet it finds the list that was opened with one, and the composed page
  // above it is closed.
  const [item] = show([home, `${list}?category_id=1`, diy], [list])
  item?.click()
  expect(open()).toEqual([home, list])
})

test('an item opens its own composed page, even when a different one is open', () => {
  // Page a lies below page b on the same path, so the name has to match as well. Going back to it
  // closes both b and the list.
  const [below] = show([home, `${diy}?name=a`, `${diy}?name=b`, list], [`${diy}?name=a`])
  below?.click()
  expect(open()).toEqual([home, `${diy}a`])
  // Here only a is open, so b is added on top instead of replacing it.
  const [another] = show([home, `${diy}?name=a`, list], [`${diy}?name=b`])
  another?.click()
  expect(open()).toEqual([home, `${diy}a`, list, `${diy}b`])
})

test('an item is selected on its own screen, whatever the query, and then does nothing', () => {
  const isSelected = (item: HTMLElement) => item.hasAttribute('aria-current')
  // The item's category isn't in the screen's address, but the equal path is enough.
  const plain = show([home, list], [`${list}?category_id=1`, home])
  expect(plain.map(isSelected)).toEqual([true, false])

  // The name "a2" begins with "a", so comparing only the beginnings would select both items.
  const named = show([home, `${diy}?name=a`], [`${diy}?name=a`, `${diy}?name=a2`], { name: 'a' })
  expect(named.map(isSelected)).toEqual([true, false])
  named[0]?.click()
  expect(open()).toEqual([home, `${diy}a`])
})

test('a double tap opens one screen', () => {
  const callback = vi.fn()
  const [item] = show([home], [list], { onCallback: callback })
  item?.click()
  item?.click()
  // The callback runs for each tap, also for the one that opens nothing.
  expect(callback).toHaveBeenCalledTimes(2)
  expect(open()).toEqual([home, list])
})

test('a user who has come back can open the same screen again', () => {
  vi.useFakeTimers()
  // Fake timers would otherwise stay on for the tests that follow, which wait for real time to
  // pass.
  onTestFinished(() => void vi.useRealTimers())
  const [item] = show([home], [list])
  item?.click()
  relaunch(parseAddress(home))
  // A second goes by, so the next tap doesn't count as half of a double tap.
  vi.advanceTimersByTime(1000)
  item?.click()
  expect(open()).toEqual([home, list])
})

// Type 1 has icons and words, type 2 only icons, type 3 only words.
test.each([
  [1, ['chosen.png', 'usual.png'], [home, list]],
  [2, ['chosen.png', 'usual.png'], ['', '']],
  [3, [], [home, list]],
])('a bar of type %i has these icons and words, and the chosen item stands out', (type, icons, words) => {
  const items = show([home], [home, list], {}, { type, textColor: 'grey', textHoverColor: 'red' })
  // An item may hold a hidden picture too, so only those without an inline `display` count.
  const shown = items.flatMap((item) =>
    [...item.querySelectorAll('img')].filter(({ style }) => !style.display),
  )
  // The browser resolves `src` to a full address, of which only the file name matters.
  expect(shown.map(({ src }) => src.split('/').at(-1))).toEqual(icons)
  expect(items.map(({ textContent }) => textContent)).toEqual(words)
  // An icon alone still has a name, for users who can't see it.
  expect(items.map((item) => item.getAttribute('aria-label') ?? item.textContent)).toEqual([home, list])
  // The bar is on the home screen, so the first item has the colour of the chosen one.
  expect(items.map(({ style }) => style.color)).toEqual(['red', 'grey'])
})

test('an item can open a page of a mini program', async () => {
  const launchMiniProgram = vi.fn(() => Promise.resolve())
  vi.stubGlobal('paymentService', { launchMiniProgram })
  // The link has no address of its own, only the program's id and page.
  const [item] = show([home], [''], {}, {}, { appid: 'wx1', page: 'pages/course?id=3' })
  item?.click()
  // The launch may come some time after the click, so the test waits for it.
  await vi.waitFor(() => expect(launchMiniProgram).toHaveBeenCalledOnce())
  expect(launchMiniProgram.mock.calls).toMatchObject([[{ id: 'wx1', path: 'pages/course?id=3' }]])
  expect(open()).toEqual([home])
})

test.each([
  [0, ['', '']],
  [1, ['', '1']],
  [12, ['', '12']],
])('with %i units in the cart, only the item of the cart has a number', async (num, numbers) => {
  // The cart is shared with other tests, so its number is put back at the end.
  const before = cart.cartNumber
  onTestFinished(() => void (cart.cartNumber = before))
  const items = show([home], [home, '/pages/goods/cart/cart'])
  // Changes after mounting, so the number must follow the cart and not just its first value.
  cart.cartNumber = num
  await nextTick()
  // At 0 the cart's item has no badge at all, or an empty one.
  expect(items.map((item) => item.querySelector('.badge')?.textContent ?? '')).toEqual(numbers)
})
