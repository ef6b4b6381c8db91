import { optional } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'
import { noLink } from '../../services/link.ts'

/** A layout's popup advert. */
export type PopWindow = typeof noPopWindow
const noPopWindow = {
  imageUrl: '',
  /** -1 never, 0 always, 1 until closed once, 2 once a day. */
  count: -1,
  link: noLink,
}

export type DiyGlobal = typeof noGlobal
export const noGlobal = {
  title: '',
  bgColor: '',
  /** Behind the blocks, or behind the top bar when `topNavbg` is set. */
  bgUrl: '',
  topNavbg: false,
  openBottomNav: false,
  topNavColor: '',
  textNavColor: '',
  popWindow: noPopWindow,
}

/** A block: `controller` is its type, all other keys are its settings. */
export type DiyEntry = Record<string, unknown>
const anyEntry: DiyEntry = {}

/** A screen that the shop's staff compose in their page editor. */
export type DiyLayout = typeof noLayout
export const noLayout = { global: noGlobal, value: [anyEntry] }

export const diyInfo = endpoint('/api/diyview/info', {
  strict: true,
  fields: typed<{ name: string }>(),
  data: optional({ value: optional(noLayout) }),
})

/** How many blocks are in view at first. Their pictures are loaded with priority. */
export const urgentBlocks = 3
