import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { noGoods } from '../../goods/contract.ts'

export const discountPage = endpoint('/discount/api/Discount/page', {
  fields: typed<PageFields>(),
  data: pageOf(noGoods),
})
