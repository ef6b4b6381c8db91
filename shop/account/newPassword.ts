import type { RegisterConfig } from '../../src/features/account/contract.ts'
import { passwordRules } from '../../src/features/account/passwordRules.ts'
import { formValidator } from '../../src/ui/form/formValidator.ts'
import { Refusal } from '../refusal.ts'
import { hashPassword } from './passwords.ts'

/** Checks a new password by the same rules as the app, and returns the hash to store. */
export function hashNewPassword(config: RegisterConfig, password = '') {
  if (!password) throw new Refusal('请输入密码')
  if (!formValidator.check({ password }, passwordRules(config))) throw new Refusal(formValidator.error)
  return hashPassword(password)
}
