import { formatCents, toCents } from '@/services/money'
import type { MemberLevel } from './contract'

/** How far a customer is from a level: the growth that is missing, and the percentage that is reached. */
function growthTo(level: MemberLevel, growth: number) {
  if (level.growth <= growth) return { needGrowth: 0, rate: 100 }
  return {
    needGrowth: formatCents(toCents(level.growth) - toCents(growth)),
    rate: Math.round((growth / level.growth) * 100),
  }
}

/**
 * What a level's card says about the growth that is missing. The card of the customer's own level says how much the next level
 * takes, any other card how much its own level takes.
 */
export function growthAhead(
  levels: readonly MemberLevel[],
  selected: number,
  isOwn: boolean,
  growth: number,
) {
  const target = levels[isOwn ? selected + 1 : selected]
  if (!target) return { text: '您现在已经是最高等级' }
  const { needGrowth, rate } = growthTo(target, growth)
  if (!isOwn && !needGrowth) return undefined
  return { rate, text: `再获得${needGrowth}成长值成为${target.level_name}` }
}
