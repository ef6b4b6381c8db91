import type { Reward } from '../account/reward/grant.ts'

/** A prize of a game. The chances of a game's prizes add up to 1 at most. The rest is the chance to win nothing. */
export interface Award extends Pick<Reward, 'point' | 'balance' | 'coupons'> {
  name: string
  chance: number
  /** The name of goods that are sent to the customer. */
  gift?: string
}

export interface Activity {
  id: number
  kind: 'turntable' | 'egg' | 'cards'
  /** In days from now. */
  from: number
  until: number
  /** What a draw costs. */
  points: number
  /** How many draws a member has a day, or in all. */
  daily?: number
  total?: number
  /** The ids of the customer levels that may draw; all when absent. */
  levels?: number[]
  remark: string
  no_winning_desc: string
  /** In the order of the wheel's slots. A slot without a chance stands for no prize. */
  awards: Award[]
}

const gift = '乳清蛋白粉'

const wheel: Award[] = [
  { name: '20积分', chance: 0.25, point: 20 },
  { name: '2元红包', chance: 0.12, balance: '2.00' },
  { name: '谢谢参与', chance: 0 },
  { name: '感冒用药券', chance: 0.15, coupons: '3' },
  { name: '100积分', chance: 0.08, point: 100 },
  { name: gift, chance: 0.03, gift },
  { name: '8.8元红包', chance: 0.05, balance: '8.80' },
  { name: '全场满减券', chance: 0.12, coupons: '1' },
]

const remark = '奖品由系统随机抽取，积分、红包和优惠券即时到账，实物奖品寄往默认收货地址。'
const common = { from: -12, until: 18, remark, no_winning_desc: '很遗憾，这次没有中奖' }

export const activities: Activity[] = [
  { ...common, id: 1, kind: 'turntable', points: 10, daily: 5, awards: wheel },
  { ...common, id: 2, kind: 'egg', points: 5, daily: 3, awards: wheel.filter(({ chance }) => chance) },
  { ...common, id: 3, kind: 'cards', points: 0, total: 6, awards: wheel.filter(({ chance }) => chance) },
  { ...common, id: 4, kind: 'turntable', points: 0, daily: 1, levels: [4, 5], awards: wheel },
  { ...common, id: 5, kind: 'egg', from: 3, points: 5, daily: 3, awards: [] },
  { ...common, id: 6, kind: 'cards', from: -40, until: -10, points: 5, total: 3, awards: [] },
]
