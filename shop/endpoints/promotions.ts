/*
 * Serves goods pages for several kinds of promotion from one seeded list. Two of the paths blank
 * the prices for visitors who may not see them; the others send the goods as they are.
 */
import { ok, type Call, type Handlers } from '../protocol.ts'
import { saleControlFor } from '../qualifications.ts'
import { promotionGoods } from '../seed/promotions.ts'

/** The first goods of a promotion, or the ones asked for. */
function chosenGoods({ fields }: Call) {
  // Empty parts are dropped: "3,,5" gives 3 and 5, and an empty text counts as no ids. Chosen
  // goods keep the order of promotionGoods, not that of the ids.
  const ids = (fields.goods_id_arr ?? fields.id_arr ?? '').split(',').filter(Boolean)
  return ids.length
    ? promotionGoods.filter(({ groupbuy_id }) => ids.includes(String(groupbuy_id)))
    : promotionGoods.slice(0, Number(fields.page_size))
}

const openPage = (call: Call) => ok({ list: chosenGoods(call) })

/** Here only those see prices who may buy. */
const controlledPage = (call: Call) => {
  const { shop, visitor } = call
  const sale_control = saleControlFor(shop.qualifications, visitor)
  const { view_price } = sale_control
  // The blank prices must be spread after the goods to overwrite them.
  return ok({
    list: chosenGoods(call).map((goods) => ({
      ...goods,
      ...(!view_price && { price: '', pintuan_price: '', groupbuy_price: '' }),
      sale_control: { view_price: Boolean(view_price), not_buy_msg: sale_control.not_buy_msg ?? '' },
    })),
  })
}

export const promotionEndpoints: Handlers = {
  '/pintuan/api/goods/page': controlledPage,
  '/groupbuy/api/goods/page': controlledPage,
  '/pinfan/api/goods/page': openPage,
  '/bargain/api/goods/page': openPage,
  '/presale/api/goods/page': openPage,
}
