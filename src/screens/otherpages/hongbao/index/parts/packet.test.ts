import { expect, test } from 'vitest'
import { guolv, int } from '@/features/games/hongbao/words'
import { readPacketQuery } from './packet'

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
