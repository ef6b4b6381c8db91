/** Where an entry, a menu or an advert leads. */
export interface DiyLink {
  name?: string
  /** A route of the app or a web address. */
  wap_url?: string
  /** Another mini program, and the page inside it. */
  appid?: string
  page?: string
  mobile?: string
}

/** A screen composed by the shop's staff. */
export interface DiyLayout {
  global: DiyGlobal
  value?: DiyEntry[]
}

/** One block of a layout; `controller` names its kind, every other key is a setting of that kind. */
export interface DiyEntry {
  controller: string
  [setting: string]: unknown
}

export interface DiyGlobal {
  title?: string
  bgColor?: string
  bgUrl?: string
  /** The background picture belongs to the navigation bar. */
  topNavbg?: boolean | number
  topNavColor?: string
  textNavColor?: string
  openBottomNav?: boolean | number
  popWindow?: PopWindow
}

/** A layout's popup advert. */
export interface PopWindow {
  imageUrl?: string
  /** -1 never, 0 always, 1 until it was closed once, 2 once a day. */
  count?: number | string
  link?: DiyLink
}
