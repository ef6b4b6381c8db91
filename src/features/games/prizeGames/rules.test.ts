/*
 * Checks what a customer is told about a game: why a draw is refused, and its rules. Cases lay a
 * few fields over `noGame`, whose `level_id` of "0" admits everybody and whose draws cost nothing.
 */
import { expect, test } from 'vitest'
import { noGame } from './contract'
import { refusalToDraw, rulesOf } from './rules'

const draws = { status: 1, surplus_num: 1 }
const forLevels = { ...draws, level_id: '3,5', level_name: '金牌' }
const othersOnly = '该活动只有金牌等级的客户可参与该活动'

// Used-up chances are reported even without a player, as they are checked before the level. Level
// 3 is refused for "13,5" because whole ids are compared, not parts of the string.
test.each([
  ['a free game without points', draws, { point: 0, member_level: 1 }, undefined],
  ['too few points', { ...draws, points: 10 }, { point: 9, member_level: 1 }, '积分不足'],
  ['just enough points', { ...draws, points: 10 }, { point: 10, member_level: 1 }, undefined],
  ['no chance left', { ...draws, surplus_num: 0 }, undefined, '您的抽奖次数已用完'],
  ['a game that is over', { status: 2 }, undefined, ''],
  ['an allowed level', forLevels, { point: 0, member_level: 5 }, undefined],
  ['a different level', forLevels, { point: 0, member_level: 35 }, othersOnly],
  [
    'a part of the allowed number',
    { ...forLevels, level_id: '13,5' },
    { point: 0, member_level: 3 },
    othersOnly,
  ],
  ['a level not known yet', forLevels, undefined, ''],
])('%s', (_, info, player, refusal) => {
  expect(refusalToDraw({ ...noGame, ...info }, player, true)).toBe(refusal)
})

test.each([
  [0, '每个用户活动期间共有3次抽奖机会。'],
  [1, '每个用户活动期间每天都有3次抽奖机会，每天0点更新。'],
])('the rules say when, how often, at what cost and for whom the game is (%i)', (join_type, chances) => {
  // The offsets fix both instants, so the expected lines only match when times are written in
  // UTC+8.
  const rules = rulesOf({
    ...noGame,
    ...forLevels,
    join_type,
    join_frequency: 3,
    points: 10,
    start_time: Date.parse('2026-03-05T00:00+08:00') / 1000,
    end_time: Date.parse('2026-03-08T23:59:59+08:00') / 1000,
    remark: '奖品即时到账',
  })
  expect(rules.flatMap(({ lines }) => lines)).toEqual([
    '2026-03-05 00:00:00 - 2026-03-08 23:59:59',
    chances,
    '每次抽奖需消耗 10 积分',
    '该活动只有金牌等级的客户可参与。',
    '奖品即时到账',
  ])
})

test('the rules of a game for everybody name no levels, and have no empty remark', () => {
  const rules = rulesOf({ ...noGame, join_frequency: 1, points: 5 })
  // An empty remark drops its whole section, title included.
  expect(rules.map(({ title }) => title)).toEqual(['活动时间', '参与规则'])
  expect(rules[1]?.lines).toEqual(['每个用户活动期间共有1次抽奖机会。', '每次抽奖需消耗 5 积分'])
})
