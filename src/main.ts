// Before anything that may need it.
import './platform/missing'
import { diyInfo } from './features/layouts/contract'
import { fetchAdvert } from './features/layouts/fetchAdvert'
import { untilLoaded } from './platform/retries'
import { entryRoute } from './services/entryRoute'
import { sendAhead } from './services/send'
import { siteConfig } from './services/siteConfig'

// A small file that runs while the app is still being loaded.
if (['/', entryRoute].includes(location.pathname)) {
  void sendAhead(siteConfig.path)
  void sendAhead(diyInfo.path, { name: 'DIYVIEW_INDEX' }).then(fetchAdvert)
} else {
  void import('./app/screenFiles')
}

void untilLoaded(() => import('./app/start'))
