/*
 * Checks the texts about levels and cards with plain data and no page: the growth still missing,
 * the benefits under each wording, and the periods for which a card is sold. Expected texts are
 * spelled out in full, so a change of wording or number format shows up here.
 */
import { expect, test } from 'vitest'
import { benefitsOf, type LevelKind } from './benefits'
import { noCustomerCard, noMemberLevel, type MemberLevel } from './contract'
import { growthAhead } from './growth'
import { periodsOf } from './periods'

/**
 * In rising order, because `growthAhead` takes the entry after the customer's own level as the
 * next one.
 */
const ladder = [
  { ...noMemberLevel, level_name: '普通', growth: 0 },
  { ...noMemberLevel, level_name: '银牌', growth: 100 },
  { ...noMemberLevel, level_name: '金牌', growth: 300 },
]

// On the own card at index 1 the target is 300, so growth 75 is 25 percent with 225.00 missing. A
// reached target gives a bare 0, without decimals. On another card it gives no text at all.
test.each([
  ['to the next level', 1, true, 75, { rate: 25, text: '再获得225.00成长值成为金牌' }],
  ['to a level that is reached already', 0, true, 120, { rate: 100, text: '再获得0成长值成为银牌' }],
  ['at the top', 2, true, 900, { text: '您现在已经是最高等级' }],
  ['on the card of a higher level', 2, false, 120.5, { rate: 40, text: '再获得179.50成长值成为金牌' }],
  ['on the card of a lower level', 1, false, 120, undefined],
  ['on the card of a level that is just reached', 1, false, 100, undefined],
  ['from nothing to nothing', 0, false, 0, undefined],
])('shows the way ahead %s', (_, selected, isOwn, growth, ahead) => {
  expect(growthAhead(ladder, selected, isOwn, growth)).toEqual(ahead)
})

// The first two cases share their figures to show how the wordings differ. The card with gifts
// alone stays empty because its full price yields no service line.
test.each<[string, LevelKind, Partial<MemberLevel>, string[]]>([
  [
    'a growth level',
    'growth',
    { is_free_shipping: 1, consume_discount: 95, point_feedback: '1.50', send_balance: '5.00' },
    ['提供商品包邮服务', '提供9.50折消费折扣', '提供1.50倍积分回馈倍率', '赠送5.00元红包'],
  ],
  [
    'a customer card',
    'card',
    { is_free_shipping: 1, consume_discount: 95, point_feedback: '1.50', send_balance: '5.00' },
    ['享受商品包邮服务', '部分商品下单可享9.5折优惠', '下单享1.5倍积分回馈', '赠送5红包'],
  ],
  ['a level that only gives', 'growth', { send_coupon: ',3,8,' }, ['赠送2张优惠券']],
  ['a card that only gives', 'card', { consume_discount: 100, send_point: 9 }, []],
  ['a level at the full price', 'growth', { consume_discount: 100 }, ['提供10.00折消费折扣']],
])('says what %s brings', (_, kind, level, texts) => {
  const groups = benefitsOf({ ...noMemberLevel, ...level }, kind)
  expect(groups.flatMap(({ lines }) => lines.map(({ text }) => text))).toEqual(texts)
})

test('cards are sold for the periods that have a name and a price', () => {
  // Only `month` passes: `decade` has no name, an empty price doesn't count, and "free" isn't a
  // number.
  const charge_rule = { month: 99, decade: 1, year: '', week: 'free' }
  expect(periodsOf({ ...noCustomerCard, charge_rule })).toEqual([
    { key: 'month', price: '99', title: '月卡', unit: '月' },
  ])
  // A price of 0 does count, unlike an empty one. The result keeps the order of the rule's keys.
  const long = periodsOf({ ...noCustomerCard, charge_rule: { quarter: 199, year: '599.00', week: 0 } })
  expect(long.map(({ price, title, unit }) => `${title} ${price}/${unit}`)).toEqual([
    '季卡 199/季',
    '年卡 599.00/年',
    '周卡 0/周',
  ])
})
