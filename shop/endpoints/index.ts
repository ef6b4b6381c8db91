/*
 * Merges the imported endpoint tables into one table from request path to handler. Each module
 * exports an object keyed by full paths, and spreading it here is what puts those paths in the
 * shared table.
 */
import type { Handlers } from '../protocol.ts'
import { addressEndpoints } from './address.ts'
import { advEndpoints } from './adv.ts'
import { captchaEndpoints } from './captcha.ts'
import { cartEndpoints } from './cart.ts'
import { configEndpoints } from './config.ts'
import { diyviewEndpoints } from './diyview.ts'
import { findpasswordEndpoints } from './findpassword.ts'
import { inviteEndpoints } from './invite.ts'
import { loginEndpoints } from './login.ts'
import { memberEndpoints } from './member.ts'
import { memberCentreEndpoints } from './memberCentre.ts'
import { newliveEndpoints } from './newlive.ts'
import { promotionEndpoints } from './promotions.ts'
import { qualificationEndpoints } from './qualification.ts'
import { registerEndpoints } from './register.ts'
import { rewardEndpoints } from './reward.ts'
import { siteEndpoints } from './site.ts'
import { tripartiteEndpoints } from './tripartite.ts'
import { uploadEndpoints } from './upload.ts'

/**
 * For a repeated key the last spread wins without any error, so a path should be declared in one
 * module alone. Keys keep their case as written: two spellings of a path would be two entries.
 */
export const handlers: Handlers = {
  ...addressEndpoints,
  ...advEndpoints,
  ...captchaEndpoints,
  ...cartEndpoints,
  ...configEndpoints,
  ...diyviewEndpoints,
  ...findpasswordEndpoints,
  ...inviteEndpoints,
  ...loginEndpoints,
  ...memberCentreEndpoints,
  ...memberEndpoints,
  ...newliveEndpoints,
  ...promotionEndpoints,
  ...qualificationEndpoints,
  ...registerEndpoints,
  ...rewardEndpoints,
  ...siteEndpoints,
  ...tripartiteEndpoints,
  ...uploadEndpoints,
}
