import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { noGoods } from '../../goods/contract.ts'

/** Goods with others in trade-up. */
export const getfreePage = endpoint('/getfree/api/getfree/page', {
  fields: typed<PageFields>(),
  data: pageOf(noGoods),
})
