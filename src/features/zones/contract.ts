import { anything } from '../../platform/json.ts'
import { endpoint, typed, type PageFields } from '../../services/endpoint.ts'

/** What zones and customer groups have in common. `img` is an address or a path. */
export type Labelled = typeof noLabel
const noLabel = { id: 0, label_name: '', desc: '', img: '' }

/** The zones that are open to the customer. Each has sales-controlled goods for some groups of customers. */
export const saleControlList = endpoint('salecontrol/api/SaleControl/saleControlList', {
  strict: true,
  needs: true,
  data: [{ ...noLabel, goods_arr: anything }],
})
/** These zones page by page, with their names in `name` instead of `label_name`. */
export const saleControlPage = endpoint('/salecontrol/api/salecontrol/lists', {
  fields: typed<PageFields>(),
  data: { data: [{ id: 0, name: '', desc: '', img: '' }] },
})

/** The zones that the user manages. */
export const saleControlSalerList = endpoint('salecontrol/api/SaleControl/saleControlSalerList', {
  strict: true,
  needs: true,
  data: [{ ...noLabel, member_group_ids: anything }],
})
export const saleMemberGroup = endpoint('salecontrol/api/SaleControl/saleMemberGroup', {
  strict: true,
  needs: true,
  fields: typed<{ member_group_ids: string }>(),
  data: [noLabel],
})

/** The customers in a group. */
export const saleMemberList = endpoint('salecontrol/api/SaleControl/saleMemberList', {
  strict: true,
  needs: true,
  fields: typed<{ id: string }>(),
  data: [{ member_id: 0, nickname: '', username: '' }],
})

interface Membership {
  member_group_id: string
  member_id: number
}
export const addSaleMember = endpoint('salecontrol/api/SaleControl/addSaleMember', {
  strict: true,
  fields: typed<Membership>(),
})
export const deleteSaleMember = endpoint('salecontrol/api/SaleControl/deleteSaleMember', {
  strict: true,
  fields: typed<Membership>(),
  data: anything,
})

/** Customers who can be added to a group. The times are texts, ready to be shown. */
export const searchSaleMember = endpoint('salecontrol/api/SaleControl/searchSaleMember', {
  fields: typed<{ key_word: string }>(),
  data: [{ member_id: 0, nickname: '', full_address: '', is_fenxiao: false, audit_time: '', reg_time: '' }],
})
