/*
 * Mounts the drop-down of further features and checks how it opens and closes. The first test goes
 * through five ways of closing on one and the same instance, so each way also has to leave it fit
 * for opening again. The second fakes the position of the elements to find out in which direction
 * the content opens.
 */
import { expect, test, vi } from 'vitest'
import { h, nextTick } from 'vue'
import { mount } from '@tests/mount'
import { handleBack } from '@/platform/screens'
import MoreFeatures from './more-features.vue'

test('the drop-down of a card closes by each way, opens again, and leaves the card alone', async () => {
  const [opened, used] = [vi.fn(), vi.fn()]
  const page = mount({
    render: () =>
      h(
        'article',
        { onClick: opened },
        h(MoreFeatures, {}, () => h('a', { onClick: used }, '取消订单')),
      ),
  })
  const title = page.querySelector('button') ?? expect.fail('no button')
  const tap = (part: string) => page.querySelector<HTMLElement>(part)?.click()
  const ways = {
    'its button': () => title.click(),
    'a tap beside it': () => tap('.more-features__layer'),
    'the back key': () => handleBack(),
    Escape: () => title.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true })),
    'its use': () => tap('a'),
  }
  // The content isn't drawn while the drop-down is closed, so its text is then undefined.
  const isOpen = () => [title.ariaExpanded, page.querySelector('a')?.textContent]
  expect(isOpen()).toEqual(['false', undefined])
  for (const [name, close] of Object.entries(ways)) {
    title.click()
    // Vue ignores a tap in the same millisecond in which the button was drawn.
    await new Promise((resolve) => setTimeout(resolve, 5))
    expect(isOpen(), name).toEqual(['true', '取消订单'])
    close()
    await nextTick()
    expect(isOpen(), name).toEqual(['false', undefined])
  }
  // One of the five ways taps the entry itself, hence 1. The article around the drop-down hears
  // none of the taps, hence 0.
  expect([used.mock.calls.length, opened.mock.calls.length]).toEqual([1, 0])
  // The back key leaves the screen again.
  expect(handleBack()).toBe(false)
})

test.each([
  ['at the foot of the screen', 'upwards', 60],
  ['further up', 'downwards', 400],
])('a drop-down %s opens %s', async (_, way, room) => {
  const page = mount({ render: () => h(MoreFeatures, {}, () => h('a', '取消订单')) })
  // A room of 60 puts the top of the button 60 pixels above the lower edge of the window.
  const place = new DOMRect(0, window.innerHeight - room, 100, 120)
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(place)
  page.querySelector('button')?.click()
  await nextTick()
  await nextTick()
  expect(page.querySelector('.more-features__content--above') !== null).toBe(way === 'upwards')
})
