import {
  captcha,
  captchaConfig,
  loginByAccount,
  loginByMobile,
  loginCode,
} from '../../src/features/account/contract.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { checkPassword } from './passwords.ts'

export const loginRoutes = [
  on(captcha, ({ fields, shop }) => ok(shop.captchas.issue(fields.captcha_id))),
  on(captchaConfig, () => ok({ data: { value: { shop_reception_login: 1 } } })),

  on(loginByAccount, ({ fields, shop }) => {
    const { username = '', password = '', captcha_id, captcha_code } = fields
    shop.captchas.use(captcha_id, captcha_code)
    shop.loginGuard.check(username)
    const member = shop.members.find((other) => other.username === username)
    if (!member || !checkPassword(password, member.password)) {
      shop.loginGuard.failed(username)
      throw new Refusal('账号或密码错误')
    }
    shop.loginGuard.succeeded(username)
    return ok({ token: shop.logIn(member) }, { message: '登录成功' })
  }),

  on(loginCode, ({ fields, shop }) => {
    const { mobile, captcha_id, captcha_code } = fields
    shop.captchas.check(captcha_id, captcha_code)
    if (!shop.members.some((member) => member.mobile === mobile)) throw new Refusal('该手机号未注册')
    return ok(shop.smsCodes.send(mobile, '登录'))
  }),

  on(loginByMobile, ({ fields, shop }) => {
    shop.captchas.use(fields.captcha_id, fields.captcha_code)
    shop.smsCodes.use(fields, '登录')
    const member = shop.members.find((other) => other.mobile === fields.mobile)
    if (!member) throw new Refusal('该手机号未注册')
    return ok({ token: shop.logIn(member) }, { message: '登录成功' })
  }),
]
