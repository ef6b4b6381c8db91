import { reactive } from 'vue'
import { noCaptcha, type CaptchaFields } from './contract'
import { readRecord } from '@/platform/json'
import { request } from '@/services/request'
import type { Rule } from '@/ui/form/formValidator'
import { newestOnly } from '@/platform/newest'

/** A captcha. `vercode` is what the user typed, `getCaptcha` loads another one. */
export function useCaptcha() {
  /** No id: there is no captcha. */
  const captcha = reactive({ id: '', img: '', vercode: '' })
  const begin = newestOnly()

  async function getCaptcha() {
    const isNewest = begin()
    const reply = await request('/api/captcha/captcha', { captcha_id: captcha.id }).catch(() => undefined)
    if (!isNewest() || !reply || reply.code < 0) return
    const { id, img } = readRecord(reply.data, noCaptcha)
    if (id && img) Object.assign(captcha, { id, img: img.replace(/[\r\n]+/g, ''), vercode: '' })
  }

  /** The fields for a request; none without a captcha. */
  const captchaFields = (): CaptchaFields =>
    captcha.id ? { captcha_id: captcha.id, captcha_code: captcha.vercode } : {}

  /** A captcha that was issued must be filled in. */
  const captchaRules = (errorMsg: string): Rule<CaptchaFields>[] =>
    captcha.id ? [{ name: 'captcha_code', checkType: 'required', errorMsg }] : []

  return { captcha, getCaptcha, captchaFields, captchaRules }
}
