import { ok, type Handlers } from '../protocol.ts'
import { addons, bottomNav, copyright, defaultImages, theme } from '../seed/site.ts'

export const configEndpoints: Handlers = {
  '/api/config/init': () =>
    ok({
      development: 1,
      cart_count: 0,
      style_theme: theme,
      addon_is_exit: addons,
      diy_bottom_nav: bottomNav,
      default_img: defaultImages,
      copyright,
    }),
  '/api/addon/addonisexit': () => ok(addons),
  '/api/config/defaultimg': () => ok(defaultImages),
  '/api/config/getVersion': ({ shop: { appVersion }, origin }) =>
    ok({ ...appVersion, download_address: origin + appVersion.download_address }),
}
