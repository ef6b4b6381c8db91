/*
 * Runs `useDiyLayout` in a mounted component and checks what a screen keeps or drops as layouts
 * arrive, fail or change: blocks, tabs, title, popup advert and stored layout. A test sets
 * `answer`, calls `open`, and may then swap `answer` and call `load` for the next reply. Time is
 * faked, because the popup and the repeated request wait for timers.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { topScreen } from '@/platform/screens'
import { popupStack } from '@/ui/popups/openPopup'
import { useDiyLayout, type LayoutHost } from './useDiyLayout'

const day = 'index_popwindow_ex_time'
let answer: () => Promise<Response>
let pictureArrives: boolean

beforeEach(() => {
  vi.useFakeTimers()
  // What one test stores would otherwise carry over to the next, such as that the popup was shown
  // today.
  localStorage.clear()
  pictureArrives = true
  // Looks `answer` up at each call, so a test can change it between two loads.
  vi.stubGlobal('fetch', () => answer())
  vi.stubGlobal(
    'Image',
    class {
      decode = () => (pictureArrives ? Promise.resolve() : Promise.reject(new Error('lost')))
    },
  )
})
afterEach(() => vi.useRealTimers())

/**
 * Makes a new `Response` for each request, as a body can be read just once.
 */
const reply = (body: object) => () => Promise.resolve(new Response(JSON.stringify(body)))
/**
 * The layout is JSON text inside the JSON answer. Each block's title is its position, which tells
 * blocks with the same controller apart.
 */
const layout = (title: string, ...controllers: string[]) =>
  reply({
    code: 0,
    data: {
      value: JSON.stringify({
        global: { title, popWindow: { imageUrl: 'a.jpg', count: 2 } },
        value: controllers.map((controller, index) => ({ controller, title: `${index}` })),
      }),
    },
  })

/** A screen that has loaded its layout. */
async function open(more: Partial<LayoutHost> = {}) {
  let layout: ReturnType<typeof useDiyLayout> | undefined
  const setup = () => {
    layout = useDiyLayout({ name: 'DIYVIEW_INDEX', popup: { count: 'count', day }, ...more })
    return () => ''
  }
  mount({ setup })
  // Long enough for the answer and for the 500 milliseconds that the popup waits after a layout.
  await vi.advanceTimersByTimeAsync(1000)
  if (!layout) throw new Error('not set up')
  return layout
}

test.each([
  ['a refusal leaves no layout', reply({ code: -1 }), undefined],
  ['an answer without a layout leaves the last', reply({ code: 0, data: {} }), 'a'],
  ['a malformed layout leaves the last', reply({ code: 0, data: { value: '{' } }), 'a'],
  ['a lost request leaves the last', () => Promise.reject(new Error('no network')), 'a'],
])('%s', async (_, next, title) => {
  answer = layout('a')
  const { diyData, failed, load } = await open()
  answer = next
  await load()
  expect(diyData.value?.global.title).toBe(title)
  // `failed` tells whether the screen is left without a layout and not whether the last load went
  // wrong, so it is true for the refusal alone.
  expect(failed.value).toBe(!title)
})

test('a first layout that was lost is loaded again without a tap', async () => {
  answer = () => Promise.reject(new Error('no network'))
  const { diyData, failed } = await open()
  expect(failed.value).toBe(true)
  answer = layout('a')
  // No call of `load` here: the repeated request must come by itself within these five seconds.
  await vi.advanceTimersByTimeAsync(5000)
  expect([diyData.value?.global.title, failed.value]).toEqual(['a', false])
})

test('the last entry for tabs is used, and stays when a later layout has none', async () => {
  answer = layout('a', 'TopCategory', 'Text', 'TopCategory')
  const { topCategory, load } = await open()
  answer = layout('b', 'Text')
  await load()
  // “2” is the last of the two entries for tabs in the first layout. The second layout has none
  // and doesn't clear it.
  expect(topCategory.value).toEqual({ title: '2' })
})

test('a daily popup whose picture was lost opens later on the same day, and then no more', async () => {
  pictureArrives = false
  answer = layout('a')
  const { popWindow, load, closePopup } = await open()
  const opens = async () => {
    await load()
    await vi.advanceTimersByTimeAsync(500)
    return Boolean(popWindow.value)
  }
  // The lost picture ends `openPopup` before the advert is recorded as shown, so the next load
  // tries again.
  expect(await opens()).toBe(false)
  pictureArrives = true
  expect(await opens()).toBe(true)
  closePopup()
  expect(await opens()).toBe(false)
  // A second screen knows nothing of the first one's `hasOpened`, so here it is the stored day
  // that keeps the advert closed.
  const { popWindow: next } = await open()
  await vi.advanceTimersByTimeAsync(500)
  expect(next.value).toBe(undefined)
})

test('an advert waits while a different popup is open', async () => {
  answer = layout('a')
  popupStack.push({ id: 1, view: {}, props: {}, show: true, close: () => void popupStack.pop() })
  const { popWindow } = await open()
  expect(popWindow.value).toBe(undefined)
  popupStack.pop()
  // No time passes after the other popup closes: the advert was ready and merely hidden by
  // `isPopupOpen`.
  expect(popWindow.value?.imageUrl).toBe('a.jpg')
})

test('a screen has the title of its newest layout, or its usual one', async () => {
  // `useDiyLayout` takes the title at set-up as the usual one, so it is read before `open`. The
  // screen is shared, hence the reset at the end.
  const usual = topScreen.value.title
  onTestFinished(() => void (topScreen.value.title = usual))
  answer = layout('药品专场')
  const { load } = await open()
  expect(topScreen.value.title).toBe('药品专场')
  answer = layout('')
  await load()
  expect(topScreen.value.title).toBe(usual)
})

test('the newest layout shows at the next start, even without a connection', async () => {
  answer = layout('a')
  const { load } = await open({ cache: 'home' })
  answer = layout('b')
  await load()
  answer = () => Promise.reject(new Error('no network'))
  const next = await open({ cache: 'home' })
  // The stored layout is “b”, as each new one replaces the last. It fills the screen before the
  // request is lost, so `failed` stays false.
  expect([next.diyData.value?.global.title, next.failed.value]).toEqual(['b', false])
})

test('a screen with a title of its own keeps that, whatever its layout is called', async () => {
  const usual = topScreen.value.title
  onTestFinished(() => void (topScreen.value.title = usual))
  // Must be set before `open`, as a screen's own title is there before its layout.
  topScreen.value.title = '商品分类'
  answer = layout('药品专场')
  await open({ ownTitle: true })
  expect(topScreen.value.title).toBe('商品分类')
})
