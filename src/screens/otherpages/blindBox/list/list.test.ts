/*
 * Opens the list of blind boxes on canned replies, narrows it by a category and follows one box to
 * its own screen.
 */
import { expect, test, vi } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import BlindBoxes from './list.vue'

test('each of several blind boxes has a picture and its price, and opens by itself', async () => {
  // Answers true for every switch that is asked about, whatever its name.
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const list = [
    { blindbox_id: 1, blindbox_name: '养生盲盒', blindbox_images: 'own.png', price: '19.90' },
    { blindbox_id: 2, blindbox_name: '保健盲盒', price: '29.90' },
  ]
  const { page, tap } = openScreen(BlindBoxes, '/otherpages/blindBox/list/list', {
    'goods/categoryList': [{ category_id: 3, category_name: '营养保健' }],
    'blindbox/api/goods/page': ({ category_id }) => ({
      count: 1,
      page_count: 1,
      list: category_id === '3' ? list.slice(1) : list,
    }),
  })
  const pictures = () => [...page.querySelectorAll('.priced-tiles img')].map((img) => img.getAttribute('src'))
  // The second box comes without blindbox_images, so its tile falls back to the drawn placeholder.
  await expect
    .poll(pictures)
    .toEqual([expect.stringMatching(/own\.png$/), expect.stringMatching(/blindbox\.svg$/)])
  // Category 3 leaves the second box alone in the reply; the wait for one picture shows that the
  // filtered list has arrived.
  await tap('营养保健')
  await expect.poll(pictures).toHaveLength(1)
  await tap('保健盲盒 ￥29.90')
  await expect
    .poll(() => formatAddress(topScreen.value))
    .toBe('/otherpages/blindBox/index/index?blindbox_id=2')
})
