/*
 * Shows the customer's running bargains from two answers: one names the bargains under way, the
 * other holds their details. A bargain appears when it is in both and hasn't been ordered yet.
 */
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import RunningBargains from './RunningBargains.vue'

const bargain = { price: '100.00', floor_price: '50.00', end_time: Date.now() / 1000 + 90_000 }

test('a customer finds the bargains that still run, each with its own price', async () => {
  // The third has an order and the fourth is missing from the ids 1 to 3, so both must stay out.
  const list = [
    { ...bargain, launch_id: 1, sku_name: '护腰带', sku_image: 'a.png', curr_price: '80.00' },
    { ...bargain, launch_id: 2, sku_name: '乳清蛋白粉', sku_image: 'b.png', curr_price: '65.50' },
    { ...bargain, launch_id: 3, sku_name: '西洋参片', curr_price: '50.00', order_id: 7 },
    { ...bargain, launch_id: 4, sku_name: '深海鱼油', curr_price: '90.00' },
  ]
  const { page, text, shows, tap } = openScreen(RunningBargains, '/promotionpages/bargain/list/list', {
    'goods/bargainingList': [1, 2, 3].map((launch_id) => ({ launch_id })),
    'bargain/launchPage': { count: list.length, page_count: 1, list },
  })
  // The share is what the price has lost: 80.00 of 100.00 gives 20%, and 65.50 gives 34.5%, shown
  // as 35%.
  await shows('护腰带 已砍至￥80.00 已砍20% 还剩 01天')
  await shows('乳清蛋白粉 已砍至￥65.50 已砍35% 还剩 01天')
  expect(text()).not.toMatch(/西洋参片|深海鱼油/)
  const pictures = [...page.querySelectorAll('img')]
  // Only the first letter of the file name is compared, so a size added to it doesn't matter.
  expect(pictures.map(({ src }) => /([ab])[^/]*$/.exec(src)?.[1])).toEqual(['a', 'b'])
  await tap('乳清蛋白粉')
  await expect.poll(() => formatAddress(topScreen.value)).toBe('/promotionpages/bargain/launch/launch?id=2')
})
