/*
 * Checks a distributor's level screen: the progress towards the next level, the commission rates
 * and what is left when the shop refuses to tell. The member is at level 8 of 7, 8 and 9
 * throughout. Level, rates and settings come from separate requests, so each test chooses which of
 * them have an answer.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Level from './level.vue'

const rates = { level_id: 8, one_rate: '5', two_rate: '2', three_rate: '1' }

// With upgrade_type 1, meeting any one condition is enough. With 2, all have to be met.
test.each([
  [1, '满足以下任意条件'],
  [2, '满足以下全部条件'],
])('a distributor reads what is still missing for the next level (%i)', async (upgrade_type, terms) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const done = { order_num: '3', order_money: '80.00', one_child_num: '2' }
  const last_level = {
    level_name: '金牌',
    upgrade_type,
    order_num: '10',
    order_money: '0.00',
    one_child_num: '5',
  }
  const { page, shows, sentTo } = openScreen(Level, '/otherpages/fenxiao/level/level', {
    'fenxiao/detail': { fenxiao_id: 1, level_id: 8, level_name: '银牌', ...done, condition: { last_level } },
    'Level/lists': [7, 8, 9].map((level_id) => ({ level_id, level_name: `${level_id}级` })),
    'fenxiao/level': rates,
  })
  // order_money has a target of 0.00, so it gets no row, although 80.00 is achieved. The other two
  // read 3/ 10 and 2/ 5.
  await shows(`距离下一等级：金牌 ${terms} 操作行为 操作进度 自购订单总数 3/ 10 一级下线人数 2/ 5`)
  // Levels 7 and 8 are reached, and 9 is still ahead.
  await expect.poll(() => page.querySelectorAll('.fenxiao-level__reached').length).toBe(2)
  // The array has one entry, so a second request for the rates would fail here, as would rates for
  // a different level.
  expect(sentTo('fenxiao/level')).toMatchObject([{ level: '8' }])
})

test.each([
  [0, ''],
  [1, '一级佣金5%'],
  [3, '一级佣金5%二级佣金2%三级佣金1%'],
])('in a programme of %i levels, a distributor sees their rates', async (level, shown) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { text, page } = openScreen(Level, '/otherpages/fenxiao/level/level', {
    'fenxiao/detail': { fenxiao_id: 1, level_id: 8, level_name: '银牌' },
    'Level/lists': [7, 8, 9].map((level_id) => ({ level_id, level_name: `${level_id}级` })),
    'fenxiao/level': rates,
    'config/basics': { level },
  })
  // This wait has to come first. In a programme of 0 levels nothing is expected after the heading,
  // which would also be true of a screen that hasn't loaded.
  await expect.poll(() => page.querySelector('[aria-current=step]')?.textContent).toContain('8级')
  // Takes all that follows the heading, and treats a missing heading as no rates. A programme of 1
  // level must show 5% alone, although the shop sends three rates.
  await expect.poll(() => text().split('佣金比率')[1] ?? '').toBe(shown)
})

// The member's own details are the one answer that succeeds. Name and level have to show without
// the rest, and the sign of loading has to go away even though three requests are refused.
test('distributors can read their level even while the shop can’t say what it brings', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const refusal = { code: -1, message: '系统升级中' }
  const { page, shows } = openScreen(Level, '/otherpages/fenxiao/level/level', {
    'fenxiao/detail': { fenxiao_id: 1, level_id: 8, level_name: '银牌', nickname: '安康推广' },
    'Level/lists': refusal,
    'fenxiao/level': refusal,
    'config/basics': refusal,
  })
  await shows('安康推广 银牌')
  // Nothing covers the screen any more.
  await expect.poll(() => page.querySelector('[role=status]')).toBeNull()
})
