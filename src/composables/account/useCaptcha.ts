import { reactive } from 'vue'
import type { CaptchaFields } from '@/contract/account'
import { request } from '@/services/api'
import type { Rule } from '@/services/formValidator'
import { newestOnly } from '@/services/newest'

/** A captcha: its picture, what the user reads in it (`vercode`), and `getCaptcha` for another one. */
export function useCaptcha() {
  /** Without an id none has been issued. */
  const captcha = reactive({ id: '', img: '', vercode: '' })
  const begin = newestOnly()

  async function getCaptcha() {
    const isNewest = begin()
    const reply = await request('/api/captcha/captcha', { captcha_id: captcha.id }).catch(() => undefined)
    if (!isNewest() || !reply?.data?.id || reply.code < 0) return
    const { id, img } = reply.data
    Object.assign(captcha, { id, img: String(img).replace(/[\r\n]+/g, ''), vercode: '' })
  }

  /** What a request carries of it: nothing where none was issued. */
  const captchaFields = (): CaptchaFields =>
    captcha.id ? { captcha_id: captcha.id, captcha_code: captcha.vercode } : {}

  /** Once one was issued it must be answered. */
  const captchaRules = (errorMsg: string): Rule<CaptchaFields>[] =>
    captcha.id ? [{ name: 'captcha_code', checkType: 'required', errorMsg }] : []

  return { captcha, getCaptcha, captchaFields, captchaRules }
}
