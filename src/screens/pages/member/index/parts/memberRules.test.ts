/*
 * Checks the rules behind the customer centre with plain values and no page: badges, the account's
 * label, the visible menu and the grouping of qualifications. The cases concentrate on the
 * borders, such as 99 and 100, and on values that the rules don't know.
 */
import { expect, test } from 'vitest'
import { noMenuEntry, type MemberIndexLayout } from '@/features/member/contract'
import { badgeText, countTogether, levelLabel, qualificationGroups, visibleMenu } from './memberRules'

// NaN is neither above 99 nor above 0, so it ends up without a badge, just like 0.
test.each([
  [0, ''],
  [1, '1'],
  [99, '99'],
  [100, '99+'],
  [NaN, ''],
])('a count of %s reads "%s"', (count, text) => {
  expect(badgeText(count)).toBe(text)
})

// The status is an index into two words. Status 2 lies beyond them, so only the level remains,
// without a leading space.
test.each([
  [0, '待审 金牌客户'],
  [1, '正常 金牌客户'],
  [2, '金牌客户'],
])('an account of status %s is labelled "%s"', (status, label) => {
  expect(levelLabel({ status, member_level_name: '金牌客户' })).toBe(label)
})

/**
 * The three entries differ in their tags: none set here, one that the rights below switch, and one
 * that no rights mention, which must stay visible.
 */
const layout: MemberIndexLayout = {
  topStyle: 'custom',
  menuStyle: 'list',
  menuList: [
    { ...noMenuEntry, text: '地址' },
    { ...noMenuEntry, text: '签到', tag: 'membersignin' },
    { ...noMenuEntry, text: '其他', tag: 'unheard-of' },
  ],
  bgColor: '',
  textColor: '',
  bgImg: '',
  insertGap: '0',
}

test.each([
  ['whole', {}, { membersignin: true }, ['地址', '签到', '其他']],
  ['without what is not in use', {}, { membersignin: false }, ['地址', '其他']],
  ['empty in the palace style', { menuStyle: 'palace' }, {}, []],
  ['empty below a plain header', { topStyle: 'default' }, {}, []],
])('the menu is %s', (_, changes, rights, texts) => {
  expect(visibleMenu({ ...layout, ...changes }, rights).map(({ text }) => text)).toEqual(texts)
})

test('qualifications are grouped by state, with the shop’s counts', () => {
  // These counts deliberately disagree with the list below: 审核拒绝 counts 3 without any items,
  // because counts come from the shop and not from the length of the list.
  const stat = { wait: 1, wait_audit: 0, soon_expire: 2, expire: 0, audit_refuse: 3 }
  const warning = (name: string, show_state: number) => ({ name, show_state, state_text: '' })
  // State 99 belongs to no group, so 丁 appears nowhere, while 甲 and 丙 keep their order within
  // theirs.
  const list = [warning('甲', 50), warning('乙', 10), warning('丙', 50), warning('丁', 99)]
  const groups = qualificationGroups(list, stat)
  expect(groups.map(({ name, count, items }) => [name, count, items.map((item) => item.name)])).toEqual([
    ['待上传', 1, ['乙']],
    ['待审核', 0, []],
    ['即将到期', 2, ['甲', '丙']],
    ['已到期', 0, []],
    ['审核拒绝', 3, []],
  ])
  expect(countTogether(stat, ['wait', 'expire', 'soon_expire'])).toBe(3)
})
