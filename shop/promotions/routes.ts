import {
  bargainPage,
  groupbuyPage,
  pinfanPage,
  pintuanPage,
  presalePage,
} from '../../src/features/promotions/contract.ts'
import { saleControlFor } from '../goods/salesControl.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { promotionGoods } from './seed.ts'

/** A page of a promotion's goods, or the ones asked for. */
function chosenGoods(fields: { page?: string; page_size?: string }, chosen = '') {
  const ids = chosen.split(',').filter(Boolean)
  const goods = promotionGoods.filter(({ groupbuy_id }) => ids.includes(String(groupbuy_id)))
  return ids.length ? { list: goods } : pageOf(promotionGoods, fields)
}

/** Here only those see prices who may buy. */
function controlledGoods({
  fields,
  shop,
  visitor,
}: Call<{ goods_id_arr?: string; page?: number; page_size?: number }>) {
  const sale_control = saleControlFor(shop.qualifications, visitor)
  const page = chosenGoods(fields, fields.goods_id_arr)
  const hidden = sale_control.view_price ? {} : { price: '', pintuan_price: '', groupbuy_price: '' }
  return { ...page, list: page.list.map((goods) => ({ ...goods, ...hidden, sale_control })) }
}

export const promotionRoutes = [
  on(pintuanPage, (call) => ok(controlledGoods(call))),
  on(groupbuyPage, (call) => ok(controlledGoods(call))),
  on(pinfanPage, ({ fields }) => ok(chosenGoods(fields, fields.goods_id_arr))),
  on(bargainPage, ({ fields }) => ok(chosenGoods(fields, fields.id_arr))),
  on(presalePage, ({ fields }) => ok(chosenGoods(fields, fields.goods_id_arr))),
]
