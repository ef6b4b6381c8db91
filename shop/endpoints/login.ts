/*
 * Logs members in by password or by SMS code. Both ways end in shop.logIn, whose token goes back
 * to the app; the SMS way first needs a call that has the code sent.
 */
import { checkPassword } from '../members.ts'
import { ok, type Handlers } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

export const loginEndpoints: Handlers = {
  '/api/login/login': ({ fields, shop }) => {
    const { username = '', password = '', captcha_id, captcha_code } = fields
    shop.captchas.use(captcha_id, captcha_code)
    shop.loginGuard.check(username)
    const member = shop.members.find((other) => other.username === username)
    if (!member || !checkPassword(password, member.password)) {
      // An unknown name and a wrong password are reported to the guard and refused in the same
      // words, so the message does not tell which it was.
      shop.loginGuard.failed(username)
      throw new Refusal('账号或密码错误')
    }
    shop.loginGuard.succeeded(username)
    return ok({ token: shop.logIn(member) }, '登录成功')
  },

  '/api/login/mobileCode': ({ fields, shop }) => {
    const { mobile, captcha_id, captcha_code } = fields
    shop.captchas.check(captcha_id, captcha_code)
    // Tested before sending, so no login code goes to a number without an account.
    if (!shop.members.some((member) => member.mobile === mobile)) throw new Refusal('该手机号未注册')
    return ok(shop.smsCodes.send(mobile, '登录'))
  },

  '/api/login/mobile': ({ fields, shop }) => {
    shop.captchas.use(fields.captcha_id, fields.captcha_code)
    shop.smsCodes.use(fields, '登录')
    const member = shop.members.find((other) => other.mobile === fields.mobile)
    if (!member) throw new Refusal('该手机号未注册')
    return ok({ token: shop.logIn(member) }, '登录成功')
  },
}
