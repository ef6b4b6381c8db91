/*
 * Resets a forgotten password without a login: `passwordCode` sends an SMS code to a registered
 * number, and `newPassword` takes it back together with the new password.
 */
import { checkMobile, newPassword, passwordCode } from '../../src/features/account/contract.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { hashNewPassword } from './newPassword.ts'

function accountOf({ fields, shop }: Call<{ mobile: string }>) {
  const member = shop.members.find(({ mobile }) => mobile === fields.mobile)
  if (!member) throw new Refusal('该手机号未注册')
  return member
}

export const passwordResetRoutes = [
  on(checkMobile, ({ fields, shop }) => {
    if (shop.members.some(({ mobile }) => mobile === fields.mobile)) throw new Refusal('该手机号已注册')
    return ok()
  }),

  on(passwordCode, (call) => {
    const { fields, shop } = call
    shop.captchas.check(fields.captcha_id, fields.captcha_code)
    return ok(shop.smsCodes.send(accountOf(call).mobile, '找回密码'))
  }),

  on(newPassword, (call) => {
    const { fields, shop } = call
    const member = accountOf(call)
    // A password that breaks the rules is refused before the code is used up, so the member can
    // try again with the same code.
    const password = hashNewPassword(shop.registerConfig, fields.password)
    shop.smsCodes.use(fields, '找回密码')
    member.password = password
    // Lifts a pause from earlier wrong tries, so that the new password can be used at once.
    shop.loginGuard.succeeded(member.username)
    // Logs out everyone who got in with the old password.
    shop.logOut(member)
    return ok(null, { message: '密码重置成功' })
  }),
]
