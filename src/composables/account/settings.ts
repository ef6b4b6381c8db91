import type { RegisterConfig } from '@/contract/account'
import { isRecord } from '@/platform/json'
import { request } from '@/services/api'

/** Nothing is known of the platform's settings. */
export const noRegisterConfig: RegisterConfig = { register: '', login: '', pwd_len: 0, pwd_complexity: '' }

/** How the platform lets people register and log in; absent when it doesn't say. */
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

/** Whether the platform wants a captcha before a login; absent when it doesn't say. */
export async function getCaptchaConfig(): Promise<boolean | undefined> {
  const reply = await request('/api/config/getCaptchaConfig').catch(() => undefined)
  const setting = reply && reply.code >= 0 ? reply.data?.data?.value?.shop_reception_login : undefined
  return setting === undefined ? undefined : Number(setting) === 1
}
