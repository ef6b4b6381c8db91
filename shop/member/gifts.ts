/*
 * Decides who may receive the birthday and festival gifts and hands them out. `createGifts` holds
 * the state: the year of each birthday gift, and the members whose festival gift is waiting. The
 * two receive functions check the id and that state, record the gift as taken and then pass the
 * reward to `grant`.
 */
import type { Member } from '../account/members.ts'
import { grant } from '../account/reward/grant.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'

export const birthdayGiftId = 7
export const birthdayReward = { point: 100, balance: '8.80', coupons: '5' }
export const festivalReward = { point: 60, balance_money: '6.00', coupons: '2,12' }

export const festival = {
  festival_id: 3,
  activity_name: '迎新采购节',
  remark: '感谢一路相伴，祝您新的一年生意兴隆！',
}

/** The gifts that customers can still receive. */
export function createGifts() {
  /** The year of each member's last birthday gift. */
  const birthdays = new Map<number, number>()
  return {
    birthdays,
    /** Members whose festival gift is waiting. */
    festival: new Set([104]),
    // `birthday` is in seconds, hence the factor of 1000. Zero or a missing value means no
    // birthday is known. Only the year of the last gift is compared, so a member who received one
    // in 2026 can have the next in 2027.
    hasBirthday({ member_id, birthday }: Member) {
      const [born, today] = [new Date((birthday ?? 0) * 1000), new Date()]
      return (
        Boolean(birthday) &&
        born.getMonth() === today.getMonth() &&
        born.getDate() === today.getDate() &&
        birthdays.get(member_id) !== today.getFullYear()
      )
    },
  }
}

export function receiveBirthdayGift(shop: ShopState, member: Member, id?: string) {
  if (Number(id) !== birthdayGiftId || !shop.gifts.hasBirthday(member)) throw new Refusal('生日礼品已领取')
  const year = new Date().getFullYear()
  // Recorded before the grant, so that a second request on the same day is refused.
  shop.gifts.birthdays.set(member.member_id, year)
  grant(shop, member, birthdayReward, { from_type: 'birthdaygift', type_tag: year })
}

export function receiveFestivalGift(shop: ShopState, member: Member, id?: string) {
  const type_tag = festival.festival_id
  if (Number(id) !== type_tag) throw new Refusal('活动不存在')
  // `delete` returns false for a member who is not in the set, so it checks and uses up the gift
  // in one step. The id is checked earlier, or a wrong id would cost the member the gift.
  if (!shop.gifts.festival.delete(member.member_id)) throw new Refusal('节日礼品已领取')
  grant(shop, member, festivalReward, { from_type: 'scenefestival', type_tag })
}
