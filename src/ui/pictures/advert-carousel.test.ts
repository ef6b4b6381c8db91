import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@/platform/mount'
import AdvertCarousel from './advert-carousel.vue'

test.each(['load', 'error'])('the other adverts follow the first one after its “%s”', async (event) => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  vi.stubGlobal('CSS', { supports: () => true })
  const slides = ['a', 'b', 'c'].map((title) => ({ title, imageUrl: `upload/${title}.png` }))
  const page = mount(AdvertCarousel, { slides })
  const shown = () => [...page.querySelectorAll('img')].map(({ alt }) => alt)
  expect(shown()).toEqual(['a'])
  page.querySelector('img')?.dispatchEvent(new Event(event))
  await nextTick()
  expect(shown()).toEqual(['a', 'b', 'c'])
})
