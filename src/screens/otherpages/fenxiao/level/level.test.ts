import { expect, test } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '../../../../../tests/support/openScreen'
import Level from './level.vue'

const rates = { level_id: 8, one_rate: '5', two_rate: '2', three_rate: '1' }

test.each([
  [0, ''],
  [1, '一级佣金5%'],
  [3, '一级佣金5%二级佣金2%三级佣金1%'],
])('in a programme of %i levels, a distributor sees their rates', async (level, shown) => {
  const { addonIsExit } = appState
  appState.setAddonIsexit({ fenxiao: 1 })
  const { text, page } = openScreen(Level, '/otherpages/fenxiao/level/level', {
    'fenxiao/detail': { fenxiao_id: 1, level_id: 8, level_name: '银牌' },
    'Level/lists': [7, 8, 9].map((level_id) => ({ level_id, level_name: `${level_id}级` })),
    'fenxiao/level': rates,
    'config/basics': { level },
  })
  await expect.poll(() => page.querySelector('[aria-current=step]')?.textContent).toContain('8级')
  await expect.poll(() => text().split('佣金比率')[1] ?? '').toBe(shown)
  appState.addonIsExit = addonIsExit
})
