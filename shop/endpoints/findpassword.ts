/*
 * Tells whether a mobile number is taken, and resets a forgotten password by SMS code. The reset
 * takes two calls with the same purpose text: one has a code sent after a captcha check, the other
 * uses it, stores the new hash and ends the member's sessions.
 */
import { hashPassword } from '../members.ts'
import { checkNewPassword } from '../passwords.ts'
import { ok, type Call, type Handlers } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

function accountOf({ fields, shop }: Call) {
  const member = shop.members.find(({ mobile }) => mobile === fields.mobile)
  if (!member) throw new Refusal('该手机号未注册')
  return member
}

export const findpasswordEndpoints: Handlers = {
  '/api/member/checkmobile': ({ fields, shop }) => {
    if (shop.members.some(({ mobile }) => mobile === fields.mobile)) throw new Refusal('该手机号已注册')
    return ok(null)
  },

  '/api/findpassword/mobilecode': (call) => {
    const { fields, shop } = call
    shop.captchas.check(fields.captcha_id, fields.captcha_code)
    return ok(shop.smsCodes.send(accountOf(call).mobile, '找回密码'))
  },

  '/api/findpassword/mobile': (call) => {
    const { fields, shop } = call
    const member = accountOf(call)
    checkNewPassword(shop, fields.password)
    // Comes after the account and password checks, so a request refused by either never gets as
    // far as using the code.
    shop.smsCodes.use(fields, '找回密码')
    member.password = hashPassword(fields.password ?? '')
    shop.loginGuard.succeeded(member.username)
    // Logs out everyone who got in with the old password.
    for (const [token, id] of shop.sessions) if (id === member.member_id) shop.sessions.delete(token)
    return ok(null, '密码重置成功')
  },
}
