/*
 * Mounts the advert component against a stubbed shop and looks at the space it keeps, its fallback
 * slot and where its slides lead. Whether space is kept at first depends on the last answer for
 * the same `keyword`, so the order of the `show` calls within a test matters.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick } from 'vue'
import { mount } from '@tests/mount'
import { formatAddress, parseAddress, relaunch, topScreen } from '@/platform/screens'
import QxAdv from './qx-adv.vue'

const advert = { adv_image: 'upload/a.png', adv_url: { name: '感冒专场' } }

function show(adv_list: object[]) {
  // Every media query matches and every CSS feature counts as supported, whatever the test
  // environment offers.
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  vi.stubGlobal('CSS', { supports: () => true })
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: { adv_list } })))
  return mount({ render: () => h(QxAdv, { keyword: 'QX_TEST' }, () => '暂无广告') })
}
const isKept = (page: HTMLElement) => page.querySelector('.qx-adv') !== null

test('space is kept for adverts until they arrive, unless there were none the last time', async () => {
  // An advert without a picture counts as none, so the fallback appears although the list has an
  // entry.
  const first = show([{ adv_image: '' }])
  expect(isKept(first)).toBe(true)
  await expect.poll(() => first.textContent).toBe('暂无广告')
  expect(isKept(first)).toBe(false)
  // A different place may have some.
  expect(isKept(mount(QxAdv, { keyword: 'QX_OTHER' }))).toBe(true)

  const second = show([advert])
  // Read before the answer arrives: the empty result of `first` still decides, even though this
  // reply has an advert.
  expect(isKept(second)).toBe(false)
  await expect.poll(() => second.querySelector('img')?.alt).toBe('感冒专场')
  await nextTick()
  expect(isKept(show([advert]))).toBe(true)
})

test('what takes the place of missing adverts also shows when the shop refuses to send any', async () => {
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: -1, message: '广告位已停用' })))
  // A keyword of its own keeps this test independent of what was remembered for `QX_TEST`.
  const page = mount({ render: () => h(QxAdv, { keyword: 'QX_REFUSED' }, () => '暂无广告') })
  await expect.poll(() => page.textContent).toBe('暂无广告')
})

test('each of two adverts leads to its own goods', async () => {
  // The click below changes the top screen, which outlives the test, so the start page is restored
  // even if an expectation fails.
  onTestFinished(() => relaunch(parseAddress('/')))
  const adverts = [1, 2].map((id) => ({
    adv_image: `upload/${id}.png`,
    adv_url: { name: `专场${id}`, wap_url: `/pages/goods/list/list?category_id=${id}` },
  }))
  const page = show(adverts)
  const slides = () => page.querySelectorAll<HTMLElement>('.advert-carousel__slide')
  await expect.poll(() => slides().length).toBe(2)
  slides()[1]?.click()
  expect(formatAddress(topScreen.value)).toBe('/pages/goods/list/list?category_id=2')
})
