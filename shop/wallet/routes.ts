import { couponCount, firstCard, signStatus, withdrawConfig } from '../../src/features/member/contract.ts'
import {
  createRecharge,
  rechargeOrders,
  rechargePackages,
} from '../../src/features/payment/rechargeContract.ts'
import { toCents } from '../../src/services/money.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { amountOf, packages } from './recharges.ts'

export const walletRoutes = [
  on(couponCount, ({ member, shop }) => ok(shop.wallets.of(member()).coupons)),
  on(firstCard, ({ member }) => ok(member().role === 'customer' ? { level_name: '黑金会员卡' } : null)),
  on(signStatus, () => ok({ is_use: 1 })),
  on(withdrawConfig, () => ok({ is_use: 1 })),

  on(rechargePackages, ({ fields }) => ok(pageOf(packages, fields))),
  on(rechargeOrders, ({ fields, shop, member }) => ok(pageOf(shop.recharges.of(member().member_id), fields))),
  on(createRecharge, ({ fields, shop, member }) => {
    const customer = member()
    const id = Number(fields.recharge_id)
    const offer = id ? packages.find(({ recharge_id }) => recharge_id === id) : amountOf(fields.face_value)
    if (!offer) throw new Refusal(id ? '该充值套餐已下架' : '充值金额须为 1 至 9999999 元的整数')
    const { buy_price: pay_money, face_value, point } = offer
    return ok(
      shop.payments.open({ pay_money, pay_body: `余额充值 ${face_value} 元` }, () => {
        const record = {
          from_type: 'memberrecharge',
          type_tag: shop.recharges.add(customer.member_id, offer),
        }
        shop.wallets.book(customer, { ...record, account: 'balance_money', amount: toCents(face_value) })
        shop.wallets.book(customer, { ...record, account: 'point', amount: point })
      }),
    )
  }),
]
