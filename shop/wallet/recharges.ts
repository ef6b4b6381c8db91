import type { RechargeOrder, RechargePackage } from '../../src/features/payment/rechargeContract.ts'
import { toCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import type { Wallets } from './wallets.ts'

/** What customers can buy for their balance. */
export const packages: readonly RechargePackage[] = [
  { face_value: '500.00', buy_price: '500.00', point: 50, growth: 0, coupon_id: '', coupon_name: '' },
  { face_value: '1000.00', buy_price: '980.00', point: 100, growth: 50, coupon_id: '', coupon_name: '' },
  {
    face_value: '3000.00',
    buy_price: '2900.00',
    point: 300,
    growth: 150,
    coupon_id: '1,2',
    coupon_name: '满300减30,满1000减120',
  },
  {
    face_value: '10000.00',
    buy_price: '9500.00',
    point: 1000,
    growth: 500,
    coupon_id: '1,2,3',
    coupon_name: '满300减30,满1000减120,满3000减400',
  },
].map((offer, index) => ({ ...offer, recharge_id: index + 1 }))

/** Any amount in whole yuan, without gifts. */
export const amountOf = (face_value = ''): RechargePackage | undefined =>
  /^[1-9]\d{0,6}$/.test(face_value)
    ? {
        recharge_id: 0,
        face_value: `${face_value}.00`,
        buy_price: `${face_value}.00`,
        point: 0,
        growth: 0,
        coupon_id: '',
        coupon_name: '',
      }
    : undefined

/** The paid recharges of all customers, the newest first. */
export function createRecharges(wallets: Wallets) {
  const orders: (RechargeOrder & { member_id: number })[] = []
  return {
    of: (member_id: number) => orders.filter((order) => order.member_id === member_id),
    /** Gives a customer what he has paid for. */
    credit(member: Member, offer: RechargePackage, create_time = Math.floor(Date.now() / 1000)) {
      const { member_id } = member
      const { point, growth, coupon_id, buy_price, face_value } = offer
      const order_no = `CZ${create_time}${String(orders.length + 1).padStart(4, '0')}`
      orders.unshift({ member_id, order_no, create_time, buy_price, point, growth, coupon_id })
      const record = { from_type: 'memberrecharge', type_tag: orders.length, create_time } as const
      wallets.book(member, { ...record, account: 'balance_money', amount: toCents(face_value) })
      wallets.book(member, { ...record, account: 'point', amount: point })
      wallets.book(member, { ...record, account: 'growth', amount: growth })
    },
  }
}
