import { reactive } from 'vue'
import { noCopyright } from '@/assumed'
import { stored } from '@/platform/storage'
import { cart } from './cart'
import { getDefaultImage, storedImages } from './pictures'
import { request } from './request'
import {
  addonTable,
  bottomNav,
  isAddonOn,
  noAddons,
  noBottomNav,
  noImages,
  siteConfig,
  type AddonTable,
  type BottomNavLayout,
} from './siteConfig'

/** The last site settings, used until the shop answers. */
export const storedCopyright = stored('copyright', noCopyright)
const storedTheme = stored('setThemeStyle', '')
const storedAddons = stored('memberAddonIsExit', noAddons)
const storedNav = stored('bottomNav', noBottomNav)

/** State shared by the whole app while it runs. Stored values keep what must last longer. */
export const appState = reactive({
  /** Positive while the shop is open. */
  siteState: 1,
  /** The bottom navigation. */
  tabbarList: { ...noBottomNav, list: [] } as BottomNavLayout,
  /** One of the four themes, as in "theme-green"; the usual one unless set. */
  themeStyle: '',
  /** Unknown add-ons are off. */
  addonIsExit: noAddons,
  /** The pictures that replace missing ones. */
  defaultImages: noImages,
  /** The shop has sent the site configuration. Until then, an add-on that seems to be off may be on. */
  configured: false,

  isOn(addon: string) {
    return isAddonOn(this.addonIsExit, addon)
  },
  setTabbarList(layout: BottomNavLayout) {
    this.tabbarList = layout
    storedNav.set(layout)
  },
  setThemeStyle(value: string) {
    this.themeStyle = value
    storedTheme.set(value)
  },
  /** Updates the given switches and keeps the others. */
  setAddonIsexit(value: AddonTable) {
    this.addonIsExit = { ...this.addonIsExit, ...value }
    storedAddons.set(value)
  },

  /** Restores the stored settings, then loads the current ones. */
  async init() {
    this.themeStyle = storedTheme.get() || this.themeStyle
    this.addonIsExit = { ...this.addonIsExit, ...storedAddons.get() }
    this.tabbarList = storedNav.get() ?? this.tabbarList
    this.defaultImages = getDefaultImage()
    const isNewestCount = cart.beginCount()
    const { code, data } = await request(siteConfig)
    if (data) {
      if (typeof data.style_theme === 'string') this.setThemeStyle(data.style_theme)
      if (data.addon_is_exit) this.setAddonIsexit(data.addon_is_exit)
      if (data.diy_bottom_nav) this.setTabbarList(data.diy_bottom_nav)
      if (data.default_img) storedImages.set(data.default_img)
      this.defaultImages = getDefaultImage()
      if (data.copyright) storedCopyright.set(data.copyright)
      if (isNewestCount()) cart.cartNumber = data.cart_count
    }
    this.configured ||= code >= 0
  },

  /** Resolves with the switches as the shop has sent them; with nothing when it hasn't. */
  async getAddonIsexit() {
    const { code, data } = await request(addonTable)
    if (code < 0 || !data) return undefined
    this.setAddonIsexit(data)
    return data
  },
  async getTabbarList() {
    const { data } = await request(bottomNav)
    if (data.value) this.setTabbarList(data.value)
  },
})
