import { noMedicine } from '../../goods/contract.ts'
import { typed } from '../../../services/endpoint.ts'
import { orderEndpoints } from '../../checkout/contract.ts'

/** What points buy, alone or with money. */
const noExchangeInfo = {
  /** 1 goods, 2 a coupon, 3 a red packet. */
  type: 0,
  name: '',
  image: '',
  /** 1: `price` may be due besides the points. Both are for one piece. */
  pay_type: 0,
  point: 0,
  price: '0.00',
}

/** `id` is the `exchange_id` of the item. */
export const pointOrder = orderEndpoints('/pointexchange/api/ordercreate', {
  seed: typed<{ id: number; sku_id: number; num: number }>(),
  terms: {
    exchange_info: noExchangeInfo,
    goods_info: noMedicine,
    /** The points for all pieces. */
    point: 0,
  },
})
