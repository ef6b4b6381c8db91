/*
 * Logs members in by user name and password or by SMS code, and lets them switch between accounts
 * of the same group. Each way ends in `shop.logIn`, whose token goes back to the app. The SMS way
 * takes two requests: the first only checks the captcha and sends the code, the second uses up
 * both.
 */
import {
  captcha,
  captchaConfig,
  linkedAccounts,
  loginByAccount,
  loginByMobile,
  loginCode,
  type CaptchaFields,
  type PasswordFields,
  type SwitchFields,
} from '../../src/features/account/contract.ts'
import { typed } from '../../src/services/endpoint.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { checkPassword } from './passwords.ts'

/** Checks the captcha of a login, or uses it up, if the platform asks for one. */
function guard({ fields, shop: { captchas } }: Call<CaptchaFields>, how: 'check' | 'use') {
  if (captchas.isForLogin) captchas[how](fields.captcha_id, fields.captcha_code)
}

/** An account of the same owner. */
function linkedAccount({ fields, shop, member }: Call<SwitchFields>) {
  const { group } = member()
  const chosen = shop.members.find(({ member_id }) => String(member_id) === fields.member_id)
  // Without the test for `group`, a caller without one who names an unknown id would compare
  // undefined with undefined and pass.
  if (!group || chosen?.group !== group) throw new Refusal('该账户不是您的关联账户')
  return chosen
}

export const loginRoutes = [
  on(captcha, ({ fields, shop }) => ok(shop.captchas.issue(fields.captcha_id))),
  on(captchaConfig, ({ shop }) =>
    ok({ data: { value: { shop_reception_login: shop.captchas.isForLogin ? 1 : 0 } } }),
  ),

  on(linkedAccounts, ({ shop, member }) => {
    const { member_id, group } = member()
    // A member without a group gets an empty list; otherwise all accounts without one would count
    // as linked. The caller's own account is in the list as well.
    const linked = shop.members.filter((other) => group && other.group === group)
    return ok({
      group_list: linked.map(({ nickname, mobile, ...other }) => ({
        member_id: other.member_id,
        nickname,
        mobile,
        is_current_member: other.member_id === member_id ? 1 : 0,
      })),
    })
  }),

  // The app uses the same address to log in and to switch accounts.
  on({ ...loginByAccount, fields: typed<PasswordFields & SwitchFields>() }, (call) => {
    const { fields, shop } = call
    // A switch asks for no password or captcha: it rests on the current login and the shared
    // group.
    if (fields.switch === '1') return ok({ token: shop.logIn(linkedAccount(call)) })
    const { username = '', password = '' } = fields
    guard(call, 'use')
    // Comes before the password is compared, so even the right one is refused during a pause.
    shop.loginGuard.check(username)
    const member = shop.members.find((other) => other.username === username)
    if (!member || !checkPassword(password, member.password)) {
      // Unknown user names are counted too and get the same answer, which doesn't tell whether the
      // name exists. The fifth failure in a row brings a pause of 30 seconds, the sixth one of 60.
      shop.loginGuard.failed(username)
      throw new Refusal('账号或密码错误')
    }
    shop.loginGuard.succeeded(username)
    return ok({ token: shop.logIn(member) }, { message: '登录成功' })
  }),

  on(loginCode, (call) => {
    const { fields, shop } = call
    const { mobile } = fields
    guard(call, 'check')
    if (!shop.members.some((member) => member.mobile === mobile)) throw new Refusal('该手机号未注册')
    return ok(shop.smsCodes.send(mobile, '登录'))
  }),

  on(loginByMobile, (call) => {
    const { fields, shop } = call
    guard(call, 'use')
    shop.smsCodes.use(fields, '登录')
    const member = shop.members.find((other) => other.mobile === fields.mobile)
    // The member may have changed to another number since the code was sent.
    if (!member) throw new Refusal('该手机号未注册')
    return ok({ token: shop.logIn(member) }, { message: '登录成功' })
  }),
]
