/*
 * Checks the rules of a red packet without a screen: which ids an address yields, how names and
 * amounts are shortened, and which stage follows from the state of packet and group.
 */
import { expect, test } from 'vitest'
import { hongbaoInfo } from '@/features/games/hongbao/contract'
import { guolv, int } from '@/features/games/hongbao/words'
import { readAs } from '@/platform/json'
import { isInvited, readPacketQuery, stageOf } from './packet'

// The first two rows also carry an id of 1 under a name of lower rank, which must lose: `scene`
// beats `hid`, and `hid` beats `hongbao_id`. An id that isn't given reads as 0.
test.each([
  [{ scene: 'gid-9%26hid-5%26id-7', hid: '1' }, [5, 7, 9]],
  [{ hid: '5', id: '7', hongbao_id: '1' }, [5, 7, 0]],
  [{ hongbao_id: '5', inviter_id: '7', group_id: '9' }, [5, 7, 9]],
])('a packet is found by %o', (query, [hongbao_id, inviter_id, group_id]) => {
  expect(readPacketQuery(query)).toEqual({ hongbao_id, inviter_id, group_id })
})

test('names are hidden and amounts shortened', () => {
  expect(['康宁大药房', '康宁大药房城西店'].map(guolv)).toEqual(['康宁大药房', '康****店'])
  expect(['10.00', '10.50', '10.05', '10'].map(int)).toEqual(['10', '10.50', '10.05', '10'])
})

const [forming, split, failed] = [0, 1, 2]
// The viewer is member 7, and the first number in `with` heads the group. A group's status 1 or 2
// counts before the packet's own status, so a split packet that is over still reads `split`.
test.each([
  ['a running packet', 1, undefined, 'open'],
  ['one that is over', 2, undefined, 'over'],
  ['one that was closed', -1, { status: forming, with: [7] }, 'over'],
  ['a group of others whose packet is over', 2, { status: forming, with: [8] }, 'over'],
  ['a group that they are in', 1, { status: forming, with: [7, 8] }, 'forming'],
  ['a group that they are invited to', 1, { status: forming, with: [8] }, 'forming, invited'],
  ['a packet that they have split', 2, { status: split, with: [7, 8] }, 'split'],
  ['a packet that others have split', 1, { status: split, with: [8, 9] }, 'late'],
  ['a group that stayed too small', 1, { status: failed, with: [7] }, 'failed'],
])('customers who open %s see what they can do', (_, status, group, stage) => {
  const member_list = group?.with.map((member_id) => ({ member_id }))
  const group_info = group && { status: group.status, header_id: group.with[0], member_list }
  const info = readAs({ member_id: 7, status, group_info }, hongbaoInfo.data)
  // The suffix tells apart two viewers of the same stage: one in the forming group, one only
  // invited to it.
  expect(info && stageOf(info) + (isInvited(info) ? ', invited' : '')).toBe(stage)
})
