import { endpoint, typed } from '../../../services/endpoint.ts'
import { orderCreation } from '../../checkout/contract.ts'

/** What a blind box held. */
export type BlindBoxPrize = typeof noBlindBoxPrize
const noBlindBoxPrize = {
  sku_id: 0,
  sku_name: '',
  sku_image: '',
  /** In seconds. */
  end_time: 0,
  /** 1: nothing to deliver. */
  is_virtual: 0,
}

/** The prize of a box that was paid for with this trade number. */
export const boxDetail = endpoint('/blindbox/api/order/boxDetail', {
  fields: typed<{ out_trade_no: string }>(),
  data: noBlindBoxPrize,
  needs: 'sku_id',
})

/** Sends the prize. `data` is the id of the order. What the choices change is asked as in an ordinary order. */
export const prizeOrder = orderCreation<{ blindbox_goods_id: number; out_trade_no: string; sku_id: number }>(
  '/blindbox/api/order/create',
)
