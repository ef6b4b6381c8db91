/*
 * Opens a campaign with two goods, and checks its prices, pictures, background and shared address,
 * then the address that a tap on one of the goods leads to.
 */
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import TopicDetail from './detail.vue'

test('a campaign has its own ground, and its goods only the prices that they have', async () => {
  const goods = { sku_image: 'a.png,b.png', goods_attr_format: { attr_factory: '云汀本草' } }
  // The second row has no `price`, so its text must go straight from the name to ￥9.90, without an
  // empty or zero price before it.
  const list = [
    { ...goods, id: 1, sku_name: '枸杞子', price: '16.90', topic_price: '15.50' },
    { ...goods, id: 2, sku_name: '菊花', topic_price: '9.90' },
  ]
  const data = { count: 2, page_count: 1, list, topic_adv: 'banner.png', bg_color: 'rgb(1, 2, 3)' }
  const { page, shows, tap } = openScreen(TopicDetail, '/promotionpages/topics/detail/detail?topic_id=3', {
    'topicgoods/page': data,
  })
  await shows('枸杞子 ￥16.90 ￥15.50 厂家：云汀本草')
  await shows('菊花 ￥9.90 厂家：云汀本草')
  expect(topScreen.value.share?.().path).toBe('/promotionpages/topics/detail/detail?topic_id=3')
  // Just the file name counts here. Of 'a.png,b.png' each row shows the first picture in its
  // `_MID` form, while the banner keeps its name.
  const pictures = [...page.querySelectorAll('img')].map(({ src }) => src.split('/').at(-1))
  expect(pictures).toEqual(['banner.png', 'a_MID.png', 'a_MID.png'])
  expect(page.querySelector<HTMLElement>('.topic-goods')?.style.backgroundColor).toBe('rgb(1, 2, 3)')
  await tap('菊花')
  expect(formatAddress(topScreen.value)).toBe('/promotionpages/topics/goods_detail/goods_detail?id=2')
})
