import type { AccountAssets } from '@/features/account/cancellationContract'

/** What a member loses with the account. Values that the shop doesn't send are left out. */
export function lostAssets({ member_info, fenxiao_info }: AccountAssets) {
  const money = (value: unknown) => (value === undefined ? undefined : `￥${value}`)
  const commission = member_info.is_fenxiao === 1 ? fenxiao_info : undefined
  return [
    { name: '销退金额', value: money(member_info.balance) },
    { name: '可提现余额', value: money(member_info.balance_money) },
    { name: '积分', value: member_info.point },
    { name: '成长值', value: member_info.growth },
    { name: '优惠券', value: member_info.coupon_num },
    { name: '可提现佣金', value: money(commission?.account) },
    { name: '提现中佣金', value: money(commission?.account_withdraw_apply) },
  ].filter(({ value }) => value !== undefined)
}
