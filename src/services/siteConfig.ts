import type { BottomNavLayout } from '@/features/layouts/contract'

/** Add-on switches: 1 for on. A missing one is off. */
export type AddonTable = Record<string, number | string | boolean>
export const noAddons: AddonTable = {}

export type DefaultImages = typeof noImages
export const noImages = { default_goods_img: '', default_headimg: '', default_storeimg: '' }

/** The page footer. */
export type Copyright = typeof noCopyright
export const noCopyright = { logo: '', copyright_link: '', company_name: '', copyright_desc: '' }

export interface SiteConfig {
  development: number
  cart_count: number
  style_theme: string
  addon_is_exit: AddonTable
  diy_bottom_nav: BottomNavLayout
  default_img: DefaultImages
  copyright: Copyright
}

export type AppVersion = typeof noVersion
export const noVersion = {
  /** 0: download the package, 1: open the app store. */
  app_type: -1,
  /** 1: the update can't be declined. */
  is_force_update: 0,
  version_number: 0,
  title: '',
  update_log: '',
  download_address: '',
}

export interface ConfigEndpoints {
  '/api/config/init': { data: SiteConfig }
  '/api/config/defaultimg': { data: DefaultImages }
  '/api/config/getVersion': { fields: { version_type: number | '' }; data: AppVersion }
  '/api/addon/addonisexit': { data: AddonTable }
}
