import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import DiyPromotion from './diy-promotion.vue'

const list = [1, 2, 3].map((style) => ({ style, title: `标题${style}` }))
const goods = { goods_name: '枸杞子', price: '20.00', pintuan_price: '15.00', pintuan_num: 3, order_num: 8 }

test.each([
  [1, '标题1 更多拼团 枸杞子 3人团 ￥15.00'],
  [2, '标题2 更多拼团 枸杞子 3人团 已拼8件 ￥15.00 ￥20.00 立即拼团'],
  [3, '标题3 更多拼团 枸杞子 3人团 已拼8件 ￥15.00 ￥20.00 立即拼团'],
])('groups without a reward promise none, below the heading of style %i', async (style, text) => {
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: { list: [goods] } })))
  const page = mount(DiyPromotion, { value: readAs({ style, list }, blockSettings.Pinfan) })
  const texts = () =>
    [...page.querySelectorAll('h2, .block-frame__more, .promotion-card__text > *, .promotion-card__button')]
      .map(({ textContent }) => textContent.trim())
      .join(' ')
  await expect.poll(texts).toBe(text)
  // Cards with a button need the whole width.
  expect(page.querySelectorAll('.card-strip')).toHaveLength(style === 1 ? 1 : 0)
})
