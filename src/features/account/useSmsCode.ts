import { computed, ref } from 'vue'
import { refusalWords } from '@/assumed'
import type { Reply } from '@/services/endpoint'
import { request, toastIfFailed } from '@/services/request'
import type { Rule } from '@/ui/form/formValidator'
import { useAction } from '@/ui/form/useAction'
import type { FormCheck } from '@/ui/form/useFormCheck'
import { useCountdown } from '@/ui/useCountdown'
import type { noSmsCode, SmsCodeEndpoint } from './contract'
import type { Captcha } from './useCaptcha'

/** Seconds until a new code can be sent. */
const pause = 120

/** Whether the shop has refused a code that was used or has expired. */
export const asksForNewCode = ({ code, message }: Pick<Reply, 'code' | 'message'>) =>
  code < 0 && refusalWords.newCode.test(message)

interface SmsCodeOptions {
  /** Texts of the send button. */
  idleText?: string
  countingText?: (seconds: number) => string
  /** Called with the key to check the code with. */
  sent?: (key: string) => void
}

/**
 * Sends an SMS code and counts down until a new one can be sent, for `<sms-code-row :sms-code="smsCode" />`. `ask` sends the
 * request. If it resolves with nothing, the user has already read why. The countdown goes on while other screens are on top.
 */
export function useSmsCode(
  ask: () => Promise<Reply<typeof noSmsCode> | undefined>,
  {
    idleText = '获取动态码',
    countingText = (seconds) => `${seconds}s后可重新获取`,
    sent,
  }: SmsCodeOptions = {},
) {
  /** Empty until a code was sent. */
  const key = ref('')
  const { seconds, start, stop } = useCountdown()

  const { run: sendMobileCode, busy } = useAction(async () => {
    const reply = seconds.value ? undefined : await ask()
    if (!reply || toastIfFailed(reply)) return
    key.value = reply.data.key
    start(pause)
    sent?.(key.value)
  })

  /**
   * Awaits the answer to a request with the code. A new code can be sent at once if the shop asks for one, or if the answer is
   * lost: the shop may have used up the code.
   */
  async function used<Answer extends Pick<Reply, 'answered' | 'code' | 'message'>>(sent: Promise<Answer>) {
    const reply = await sent
    if (!reply.answered || asksForNewCode(reply)) stop()
    return reply
  }

  return {
    key,
    used,
    /** Seconds left of the countdown, or 0. */
    seconds,
    sendMobileCode,
    codeText: computed(() => (seconds.value ? countingText(seconds.value) : idleText)),
    /** No code can be sent now. */
    waiting: computed(() => busy.value || seconds.value > 0),
  }
}

export const mobileRules: Rule<{ mobile: string }>[] = [
  { name: 'mobile', checkType: 'required', errorMsg: '请输入手机号' },
  { name: 'mobile', checkType: 'phoneno', errorMsg: '请输入正确的手机号' },
]

export const codeRule: Rule<{ code: string }> = {
  name: 'code',
  checkType: 'required',
  errorMsg: '请输入动态码',
}

/** Requests a code for the mobile number in a form, once the number and the captcha are filled in. */
export const codeForMobile =
  (endpoint: SmsCodeEndpoint, formData: { mobile: string }, captcha: Captcha, form: FormCheck) =>
  async () => {
    const fields = { mobile: formData.mobile, captcha_id: captcha.id, captcha_code: captcha.vercode }
    if (!form.verify(fields, [...mobileRules, ...captcha.rules(true)])) return undefined
    return form.accepted(request(endpoint, fields))
  }
