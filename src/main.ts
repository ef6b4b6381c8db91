import { diyInfo } from './features/layouts/contract'
import { entryRoute } from './services/routeTable'
import { sendAhead } from './services/send'
import { siteConfig } from './services/siteConfig'

// A small file that runs while the app is still being loaded.
if (['/', entryRoute].includes(location.pathname)) {
  sendAhead(siteConfig.path)
  sendAhead(diyInfo.path, { name: 'DIYVIEW_INDEX' })
}

void import('./app/start')
