import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import SearchHistory from './SearchHistory.vue'

test('an unhurried tap on an earlier search repeats it', () => {
  vi.useFakeTimers()
  const events: string[] = []
  const app = createApp(SearchHistory, {
    words: ['维生素', '感冒灵'],
    onSearch: (word: string) => events.push(word),
  })
  const page = document.createElement('div')
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    vi.useRealTimers()
  })
  const word = page.querySelectorAll('.search-words__word')[1] ?? expect.fail('no word')
  word.dispatchEvent(new Event('pointerdown'))
  vi.advanceTimersByTime(300)
  word.dispatchEvent(new Event('pointerup'))
  word.dispatchEvent(new Event('click'))
  expect(events).toEqual(['感冒灵'])
})
