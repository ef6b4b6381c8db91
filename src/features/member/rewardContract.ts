import { anything, optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** What a sign-in brings. The first rule applies every day, each of the others also on one day of an unbroken streak. */
export type SignInRule = typeof noSignInRule
const noSignInRule = { day: 0, point: 0, growth: 0 }

/** `cycle`: after how many days it starts over. */
export const signInAward = endpoint('/api/membersignin/award', {
  strict: true,
  data: { cycle: 0, reward: [noSignInRule] },
})
/** 1 when the customer has signed in today. */
export const signedToday = endpoint('/api/membersignin/issign', { strict: true, data: 0 })
/** The data is what this sign-in has brought. */
export const signIn = endpoint('/api/membersignin/signin', { strict: true, data: { point: 0, growth: 0 } })

/** What customers get for inviting others. */
export type InviteProgramme = typeof noInviteProgramme
export const noInviteProgramme = {
  remark: '',
  /** In seconds; 0 when open. */
  start_time: 0,
  end_time: 0,
  /** A text or list with any of "balance", "point" and "coupon". */
  type: anything,
  /** In yuan. */
  balance: '',
  point: '',
  /** The ids of coupon types, joined by ",". */
  coupon: '',
  /** For how many friends at most; 0 for any number. */
  max_fetch: -1,
}
export const inviteProgramme = endpoint('/memberrecommend/api/memberrecommend/info', {
  strict: true,
  data: noInviteProgramme,
})

/** Someone who has registered on an invitation, and what the inviting customer got for it. */
export type InvitedFriend = typeof noInvitedFriend
const noInvitedFriend = {
  headimg: '',
  source_member_nickname: '',
  create_time: 0,
  balance: '',
  point: 0,
  coupon_num: 0,
}
export const invitedFriends = endpoint('/memberrecommend/api/memberrecommend/lists', {
  anyCode: true,
  fields: typed<PageFields>(),
  data: pageOf(noInvitedFriend),
})

/** A picture with a QR code that opens `page`; `qrcode_param` is the JSON text of `{ source_member }`. */
export const invitePoster = endpoint('/memberrecommend/api/memberrecommend/poster', {
  strict: true,
  fields: typed<{ page: string; qrcode_param: string }>(),
  data: { path: '' },
  needs: 'path',
})

/** What a gift holds. */
export type GiftRewards = typeof noGiftRewards
const noGiftRewards = {
  point: '',
  /** 0: the money in `balance`, which can't be withdrawn; 1: that in `balance_money`. */
  balance_type: 0,
  balance: '',
  balance_money: '',
  /** "reward": `money` off; "discount": with 9.5, 95 % remain to pay. */
  coupon_list: [{ type: '', money: '', discount: '' }],
}

/** `flag` 1: the gift is waiting. */
export type BirthdayGift = typeof noBirthdayGift
const noBirthdayGift = { ...noGiftRewards, flag: 0, id: 0, nickname: '', blessing_content: '' }
export const birthdayGift = endpoint('/birthdaygift/api/Config/Config', { data: optional(noBirthdayGift) })
export const receiveBirthdayGift = endpoint('/birthdaygift/api/Config/receive', {
  fields: typed<{ id: number }>(),
})

export type FestivalGift = typeof noFestivalGift
const noFestivalGift = {
  flag: 0,
  festival_id: 0,
  activity_name: '',
  remark: '',
  award_list: noGiftRewards,
}
/** Only the first one is used. */
export const festivalGifts = endpoint('/scenefestival/api/config/config', { data: [noFestivalGift] })
export const receiveFestivalGift = endpoint('/scenefestival/api/config/receive', {
  fields: typed<{ festival_id: number }>(),
})
