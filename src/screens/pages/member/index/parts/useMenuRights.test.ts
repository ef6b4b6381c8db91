/*
 * Checks that each right depends on its own answer from the shop: one answer per case is changed
 * to a refusal or to zero, and exactly one tag must vanish from the menu.
 */
import { h } from 'vue'
import { expect, test, vi } from 'vitest'
import { noMenuEntry } from '@/features/member/contract'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import { useMenuRights } from './useMenuRights'

const asked = {
  'verify/checkisverifier': { code: 0, data: [] },
  'membersignin/getSignStatus': { is_use: 1 },
  'memberwithdraw/config': { is_use: 1 },
  'config/basics': { level: 1 },
}
/**
 * In alphabetical order, because the component sorts its tags before it shows them.
 */
const all = 'fenxiao memberrecommend membersignin memberwithdraw verifier'

test.each([
  ['may use everything', {}, all],
  [
    'redeems no codes',
    { 'verify/checkisverifier': { code: -1, message: '无权限' } },
    all.replace(' verifier', ''),
  ],
  ['can’t sign in', { 'membersignin/getSignStatus': { is_use: 0 } }, all.replace('membersignin ', '')],
  ['can’t withdraw money', { 'memberwithdraw/config': { is_use: 0 } }, all.replace('memberwithdraw ', '')],
  ['can’t earn commission', { 'config/basics': { level: 0 } }, all.replace('fenxiao ', '')],
])('a member who %s has these entries in the menu', async (_, answers, tags) => {
  // With every add-on on, only the answers can take a right away.
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const menu = all.split(' ').map((tag) => ({ ...noMenuEntry, tag }))
  const Menu = {
    setup() {
      const rights = useMenuRights(() => menu)
      const allowed = () => Object.entries(rights.value).flatMap(([tag, isAllowed]) => (isAllowed ? tag : []))
      return () => h('p', allowed().sort().join(' '))
    },
  }
  const { page, sentTo } = openScreen(Menu, '/pages/member/index/index', { ...asked, ...answers })
  // Three add-ons and the verifier check make four requests; memberrecommend needs none, as its
  // right comes from isOn alone.
  await expect.poll(() => sentTo('').length).toBe(4)
  await expect.poll(() => page.textContent).toBe(tags)
})
