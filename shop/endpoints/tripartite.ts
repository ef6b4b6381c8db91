/*
 * Logs a visitor in by a mobile number confirmed with an SMS code. A number that belongs to a
 * member opens that account; for a new one a customer is added first, and is_register tells the
 * app which happened.
 */
import { randomBytes } from 'node:crypto'
import { hashPassword } from '../members.ts'
import { ok, type Handlers } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

export const tripartiteEndpoints: Handlers = {
  '/api/tripartite/mobileCode': ({ fields, shop }) => {
    shop.captchas.check(fields.captcha_id, fields.captcha_code)
    return ok(shop.smsCodes.send(fields.mobile, '绑定手机'))
  },

  '/api/tripartite/mobile': ({ fields, shop }) => {
    shop.captchas.use(fields.captcha_id, fields.captcha_code)
    // Both the captcha and this code come before the member lookup, so if either throws, nobody is
    // logged in or added.
    shop.smsCodes.use(fields, '绑定手机')
    const { mobile = '', nickname } = fields
    const known = shop.members.find((member) => member.mobile === mobile)
    if (known) return ok({ token: shop.logIn(known), is_register: false })
    const member = shop.addMember({
      username: mobile,
      // Random: this account is entered through the outside account or by SMS code.
      password: hashPassword(randomBytes(16).toString('hex')),
      nickname: nickname || mobile,
      realname: '',
      mobile,
      role: 'customer',
    })
    return ok({ token: shop.logIn(member), is_register: true })
  },

  '/api/tripartite/mobileauth': () => {
    throw new Refusal('无法读取该手机号，请输入手机号绑定')
  },
}
