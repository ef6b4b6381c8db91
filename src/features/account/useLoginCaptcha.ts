import { ref } from 'vue'
import { request } from '@/services/request'
import { useCaptcha } from './useCaptcha'

/** A captcha that a setting of the platform can switch off. `needed` counts until the setting is loaded. */
export function useLoginCaptcha(needed: boolean) {
  const captchaConfig = ref(needed)
  const { captcha, getCaptcha, captchaFields, captchaRules } = useCaptcha()

  async function getCaptchaConfig() {
    const reply = await request('/api/config/getCaptchaConfig').catch(() => undefined)
    const setting = reply && reply.code >= 0 ? reply.data?.data?.value?.shop_reception_login : undefined
    if (setting === undefined) return
    captchaConfig.value = Number(setting) === 1
    if (captchaConfig.value) void getCaptcha()
    // Drops a captcha that the user asked for meanwhile.
    else captcha.id = ''
  }
  void getCaptchaConfig()

  return { captchaConfig, captcha, getCaptcha, captchaFields, captchaRules }
}
