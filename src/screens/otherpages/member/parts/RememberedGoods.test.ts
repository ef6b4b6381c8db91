/*
 * Renders the goods card by itself, with a record read through the real contract, and checks its
 * facts, its price and where a tap leads.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { followedGoods } from '@/features/goods/rememberedContract'
import { readAs } from '@/platform/json'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import RememberedGoods from './RememberedGoods.vue'

const facts = {
  attr_specs: '250g',
  attr_place: '甘肃陇西',
  attr_factory: '云汀本草',
  attr_validity: '2028-03-01',
  attr_production_date: '2026-03-01',
}

// Medicinal goods show place and production date where others show the validity. Without the right
// to see prices, a notice replaces the price, although one is passed in.
test.each([
  [0, 1, '黄芪片规格：250g库存：80效期：2028-03-01厂家：云汀本草￥13.41'],
  [1, 1, '黄芪片规格：250g库存：80产地：甘肃陇西生产日期：2026-03-01厂家：云汀本草￥13.41'],
  [0, 0, '黄芪片规格：250g库存：80效期：2028-03-01厂家：云汀本草无权查看'],
])(
  'goods of the kind %i say what matters, with a price if the customer may see it: %i',
  async (is_medicinal, view_price, said) => {
    const record = { sku_id: 70, is_medicinal, stock: 80, attr: facts, sale_control: { view_price } }
    // Failing here stops the test with a clear message if the contract drops the record.
    const goods = readAs({ list: [record] }, followedGoods.data)?.list[0] ?? expect.fail('no goods')
    const card = () => h(RememberedGoods, { goods, name: '黄芪片', price: '13.41' })
    const { text, tap } = openScreen({ render: card }, '/otherpages/member/collection/collection', {})
    expect(text()).toBe(said)
    await tap('黄芪片')
    expect(topScreen.value).toMatchObject({ path: '/pages/goods/detail/detail', query: { sku_id: '70' } })
  },
)
