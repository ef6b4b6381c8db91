import type { Handlers } from '../protocol.ts'
import { addressEndpoints } from './address.ts'
import { captchaEndpoints } from './captcha.ts'
import { configEndpoints } from './config.ts'
import { findpasswordEndpoints } from './findpassword.ts'
import { loginEndpoints } from './login.ts'
import { memberEndpoints } from './member.ts'
import { registerEndpoints } from './register.ts'
import { siteEndpoints } from './site.ts'
import { rewardEndpoints } from './reward.ts'
import { tripartiteEndpoints } from './tripartite.ts'
import { versionEndpoints } from './version.ts'

export const handlers: Handlers = {
  ...captchaEndpoints,
  ...findpasswordEndpoints,
  ...loginEndpoints,
  ...memberEndpoints,
  ...registerEndpoints,
  ...addressEndpoints,
  ...configEndpoints,
  ...siteEndpoints,
  ...versionEndpoints,
  ...tripartiteEndpoints,
  ...rewardEndpoints,
}
