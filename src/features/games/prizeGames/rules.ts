import { timeStampTurnTime } from '@/services/time'
import type { GameInfo } from './contract'
import type { Player } from './games'

const isForAll = ({ level_id }: Pick<GameInfo, 'level_id'>) => Number(level_id) === 0

/**
 * Why a customer can't draw: "" when there is nothing to say, and undefined when a draw is possible. `checksLevel`: the
 * customer's level is checked here. Other games leave that to the shop, which decides about every draw.
 */
export function refusalToDraw(
  game: GameInfo,
  player: Player | undefined,
  checksLevel: boolean,
): string | undefined {
  const { status, surplus_num, points, level_id, level_name } = game
  if (status !== 1) return ''
  if (surplus_num <= 0) return '您的抽奖次数已用完'
  if (checksLevel && !isForAll(game)) {
    if (!player) return ''
    const isAllowed = level_id.split(',').includes(String(player.member_level))
    if (!isAllowed) return `该活动只有${level_name}等级的客户可参与该活动`
  }
  if (player && points > 0 && player.point < points) return '积分不足'
  return undefined
}

/** The rules of a game in words. */
export function rulesOf(game: GameInfo) {
  const { start_time, end_time, join_type, join_frequency, points, level_name, remark } = game
  const chances =
    join_type === 0
      ? `每个用户活动期间共有${join_frequency}次抽奖机会。`
      : `每个用户活动期间每天都有${join_frequency}次抽奖机会，每天0点更新。`
  const levels = isForAll(game) ? [] : [`该活动只有${level_name}等级的客户可参与。`]
  return [
    { title: '活动时间', lines: [`${timeStampTurnTime(start_time)} - ${timeStampTurnTime(end_time)}`] },
    { title: '参与规则', lines: [chances, `每次抽奖需消耗 ${points} 积分`, ...levels] },
    ...(remark ? [{ title: '活动说明', lines: [remark] }] : []),
  ]
}
