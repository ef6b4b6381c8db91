import { passwordRules } from '../src/features/account/passwordRules.ts'
import { formValidator } from '../src/ui/form/formValidator.ts'
import { Refusal } from './refusal.ts'
import type { ShopState } from './state.ts'

/** Checks a new password again on the server, by the same rules as the app. */
export function checkNewPassword(shop: ShopState, password = '') {
  if (!password) throw new Refusal('请输入密码')
  if (!formValidator.check({ password }, passwordRules(shop.registerConfig))) {
    throw new Refusal(formValidator.error)
  }
}
