/*
 * Reports the app version, with the request's origin put before the download path.
 */
import { ok, type Handlers } from '../protocol.ts'

export const versionEndpoints: Handlers = {
  '/api/config/getVersion': ({ shop: { appVersion }, origin }) =>
    ok({ ...appVersion, download_address: origin + appVersion.download_address }),
}
