/*
 * Registers customers and salesmen, and serves what the form needs: settings, agreements, business
 * types, the reward and a search for salesmen. The `register` route checks the captcha and the
 * shared fields first, then reads the fields of the role that the settings call for, and only then
 * adds the member. A new customer also gets a first address and coupons, and a customer who did
 * the inviting is rewarded. The new member is logged in right away.
 */
import {
  customerTypes,
  findSalesmen,
  privacyPolicy,
  register,
  registerCode,
  registerConfig,
  salesmanById,
  userAgreement,
  type RegistrationFields,
  type Salesman,
} from '../../src/features/account/contract.ts'
import { registerReward } from '../../src/features/account/reward/contract.ts'
import { isMobile } from '../../src/ui/form/formValidator.ts'
import { nameOfRegion } from '../address/regions.ts'
import { typesOf, valueOf } from '../catalogue/offers/couponTypes.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import * as agreements from './agreements.ts'
import type { Member } from './members.ts'
import { hashNewPassword } from './newPassword.ts'
import { rewardInviter } from './reward/referrals.ts'
import { giveRegisterCoupons } from './reward/registration.ts'
import * as seed from './seed.ts'

type Registration = Call<RegistrationFields>

/**
 * Picks the public fields, so that the mobile number and the password hash stay out of the answer.
 */
const toSalesman = ({ member_id, username, nickname }: Member): Salesman => ({
  salesman_id: member_id,
  username,
  nickname,
})

function checkRegion({ province_id, city_id, district_id }: Registration['fields']) {
  if (!nameOfRegion(Number(province_id), Number(city_id), Number(district_id)))
    throw new Refusal('请先选择地区')
}

/**
 * Returns the text without outer spaces; a value of spaces alone counts as missing.
 */
function required(value: string | undefined, message: string) {
  const text = value?.trim()
  if (!text) throw new Refusal(message)
  return text
}

/**
 * Reads the fields that only customers have and links the newcomer to a salesman and an inviter.
 * It changes nothing in the shop, so a refusal here has no effects to undo.
 */
function readCustomer({ fields, shop }: Registration) {
  const type = seed.customerTypes.find(({ label_id }) => String(label_id) === fields.member_label)
  if (!type) throw new Refusal('请先选择企业类型')
  const memberOf = (id?: string) => shop.members.find(({ member_id }) => String(member_id) === id)
  const superior = memberOf(fields.parent_id)
  // A missing `parent_id` or "0" means that no salesman was chosen. Any other number must belong
  // to a salesman: "15" passes, "101" is a customer and is refused.
  if (Number(fields.parent_id) && superior?.role !== 'salesman') throw new Refusal('上级销售不存在')
  // A typed invitation code wins over the inviter from a link; an empty one falls through to the
  // link.
  const inviter = memberOf(fields.invitation_code || fields.source_member)
  // Only a typed code has to exist. An unknown `source_member` is ignored, and the customer
  // registers without an inviter.
  if (fields.invitation_code && !inviter) throw new Refusal('邀请码不存在')
  // The chosen salesman comes first, then the inviter's: without a choice, a customer invited by
  // member 101 gets salesman 15.
  return {
    role: 'customer' as const,
    nickname: required(fields.nickname, '请先填写单位名称'),
    address: required(fields.address, '请输入详细地址'),
    member_label_name: type.label_name,
    parent_id: superior?.member_id ?? inviter?.parent_id,
    source_member: inviter?.member_id,
  }
}

/** The first address in the customer's address book. */
const deliveryAddress = ({ fields }: Registration, { realname, mobile, address = '' }: Member) => ({
  name: realname,
  mobile,
  telephone: '',
  province_id: Number(fields.province_id),
  city_id: Number(fields.city_id) || 0,
  district_id: Number(fields.district_id) || 0,
  full_address: fields.full_address ?? '',
  address,
  latitude: 0,
  longitude: 0,
  is_default: 1,
  type: 1,
})

/** Salesmen register under their own names and confirm their numbers by SMS. */
function readSalesman({ fields, shop }: Registration) {
  shop.smsCodes.use(fields, '注册')
  return { role: 'salesman' as const, nickname: required(fields.nickname, '请先填写客户名称') }
}

export const registrationRoutes = [
  on(registerConfig, ({ shop }) => ok({ value: shop.registerConfig })),
  on(userAgreement, () => ok(agreements.userAgreement)),
  on(privacyPolicy, () => ok(agreements.privacyPolicy)),
  on(customerTypes, () => ok({ list: seed.customerTypes })),
  on(registerReward, () => {
    // The coupon ids are taken out of the reward and replaced by the details of their types, under
    // `coupon_list`.
    const { coupons, ...value } = seed.registerReward
    return ok({ is_use: 1, value: { ...value, coupon_list: typesOf(coupons).map(valueOf) } })
  }),

  on(registerCode, ({ fields, shop }) => {
    // Only checked here, while `register` uses the captcha up.
    shop.captchas.check(fields.captcha_id, fields.captcha_code)
    if (shop.members.some(({ mobile }) => mobile === fields.mobile)) throw new Refusal('该手机号已注册')
    return ok(shop.smsCodes.send(fields.mobile, '注册'))
  }),

  on(register, (call) => {
    const { fields, shop } = call
    const { register } = shop.registerConfig
    if (!register) throw new Refusal('平台未启用注册!')
    shop.captchas.use(fields.captcha_id, fields.captcha_code)

    const username = required(fields.username, '请输入账号')
    if (shop.members.some((member) => member.username === username)) throw new Refusal('该账号已存在')
    const { mobile = '' } = fields
    if (!isMobile(mobile)) throw new Refusal('请输入正确的联系电话')
    // Asked again although `registerCode` did, because a customer can register without asking for
    // an SMS code.
    if (shop.members.some((member) => member.mobile === mobile)) throw new Refusal('该手机号已注册')
    const password = hashNewPassword(shop.registerConfig, fields.password)
    checkRegion(fields)

    // The role's fields are read while the argument is built, so a refusal there leaves no
    // half-made member. With the seeded setting "username" this takes the customer branch, which
    // needs no SMS code.
    const member = shop.addMember({
      username,
      password,
      mobile,
      realname: required(fields.realname, '请先填写联系人'),
      full_address: fields.full_address,
      ...(register.includes('username') ? readCustomer(call) : readSalesman(call)),
    })
    if (member.role === 'customer') {
      shop.addresses.add(member.member_id, deliveryAddress(call, member))
      giveRegisterCoupons(shop, member)
    }
    // Without a `source_member` this finds nobody, as in the case of salesmen.
    const inviter = shop.members.find(({ member_id }) => member_id === member.source_member)
    // Staff who invite someone are recorded as the inviter but get no reward.
    if (inviter?.role === 'customer') rewardInviter(shop, inviter, member)
    return ok({ token: shop.logIn(member) }, { message: '注册成功' })
  }),

  on(salesmanById, ({ fields, shop }) => {
    const salesman = shop.members.find(({ member_id }) => String(member_id) === fields.salesman_id)
    // The id of a customer or an agent gives null, just like an unknown one.
    return ok(salesman?.role === 'salesman' ? toSalesman(salesman) : null)
  }),

  on(findSalesmen, ({ fields, shop }) => {
    const key = fields.key?.trim() ?? ''
    const matches = ({ role, username, nickname, mobile }: Member) =>
      role === 'salesman' && [username, nickname, mobile].some((text) => text.includes(key))
    // An empty key would be contained in every name and list all salesmen, so it gives an empty
    // list. Otherwise at most ten matches are returned.
    return ok(key ? shop.members.filter(matches).slice(0, 10).map(toSalesman) : [])
  }),
]
