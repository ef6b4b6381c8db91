import { ok, type Handlers } from '../protocol.ts'
import { addons, bottomNav, copyright, defaultImages } from '../seed/site.ts'

export const configEndpoints: Handlers = {
  '/api/config/init': () =>
    ok({
      development: 1,
      cart_count: 0,
      style_theme: 'theme-blue',
      addon_is_exit: addons,
      diy_bottom_nav: bottomNav,
      default_img: defaultImages,
      copyright,
    }),
  '/api/addon/addonisexit': () => ok(addons),
  '/api/config/defaultimg': () => ok(defaultImages),
  '/api/site/status': () => ok(null),
  '/api/cart/count': ({ member }) => ok(member() ? 0 : 0),
  '/api/cart/lists': ({ visitor }) => ok(visitor ? [] : []),
}
