/*
 * Tests how `ScreenHost` deals with failing views, returning screens and scrolling. The tests use
 * the app's real stack of screens, which they share, so each starts with `relaunch`. The view is
 * put on the top screen before mounting, and `push` and `back` then move between screens.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { h, KeepAlive, markRaw, nextTick, ref, type Component } from 'vue'
import { mount } from '@tests/mount'
import { back, push, relaunch, topScreen } from '@/platform/screens'
import ScreenHost from './ScreenHost.vue'

function open(view: Component) {
  relaunch({ path: '/a', query: {} })
  const screen = topScreen.value
  // `markRaw` keeps Vue from making the component itself reactive, which it warns about.
  screen.view = markRaw(view)
  return mount(ScreenHost, { screen })
}

beforeEach(() => {
  // The failures below are intended, so their messages are kept out of the output.
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  // Which jsdom lacks.
  Object.defineProperty(HTMLElement.prototype, 'innerText', {
    configurable: true,
    get(this: HTMLElement) {
      return this.textContent
    },
  })
  // Vitest runs the returned function after each test. Deleting works because the property was
  // defined as configurable.
  return () => void Reflect.deleteProperty(HTMLElement.prototype, 'innerText')
})

/**
 * Lets a test break and repair `Price` while it is mounted, so trying again can succeed.
 */
const isBroken = ref(false)
const Price = () => {
  if (isBroken.value) throw new Error('broken')
  return h('b', '￥8.00')
}

test('a screen that fails says so, and can be tried again', async () => {
  isBroken.value = true
  const page = open(Price)
  await expect.poll(() => page.textContent).toContain('页面出错了')
  isBroken.value = false
  page.querySelector('button')?.click()
  await nextTick()
  expect(page.textContent).toBe('￥8.00')
})

test('a screen stays if only a part of it fails', async () => {
  isBroken.value = true
  const page = open(() => h('div', [h('h2', '商品'), h(Price)]))
  await nextTick()
  await nextTick()
  expect(page.textContent).toBe('商品')
})

test('a screen that shows again is where it was, with the same button in focus, but with no keyboard open', async () => {
  vi.stubGlobal('CSS', { supports: () => false })
  relaunch({ path: '/a', query: {} })
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const screen = topScreen.value
  screen.view = markRaw(() => [h('button', '加入购物车'), h('input'), h('ul')])
  const page = mount({
    // `KeepAlive` holds on to the host while another screen is on top, so `row` stays the same
    // element after coming back.
    render: () =>
      h(KeepAlive, () => (topScreen.value.id === screen.id ? h(ScreenHost, { screen }) : undefined)),
  })
  const row = page.querySelector('ul') ?? expect.fail('no row')
  const scrolled: object[] = []
  // A regular function, as an arrow function couldn't receive the scrolled element as `this`.
  vi.spyOn(Element.prototype, 'scrollTo').mockImplementation(function (
    this: Element,
    place?: number | ScrollToOptions,
  ) {
    if (typeof place === 'object') scrolled.push([this.tagName, place.left, place.top])
  })
  // jsdom does no layout, so a width has to be supplied for the list to count as wider than its
  // box.
  Object.defineProperty(row, 'scrollWidth', { value: 500 })
  Object.assign(row, { scrollLeft: 250, scrollTop: 40 })
  // Assigning positions in jsdom sends no event, so the host is told by hand.
  row.dispatchEvent(new Event('scroll'))
  const leaveAndReturn = async (focused: string) => {
    page.querySelector<HTMLElement>(focused)?.focus()
    push({ path: '/b', query: {} })
    await nextTick()
    expect(page.querySelector('ul')).toBeNull()
    back()
    await nextTick()
    return document.activeElement?.tagName
  }
  expect(await leaveAndReturn('button')).toBe('BUTTON')
  expect(scrolled).toContainEqual(['UL', 250, 40])

  // Browsers forget the positions of what leaves the document. A second new screen mustn't make the app forget them, too.
  push({ path: '/b', query: {} })
  await nextTick()
  // Plays the browser that forgets: the positions drop to 0 without a scroll event.
  Object.assign(row, { scrollLeft: 0, scrollTop: 0 })
  push({ path: '/c', query: {} })
  await nextTick()
  // Drops the calls recorded on the first return, which would satisfy the check below by
  // themselves.
  scrolled.length = 0
  back(2)
  await nextTick()
  expect(scrolled).toContainEqual(['UL', 250, 40])
  // Focusing an input would open the keyboard on a phone, so the focus is expected to stay on the
  // body.
  expect(await leaveAndReturn('input')).toBe('BODY')
})

test('a screen is told how far it is scrolled itself, but not how far its lists are', () => {
  const page = open(() => h('ul'))
  const heard = vi.fn()
  topScreen.value.events.pageScroll.add(heard)
  // The list scrolls to 700 and the screen to 40. Exactly one call with 40 may arrive, so a report
  // from the list fails the test.
  for (const [part, scrollTop] of [
    ['ul', 700],
    ['.screen', 40],
  ] as const) {
    const area = page.querySelector(part) ?? expect.fail(part)
    area.scrollTop = scrollTop
    area.dispatchEvent(new Event('scroll'))
  }
  expect(heard.mock.calls).toEqual([[40]])
})
