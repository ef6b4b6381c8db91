import { passwordRules } from '../src/composables/account/passwordRules.ts'
import { formValidator } from '../src/services/formValidator.ts'
import { Refusal } from './protocol.ts'
import type { ShopState } from './state.ts'

/** Turns away a new password that is not what the platform asks for, whatever the app has let through. */
export function checkNewPassword(shop: ShopState, password = '') {
  if (!password) throw new Refusal('请输入密码')
  if (!formValidator.check({ password }, passwordRules(shop.registerConfig))) {
    throw new Refusal(formValidator.error)
  }
}
