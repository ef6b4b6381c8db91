/*
 * Checks the small labels on goods cards, the one promotion by which goods are known, and the
 * plain tags and chips. The labels and the promotion get records read with `noGoods`, while the
 * plain helpers take the fields directly.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoods } from '../contract'
import { getGoodsPromotion } from '../goodsPromotion'
import { goodsLabels } from './goodsLabels'
import { plainChips, recommendedTag } from './plainTags'

const read = (sent: object) => readAs(sent, noGoods)

// Labels add up: a `wholesale_goods_id` of 3 gives 阶梯 beside 秒杀, and even an empty
// `get_free_goods` object counts, though null and an id of 0 don't.
test.each([
  [{ is_getfree: 1, promotion_label: 'seckill', wholesale_goods_id: 3 }, ['换购', '秒杀', '阶梯']],
  [{ get_free_goods: {}, promotion_label: 'discount', wholesale_goods_id: 0 }, ['换购', '特价']],
  [{ promotion_label: 'wholesale', get_free_goods: null }, ['阶梯']],
])('the promotions of %j are %j', (goods, texts) => {
  expect(goodsLabels(read(goods), 'promotion').map(({ text }) => text)).toEqual(texts)
})

test('the shop chooses the colours of a label', () => {
  const goods_label = [{ label_name: '热销', label_color: '#fee', font_color: '#c00' }]
  expect(goodsLabels(read({ goods_label }), 'group')).toEqual([
    { text: '热销', background: '#fee', color: '#c00' },
  ])
  // Only 集采 gets colours from the shop; the other two keep their own background, and `toEqual`
  // ignores their undefined colour.
  const goods = { attr: '{"attr_country_code":"X1"}', is_jc: '1', traceability_code: '1' }
  const promotion_color = { collect_background_color: '#000', collect_font_color: '#eee' }
  expect(goodsLabels(read({ ...goods, promotion_color }), 'code')).toEqual([
    { text: '国家码', background: '#6DD4C4' },
    { text: '集采', background: '#000', color: '#eee' },
    { text: '追溯码', background: '#F55E82' },
  ])
})

// Just one promotion is named: `get_free_goods` goes before the label, and the label before
// `bl_id`.
test.each([
  [{ get_free_goods: {}, promotion_label: 'seckill' }, '换购'],
  [{ promotion_label: 'seckill', bl_id: 3 }, '秒杀'],
  [{ promotion_label: 'discount' }, '折扣'],
  [{ promotion_label: 'wholesale' }, '阶梯'],
  [{ bl_id: 3 }, '组合套餐'],
  [{}, undefined],
])('goods with %j are known by the promotion %s', (goods, name) => {
  expect(getGoodsPromotion(read(goods))?.content).toBe(name)
})

test('plain cards say why the goods are recommended, and what is special about them', () => {
  expect([0, 1, 2, 3].map((recommend_way) => recommendedTag({ recommend_way }))).toEqual([
    '',
    '新品',
    '精品',
    '推荐',
  ])
  // `promotion_type` is text here, and '1' gives 特价 while 'presale' gives no chip.
  const goods = { attr: { attr_country_code: 'X1' }, is_getfree: 1, promotion_type: '1' }
  expect(plainChips(goods)).toEqual(['国家码', '换购', '特价'])
  expect(plainChips({ is_getfree: 0, promotion_type: 'presale' })).toEqual([])
})
