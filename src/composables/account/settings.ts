import type { RegisterConfig } from '@/contract/account'
import { isRecord } from '@/platform/json'
import { request } from '@/services/api'

/** Until the settings are loaded. */
export const noRegisterConfig: RegisterConfig = { register: '', login: '', pwd_len: 0, pwd_complexity: '' }

/** The ways to register and log in; absent when they could not be loaded. */
export async function getRegisterConfig(): Promise<RegisterConfig | undefined> {
  const reply = await request('/api/register/config').catch(() => undefined)
  const value = reply && reply.code >= 0 ? reply.data?.value : undefined
  if (!isRecord(value)) return undefined
  const { register, login, pwd_complexity } = value
  return {
    ...value,
    register: String(register ?? ''),
    login: String(login ?? ''),
    pwd_complexity: String(pwd_complexity ?? ''),
  }
}

/** Whether a login needs a captcha; absent when that could not be loaded. */
export async function getCaptchaConfig(): Promise<boolean | undefined> {
  const reply = await request('/api/config/getCaptchaConfig').catch(() => undefined)
  const setting = reply && reply.code >= 0 ? reply.data?.data?.value?.shop_reception_login : undefined
  return setting === undefined ? undefined : Number(setting) === 1
}
