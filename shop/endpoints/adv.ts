import { ok, type Handlers } from '../protocol.ts'
import { adverts } from '../seed/adverts.ts'

export const advEndpoints: Handlers = {
  '/api/adv/detail': ({ fields }) => ok({ adv_list: adverts[fields.keyword ?? ''] ?? [] }),
}
