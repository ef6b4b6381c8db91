/*
 * Binds a number in two calls: the first sends an SMS code, the second redeems it and logs in. A
 * number that a member already has leads to that account, and any other creates one.
 */
import { bindMobile } from '../../src/features/account/bindingContract.ts'
import { bindingCode } from '../../src/features/account/contract.ts'
import { ok, on } from '../protocol.ts'
import { giveRegisterCoupons } from './reward/registration.ts'

/** Binds a mobile number to a third-party account. */
export const bindingRoutes = [
  on(bindingCode, ({ fields, shop }) => {
    // Only checked, not used up, because `bindMobile` needs the same captcha again.
    shop.captchas.check(fields.captcha_id, fields.captcha_code)
    return ok(shop.smsCodes.send(fields.mobile, '绑定手机'))
  }),

  on(bindMobile, ({ fields, shop }) => {
    shop.captchas.use(fields.captcha_id, fields.captcha_code)
    // The purpose must be the one given to `send`, or the code is refused.
    shop.smsCodes.use(fields, '绑定手机')
    const { mobile = '', nickname } = fields
    const known = shop.members.find((member) => member.mobile === mobile)
    // Existing members keep their nickname and get no coupons for registering.
    if (known) return ok({ token: shop.logIn(known), is_register: false })
    const member = shop.addMember({
      username: mobile,
      // The member logs in through the third-party account or by SMS code.
      password: '',
      is_edit_username: 1,
      nickname: nickname || mobile,
      realname: '',
      mobile,
      role: 'customer',
    })
    giveRegisterCoupons(shop, member)
    return ok({ token: shop.logIn(member), is_register: true })
  }),
]
