/*
 * Joins the routes for bank accounts, the ledger, levels and withdrawals with those for recharges.
 * Creating a recharge credits nothing by itself: it opens a payment and passes along a callback
 * that calls `credit`.
 */
import {
  createRecharge,
  rechargeConfig,
  rechargeOrders,
  rechargePackages,
} from '../../src/features/wallet/recharge/contract.ts'
import { levelRoutes } from '../member/levels/routes.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { bankAccountRoutes } from './bankAccountRoutes.ts'
import { ledgerRoutes } from './ledgerRoutes.ts'
import { amountOf, credit, packages } from './recharges.ts'
import { withdrawalRoutes } from './withdrawalRoutes.ts'

export const walletRoutes = [
  ...bankAccountRoutes,
  ...ledgerRoutes,
  ...levelRoutes,
  ...withdrawalRoutes,

  on(rechargeConfig, () => ok({ is_use: 1 })),
  on(rechargePackages, ({ fields }) => ok(pageOf(packages, fields))),
  on(rechargeOrders, ({ fields, shop, member }) => {
    const { member_id } = member()
    return ok(
      pageOf(
        shop.recharges.filter((recharge) => recharge.member_id === member_id),
        fields,
      ),
    )
  }),
  on(createRecharge, ({ fields, shop, member }) => {
    // Looked up before the payment opens, so the callback credits the customer who ordered.
    const customer = member()
    const id = Number(fields.recharge_id)
    // Packages are numbered from 1, which leaves 0 or a missing id to mean a free amount. Id 2
    // costs 980.00, while a `face_value` of '300' without an id costs 300.00.
    const offer = id ? packages.find(({ recharge_id }) => recharge_id === id) : amountOf(fields.face_value)
    if (!offer) throw new Refusal(id ? '该充值套餐已下架' : '充值金额须为 1 至 9999999 元的整数')
    const { buy_price: pay_money, face_value } = offer
    return ok(
      shop.payments.open({ pay_money, pay_body: `余额充值 ${face_value} 元` }, () =>
        credit(shop, customer, offer),
      ),
    )
  }),
]
