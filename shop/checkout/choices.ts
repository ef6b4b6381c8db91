import type { OrderSubmission } from '../../src/features/checkout/contract.ts'
import { readAs } from '../../src/platform/json.ts'
import { cardUnits } from '../member/levels/cards.ts'
import type { Call } from '../protocol.ts'
import type { DeliveryChoice } from './delivery.ts'
import { readInvoice } from './invoice.ts'

/** Reads what checkouts send. Records are sent as JSON. */
export function readChoices(fields: Call<OrderSubmission>['fields']) {
  const { delivery_type, store_id } = readAs(fields.delivery, { delivery_type: '', store_id: 0 })
  const delivery: DeliveryChoice = {
    type: delivery_type,
    store_id,
    mobile: readAs(fields.member_address, { mobile: '' }).mobile,
    askedTime: fields.buyer_ask_delivery_time ?? '',
  }
  const { latitude, longitude } = fields
  return {
    /** Where the customer is, and the store that was chosen in the app. */
    place: latitude && longitude ? { latitude: Number(latitude), longitude: Number(longitude) } : undefined,
    chosenStore: Number(fields.default_store_id ?? 0),
    delivery,
    coupon_id: readAs(fields.coupon, { coupon_id: 0 }).coupon_id,
    usesBalance: fields.is_balance === '1',
    usesPoints: fields.is_point === '1',
    settle_type_id: Number(fields.settle_type_id ?? 1),
    receipt_type: Number(fields.receipt_type ?? 1),
    card:
      fields.is_open_card === '1' ? cardUnits.find((unit) => unit === fields.member_card_unit) : undefined,
    invoice: readInvoice(fields),
    buyer_message: fields.buyer_message ?? '',
    /** Kept as sent, because what these may contain depends on the goods. */
    freeGoodsMap: fields.freeGoodsMap,
    form_data: fields.form_data,
  }
}
