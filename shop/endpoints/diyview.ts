import { ok, type Handlers } from '../protocol.ts'
import { bottomNav, theme } from '../seed/site.ts'

export const diyviewEndpoints: Handlers = {
  '/api/diyview/info': ({ fields, shop }) => {
    const name = fields.name === 'DIYVIEW_INDEX' ? shop.homeLayout : fields.name
    const layout = shop.layouts.get(name ?? '')
    return ok(layout ? { value: JSON.stringify(layout) } : {})
  },
  '/api/diyview/bottomNav': () => ok({ value: JSON.stringify(bottomNav) }),
  '/api/diyview/style': () => ok({ style_theme: theme }),
}
