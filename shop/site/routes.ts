/*
 * Answers the calls for the site's configuration, navigation, adverts and app version. Most
 * answers are fixed seed data; the cart count, the add-ons and the version come from the shop's
 * state.
 */
import { advertDetail } from '../../src/features/site/advertContract.ts'
import { siteInfo, siteStatus } from '../../src/features/site/contract.ts'
import { appVersion } from '../../src/features/site/versionContract.ts'
import { addonTable, bottomNav, siteConfig } from '../../src/services/siteConfig.ts'
import { ok, on } from '../protocol.ts'
import { adverts } from './adverts.ts'
import * as seed from './seed.ts'

/**
 * A missing or unknown advert keyword gives an empty list, not a refusal. The download address is
 * resolved against the request's origin, since the stored one is only a path.
 */
export const siteRoutes = [
  on(siteConfig, ({ shop, visitor }) =>
    ok({
      cart_count: shop.carts.countOf(visitor?.member_id),
      style_theme: seed.theme,
      addon_is_exit: shop.addons,
      diy_bottom_nav: seed.bottomNav,
      default_img: seed.defaultImages,
      copyright: seed.copyright,
    }),
  ),
  on(addonTable, ({ shop }) => ok(shop.addons)),
  on(bottomNav, () => ok({ value: JSON.stringify(seed.bottomNav) })),
  on(siteInfo, () => ok(seed.siteInfo)),
  on(siteStatus, () => ok()),
  on(advertDetail, ({ fields }) => ok({ adv_list: adverts[fields.keyword ?? ''] ?? [] })),
  on(appVersion, ({ shop, origin }) =>
    ok({ ...shop.appVersion, download_address: new URL(shop.appVersion.download_address, origin).href }),
  ),
]
