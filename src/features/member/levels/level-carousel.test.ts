/*
 * Checks that the carousel scrolls to the selected card when it is mounted, and again when
 * `KeepAlive` brings it back.
 */
import { expect, test, vi } from 'vitest'
import { h, KeepAlive, nextTick, ref } from 'vue'
import { mount } from '@tests/mount'
import LevelCarousel from './level-carousel.vue'

test('the cards open at the selected one, and are still there after a different screen', async () => {
  // Gives the track a width to calculate with: the card at index 2 starts at 2 × 300 = 600.
  vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(300)
  const isOnTop = ref(true)
  const cards = () => h(LevelCarousel, { cards: ['普通', '银牌', '金牌'], label: '客户等级', modelValue: 2 })
  const page = mount({
    render: () => h(KeepAlive, null, { default: () => (isOnTop.value ? cards() : null) }),
  })
  const track = page.querySelector('.level-carousel') ?? expect.fail('no cards')
  expect(track.scrollLeft).toBe(600)
  isOnTop.value = false
  await nextTick()
  // Browsers forget the position of what isn't in the document.
  track.scrollLeft = 0
  isOnTop.value = true
  await nextTick()
  expect(track.scrollLeft).toBe(600)
})
