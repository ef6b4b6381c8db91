import { optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'

const noMember = {
  member_id: 0,
  headimg: '',
  /** The member's share, once the packet is split. */
  money: '0',
}

/** Customers who split a red packet. */
export type HongbaoGroup = typeof noGroup
const noGroup = {
  group_id: 0,
  /** 0 forming, 1 split, 2 failed. */
  status: 0,
  /** How many members it needs. */
  num: 0,
  member_list: [noMember],
  /** The member who opened the group. */
  header_id: 0,
  header_nickname: '',
  /** In seconds. */
  start_time: 0,
  end_time: 0,
}

export type HongbaoInfo = typeof noHongbao
const noHongbao = {
  hongbao_id: 0,
  /** The viewer. */
  member_id: 0,
  money: '0',
  /** 1 running, -1 and 2 ended. */
  status: 0,
  start_time: 0,
  end_time: 0,
  remark: '',
  inviter_info: optional({ headimg: '', nickname: '' }),
  /** The viewer's own group, or the one of the invitation. */
  group_info: optional(noGroup),
}

/** 0 for what isn't known. */
interface HongbaoFields {
  hongbao_id: number
  inviter_id: number
  group_id: number
}

export const hongbaoInfo = endpoint('/hongbao/api/hongbao/info', {
  fields: typed<HongbaoFields>(),
  data: noHongbao,
  needs: 'hongbao_id',
})

/** Opens a group; `data` is its id. */
export const launchHongbao = endpoint('/hongbao/api/hongbao/launch', {
  fields: typed<{ hongbao_id: number }>(),
  data: 0,
})

/** Joins a group. */
export const divideHongbao = endpoint('/hongbao/api/hongbao/divide', {
  fields: typed<{ group_id: number }>(),
})

export const hongbaoPoster = endpoint('/hongbao/api/hongbao/poster', {
  strict: true,
  fields: typed<HongbaoFields>(),
  data: { path: '' },
})

export type HongbaoRow = typeof noRow
const noRow = {
  hongbao_id: 0,
  image: '',
  name: '',
  divide_num: 0,
  money: '0',
  end_time: 0,
  /** The state of the viewer's group: 0 forming, 1 split, 2 none or failed. */
  g_status: -1,
}

export const hongbaoPage = endpoint('/hongbao/api/hongbao/lists', {
  fields: typed<PageFields>(),
  data: pageOf(noRow),
})

export type HongbaoGroupRow = typeof noGroupRow
const noGroupRow = {
  ...noRow,
  group_id: 0,
  start_time: 0,
  /** The share is valid for `fixed_term` days from its receipt. */
  validity_type: false,
  fixed_term: 0,
  /** Of a failed group: 1 when it can still be looked at. */
  is_look: 0,
  group_member_list: [{ headimg: '' }],
}

/** `status`: "" for all groups, otherwise a `g_status`. */
export const hongbaoGroupPage = endpoint('/hongbao/api/hongbao/launchPage', {
  fields: typed<PageFields & { status: string }>(),
  data: pageOf(noGroupRow),
})
