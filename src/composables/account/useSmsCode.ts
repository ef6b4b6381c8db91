import { computed, ref } from 'vue'
import { useAction } from '@/composables/useAction'
import { useCountdown } from '@/composables/useCountdown'
import type { Verify } from '@/composables/useFormCheck'
import type { SmsCodePath } from '@/contract/account'
import { showToast } from '@/platform/dialogs'
import { LostRequest, request } from '@/services/api'
import type { Rule } from '@/services/formValidator'

/** Seconds before another code may be asked for. */
const pause = 120

interface SmsCodeOptions {
  endpoint: SmsCodePath
  /** The form with the number to send it to. */
  formData: { mobile: string }
  /** The captcha that shows a person is asking. */
  captcha: { id: string; vercode: string }
  /** The form's `verify` of `useFormCheck`. */
  verify: Verify
  /** Whether the captcha must have been typed; always, unless a setting of the platform says so. */
  captchaRequired?: () => boolean
  /** The send control's texts. */
  idleText?: string
  countingText?: (seconds: number) => string
  /** Told when the request got no answer; empty when `failed` tells the user. */
  lostText?: string
  sent?: (key: string, mobile: string) => void
  failed?: (message: string) => void
}

export const mobileRules: Rule<{ mobile: string }>[] = [
  { name: 'mobile', checkType: 'required', errorMsg: '请输入手机号' },
  { name: 'mobile', checkType: 'phoneno', errorMsg: '请输入正确的手机号' },
]
const captchaRules: Rule<{ captcha_code: string }>[] = [
  { name: 'captcha_code', checkType: 'required', errorMsg: '请输入验证码' },
]

/**
 * Asks for an SMS code and then counts the seconds until another may be asked for. The count belongs to its screen:
 * it goes on while another one lies on top, and ends when this one is closed.
 */
export function useSmsCode({
  endpoint,
  formData,
  captcha,
  verify,
  captchaRequired = () => true,
  idleText = '获取动态码',
  countingText = (seconds) => `${seconds}s后可重新获取`,
  lostText = 'request:fail',
  sent,
  failed,
}: SmsCodeOptions) {
  /** The key under which the shop will check the code; empty until one was sent. */
  const key = ref('')
  const { seconds, start } = useCountdown()

  const { run: sendMobileCode, busy } = useAction(async () => {
    if (seconds.value) return
    const { mobile } = formData
    const fields = { mobile, captcha_id: captcha.id, captcha_code: captcha.vercode }
    if (!verify(fields, [...mobileRules, ...(captchaRequired() ? captchaRules : [])])) return
    const { message, data } = await request(endpoint, fields).catch((error: unknown) => {
      if (!(error instanceof LostRequest)) throw error
      return { message: '', data: undefined }
    })
    if (data?.key) {
      key.value = String(data.key)
      start(pause)
      sent?.(key.value, mobile)
    } else {
      showToast({ title: message || lostText })
      failed?.(message)
    }
  })

  return {
    key,
    /** Left of the count; 0 when nothing is counted. */
    seconds,
    sendMobileCode,
    codeText: computed(() => (seconds.value ? countingText(seconds.value) : idleText)),
    /** No code can be asked for at the moment. */
    waiting: computed(() => busy.value || seconds.value > 0),
  }
}
