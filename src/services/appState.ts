import { defineStore } from 'pinia'
import { noCopyright } from '@/assumed'
import { newestOnly } from '@/platform/newest'
import { startRetries } from '@/platform/retries'
import { stored } from '@/platform/storage'
import { cartCount, cartLists, type CartEntry } from './cart'
import { storedImages } from './pictures'
import { request } from './request'
import { currentLogin, endLogin, isLoggedIn } from './session'
import {
  addonTable,
  bottomNav,
  isAddonOn,
  noAddons,
  noBottomNav,
  siteConfig,
  type AddonTable,
  type BottomNavLayout,
} from './siteConfig'
import { unsaved } from './unsaved'

/** The last site settings, used until the shop answers. */
export const storedCopyright = stored('copyright', noCopyright)
const storedTheme = stored('setThemeStyle', '')
const storedAddons = stored('memberAddonIsExit', noAddons)
const storedNav = stored('bottomNav', noBottomNav)

const countCart = newestOnly()
const listCart = newestOnly()
/** Both are light enough to be asked whenever the connection returns. */
const countRetries = startRetries(() => void useAppState().getCartNumber())
const listRetries = startRetries(() => void useAppState().getCartList())
/** Ends with the newest answer of what the cart holds. */
let cartListed = Promise.resolve()

/** State shared by the whole app while it runs. Stored values keep what must last longer. */
export const useAppState = defineStore('app', {
  state: () => ({
    /** Positive while the shop is open. */
    siteState: 1,
    /** The bottom navigation. */
    tabbarList: { ...noBottomNav, list: [] } as BottomNavLayout,
    /** One of the four themes, as in "theme-green"; the usual one unless set. */
    themeStyle: '',
    /** Unknown add-ons are off. */
    addonIsExit: noAddons,
    /** The site configuration has been answered. Until then an add-on that isn't known to be on may be on. */
    configured: false,
    cartNumber: 0,
    cartList: [] as CartEntry[],
    /** The shop has answered what the cart holds. */
    isCartKnown: false,
  }),
  getters: {
    isOn: (state) => (addon: string) => isAddonOn(state.addonIsExit, addon),
    /** The goods in the cart as the customer has chosen them; the shop may not have that yet. */
    chosenGoods: ({ cartList }) => unsaved.applyTo(cartList),
  },
  actions: {
    setSiteState(value: number) {
      this.siteState = value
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
    /** Ends the login everywhere in the app. */
    logOut() {
      endLogin()
      void this.followLogin()
    },
    /** Takes over a login that has begun or ended. Resolves when its cart is known. */
    followLogin() {
      this.cartList = []
      this.isCartKnown = false
      return this.updateCart()
    },

    /** Restores the stored settings, then loads the current ones. */
    async init() {
      this.themeStyle = storedTheme.get() || this.themeStyle
      this.addonIsExit = { ...this.addonIsExit, ...storedAddons.get() }
      this.tabbarList = storedNav.get() ?? this.tabbarList
      const isNewestCount = countCart()
      const { code, data } = await request(siteConfig)
      if (data) {
        if (typeof data.style_theme === 'string') this.setThemeStyle(data.style_theme)
        if (data.addon_is_exit) this.setAddonIsexit(data.addon_is_exit)
        if (data.diy_bottom_nav) this.setTabbarList(data.diy_bottom_nav)
        if (data.default_img) storedImages.set(data.default_img)
        if (data.copyright) storedCopyright.set(data.copyright)
        if (isNewestCount()) this.cartNumber = data.cart_count
      }
      this.configured ||= code >= 0
    },

    /** What the cart holds may have changed. */
    async updateCart() {
      await Promise.all([this.getCartNumber(), this.getCartList()])
    },
    async getCartNumber() {
      const isNewest = countCart()
      if (!isLoggedIn()) {
        this.cartNumber = 0
        return
      }
      const { code, data, answered } = await request(cartCount)
      if (!isNewest()) return
      if (answered) countRetries.answered()
      else countRetries.lost()
      if (code >= 0) this.cartNumber = data
    },
    /** The shop has just taken it; of 0 pieces, nothing is left. */
    holdInCart(row: CartEntry) {
      const others = this.cartList.filter(({ cart_id }) => cart_id !== row.cart_id)
      this.cartList = row.num ? [...others, row] : others
    },
    /** Who is overtaken waits for the newest answer. */
    getCartList() {
      const list = async () => {
        const isNewest = listCart()
        if (!isLoggedIn()) {
          this.cartList = []
          return
        }
        const { code, data, answered } = await request(cartLists)
        if (!isNewest()) return cartListed
        if (answered) listRetries.answered()
        else listRetries.lost()
        this.isCartKnown = code >= 0
        if (code >= 0) this.cartList = data
      }
      return (cartListed = list())
    },
    /** An unknown cart isn't an empty one. Resolves with whether it is known now, and still that of the same user. */
    async findCart() {
      const asking = currentLogin()
      if (!this.isCartKnown) await this.getCartList()
      return this.isCartKnown && asking === currentLogin()
    },
    /** After a change of which nobody knows whether it has arrived, the old list says nothing any more. */
    findCartAgain() {
      this.isCartKnown = false
      return this.findCart()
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
  },
})
