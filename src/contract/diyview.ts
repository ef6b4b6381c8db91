/**
 * Screens that the shop's staff compose in their page editor. Nothing here is certain: any field may be missing or of
 * another kind, and a number may arrive as text.
 */
export interface DiyLayout {
  global: DiyGlobal
  /** The blocks from top to bottom. */
  value?: DiyEntry[]
}

/** One block of a layout; `controller` names its kind, every other key is a setting of that kind. */
export interface DiyEntry {
  controller: string
  [setting: string]: unknown
}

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

/** The settings of the whole screen. */
export interface DiyGlobal {
  title?: string
  bgColor?: string
  /** A picture behind the blocks, or behind the top bar when `topNavbg` is set. */
  bgUrl?: string
  topNavbg?: boolean | number | string
  topNavColor?: string
  textNavColor?: string
  openBottomNav?: boolean | number | string
  popWindow?: PopWindow
}

/** A layout's popup advert. */
export interface PopWindow {
  imageUrl?: string
  /** -1 never, 0 always, 1 until it was closed once, 2 once a day. */
  count?: number | string
  link?: DiyLink
}

/** The bar at the bottom edge, in the place of a phone's own tabs. */
export interface BottomNavLayout {
  /** 1 icon and label, 2 icon only, 3 label only. */
  type?: number | string
  textColor?: string
  textHoverColor?: string
  backgroundColor?: string
  list?: BottomNavItem[]
}

export interface BottomNavItem {
  text?: string
  iconPath?: string
  selectedIconPath?: string
  link?: DiyLink
}

export interface DiyviewEndpoints {
  /** A layout by its name; `value` is its JSON text. */
  '/api/diyview/info': { fields: { name: string }; data: { value?: string } }
  /** `value` is the JSON text of a `BottomNavLayout`. */
  '/api/diyview/bottomNav': { data: { value?: string } }
  '/api/diyview/style': { data: { style_theme: string } }
}
