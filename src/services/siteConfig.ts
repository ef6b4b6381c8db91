/*
 * Declares the requests for the shop's site-wide settings, with example values that also supply
 * the TypeScript types. siteConfig asks for them together, while addonTable and bottomNav each ask
 * for one part by the same example, so a field added to an example reaches both requests.
 */
import { noCopyright } from '../assumed.ts'
import { asSent, optional } from '../platform/json.ts'
import { endpoint } from './endpoint.ts'
import { noLink } from './link.ts'

/** Add-on switches: 1 for on. A missing one is off. */
export type AddonTable = Record<string, number | string | boolean>
export const noAddons: AddonTable = {}
/**
 * Number makes 1, "1" and true count as on; 0, "0", false and an empty text are off, and so is a
 * word, which gives NaN.
 */
export const isAddonOn = (table: AddonTable, addon: string) => Boolean(Number(table[addon] ?? 0))

export type DefaultImages = typeof noImages
export const noImages = { default_goods_img: '', default_headimg: '', default_storeimg: '' }

/** The page footer. */
export type Copyright = typeof noCopyright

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

export const siteConfig = endpoint('/api/config/init', {
  data: optional({
    cart_count: 0,
    style_theme: asSent,
    addon_is_exit: optional(noAddons),
    diy_bottom_nav: optional(noBottomNav),
    default_img: optional(noImages),
    copyright: optional(noCopyright),
  }),
  unsure: ['logo', 'copyright_link', 'company_name', 'copyright_desc'],
})

export const addonTable = endpoint('/api/addon/addonisexit', { strict: true, data: optional(noAddons) })
export const bottomNav = endpoint('/api/diyview/bottomNav', { data: { value: optional(noBottomNav) } })
