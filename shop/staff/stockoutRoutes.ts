/*
 * Notes goods that a salesman couldn't supply in the shop's `stockouts`, after checking the
 * customer and the required fields.
 */
import { stockoutLog, type StockoutFields } from '../../src/features/staff/stockoutContract.ts'
import type { Member } from '../account/members.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

/** Goods that a customer wanted from a salesman, but that weren't available. */
export interface Stockout extends StockoutFields {
  salesman: Member
  /** The salesman, if no customer is being served. */
  customer: Member
}

export const stockoutRoutes = [
  on(stockoutLog, ({ fields, salesman, shop }) => {
    const { customers } = shop.staff.visibleTo(salesman())
    // The salesman's own id is accepted too, for when nobody is being served. Other ids must
    // belong to a visible customer, which for a manager includes those of the team.
    const customer = [salesman(), ...customers].find(
      ({ member_id }) => member_id === Number(fields.member_id),
    )
    if (!customer) throw new Refusal('客户不存在')
    const { goods_name = '', specs = '', manufactor = '', stockout_num = '', reason = '' } = fields
    // Only the reason may stay empty.
    if (!goods_name || !specs || !manufactor || !stockout_num) throw new Refusal('请填写完整信息')
    shop.stockouts.push({
      goods_name,
      specs,
      manufactor,
      stockout_num,
      reason,
      customer,
      salesman: salesman(),
    })
    return ok()
  }),
]
