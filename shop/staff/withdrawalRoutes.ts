import {
  applyForPayout,
  monthlyStatements,
  withdrawalInfo,
  withdrawalList,
  withdrawalMoney,
} from '../../src/features/staff/withdrawalContract.ts'
import { readAs } from '../../src/platform/json.ts'
import { formatCents, toCents } from '../../src/services/money.ts'
import { timeStampTurnTime } from '../../src/services/time.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { transferNames } from '../wallet/bankAccounts.ts'
import { staffMember } from './access.ts'
import {
  applyFor,
  payoutsOf,
  payoutSettings,
  payoutTotals,
  statementsOf,
  withdrawable,
  type Payout,
  type Statement,
} from './payouts.ts'
import { daysBetween, isIn, monthsBetween, staffPageOf } from './sales.ts'

const statementStatuses: Record<Statement['status'], [number: number, name: string]> = {
  counting: [0, '统计中'],
  paid: [1, '已提现'],
  applied: [2, '提现中'],
  open: [3, '待提现'],
}

function statementRecord({ id, kind, amount, month, status }: Statement) {
  const [withdraw_status, withdraw_status_name] = statementStatuses[status]
  return {
    id,
    withdraw_status,
    withdraw_status_name,
    type: kind,
    money: formatCents(amount),
    statistics_time: month,
  }
}

const payoutStatuses: Record<Payout['status'], number> = { applied: 1, paid: 2, refused: 3 }

/** What an application asks for. Only the ids of the statements are read from it, as the shop knows their amounts itself. */
function askedFor({ fields, shop, salesman }: Call<{ data: string; type: string; apply_money: string }>) {
  if (fields.data === undefined) {
    const amount = /^\d+(\.\d{1,2})?$/.test(fields.apply_money ?? '') ? toCents(fields.apply_money) : 0
    if (!amount) throw new Refusal('请输入提现金额')
    const kind = fields.type === 'reward_withdraw' ? 'reward' : 'order'
    return [{ kind, month: '', amount } as const]
  }
  const ids = readAs(fields.data, [{ id: '' }]).map(({ id }) => id)
  const asked = statementsOf(shop, salesman()).filter(({ id }) => ids.includes(id))
  if (!asked.length) throw new Refusal('请选择提现数据')
  if (asked.some(({ status }) => status !== 'open')) throw new Refusal('所选月份已申请提现，请刷新后重试')
  return asked.map(({ left, ...statement }) => ({ ...statement, amount: left }))
}

export const withdrawalRoutes = [
  on(withdrawalInfo, (call) => {
    const { type = 'order' } = call.fields
    const staff = staffMember(call)
    const money = formatCents(withdrawable(call.shop, staff, type === 'reward' ? type : 'order'))
    return ok({
      // More decimals than can be paid out.
      withdrawal_money: `${money}7`,
      errMsg: '',
      config: { ...payoutSettings, salesman_words: '佣金' },
    })
  }),

  on(withdrawalMoney, (call) => {
    const { can, applied, paid } = payoutTotals(call.shop, staffMember(call))
    return ok({
      can_withdraw: formatCents(can),
      account_withdraw: formatCents(paid),
      account_withdraw_apply: formatCents(applied),
    })
  }),

  on(monthlyStatements, (call) => {
    const { type, withdraw_type, start_date, end_date } = call.fields
    const all = statementsOf(call.shop, staffMember(call))
    if (withdraw_type === '1') return ok(all.map(statementRecord))
    if (withdraw_type === '2') {
      const open = all.filter(({ status }) => status === 'open')
      return ok(
        staffPageOf(open, call.fields, (statement) =>
          statementRecord({ ...statement, amount: statement.left }),
        ),
      )
    }
    const isWithin = isIn(daysBetween(start_date, end_date))
    const found = all.filter(
      ({ kind, month }) => (!type || kind === type) && isWithin(monthsBetween(month).from),
    )
    return ok(staffPageOf(found, call.fields, statementRecord))
  }),

  on(applyForPayout, (call) => {
    const {
      transfer_type = '',
      realname = '',
      mobile = '',
      bank_name = '',
      account_number = '',
    } = call.fields
    if (!transferNames[transfer_type] || !realname) throw new Refusal('请先添加提现方式')
    const to = { transfer_type, realname, mobile, bank_name, account_number }
    applyFor(call.shop, call.salesman(), askedFor(call), to)
    return ok()
  }),

  on(withdrawalList, (call) => {
    const { type, status, start_date, end_date, apply_start_time, apply_end_time } = call.fields
    const staff = staffMember(call)
    const wasApplied = isIn(daysBetween(apply_start_time, apply_end_time))
    const isOfMonths = isIn(monthsBetween(start_date, end_date || '9999-12'))
    const found = payoutsOf(call.shop, staff).filter(
      (payout) =>
        (!type || type === `${payout.kind}_withdraw`) &&
        (!Number(status) || payoutStatuses[payout.status] === Number(status)) &&
        wasApplied(payout.created_at) &&
        (payout.month ? isOfMonths(monthsBetween(payout.month).from) : !start_date && !end_date),
    )
    return ok(
      staffPageOf(found.reverse(), call.fields, ({ kind, month, amount, to, ...payout }) => ({
        type: `${kind}_withdraw`,
        money: formatCents(amount),
        status: payoutStatuses[payout.status],
        created_at: timeStampTurnTime(payout.created_at),
        expand_data: {
          realname: to.realname,
          month,
          audit_time: payout.audit_time,
          transfer_type_name: transferNames[to.transfer_type],
        },
      })),
    )
  }),
]
