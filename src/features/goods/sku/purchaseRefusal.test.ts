/*
 * Expects the first refusal that applies. Rows with several reasons fix their order: goods off the
 * shelves, then business scope, then the right to buy, then tied goods. With `is_member_by` 1 even
 * a given `not_buy_msg` is ignored.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoodsRecord } from '../detailContract'
import { purchaseRefusal } from './purchaseRefusal'

const tiedTo = { is_commodity: { mainGoods: { sku_id: 3 } } }
const mayNot = { sale_control: { view_price: 1, is_member_by: 0 } }

test.each([
  [{}, ''],
  [{ goods_state: 0, ...mayNot }, '该商品已下架'],
  [{ is_in_business_scope: 0, ...mayNot }, '您暂无经营权限!'],
  [{ ...mayNot, ...tiedTo }, '暂无权限'],
  [{ sale_control: { not_buy_msg: '资质审核中' } }, '资质审核中'],
  [{ sale_control: { is_member_by: 1, not_buy_msg: '登录可见' } }, ''],
  [tiedTo, '当前为副商品,请前往主商品购买!'],
])('goods with %j are refused with "%s"', (fields, refusal) => {
  expect(purchaseRefusal(readAs(fields, noGoodsRecord))).toBe(refusal)
})
