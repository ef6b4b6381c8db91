/*
 * Taps through search words, orders and columns, and compares the full list of requests after each
 * step. As the list only grows, a request too many shows up at the next comparison, even if the
 * step that caused it wasn't checked itself.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import GoodsList from './goods_list.vue'

test('a list of goods has the words, the order and the columns that the customer has chosen', async () => {
  const goods = { sku_id: 7, sku_name: '枸杞子 250g' }
  const { tap, enter, sentTo, shows, page } = openScreen(
    GoodsList,
    '/otherpages/fenxiao/goods_list/goods_list?keyword=枸杞',
    { 'goods/page': { count: 1, list: [goods] }, 'goodscategory/tree': [] },
  )
  const asked = () => sentTo('goods/page').map(({ keyword, order, sort }) => `${keyword} ${order} ${sort}`)
  await shows('枸杞子')
  // No order is chosen at first, which leaves two spaces between the word and the direction.
  const requests = ['枸杞  desc']
  const asks = async (...more: string[]) => {
    requests.push(...more)
    await expect.poll(asked).toEqual(requests)
  }
  await asks()
  await tap('价格')
  // The first tap on the price sorts upwards, and the second turns the direction round.
  await asks('枸杞 discount_price asc')
  await tap('价格')
  await asks('枸杞 discount_price desc')
  // Words that are only typed don't count yet.
  await enter('请输入您要搜索的商品', '菊花')
  await tap('销量')
  await asks('枸杞 sale_num desc')
  // A second tap changes nothing.
  await tap('销量')
  page.querySelector('form')?.dispatchEvent(new Event('submit'))
  await asks('菊花 sale_num desc')
  await tap('清空')
  await asks(' sale_num desc')
  await tap('综合')
  // 综合 takes back both order and direction, so just the two separating spaces are left.
  await asks('  ')

  const isInColumns = () => page.querySelector('.fenxiao-cards') !== null
  const layouts = [isInColumns()]
  for (const name of ['双列显示', '单列显示']) {
    await tap(name)
    layouts.push(isInColumns())
  }
  expect(layouts).toEqual([false, true, false])
})
