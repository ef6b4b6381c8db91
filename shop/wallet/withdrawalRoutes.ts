/*
 * Lets members apply for withdrawals and look them up. An application passes its checks here
 * before `shop.withdrawals` records it and takes the money from the wallet. Amounts stay in cents
 * inside and become yuan texts in `withdrawalRecord` and `sumOf`, just before they are sent.
 */
import { withdrawConfig } from '../../src/features/member/contract.ts'
import {
  applyForWithdrawal,
  updateWechatIds,
  wechatIds,
  withdrawalDetail,
  withdrawalPage,
  withdrawInfo,
  type Withdrawal as WithdrawalRecord,
} from '../../src/features/wallet/payout/contract.ts'
import { formatCents, toCents } from '../../src/services/money.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { transferNames } from './bankAccounts.ts'
import { withdrawSettings, type Withdrawal } from './withdrawals.ts'

/**
 * The `Record` type demands an entry for each status, so a new one in `Withdrawal` won't compile
 * until it has a number and a name here.
 */
const statuses: Record<Withdrawal['status'], Pick<WithdrawalRecord, 'status' | 'status_name'>> = {
  applied: { status: 0, status_name: '待审核' },
  paid: { status: 2, status_name: '已转账' },
  refused: { status: -1, status_name: '已拒绝' },
}

function withdrawalRecord(withdrawal: Withdrawal): WithdrawalRecord {
  const { withdraw_no, amount, fee, to, status, refuse_reason, apply_time, payment_time } = withdrawal
  // The fee comes out of the amount applied for: 10000 cents with a fee of 50 show as 100.00, 0.50
  // and 99.50 yuan.
  return {
    id: String(withdrawal.id),
    withdraw_no,
    refuse_reason,
    apply_time,
    payment_time,
    ...statuses[status],
    apply_money: formatCents(amount),
    service_money: formatCents(fee),
    money: formatCents(amount - fee),
    transfer_type_name: transferNames[to.transfer_type] ?? '',
    realname: to.realname,
    bank_name: to.bank_name,
    account_number: to.account_number,
  }
}

/**
 * Adds whole cents and formats once, which avoids the rounding errors of adding decimal yuan.
 */
const sumOf = (withdrawals: Withdrawal[]) =>
  formatCents(withdrawals.reduce((sum, { amount }) => sum + amount, 0))

export const withdrawalRoutes = [
  on(withdrawConfig, () => ok(withdrawSettings)),
  on(withdrawInfo, ({ shop, member }) => {
    const withdrawals = shop.withdrawals.of(member().member_id)
    return ok({
      config: withdrawSettings,
      member_info: {
        // More decimals than can be paid out.
        balance_money: `${shop.wallets.of(member()).balance_money}7`,
        balance_withdraw: sumOf(withdrawals.filter(({ status }) => status === 'paid')),
        balance_withdraw_apply: sumOf(withdrawals.filter(({ status }) => status === 'applied')),
      },
    })
  }),

  on(applyForWithdrawal, ({ fields, shop, member }) => {
    const { apply_money, transfer_type = '', realname = '', mobile = '' } = fields
    const { bank_name = '', account_number = '' } = fields
    // Accepts digits with at most two decimals: '12.5' becomes 1250 cents. '12.345', '-5' or a
    // missing amount become 0, which is refused below.
    const amount = /^\d+(\.\d{1,2})?$/.test(apply_money ?? '') ? toCents(apply_money) : 0
    if (!withdrawSettings.is_use) throw new Refusal('商家未开启提现')
    if (!transferNames[transfer_type] || !realname) throw new Refusal('请先添加提现方式')
    if (!amount) throw new Refusal('请输入提现金额')
    // Compared in cents, since the wallet keeps its balance as text. `apply` doesn't look at the
    // balance itself, so this has to come before it.
    if (amount > toCents(shop.wallets.of(member()).balance_money)) {
      throw new Refusal('提现金额超出可提现金额')
    }
    // The minimum is set in yuan: 10 becomes 1000 cents, so an amount of 999 cents is refused.
    if (amount < toCents(withdrawSettings.min)) throw new Refusal('提现金额小于最低提现金额')
    // Takes the money right away, so the balance check of a following application already sees
    // what is left.
    shop.withdrawals.apply(member(), amount, { transfer_type, realname, mobile, bank_name, account_number })
    return ok()
  }),

  // Every code is taken for a different WeChat user.
  on(wechatIds, ({ fields }) => ok({ openid: `openid-${fields.code}`, unionid: `unionid-${fields.code}` })),
  on(updateWechatIds, ({ member }) => {
    member()
    return ok()
  }),

  on(withdrawalPage, ({ fields, shop, member }) =>
    ok(pageOf(shop.withdrawals.of(member().member_id).map(withdrawalRecord), fields)),
  ),
  on(withdrawalDetail, ({ fields, shop, member }) => {
    // Searches the member's own withdrawals, so the id of someone else's is refused just like an
    // unknown one.
    const withdrawal = shop.withdrawals.of(member().member_id).find(({ id }) => id === Number(fields.id))
    if (!withdrawal) throw new Refusal('提现记录不存在')
    return ok(withdrawalRecord(withdrawal))
  }),
]
