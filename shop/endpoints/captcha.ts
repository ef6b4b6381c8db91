import { ok, type Handlers } from '../protocol.ts'

export const captchaEndpoints: Handlers = {
  '/api/captcha/captcha': ({ fields, shop }) => ok(shop.captchas.issue(fields.captcha_id)),
  '/api/config/getCaptchaConfig': () => ok({ data: { value: { shop_reception_login: 1 } } }),
}
