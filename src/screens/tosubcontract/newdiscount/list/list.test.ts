/*
 * Searches the discounted goods, starting from a keyword in the address, then with another word,
 * and finally with none.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Discounts from './list.vue'

test('a customer searches the goods at a discount, and sees all of them again after clearing the words', async () => {
  const goods = [
    { sku_id: 1, goods_name: '枸杞子' },
    { sku_id: 2, goods_name: '热敷贴' },
  ]
  // The reply filters by the keyword it receives, so the names on the screen prove what was sent.
  // A request without a keyword counts as an empty one, which matches both goods.
  const { page, enter, tap } = openScreen(Discounts, '/tosubcontract/newdiscount/list/list?keyword=枸杞', {
    'Discount/page': ({ keyword = '' }) => ({
      list: goods.filter(({ goods_name }) => goods_name.includes(keyword)),
    }),
  })
  const names = () => [...page.querySelectorAll('article h2')].map(({ textContent }) => textContent.trim())
  await expect.poll(names).toEqual(['枸杞子'])
  await enter('请输入您要搜索的商品', '热敷')
  await tap('搜索')
  await expect.poll(names).toEqual(['热敷贴'])
  await tap('清空')
  await expect.poll(names).toEqual(['枸杞子', '热敷贴'])
})
