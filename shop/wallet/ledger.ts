/** Refunds of sales returns, the rest of the balance, and points. */
export type Account = 'balance' | 'balance_money' | 'point'

interface Source {
  type_name: string
  /** The accounts that it moves. */
  accounts: readonly Account[]
  /** What stands at an entry that adds to the account, and at one that takes from it. */
  remarks: readonly [gained: string, spent?: string]
}

const money = ['balance', 'balance_money'] as const

/** The kinds of business records that move accounts. */
export const sources = {
  order: {
    type_name: '订单',
    accounts: [...money, 'point'],
    remarks: ['订单关闭，退回账户', '支付订单'],
  },
  refund: { type_name: '退款', accounts: ['balance', 'point'], remarks: ['订单退款'] },
  memberrecharge: { type_name: '充值', accounts: ['balance_money', 'point'], remarks: ['余额充值'] },
  withdraw: {
    type_name: '提现',
    accounts: ['balance_money'],
    remarks: ['提现未通过，退回余额', '申请提现'],
  },
  memberregister: { type_name: '注册奖励', accounts: ['balance', 'point'], remarks: ['新客户注册'] },
  memberconsume: { type_name: '消费奖励', accounts: ['point'], remarks: ['订单完成'] },
  pointexchange: { type_name: '积分兑换', accounts: ['point'], remarks: ['积分兑换', '积分商城兑换'] },
  pointexchangerefund: { type_name: '兑换退回', accounts: ['point'], remarks: ['兑换关闭，退回积分'] },
} as const satisfies Record<string, Source>

export type SourceName = keyof typeof sources

/** A change of an account, in cents or points, and the business record behind it. */
export interface Entry {
  member_id: number
  account: Account
  amount: number
  from_type: SourceName
  type_tag: number
  /** In seconds. */
  create_time: number
}

/** The sources of an account's entries, by name. */
export const sourcesOf = (account: Account) =>
  Object.fromEntries(
    Object.entries<Source>(sources)
      .filter(([, { accounts }]) => accounts.includes(account))
      .map(([name, { type_name }]) => [name, { type_name }]),
  )

export function remarkOf({ from_type, amount }: Entry) {
  const [gained, spent = gained]: Source['remarks'] = sources[from_type].remarks
  return amount > 0 ? gained : spent
}
