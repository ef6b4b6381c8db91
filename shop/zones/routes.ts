/*
 * Shows zones of controlled goods to those they are open to, and lets a zone's manager look after
 * its customer groups. Requests that read or change groups go through `groupsFor`, which starts
 * from the zones that the member manages. The sets of member ids belong to the zones themselves,
 * so adding or deleting a customer takes effect for the zone lists at once.
 */
import {
  addSaleMember,
  deleteSaleMember,
  saleControlList,
  saleControlPage,
  saleControlSalerList,
  saleMemberGroup,
  saleMemberList,
  searchSaleMember,
} from '../../src/features/zones/contract.ts'
import { timeStampTurnTime } from '../../src/services/time.ts'
import { teamMemberRecord, teamOf } from '../distribution/team.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { isCalled } from '../staff/customers.ts'
import type { MemberGroup, Zone } from './zones.ts'

const advert = (words: string) => `upload/advert/710x240/${words}.jpg`
/**
 * Names the first goods and the count: three goods that start with 双黄连口服液 give “签约专供_双黄连口服液等 3
 * 种商品”. The path has no origin, which `zoneRecord` puts in front.
 */
const pictureOf = ({ goods: [first], goods: { length } }: Zone) =>
  advert(`签约专供_${first?.name}等 ${length} 种商品`)

const zoneRecord = (zone: Zone, origin: string) => ({
  id: zone.id,
  label_name: zone.name,
  desc: zone.desc,
  img: `${origin}/${pictureOf(zone)}`,
  goods_arr: zone.goods.map(({ goods_id }) => goods_id),
  member_group_ids: zone.groups.map(({ id }) => id),
})

const groupRecord = ({ id, name, desc, member_ids }: MemberGroup, origin: string) => ({
  id,
  label_name: name,
  desc,
  img: `${origin}/${advert(`客户组_${member_ids.size} 家客户`)}`,
})

/** The customer groups of the zones that the member manages. */
const groupsFor = ({ shop, member }: Call) => [
  ...new Set(shop.zones.managedBy(member()).flatMap(({ groups }) => groups)),
]

/**
 * A group that doesn't exist and one that someone else manages are refused alike.
 */
function groupFor(call: Call, id?: string) {
  const group = groupsFor(call).find((each) => each.id === Number(id))
  if (!group) throw new Refusal('您没有管理权限')
  return group
}

export const zoneRoutes = [
  on(saleControlList, ({ shop, visitor, origin }) =>
    ok(shop.zones.openTo(visitor).map((zone) => zoneRecord(zone, origin))),
  ),

  on(saleControlPage, ({ shop, visitor, fields }) => {
    const { list } = pageOf(shop.zones.openTo(visitor), fields)
    // Unlike `zoneRecord`, this sends the picture's path without the origin.
    return ok({
      data: list.map((zone) => ({ id: zone.id, name: zone.name, desc: zone.desc, img: pictureOf(zone) })),
    })
  }),

  on(saleControlSalerList, ({ shop, member, origin }) =>
    ok(shop.zones.managedBy(member()).map((zone) => zoneRecord(zone, origin))),
  ),

  on(saleMemberGroup, (call) => {
    const ids = (call.fields.member_group_ids ?? '').split(',').map(Number)
    // Groups that the member doesn't manage are left out without a refusal. A group shared by two
    // managed zones still comes once, thanks to the `Set` in `groupsFor`.
    const groups = groupsFor(call).filter(({ id }) => ids.includes(id))
    return ok(groups.map((group) => groupRecord(group, call.origin)))
  }),

  on(saleMemberList, (call) => {
    const { member_ids } = groupFor(call, call.fields.id)
    // Goes through the shop's members, so the result has their order, and an id without a member
    // is skipped.
    const members = call.shop.members.filter(({ member_id }) => member_ids.has(member_id))
    return ok(members.map(({ member_id, nickname, username }) => ({ member_id, nickname, username })))
  }),

  on(addSaleMember, (call) => {
    const { member_ids } = groupFor(call, call.fields.member_group_id)
    const id = Number(call.fields.member_id)
    // Managing the group isn't enough: the customer must also be in the manager's own team. An
    // unreadable id is `NaN`, which equals no id and is refused here.
    if (!teamOf(call.shop, call.member()).some(({ member_id }) => member_id === id)) {
      throw new Refusal('只能添加自己的客户')
    }
    if (member_ids.has(id)) throw new Refusal('该客户已在客户组中')
    // This is the group's own set, not a copy, so nothing needs to be written back.
    member_ids.add(id)
    return ok()
  }),

  on(deleteSaleMember, (call) => {
    const { member_ids } = groupFor(call, call.fields.member_group_id)
    // `delete` returns false when the id wasn't in the set, so one call both removes the customer
    // and detects that there was none.
    if (!member_ids.delete(Number(call.fields.member_id))) throw new Refusal('该客户已不在客户组中')
    return ok(1)
  }),

  on(searchSaleMember, ({ shop, member, fields }) => {
    const found = teamOf(shop, member()).filter(isCalled(fields.key_word))
    return ok(
      found.map((customer) => {
        // Both times are taken out of the record so that they can go back in as text. An
        // `audit_time` of 0 becomes an empty text instead of a date in 1970.
        const { reg_time, audit_time, ...record } = teamMemberRecord(shop, customer)
        return {
          ...record,
          reg_time: timeStampTurnTime(reg_time, true),
          audit_time: audit_time ? timeStampTurnTime(audit_time, true) : '',
        }
      }),
    )
  }),
]
