import type { BottomNavLayout } from './diyview'

/** Add-on switches: 1 for on. A missing one is off. */
export type AddonTable = Record<string, number | string | boolean>

export interface DefaultImages {
  default_goods_img?: string
  default_headimg?: string
  default_storeimg?: string
}

/** The page footer. */
export interface Copyright {
  logo?: string
  copyright_link?: string
  company_name?: string
  copyright_desc?: string
}

export interface SiteConfig {
  development: number
  cart_count: number
  style_theme: string
  addon_is_exit: AddonTable
  diy_bottom_nav: BottomNavLayout
  default_img: DefaultImages
  copyright: Copyright
}

export interface AppVersion {
  /** 0: download the package, 1: open the app store. */
  app_type?: number
  /** 1: the update can't be declined. */
  is_force_update?: number
  version_number?: number
  title?: string
  update_log?: string
  download_address?: string
}

export interface ConfigEndpoints {
  '/api/config/init': { data: SiteConfig }
  '/api/config/defaultimg': { data: DefaultImages }
  '/api/config/getVersion': { fields: { version_type: number | '' }; data: AppVersion }
  '/api/addon/addonisexit': { data: AddonTable }
}
