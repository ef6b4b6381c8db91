import { defineStore } from 'pinia'
import type { CartRow } from './cart'
import type { AddonTable, SiteConfig } from './siteConfig'
import { noBottomNav } from '@/features/layouts/contract'
import { isRecord, readJson, readRecord } from '@/platform/json'
import { storage } from '@/platform/storage'
import { request } from './request'
import { newestOnly } from '@/platform/newest'
import { endLogin, storedToken } from './session'

/** Off until the shop says otherwise. */
const addons =
  'bundling coupon discount fenxiao gift groupbuy manjian memberconsume memberrecharge memberregister membersignin ' +
  'memberwithdraw memberrecommend pintuan pointexchange seckill store topic bargain membercancel servicer ' +
  'supermember giftcard divideticket scenefestival birthdaygift pinfan'

const countCart = newestOnly()
const listCart = newestOnly()

/** State shared by the whole app while it runs. `storage` keeps what must last longer. */
export const useStore = defineStore('store', {
  state: () => ({
    /** Positive while the shop is open. */
    siteState: 1,
    storeWithoutAuthority: '无权查看',
    /** Shown by `<qx-show-toast>` while it has a title. */
    showToastValue: { title: '', icon: '', duration: 1500 },
    tabbarList: readRecord({}, noBottomNav),
    cartNumber: 0,
    /** One of the four themes, as in "theme-green"; the usual one unless set. */
    themeStyle: '',
    Development: 1,
    addonIsExit: Object.fromEntries(addons.split(' ').map((name) => [name, 0])) as AddonTable,
    /** The first site configuration has been answered or has failed. From then on `addonIsExit` can be trusted. */
    configured: false,
    /** Set while a user is logged in. */
    token: null as string | null,
    paySource: '',
    /** Tells flash-sale blocks to reload (1) or to stop (0). */
    diySeckillInterval: null as number | null,
    /** The selected tab of a goods-group block, and the block's title. */
    isGoodsGroupChange: 0,
    groupTitle: '',
    /** Tells category layouts to reload. */
    flRefresh: 0,
    cartList: [] as CartRow[],
    /** Passed from the salesman's task list to the screen of a task. */
    itemTaskInfo: {} as Record<string, unknown>,
    /** What the shop calls a salesman's commission. */
    withdrawalName: '',
  }),
  getters: {
    /** Unknown add-ons are off. */
    isOn: (state) => (addon: string) => Boolean(Number(state.addonIsExit[addon] ?? 0)),
  },
  actions: {
    setSiteState(value: number) {
      this.siteState = value
    },
    updateShowToastValue(value: { title: string; icon: string; duration: number }) {
      this.showToastValue = value
    },
    /** A malformed layout changes nothing. */
    setTabbarList(layout: unknown) {
      if (isRecord(layout)) this.tabbarList = readRecord(layout, noBottomNav)
    },
    setCartNumber(value: number) {
      this.cartNumber = value
    },
    setThemeStyle(value: string) {
      this.themeStyle = value
    },
    setDevelopment(value: number) {
      this.Development = value
    },
    /** Updates the given switches and keeps the others. */
    setAddonIsexit(value: AddonTable) {
      this.addonIsExit = { ...this.addonIsExit, ...value }
    },
    setToken(value: string) {
      this.token = value
    },
    /** Ends the login everywhere in the app. */
    logOut() {
      endLogin()
      this.token = ''
      void this.getCartNumber()
    },
    setDiySeckillInterval(value: number | null) {
      this.diySeckillInterval = value
    },
    setIsGoodsGroupChange(value: number) {
      this.isGoodsGroupChange = value
    },
    setGroupTitle(value: string) {
      this.groupTitle = value
    },
    setPaySource(value: string) {
      this.paySource = value
    },
    setflRefresh(value: number) {
      this.flRefresh = value
    },
    setItemTaskInfo(value: Record<string, unknown>) {
      this.itemTaskInfo = value
    },
    setWithdrawalName(value: string) {
      this.withdrawalName = value
    },
    updateCartList({ mode, sku_id, num }: { mode: string; sku_id: number | string; num: number }) {
      const row = this.cartList.find((line) => String(line.sku_id) === String(sku_id))
      if (mode === 'update' && row) row.num = num
    },

    /** Restores the stored settings, then loads the current ones. */
    async init() {
      this.restore()
      const isNewestCount = countCart()
      try {
        const { data } = await request('/api/config/init')
        if (isRecord(data)) {
          this.apply(data)
          if (isNewestCount()) this.cartNumber = Number(data.cart_count) || 0
        }
        return data
      } catch {
        // The restored settings stay.
        return undefined
      } finally {
        this.configured = true
      }
    },
    restore() {
      this.themeStyle = storage.get('setThemeStyle') || this.themeStyle
      this.setAddonIsexit(storage.get('memberAddonIsExit') ?? {})
      this.setTabbarList(readJson(storage.get('bottomNav')))
      this.token = storedToken() ?? this.token
    },
    apply(site: Partial<SiteConfig>) {
      this.Development = Number(site.development ?? this.Development)
      if (typeof site.style_theme === 'string') {
        this.themeStyle = site.style_theme
        storage.set('setThemeStyle', site.style_theme)
      }
      if (isRecord(site.addon_is_exit)) {
        storage.set('memberAddonIsExit', site.addon_is_exit)
        this.setAddonIsexit(site.addon_is_exit)
      }
      this.setTabbarList(site.diy_bottom_nav)
      if (isRecord(site.default_img)) storage.set('default_img', site.default_img)
      if (isRecord(site.copyright)) storage.set('copyright', site.copyright)
    },

    async getCartNumber() {
      const isNewest = countCart()
      if (!storedToken()) {
        this.cartNumber = 0
        return
      }
      const reply = await request('/api/cart/count').catch(() => undefined)
      if (reply?.code === 0 && isNewest()) this.cartNumber = Number(reply.data) || 0
    },
    async getCartList() {
      const isNewest = listCart()
      if (!storedToken()) this.cartList = []
      const reply = await request('/api/cart/lists').catch(() => undefined)
      if (reply && isNewest()) this.cartList = Array.isArray(reply.data) ? reply.data : []
    },
    async getAddonIsexit() {
      const reply = await request('/api/addon/addonisexit').catch(() => undefined)
      if (reply?.code !== 0 || !isRecord(reply.data)) return
      storage.set('memberAddonIsExit', reply.data)
      this.setAddonIsexit(reply.data)
    },
    async getThemeStyle() {
      this.themeStyle = storage.get('setThemeStyle') || this.themeStyle
      const reply = await request('/api/diyview/style').catch(() => undefined)
      const theme = reply?.code === 0 ? reply.data?.style_theme : undefined
      if (typeof theme !== 'string') return
      this.themeStyle = theme
      storage.set('setThemeStyle', theme)
    },
    async getTabbarList() {
      this.setTabbarList(readJson(storage.get('bottomNav')))
      const reply = await request('/api/diyview/bottomNav').catch(() => undefined)
      const layout = readJson(reply?.data?.value)
      if (!isRecord(layout)) return
      this.setTabbarList(layout)
      storage.set('bottomNav', JSON.stringify(layout))
    },
    async defaultImg() {
      const reply = await request('/api/config/defaultimg').catch(() => undefined)
      if (reply?.code === 0 && isRecord(reply.data)) storage.set('default_img', reply.data)
    },
  },
})
