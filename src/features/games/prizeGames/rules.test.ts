import { expect, test } from 'vitest'
import { noGame } from './contract'
import { refusalToDraw } from './rules'

const draws = { status: 1, surplus_num: 1 }
const forLevels = { ...draws, level_id: '3,5', level_name: '金牌' }
const othersOnly = '该活动只有金牌等级的客户可参与该活动'

test.each([
  ['a free game without points', draws, { point: 0, member_level: 1 }, undefined],
  ['too few points', { ...draws, points: 10 }, { point: 9, member_level: 1 }, '积分不足'],
  ['just enough points', { ...draws, points: 10 }, { point: 10, member_level: 1 }, undefined],
  ['no chance left', { ...draws, surplus_num: 0 }, undefined, '您的抽奖次数已用完'],
  ['a game that is over', { status: 2 }, undefined, ''],
  ['an allowed level', forLevels, { point: 0, member_level: 5 }, undefined],
  ['a different level', forLevels, { point: 0, member_level: 35 }, othersOnly],
  ['a level not known yet', forLevels, undefined, ''],
])('%s', (_, info, player, refusal) => {
  expect(refusalToDraw({ ...noGame, ...info }, player, true)).toBe(refusal)
})
