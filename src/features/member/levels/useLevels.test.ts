/*
 * Runs `useLevels` in a small component and reads its rendered text, the selected level's name
 * followed by the member's growth. Each case checks the first selection, then a click that selects
 * index 0, and finally a reload that must keep that selection.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { openScreen } from '@tests/openScreen'
import { memberLevels } from './contract'
import { useLevels } from './useLevels'

/**
 * The ids are 4, 5 and 6, so the member's level 5 is 银牌客户 at index 1, the fallback when no level
 * has the offered name.
 */
const levels = ['普通客户', '银牌客户', '金牌客户'].map((level_name, index) => ({
  level_id: index + 4,
  level_name,
}))

test.each([
  [undefined, '银牌客户'],
  ['金牌客户', '金牌客户'],
  ['钻石客户', '银牌客户'],
])('if %s is offered, %s comes first, and a level that is chosen later stays', async (offered, first) => {
  const member = { member_id: 7, member_level: 5, growth: 5 }
  const Ladder = {
    setup() {
      const { levels, curIndex } = useLevels(memberLevels, offered)
      const shown = () => [levels.data?.levelList[curIndex.value]?.level_name, levels.data?.userInfo.growth]
      return () => h('button', { onClick: () => (curIndex.value = 0) }, shown().join(' '))
    },
  }
  const { page, text, comeBack } = openScreen(Ladder, '/otherpages/member/level/level', {
    '/memberlevel/lists': levels,
    '/member/info': member,
  })
  await expect.poll(text).toBe(`${first}5`)
  page.querySelector('button')?.click()
  await expect.poll(text).toBe('普通客户5')
  // The new growth shows that the reload has arrived, so the name beside it is the selection after
  // loading.
  member.growth = 9
  comeBack()
  await expect.poll(text).toBe('普通客户9')
})
