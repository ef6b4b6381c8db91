import type { Distributor } from './distributors.ts'

/** What distributors have achieved; money in cents. */
export type Achievements = Record<
  | 'one_fenxiao_order_num'
  | 'one_fenxiao_order_money'
  | 'one_fenxiao_total_order'
  | 'order_num'
  | 'order_money'
  | 'one_child_num'
  | 'one_child_fenxiao_num',
  number
>

interface Level {
  level_id: number
  level_name: string
  /**
   * The shares of the price that a distributor earns, in percent: on the distributor's own customers, and on those of
   * distributors one and two steps below.
   */
  rates: readonly [number, number, number]
  /** What a distributor needs for this level: with `needsAll` all of it, otherwise any one. */
  targets: Partial<Achievements>
  needsAll: boolean
}

export const levels: Level[] = [
  { level_id: 1, level_name: '铜牌', rates: [3, 1, 0.5], targets: {}, needsAll: true },
  {
    level_id: 2,
    level_name: '银牌',
    rates: [4, 1.5, 0.8],
    targets: { one_fenxiao_order_num: 10, one_fenxiao_total_order: 500_000 },
    needsAll: false,
  },
  {
    level_id: 3,
    level_name: '金牌',
    rates: [5, 2, 1],
    targets: { one_fenxiao_order_num: 50, one_child_num: 5 },
    needsAll: true,
  },
  {
    level_id: 4,
    level_name: '钻石',
    rates: [6, 3, 1.5],
    targets: {
      one_fenxiao_order_num: 200,
      one_fenxiao_order_money: 1_000_000,
      one_fenxiao_total_order: 20_000_000,
      order_num: 150,
      order_money: 5_000_000,
      one_child_num: 20,
      one_child_fenxiao_num: 5,
    },
    needsAll: true,
  },
]

const [first] = levels as [Level, ...Level[]]

/** A distributor's level, at a time or now. Everybody else gets the first level, to see what it would bring. */
export function levelOf(distributor?: Distributor, time = Infinity): Level {
  const rank = distributor?.ranks.findLast(({ since }) => since <= time)
  return levels.find(({ level_id }) => level_id === rank?.level_id) ?? first
}

export const levelAfter = ({ level_id }: Level) => levels.find((level) => level.level_id === level_id + 1)

export function isReached({ targets, needsAll }: Level, achieved: Achievements) {
  const names = Object.keys(targets) as (keyof Achievements)[]
  const isMet = (name: keyof Achievements) => achieved[name] >= (targets[name] ?? 0)
  return needsAll ? names.every(isMet) : names.some(isMet)
}
