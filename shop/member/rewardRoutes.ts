/*
 * Connects requests about sign-ins, invitations and gifts to the modules that keep the rules.
 * Reading handlers turn rewards into the records the app expects, and receiving handlers leave the
 * checks and the grant to gifts.ts and signIns.ts. Those two are imported as namespaces because
 * they export names such as `signIn` that the contract uses as well.
 */
import { signStatus } from '../../src/features/member/contract.ts'
import {
  birthdayGift,
  festivalGifts,
  invitedFriends,
  invitePoster,
  inviteProgramme,
  receiveBirthdayGift,
  receiveFestivalGift,
  signedToday,
  signIn,
  signInAward,
} from '../../src/features/member/rewardContract.ts'
import { posterOf } from '../account/invitations.ts'
import type { Reward } from '../account/reward/grant.ts'
import { programme } from '../account/reward/referrals.ts'
import { valueOf, typesOf } from '../catalogue/offers/couponTypes.ts'
import { ok, on, pageOf } from '../protocol.ts'
import * as gifts from './gifts.ts'
import * as signIns from './signIns.ts'

/** A gift as the app reads it. */
const giftRecord = ({ point = 0, balance, balance_money, coupons }: Reward) => ({
  point: point.toFixed(2),
  balance_type: balance_money ? 1 : 0,
  balance: balance ?? '0.00',
  balance_money: balance_money ?? '0.00',
  coupon_list: typesOf(coupons).map(valueOf),
})

export const rewardRoutes = [
  on(signInAward, () => ok({ cycle: signIns.cycle, reward: signIns.signInRules })),
  on(signStatus, () => ok({ is_use: 1 })),
  on(signedToday, ({ shop, member }) => ok(shop.signIns.hasSigned(member()) ? 1 : 0)),
  on(signIn, ({ shop, member }) => ok(signIns.signIn(shop, member()), { message: '签到成功' })),

  on(inviteProgramme, () => {
    // The programme runs for the current calendar year in the server's local time. One second is
    // taken off the start of the next year, so the end falls on 31 December at 23:59:59.
    const year = new Date().getFullYear()
    const start_time = new Date(year, 0, 1).getTime() / 1000
    const end_time = new Date(year + 1, 0, 1).getTime() / 1000 - 1
    // Taken out of the rest because it is sent as a string.
    const { point, ...rest } = programme
    return ok({ ...rest, point: String(point), type: ['balance', 'point', 'coupon'], start_time, end_time })
  }),
  on(invitedFriends, ({ fields, shop, member }) => {
    const { member_id } = member()
    // Only friends invited by this member are listed. `coupon_num` counts the coupon types of the
    // reward, and a reward without money shows '0.00'.
    const friends = shop.referrals
      .filter((referral) => referral.member_id === member_id)
      .map(({ nickname, headimg, create_time, reward }) => ({
        headimg,
        source_member_nickname: nickname,
        create_time,
        balance: reward.balance ?? '0.00',
        point: reward.point ?? 0,
        coupon_num: typesOf(reward.coupons).length,
      }))
    return ok(pageOf(friends, fields))
  }),
  on(invitePoster, ({ fields, member, origin }) => {
    // The inviter is always the member who is logged in, whatever `qrcode_param` says.
    return ok({ path: posterOf(member(), origin + fields.page) })
  }),

  on(birthdayGift, ({ shop, visitor }) => {
    // Uses `visitor`, which may be undefined, so that a guest gets a plain "no gift" answer.
    if (!visitor || !shop.gifts.hasBirthday(visitor)) return ok({ flag: 0 })
    const { nickname } = visitor
    // The app has to send this `id` back to receive the gift. The reward holds `balance` and no
    // `balance_money`, so `giftRecord` gives a `balance_type` of 0 and its 100 points as '100.00'.
    return ok({
      flag: 1,
      id: gifts.birthdayGiftId,
      nickname,
      blessing_content: '',
      ...giftRecord(gifts.birthdayReward),
    })
  }),
  on(receiveBirthdayGift, ({ fields, shop, member }) => {
    gifts.receiveBirthdayGift(shop, member(), fields.id)
    return ok()
  }),
  on(festivalGifts, ({ shop, visitor }) => {
    // `shop.gifts.festival` is the set of members still waiting, whereas `gifts.festival` below
    // describes the festival itself.
    if (!visitor || !shop.gifts.festival.has(visitor.member_id)) return ok([])
    // This reward carries `balance_money`, so its `balance_type` is 1.
    return ok([{ flag: 1, ...gifts.festival, award_list: giftRecord(gifts.festivalReward) }])
  }),
  on(receiveFestivalGift, ({ fields, shop, member }) => {
    gifts.receiveFestivalGift(shop, member(), fields.festival_id)
    return ok()
  }),
]
