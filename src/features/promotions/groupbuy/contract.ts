import { endpoint, pageOf } from '../../../services/endpoint.ts'
import { noSaleControl } from '../../goods/contract.ts'
import { goodsFields, noPromotionGoods } from '../contract.ts'

/** Large quantities at the group-buy price. */
export type GroupbuyGoods = typeof noGroupbuyGoods
const noGroupbuyGoods = {
  ...noPromotionGoods,
  sale_control: noSaleControl,
  groupbuy_id: 0,
  groupbuy_price: '',
  sell_num: 0,
}
export const groupbuyPage = endpoint('/groupbuy/api/goods/page', {
  fields: goodsFields,
  data: pageOf(noGroupbuyGoods),
})
