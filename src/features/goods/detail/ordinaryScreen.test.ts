/*
 * Checks which single button ordinary goods get, from fields merged over goods with a stock of 9.
 * Rows that combine several conditions fix the order in which `ordinaryButton` tests them.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoodsRecord } from '../detailContract'
import { ordinaryButton } from './ordinaryScreen'

const specifications = { sku_spec_format: [{ spec_name: '规格', spec_value_name: '10片' }] }
/**
 * All 5 allowed units are already bought. Rows change one field at a time to show that each part
 * of the condition is needed.
 */
const limited = { is_limit: 1, limit_type: 2, max_buy: 5, purchased_num: 5 }
/**
 * The message refuses the customer because `is_member_by` is 0 beside it.
 */
const mayNot = (not_buy_msg: string) => ({ sale_control: { is_member_by: 0, not_buy_msg } })
const mainGoods = { is_commodity: { mainGoods: { sku_id: 3 } } }
const tieIn = { bundle_goods: { bundleSaleGoods: [] } }

// Sold-out goods with specifications keep their button, since another specification may be in
// stock. A refusal of the customer comes before the link to the main goods.
test.each([
  ['in stock', {}, '加入购物车'],
  ['sold out', { stock: 0 }, '库存不足'],
  ['sold out and not for this customer', { stock: 0, ...mayNot('经营权限不够') }, '经营权限不够'],
  ['sold out in one specification', { stock: 0, ...specifications }, '加入购物车'],
  ['bought up to the limit', limited, '已达最大限购数量'],
  ['bought less than the limit', { ...limited, purchased_num: 4 }, '加入购物车'],
  ['with a limit for each order', { ...limited, limit_type: 1 }, '加入购物车'],
  ['without a limit', { ...limited, max_buy: 0 }, '加入购物车'],
  ['outside the business scope', { is_in_business_scope: 0, ...mayNot('无经营权限') }, '您暂无经营权限!'],
  ['not for this customer', { ...mayNot('资质审核中'), ...mainGoods }, '资质审核中'],
  ['that are only sold with others', { ...mainGoods, ...tieIn }, '当前为副商品,点击前往主商品购买!'],
  ['that others are only sold with', { ...tieIn, is_virtual: 1 }, '当前为主商品,点击加入购物车'],
  ['without delivery', { is_virtual: 1 }, '立即购买'],
  ['without delivery, in several specifications', { is_virtual: 1, ...specifications }, undefined],
])('goods %s have the button %s', (_, fields, text) => {
  const goods = readAs({ stock: 9, ...fields }, noGoodsRecord)
  expect(ordinaryButton(goods)?.text).toBe(text)
})
