import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoods } from '../contract'
import { goodsLabels } from './goodsLabels'

const read = (sent: object) => readAs(sent, noGoods)

test.each([
  [{ is_getfree: 1, promotion_label: 'seckill', wholesale_goods_id: 3 }, ['换购', '秒杀', '阶梯']],
  [{ get_free_goods: {}, promotion_label: 'discount', wholesale_goods_id: 0 }, ['换购', '特价']],
  [{ promotion_label: 'wholesale', get_free_goods: null }, ['阶梯']],
])('the promotions of %j are %j', (goods, texts) => {
  expect(goodsLabels(read(goods), 'promotion').map(({ text }) => text)).toEqual(texts)
})

test('the shop chooses the colours of a label', () => {
  const goods = { attr: '{"attr_country_code":"X1"}', is_jc: '1', traceability_code: 0 }
  const promotion_color = { collect_background_color: '#000', collect_font_color: '#eee' }
  expect(goodsLabels(read({ ...goods, promotion_color }), 'code')).toEqual([
    { text: '国家码', background: '#6DD4C4' },
    { text: '集采', background: '#000', color: '#eee' },
  ])
})
