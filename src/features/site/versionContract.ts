import { endpoint, typed } from '../../services/endpoint.ts'

export type AppVersion = typeof noVersion
const noVersion = {
  /** 0: download the package, 1: open the app store. */
  app_type: -1,
  /** 1: the update can't be declined. */
  is_force_update: 0,
  version_number: 0,
  title: '',
  update_log: '',
  download_address: '',
}

export const appVersion = endpoint('/api/config/getVersion', {
  fields: typed<{ version_type: number | '' }>(),
  data: noVersion,
})
