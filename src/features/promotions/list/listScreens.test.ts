/*
 * Checks what the rows of six promotion lists say, without mounting a screen. `rowWith` reads raw
 * fields by the list's own page contract and passes the result to its `rowOf`, so both are tested
 * together. The first table compares prices, joined by `pricesIn`, and the second compares chips
 * and lines. The cases are functions, so a row is made only when its test runs.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import { bargainList } from '../bargain/listScreen'
import { groupbuyList } from '../groupbuy/listScreen'
import { pinfanList } from '../pinfan/listScreen'
import { pintuanList } from '../pintuan/listScreen'
import { presaleList } from '../presale/listScreen'
import { wholesaleList } from '../wholesale/listScreen'
import type { PromotionGoods } from '../contract'
import type { ListRules } from './listRules'

/** The row of goods for which the shop sends these fields. */
function rowWith<Goods extends PromotionGoods>(rules: ListRules<Goods>, fields: object) {
  // Fields that a case leaves out are filled in by the contract: a groupbuy row without
  // `goods_stock` reads 库存0件.
  const [goods] = readAs({ list: [fields] }, rules.promotion.goodsPage.data)?.list ?? []
  if (!goods) throw new Error('no goods')
  return rules.rowOf(goods)
}

/** The prices in such a row. */
function pricesIn<Goods extends PromotionGoods>(rules: ListRules<Goods>, fields: object) {
  // Prices that are missing or empty drop out, so the text has one part for each price shown.
  const { price, otherPrice, oldPrice } = rowWith(rules, fields)
  return [price, otherPrice, oldPrice].filter(Boolean).join(' ')
}

/**
 * `view_price` decides whether the price may be seen; when it is 0, `not_buy_msg` takes the place
 * of the number.
 */
const visible = { sale_num: 7, sale_control: { view_price: 1 } }
const hidden = { price: '0.00', sale_control: { view_price: 0, not_buy_msg: '资质审核中' } }

// A floor price of 0.00 must still appear as ￥0.00, although `sentPrice` gives nothing for zero. A
// pinfan row names the price for buying alone only if `is_single_buy` is 1.
test.each([
  ['a hidden price', () => pricesIn(pintuanList, { ...hidden, pintuan_price: '0.00' }), '￥资质审核中'],
  ['a hidden price', () => pricesIn(groupbuyList, { ...hidden, groupbuy_price: '0.00' }), '￥资质审核中'],
  ['a hidden price', () => pricesIn(wholesaleList, { ...hidden, sale_num: 7 }), '￥资质审核中 已售7件'],
  [
    'a saving on a price above 100',
    () => pricesIn(groupbuyList, { price: '100.00', groupbuy_price: '89.00' }),
    '￥89.00 ￥100.00',
  ],
  [
    'a saving on a price above 100',
    () => pricesIn(pintuanList, { price: '100.00', pintuan_price: '89.00' }),
    '￥89.00 单购价：￥100.00',
  ],
  [
    'a saving on a price above 100',
    () => pricesIn(bargainList, { price: '100.00', floor_price: '89.00' }),
    '￥89.00 ￥100.00',
  ],
  [
    'a saving for groups, if the goods are also sold alone',
    () => pricesIn(pinfanList, { price: '100.00', pintuan_price: '89.00', is_single_buy: 1 }),
    '￥89.00 单购价：￥100.00',
  ],
  ['goods only for groups', () => pricesIn(pinfanList, { price: '20.00', pintuan_price: '9.90' }), '￥9.90'],
  [
    'a bargain down to nothing',
    () => pricesIn(bargainList, { price: '20.00', floor_price: '0.00' }),
    '￥0.00 ￥20.00',
  ],
  [
    'one price for all quantities',
    () => pricesIn(wholesaleList, { ...visible, min_price: '5.00', max_price: '5.00' }),
    '￥5.00 已售7件',
  ],
  ['a member price', () => pricesIn(presaleList, { price: '20.00', member_price: '18.80' }), '￥18.80'],
])('a row with %s says so', (_, prices, shown) => {
  // The token has to be set before `prices()` makes the row, so that the row is made for a session
  // with a token.
  renewToken('token')
  expect(prices()).toBe(shown)
})

// Zero counts differ by list: pintuan leaves out the units sold when there are none, while
// groupbuy does state a stock of 0.
test.each([
  ['nobody has bought', () => rowWith(pintuanList, { pintuan_num: 5 }), '5人团'],
  ['others have bought', () => rowWith(pintuanList, { pintuan_num: 5, order_num: 7 }), '已团7件 5人团'],
  [
    'have a national code',
    () => rowWith(groupbuyList, { attr: { attr_country_code: 'X1' } }),
    '国家码 库存0件',
  ],
  [
    'are booked with a deposit that takes nothing off',
    () => rowWith(presaleList, { presale_deposit: '15.00', presale_price: '0.00' }),
    '',
  ],
  ['have none', () => rowWith(groupbuyList, { goods_stock: 9 }), '库存9件'],
])('a row with goods that %s says no more than that', (_, row, text) => {
  const { chips = [], lines } = row()
  expect([...chips, ...lines].join(' ')).toBe(text)
})
