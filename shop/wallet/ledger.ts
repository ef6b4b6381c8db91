/** The money that can't be withdrawn, the money that can, points, and the growth that raises a customer's level. */
type Account = 'balance' | 'balance_money' | 'point' | 'growth'

interface Source {
  type_name: string
  /** The accounts that it moves. */
  accounts: readonly Account[]
  /** The remark on an entry that adds to the account, and on one that takes from it. */
  remarks: readonly [gained: string, spent?: string]
}

const money = ['balance', 'balance_money'] as const

/** The kinds of business records that move accounts. */
export const sources = {
  order: {
    type_name: '订单',
    accounts: money,
    remarks: ['订单关闭，退回账户', '支付订单'],
  },
  refund: { type_name: '退款', accounts: ['balance', 'point'], remarks: ['订单退款'] },
  memberrecharge: {
    type_name: '充值',
    accounts: ['balance_money', 'point', 'growth'],
    remarks: ['余额充值'],
  },
  withdraw: {
    type_name: '提现',
    accounts: ['balance_money'],
    remarks: ['提现未通过，退回余额', '申请提现'],
  },
  pinfan: { type_name: '拼团返利', accounts: ['balance_money', 'point'], remarks: ['未拼中奖励'] },
  fenxiao: { type_name: '佣金', accounts: ['balance_money'], remarks: ['佣金转入余额'] },
  memberregister: {
    type_name: '注册奖励',
    accounts: ['balance', 'point', 'growth'],
    remarks: ['新客户注册'],
  },
  membercard: { type_name: '开卡礼包', accounts: ['balance', 'point'], remarks: ['开通客户卡'] },
  memberlevel: { type_name: '升级礼包', accounts: ['balance', 'point'], remarks: ['客户等级提升'] },
  memberconsume: {
    type_name: '消费奖励',
    accounts: ['point', 'growth'],
    remarks: ['订单完成', '订单退款，收回奖励'],
  },
  manjian: { type_name: '满额赠送', accounts: ['point'], remarks: ['订单满额赠送'] },
  pointcash: { type_name: '积分抵现', accounts: ['point'], remarks: ['订单关闭，退回积分', '抵扣订单金额'] },
  presale: { type_name: '预售定金', accounts: money, remarks: ['定金退回', '支付预售定金'] },
  presalefinal: { type_name: '预售尾款', accounts: money, remarks: ['尾款退回', '支付预售尾款'] },
  exchangepay: { type_name: '兑换支付', accounts: money, remarks: ['兑换关闭，退回账户', '支付积分兑换'] },
  hongbaoexchange: { type_name: '兑换红包', accounts: ['balance_money'], remarks: ['积分兑换红包'] },
  pointexchange: { type_name: '积分兑换', accounts: ['point'], remarks: ['积分兑换', '积分商城兑换'] },
  pointexchangerefund: { type_name: '兑换退回', accounts: ['point'], remarks: ['兑换关闭，退回积分'] },
  signin: { type_name: '签到', accounts: ['point', 'growth'], remarks: ['每日签到'] },
  memberrecommend: { type_name: '邀请奖励', accounts: ['balance', 'point'], remarks: ['好友注册成功'] },
  birthdaygift: { type_name: '生日礼', accounts: [...money, 'point'], remarks: ['领取生日贺礼'] },
  scenefestival: { type_name: '节日礼', accounts: [...money, 'point'], remarks: ['领取节日礼品'] },
  hongbao: { type_name: '瓜分红包', accounts: ['balance_money'], remarks: ['好友瓜分红包'] },
  blindbox: { type_name: '盲盒', accounts: money, remarks: ['盲盒退款', '购买盲盒'] },
  game: { type_name: '抽奖', accounts: ['balance', 'point'], remarks: ['抽奖中奖', '参与抽奖'] },
} as const satisfies Record<string, Source>

type SourceName = keyof typeof sources

/** A change of an account, in cents, points or growth, and the business record behind it. */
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
