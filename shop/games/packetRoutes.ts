/*
 * Answers the app's requests about red packets, which a group of customers splits: viewing a
 * packet, opening or joining a group, making a poster and listing packets or groups. Handlers find
 * the packet or group by its id and leave the checks on who may take part to `launch` and `join`.
 * Both change `shop.packetGroups`, which the other handlers read. A group's state isn't stored but
 * worked out from its shares and the clock at each request.
 */
import {
  divideHongbao,
  hongbaoGroupPage,
  hongbaoInfo,
  hongbaoPage,
  hongbaoPoster,
  launchHongbao,
} from '../../src/features/games/hongbao/contract.ts'
import { formatCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import {
  endOf,
  groupFor,
  isRunning,
  join,
  launch,
  packets,
  periodOf,
  stateOf,
  type Group,
} from './packets.ts'

/**
 * A missing or malformed id turns into NaN and is refused like an unknown one.
 */
function packetOf(id?: string) {
  const packet = packets.find(({ hongbao_id }) => hongbao_id === Number(id))
  if (!packet) throw new Refusal('红包活动不存在')
  return packet
}

/**
 * `nickname` has to be taken out first, because the default for `headimg` reads it. The default
 * applies only if `headimg` is undefined.
 */
const headOf = ({ nickname, headimg = `upload/head/${nickname}.png` }: Member) => headimg

/**
 * Shares belong to members by index, so both lists must keep their order. Until the group is
 * complete there are no shares, and the money is formatted from 0. The first member is the one who
 * opened the group.
 */
const groupRecord = (group: Group) => ({
  group_id: group.group_id,
  status: stateOf(group),
  num: group.packet.num,
  member_list: group.members.map((member, index) => ({
    member_id: member.member_id,
    headimg: headOf(member),
    money: formatCents(group.shares[index] ?? 0),
  })),
  header_id: group.members[0]?.member_id ?? 0,
  header_nickname: group.members[0]?.nickname ?? '',
  start_time: group.start_time,
  end_time: endOf(group),
})

/**
 * Without a group, `g_status` is 2, the same as for a group that ran out of time: in both cases
 * the customer is free to start again. `end_time` is that of the packet, not of the group.
 */
const rowOf = (packet: Group['packet'], group?: Group) => ({
  hongbao_id: packet.hongbao_id,
  name: packet.name,
  divide_num: packet.num,
  money: formatCents(packet.money),
  end_time: periodOf(packet).end_time,
  g_status: group ? stateOf(group) : 2,
})

export const packetRoutes = [
  on(hongbaoInfo, ({ fields, shop, visitor }) => {
    const packet = packetOf(fields.hongbao_id)
    const asked = shop.packetGroups.find(({ group_id }) => group_id === Number(fields.group_id))
    const own = groupFor(shop, packet, visitor)
    // A group asked for by its id comes first, even if it has failed. The visitor's own group is
    // shown only while it is open or after it was split.
    const group = asked ?? (own && stateOf(own) !== 2 ? own : undefined)
    const inviter = shop.members.find(({ member_id }) => member_id === Number(fields.inviter_id))
    return ok({
      ...periodOf(packet),
      hongbao_id: packet.hongbao_id,
      member_id: visitor?.member_id ?? 0,
      money: formatCents(packet.money),
      status: isRunning(packet) ? 1 : 2,
      remark: `集齐${packet.num}位客户即可瓜分红包，金额随机分配并存入账户余额。${packet.hours}小时内未集齐则组队失败。`,
      inviter_info: inviter ? { headimg: headOf(inviter), nickname: inviter.nickname } : undefined,
      group_info: group ? groupRecord(group) : undefined,
    })
  }),
  on(launchHongbao, ({ fields, shop, member }) =>
    ok(launch(shop, packetOf(fields.hongbao_id), member()).group_id),
  ),
  on(divideHongbao, ({ fields, shop, member }) => {
    const group = shop.packetGroups.find(({ group_id }) => group_id === Number(fields.group_id))
    if (!group) throw new Refusal('队伍不存在')
    // `join` throws before it changes the group if the customer can't take part. The member who
    // completes the group sets off the split for everybody, but the answer carries no amounts.
    join(shop, group, member())
    return ok()
  }),
  on(hongbaoPoster, ({ fields, shop, origin }) => {
    const packet = packetOf(fields.hongbao_id)
    const inviter = shop.members.find(({ member_id }) => member_id === Number(fields.inviter_id))
    // The scene is encoded twice: as a value in the link, then with the whole file name. Its `&`
    // becomes `%26` and then `%2526`. The second round also keeps the slashes of the link from
    // dividing the path.
    const scene = `hid-${packet.hongbao_id}&id-${fields.inviter_id}&gid-${fields.group_id}`
    const link = `${origin}/otherpages/hongbao/index/index?scene=${encodeURIComponent(scene)}`
    const words = `${inviter?.nickname ?? ''}_${packet.num}人瓜分${formatCents(packet.money)}元`
    return ok({ path: `upload/packet/${encodeURIComponent(`${words}/${link}`)}.png` })
  }),

  on(hongbaoPage, ({ fields, shop, visitor }) =>
    ok(
      pageOf(
        packets.filter(isRunning).map((packet) => rowOf(packet, groupFor(shop, packet, visitor))),
        fields,
      ),
    ),
  ),
  on(hongbaoGroupPage, ({ fields, shop, member }) => {
    const customer = member()
    // Membership is tested by object identity. Without a `status`, groups in every state are
    // listed. Filtering and sorting come before paging, so the newest matching groups are on the
    // first page.
    const groups = shop.packetGroups
      .filter(({ members }) => members.includes(customer))
      .filter((group) => !fields.status || stateOf(group) === Number(fields.status))
      .sort((one, other) => other.start_time - one.start_time)
      .map((group) => ({
        ...rowOf(group.packet, group),
        group_id: group.group_id,
        start_time: group.start_time,
        validity_type: false,
        is_look: isRunning(group.packet) ? 0 : 1,
        group_member_list: group.members.map((each) => ({ headimg: headOf(each) })),
      }))
    return ok(pageOf(groups, fields))
  }),
]
