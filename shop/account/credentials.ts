/*
 * Changes a member's mobile number, login password and payment password. Where an SMS code is
 * needed, one request sends it and returns its key, and a later one hands back key and code for
 * the same purpose. A new number is confirmed by a code sent to that number, while the password
 * routes use the number already stored for the member.
 */
import {
  modifyMobile,
  modifyPassword,
  modifyPayPassword,
  newMobileCode,
  ownPasswordCode,
  payPasswordCode,
  verifyPayPasswordCode,
} from '../../src/features/account/credentialsContract.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { hashNewPassword } from './newPassword.ts'
import { checkPassword, hashPassword } from './passwords.ts'

/** The code that was sent to the member's own number. */
const ownCode = ({ fields: { key, code }, member }: Call<{ key: string; code: string }>) => ({
  key,
  code,
  mobile: member().mobile,
})

/**
 * The search includes the caller, so binding one's present number again is refused too.
 */
function refuseTaken({ fields, shop }: Call<{ mobile: string }>) {
  if (shop.members.some(({ mobile }) => mobile === fields.mobile)) throw new Refusal('该手机号已被绑定')
}

export const credentialRoutes = [
  on(newMobileCode, (call) => {
    const { fields, shop, member } = call
    member()
    shop.captchas.check(fields.captcha_id, fields.captcha_code)
    refuseTaken(call)
    return ok(shop.smsCodes.send(fields.mobile, '绑定手机'))
  }),
  on(modifyMobile, (call) => {
    const { fields, shop, member } = call
    const changed = member()
    shop.captchas.use(fields.captcha_id, fields.captcha_code)
    // Asked again, as someone may have taken the number since the code was sent.
    refuseTaken(call)
    shop.smsCodes.use(fields, '绑定手机')
    // `use` has just matched this field with the number the code went to, so it is set and the
    // fallback only satisfies the type.
    changed.mobile = fields.mobile ?? ''
    return ok()
  }),

  on(ownPasswordCode, ({ fields, shop, member }) => {
    const { mobile } = member()
    shop.captchas.check(fields.captcha_id, fields.captcha_code)
    return ok(shop.smsCodes.send(mobile, '修改密码'))
  }),
  on(modifyPassword, (call) => {
    const { fields, shop, token } = call
    const member = call.member()
    // Members with a password prove themselves by the old one, the others by an SMS code further
    // down.
    if (member.password && !checkPassword(fields.old_password ?? '', member.password)) {
      throw new Refusal('当前密码错误')
    }
    // Comes before the code is used, so that a new password that breaks the rules doesn't cost the
    // member the code.
    const password = hashNewPassword(shop.registerConfig, fields.new_password)
    if (!member.password) shop.smsCodes.use(ownCode(call), '修改密码')
    member.password = password
    // Ends all other logins, as they may have used the old password.
    shop.logOut(member, token)
    return ok()
  }),

  on(payPasswordCode, ({ shop, member }) => ok(shop.smsCodes.send(member().mobile, '支付密码'))),
  on(verifyPayPasswordCode, (call) => {
    call.shop.smsCodes.verify(ownCode(call), '支付密码')
    return ok()
  }),
  on(modifyPayPassword, (call) => {
    const { fields, shop, member } = call
    if (!/^\d{6}$/.test(fields.password ?? '')) throw new Refusal('请输入6位数字支付密码')
    // This accepts a code that `verify` has already marked, because `verify` leaves it pending and
    // `use` doesn't look at `isVerified`.
    shop.smsCodes.use(ownCode(call), '支付密码')
    member().pay_password = hashPassword(fields.password ?? '')
    return ok()
  }),
]
