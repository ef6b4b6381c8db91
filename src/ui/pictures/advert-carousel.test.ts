/*
 * Mounts the advert carousel and checks when the pictures after the first one come, and where a
 * tap on a slide leads. Both tests stub `matchMedia` and `CSS.supports` before mounting, so that
 * any such question the carousel asks is answered with yes.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@tests/mount'
import { formatAddress, relaunch, topScreen } from '@/platform/screens'
import AdvertCarousel from './advert-carousel.vue'

test.each(['load', 'error'])('the other adverts follow the first one after its “%s”', async (event) => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  vi.stubGlobal('CSS', { supports: () => true })
  const slides = ['a', 'b', 'c'].map((title) => ({ title, imageUrl: `upload/${title}.png` }))
  const page = mount(AdvertCarousel, { slides })
  const shown = () => [...page.querySelectorAll('img')].map(({ alt }) => alt)
  expect(shown()).toEqual(['a'])
  // A first picture that fails has to let the others follow just as a loaded one does, or one
  // broken advert would hold back the rest.
  page.querySelector('img')?.dispatchEvent(new Event(event))
  await nextTick()
  expect(shown()).toEqual(['a', 'b', 'c'])
})

test('each advert leads where it says', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  vi.stubGlobal('CSS', { supports: () => true })
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const action = vi.fn()
  const slides = [
    { title: 'a', imageUrl: '', link: { wap_url: '/pages/order/list/list' } },
    { title: 'b', imageUrl: '', link: { wap_url: '/pages/goods/list/list?keyword=D3' } },
    { title: 'c', imageUrl: '', action },
    { title: 'd', imageUrl: '' },
  ]
  const page = mount(AdvertCarousel, { slides })
  const ways = []
  for (const slide of page.querySelectorAll<HTMLElement>('.advert-carousel__slide')) {
    // Each round starts from `/a`. A slide that opens no screen, such as c and d, therefore leaves
    // `/a` on top, and not the address that the slide before it led to.
    relaunch({ path: '/a', query: {} })
    slide.click()
    ways.push(formatAddress(topScreen.value))
  }
  expect(ways).toEqual(['/pages/order/list/list', '/pages/goods/list/list?keyword=D3', '/a', '/a'])
  expect(action).toHaveBeenCalledOnce()
})
