/*
 * Goes through the checks in a fixed order and returns the text of the first that fails, or
 * `undefined` if none does. Virtual goods and pickup return before the address is looked at, and
 * only local delivery gets as far as the hours.
 */
import { isWithin } from '@/services/time'
import { isMobile } from '@/ui/form/formValidator'
import type { OrderCreateData, OrderPaymentData } from '../contract'
import type { CheckoutKind } from '../kind'
import type { DeliveryHours } from './deliveryHours'

type Proposed = Pick<OrderPaymentData, 'is_virtual' | 'member_address'>
type Choices = Pick<OrderCreateData, 'delivery' | 'member_address' | 'buyer_ask_delivery_time'>

/** Why an order can't be delivered or picked up as chosen, in the words that the customer reads. */
export function deliveryFault(
  { is_virtual, member_address: address }: Proposed,
  { delivery, member_address: contact, buyer_ask_delivery_time: time = '' }: Choices,
  hours: DeliveryHours,
  {
    withoutMobile,
    needsWay,
    needsHours,
    comesLater,
    noStore,
  }: Omit<NonNullable<CheckoutKind['delivery']>, 'isNeeded'> = {},
): string | undefined {
  const mobile = contact?.mobile ?? ''
  if (is_virtual) {
    if (withoutMobile) return undefined
    if (!mobile) return '请输入您的手机号码'
    return isMobile(mobile) ? undefined : '请输入正确的手机号码'
  }
  if (delivery.delivery_type === 'store') {
    if (!delivery.store_id) return noStore ?? '没有可提货的门店,请选择其他配送方式'
    if (!mobile) return '请输入预留手机'
    return isMobile(mobile) ? undefined : '请输入正确的预留手机'
  }
  if (!address) return '请先选择您的收货地址'
  if (needsWay && !delivery.delivery_type) return '店铺未设置配送方式'
  if (delivery.delivery_type !== 'local') return undefined
  if (!hours.isSet) return needsHours ? '店铺未设置配送时间' : undefined
  // A later delivery is accepted here without comparing its time with the hours.
  if (!hours.isOpen) return comesLater ? undefined : '本店已休息'
  const { start, end } = hours
  if (start === end || isWithin(time, [start, end])) return undefined
  // Times are compared as text, which works because they have leading zeros. In a window from
  // 22:00 to 02:00, a refused 02:01 is less than `start` and so counts as too early.
  return time < start ? '送达时间不能小于配送开始时间' : `送达时间范围：${start}~${end}`
}
