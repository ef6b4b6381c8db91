/*
 * Follows the keyword through a search of one category: from the address, from the field and after
 * clearing, while the category stays the same.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Varieties from './list.vue'

test('a salesman who clears the search sees all goods of the category again', async () => {
  const { sentTo, enter, tap } = openScreen(
    Varieties,
    '/tosubcontract/varieties/list/list?category_id=4&keyword=胶囊',
    { goodsListSc: { list: [] } },
  )
  // Looks at the latest request, as each search sends a new one.
  const asked = () => sentTo('goodsListSc').at(-1)
  await expect.poll(asked).toMatchObject({ keyword: '胶囊', category_id: '4', page: '1' })
  await enter('请输入您要搜索的商品', '片')
  await tap('搜索')
  await expect.poll(asked).toMatchObject({ keyword: '片', category_id: '4' })
  await tap('清空')
  // Clearing must send an empty keyword and start from page 1 again.
  await expect.poll(asked).toMatchObject({ keyword: '', category_id: '4', page: '1' })
})
