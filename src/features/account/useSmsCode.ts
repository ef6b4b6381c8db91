import { computed, ref } from 'vue'
import { useAction } from '@/ui/form/useAction'
import { useCountdown } from '@/ui/useCountdown'
import type { Verify } from '@/ui/form/useFormCheck'
import type { SmsCodePath } from './contract'
import { showToast } from '@/platform/dialogs'
import { readRecord } from '@/platform/json'
import { LostRequest, request } from '@/services/request'
import type { Rule } from '@/ui/form/formValidator'

/** Seconds until another code can be sent. */
const pause = 120

interface SmsCodeOptions {
  endpoint: SmsCodePath
  formData: { mobile: string }
  captcha: { id: string; vercode: string }
  /** From the form's `useFormCheck`. */
  verify: Verify
  /** Whether a captcha is needed; always unless given. */
  captchaRequired?: () => boolean
  /** Texts of the send button. */
  idleText?: string
  countingText?: (seconds: number) => string
  /** The toast for a lost request; empty when `failed` tells the user. */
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
 * Sends an SMS code and counts down until another can be sent. The countdown goes on while another screen lies on top
 * and ends with its own.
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
  /** The key to check the code with; empty until one was sent. */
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
    const { key: newKey } = readRecord(data, { key: '' })
    if (newKey) {
      key.value = newKey
      start(pause)
      sent?.(newKey, mobile)
    } else {
      showToast({ title: message || lostText })
      failed?.(message)
    }
  })

  return {
    key,
    /** Seconds left of the countdown, or 0. */
    seconds,
    sendMobileCode,
    codeText: computed(() => (seconds.value ? countingText(seconds.value) : idleText)),
    /** No code can be sent now. */
    waiting: computed(() => busy.value || seconds.value > 0),
  }
}
