import type { HongbaoGroup, HongbaoInfo } from '@/features/games/hongbao/contract'
import type { Query } from '@/platform/screens'
import { sceneParts } from '@/services/scene'

/** The ids of the packet, the inviter and the group: from a scanned code, a shared link or a link in the app. */
export function readPacketQuery({ scene, hid, id, gid, hongbao_id, inviter_id, group_id }: Query) {
  const scanned = new Map(sceneParts(scene).map((part) => [part.split('-')[0], part.split('-')[1]]))
  const [packet, inviter, group] = scene
    ? [scanned.get('hid'), scanned.get('id'), scanned.get('gid')]
    : hid
      ? [hid, id, gid]
      : [hongbao_id, inviter_id, group_id]
  const read = (text?: string) => Number(text) || 0
  return { hongbao_id: read(packet), inviter_id: read(inviter), group_id: read(group) }
}

export const missingMembers = ({ num, member_list }: HongbaoGroup) => Math.max(num - member_list.length, 0)

/** The viewer's entry in the group. */
export const memberIn = ({ member_id, group_info }: HongbaoInfo) =>
  group_info?.member_list.find((member) => member.member_id === member_id)

const isOutside = (info: HongbaoInfo) =>
  info.group_info?.header_id !== info.member_id && memberIn(info) === undefined

export const isInvited = (info: HongbaoInfo) =>
  info.status === 1 && info.group_info?.status === 0 && isOutside(info)

/** What the viewer can do with the packet, or what has become of it. */
export function stageOf(info: HongbaoInfo) {
  const { status, group_info: group } = info
  if (group?.status === 2) return 'failed'
  if (group?.status === 1) return isOutside(info) ? 'late' : 'split'
  if (status === -1 || status === 2) return 'over'
  if (status !== 1) return undefined
  return group ? 'forming' : 'open'
}
