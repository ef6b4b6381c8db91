/*
 * Mounts the earlier searches by themselves and checks the tap on a word and the folding of a long
 * list. `show` wraps the component in a render function that reads `words`, so a test can hand it
 * a new list while it is mounted.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick, shallowRef } from 'vue'
import { mount } from '@tests/mount'
import SearchHistory from './SearchHistory.vue'

/** Shows earlier searches, which can change. */
function show(first: string[]) {
  const words = shallowRef(first)
  const search = vi.fn()
  const page = mount({ render: () => h(SearchHistory, { words: words.value, onSearch: search }) })
  return { words, search, page }
}

test('an unhurried tap on an earlier search repeats it', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { page, search } = show(['维生素', '感冒灵'])
  const word = page.querySelectorAll('.search-words__word')[1] ?? expect.fail('no word')
  word.dispatchEvent(new Event('pointerdown'))
  // A press of 300 ms is slow but still has to count as a tap.
  vi.advanceTimersByTime(300)
  word.dispatchEvent(new Event('pointerup'))
  // Events sent by hand don't cause one another, so the click that a browser would add has to be
  // sent too.
  word.dispatchEvent(new Event('click'))
  expect(search.mock.calls).toEqual([['感冒灵']])
})

test('earlier searches fold when new ones make the list long, and unfold at a tap', async () => {
  // A line for each word.
  vi.spyOn(Element.prototype, 'scrollHeight', 'get').mockImplementation(function (this: Element) {
    // Stands in for a real layout with 44 pixels for each child: one word measures 44, four
    // measure 176.
    return 44 * this.children.length
  })
  const { page, words } = show(['维生素'])
  const more = () => page.querySelector<HTMLElement>('[aria-label=展开]')
  await nextTick()
  expect(more()).toBeNull()
  // A `shallowRef` notices a new array, but not a word pushed into the old one.
  words.value = ['感冒灵', '钙片', '口罩', '维生素']
  await expect.poll(more).not.toBeNull()
  more()?.click()
  await expect.poll(more).toBeNull()
})
