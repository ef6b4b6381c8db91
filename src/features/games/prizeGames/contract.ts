import { optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'

/** Someone who has won. */
export type WinnerRow = typeof noWinner
const noWinner = {
  member_nick_name: '',
  /** In seconds. */
  create_time: 0,
  award_name: '',
}

/** A game in which the shop draws prizes. */
export type GameInfo = typeof noGame
export const noGame = {
  /** 0 not started, 1 running, otherwise ended. */
  status: -1,
  /** How often the customer can still draw, and the points that a draw costs. */
  surplus_num: 0,
  points: 0,
  /** The customer levels that may draw, joined by ","; "0" for all. */
  level_id: '0',
  level_name: '',
  /** `join_frequency` draws in all for 0, otherwise every day. */
  join_type: 0,
  join_frequency: 0,
  /** In seconds. */
  start_time: 0,
  end_time: 0,
  remark: '',
  /** Shown when a draw wins nothing. */
  no_winning_desc: '',
  is_show_winner: false,
  draw_record: [noWinner],
  /** The slots of the wheel. The one for no prize has the id -1. */
  award: [{ award_id: 0, award_img: '', award_name: '' }],
}

const noPrize = {
  /** 1 points, 2 money for the balance, 3 a coupon, 4 a gift. */
  award_type: 0,
  award_name: '',
  point: 0,
  balance: '',
  /** The coupon's name. */
  relate_name: '',
}

export type Prize = typeof noPrize

/** What a draw has brought. */
export type DrawResult = typeof noDraw
const noDraw = { ...noPrize, is_winning: false, award_id: 0 }

/** The endpoints of a kind of game, by the name of its add-on. */
export const gameEndpoints = (addon: string) => ({
  info: endpoint(`/${addon}/api/${addon}/info`, { fields: typed<{ id: number }>(), data: optional(noGame) }),
  lottery: endpoint(`/${addon}/api/${addon}/lottery`, {
    fields: typed<{ id: number }>(),
    data: optional(noDraw),
  }),
})

const noRecord = { ...noPrize, create_time: 0 }

/** What the customer has won in a game. */
export const gameRecords = endpoint('/api/game/recordPage', {
  fields: typed<PageFields & { id: number }>(),
  data: pageOf(noRecord),
})
