import { endpoint, typed } from '../../services/endpoint.ts'
import { noLink } from '../../services/link.ts'

const noAdvert = {
  adv_image: '',
  /** The colour behind the picture. */
  background: '',
  adv_url: noLink,
}

/** `keyword` names the place, such as "QX_SECKILL". */
export const advertDetail = endpoint('/api/adv/detail', {
  strict: true,
  fields: typed<{ keyword: string }>(),
  data: { adv_list: [noAdvert] },
})
