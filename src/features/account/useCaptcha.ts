import { reactive } from 'vue'
import { request } from '@/services/request'
import type { Rule } from '@/ui/form/formValidator'
import { useLoad } from '@/ui/states/useLoad'
import { captcha as newCaptcha, captchaConfig, type CaptchaFields } from './contract'

export type Captcha = ReturnType<typeof useCaptcha>

const required: Rule<Pick<CaptchaFields, 'captcha_code'>> = {
  name: 'captcha_code',
  checkType: 'required',
  errorMsg: '请输入验证码',
}

/** A captcha for a form; `<captcha-row :captcha="captcha" />` shows it. */
export function useCaptcha({ lazy = false } = {}) {
  const captcha = reactive({
    /** Whether the shop wants one. */
    needed: true,
    /** Empty until one was issued. */
    id: '',
    img: '',
    /** What the user typed. */
    vercode: '',
  })

  const picture = useLoad(() => request(newCaptcha, { captcha_id: captcha.id }), {
    lazy,
    form: true,
    loaded: ({ data: { id, img } }) =>
      Object.assign(captcha, { id, img: img.replace(/[\r\n]+/g, ''), vercode: '' }),
  })

  return Object.assign(captcha, {
    /** Loads a new one. */
    getCaptcha: async () => {
      if (captcha.needed) await picture.load()
    },
    /** No new captcha could be loaded. */
    isLost: () => picture.failure !== undefined && !picture.busy,
    /** For a request; empty while there is no captcha. */
    fields: (): CaptchaFields =>
      captcha.needed && captcha.id ? { captcha_id: captcha.id, captcha_code: captcha.vercode } : {},
    /** The captcha has to be filled in once it was issued; with `inAnyCase`, even before. */
    rules: (inAnyCase = false) => (captcha.needed && (inAnyCase || captcha.id) ? [required] : []),
  })
}

/** The captcha for logging in, which a setting of the platform can switch off. `needed` applies until that setting is known. */
export function useLoginCaptcha(needed: boolean) {
  const captcha = useCaptcha({ lazy: true })
  captcha.needed = needed

  useLoad(() => request(captchaConfig), {
    form: true,
    succeeded: ({ code, data }) => code >= 0 && data.data.value.shop_reception_login !== undefined,
    loaded({ data }) {
      captcha.needed = Number(data.data.value.shop_reception_login) === 1
      void captcha.getCaptcha()
    },
  })

  return captcha
}
