/*
 * Makes a request handler for one promotion's offers, which finds the offer by its goods id and
 * lists the groups that can still be joined. The first member represents the group as its head.
 * Unknown goods give an empty list, not a refusal.
 */
import type { Call } from '../../protocol.ts'
import { faceOf, openGroups } from './groups.ts'
import type { GroupOffer } from './offers.ts'

/** Answers with the groups for a goods item that still take members. */
export const runningGroups =
  (offers: readonly GroupOffer[]) =>
  ({ fields, shop }: Call<{ goods_id: number }>) => {
    const offer = offers.find(({ goods }) => goods.goods_id === Number(fields.goods_id))
    const groups = offer ? openGroups(shop, { offer }) : []
    return {
      data: groups.map(({ group_id, members: [first, ...others], end_time }) => ({
        group_id,
        head_id: first?.member.member_id,
        nickname: first?.member.nickname,
        headimg: first && faceOf(first),
        pintuan_num: offer?.pintuan_num,
        pintuan_count: 1 + others.length,
        end_time,
      })),
    }
  }
