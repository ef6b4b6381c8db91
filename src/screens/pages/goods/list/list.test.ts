import { test } from 'vitest'
import { eventually, openScreen } from '../../../../../tests/support/openScreen'
import GoodsList from './list.vue'

test.each([
  ['有', '1'],
  ['无', '2'],
])('an agent who looks for goods with the stock "%s" finds those', async (choice, is_ifstock) => {
  const { tap, sentTo } = openScreen(GoodsList, '/pages/goods/list/list?ifAllType=true&showCommission=true', {
    goodsBreedPage: { code: 0, data: [{ sku_id: 7, goods_name: '枸杞子' }], total: 1 },
  })
  await tap('筛选')
  await tap(choice)
  await tap('确定')
  await eventually(() => sentTo('goodsBreedPage').at(-1)).toMatchObject({ is_ifstock })
  await tap('筛选')
  await tap('重置')
  await tap('确定')
  await eventually(() => sentTo('goodsBreedPage').at(-1)).toMatchObject({ is_ifstock: '' })
})
