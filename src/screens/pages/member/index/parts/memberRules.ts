import type {
  MemberIndexLayout,
  MemberInfo,
  QualificationCounts,
  QualificationWarning,
} from '@/features/member/contract'

/** The text of a badge; empty for none. */
export const badgeText = (count: number) => (count > 99 ? '99+' : count > 0 ? String(count) : '')

/** The account's state and level. */
export function levelLabel({ status, member_level_name }: Pick<MemberInfo, 'status' | 'member_level_name'>) {
  const review = ['待审', '正常'][status]
  return [review, member_level_name].filter(Boolean).join(' ')
}

/** The menu without entries for features that this member can't use. Only layouts with custom colours have one. */
export function visibleMenu(layout: MemberIndexLayout, rights: Partial<Record<string, boolean>> = {}) {
  if (layout.menuStyle === 'palace' || layout.topStyle === 'default') return []
  return layout.menuList.filter(({ tag }) => rights[tag] ?? true)
}

/** In display order. */
const qualificationStates = [
  { show_state: 10, stat: 'wait', name: '待上传', colour: '#32b965' },
  { show_state: 20, stat: 'wait_audit', name: '待审核', colour: '#e16c58' },
  { show_state: 50, stat: 'soon_expire', name: '即将到期', colour: '#423ee7' },
  { show_state: 60, stat: 'expire', name: '已到期', colour: '#3eace7' },
  { show_state: 40, stat: 'audit_refuse', name: '审核拒绝', colour: '#ff2500' },
] as const

export const qualificationGroups = (list: readonly QualificationWarning[], stat: QualificationCounts) =>
  qualificationStates.map((state) => ({
    ...state,
    count: stat[state.stat],
    items: list.filter(({ show_state }) => show_state === state.show_state),
  }))

export type QualificationGroup = ReturnType<typeof qualificationGroups>[number]

/** The number of qualifications in these states. */
export const countTogether = (stat: QualificationCounts, states: readonly (keyof QualificationCounts)[]) =>
  states.reduce((sum, state) => sum + stat[state], 0)
