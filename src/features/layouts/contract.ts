/**
 * Screens that the shop's staff compose in their page editor. Any field may be missing or malformed, and numbers may be
 * texts.
 */
export interface DiyLayout {
  global: DiyGlobal
  value?: DiyEntry[]
}

/** A block: `controller` is its type, all other keys are its settings. */
export interface DiyEntry {
  controller: string
  [setting: string]: unknown
}

/** A link in a layout, menu or advert. */
export type DiyLink = Partial<typeof noLink>
export const noLink = {
  name: '',
  /** A route or a web address. */
  wap_url: '',
  /** Another vendor's mini program, and a page in it. */
  appid: '',
  page: '',
  mobile: '',
}

export interface DiyGlobal {
  title?: string
  bgColor?: string
  /** Behind the blocks, or behind the top bar when `topNavbg` is set. */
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
  /** -1 never, 0 always, 1 until closed once, 2 once a day. */
  count?: number | string
  link?: DiyLink
}

/** The bottom navigation. */
export type BottomNavLayout = typeof noBottomNav
export const noBottomNav = {
  /** 1 icons and labels, 2 icons, 3 labels. */
  type: 1,
  textColor: '',
  textHoverColor: '',
  backgroundColor: '',
  list: [{ text: '', iconPath: '', selectedIconPath: '', link: noLink }],
}

export interface DiyviewEndpoints {
  /** `value` is the layout as JSON text. */
  '/api/diyview/info': { fields: { name: string }; data: { value?: string } }
  /** `value` is the JSON text of a `BottomNavLayout`. */
  '/api/diyview/bottomNav': { data: { value?: string } }
  '/api/diyview/style': { data: { style_theme: string } }
}
