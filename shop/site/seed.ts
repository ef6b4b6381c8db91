import type { SiteInfo } from '../../src/features/site/contract.ts'
import { noLink } from '../../src/services/link.ts'
import type { AddonTable, BottomNavLayout, Copyright, DefaultImages } from '../../src/services/siteConfig.ts'

/**
 * The text is split at single spaces, so each part except the last must end with one. Without it
 * two names would run together into one unknown add-on.
 */
const switchedOn =
  'coupon discount fenxiao manjian memberconsume memberrecharge memberregister membersignin memberwithdraw ' +
  'memberrecommend store membercancel servicer supermember scenefestival birthdaygift notes wholesale hongbao ' +
  'blindbox turntable egg cards'

/** The add-ons that the app can use, with those of the shop's promotions. */
export const addonsWith = (promotions: string[]): AddonTable =>
  Object.fromEntries([...promotions, ...switchedOn.split(' ')].map((name) => [name, 1]))

/** The usual colours; `styles/themes.css` has three other themes. */
export const theme = 'theme-blue'

/**
 * The fields of noLink come first, so that name and wap_url replace its own. The icon 'cart' gives
 * cart.png, and cart-on.png for the selected tab.
 */
const tab = (text: string, icon: string, wap_url: string) => ({
  text,
  link: { ...noLink, name: text, wap_url },
  iconPath: `upload/app/nav/${icon}.png`,
  selectedIconPath: `upload/app/nav/${icon}-on.png`,
})

export const bottomNav: BottomNavLayout = {
  type: 1,
  textColor: '#4b5159',
  textHoverColor: '#1264c8',
  backgroundColor: '#ffffff',
  list: [
    tab('首页', 'home', '/pages/index/index/index'),
    tab('分类', 'category', '/pages/goods/category/category'),
    tab('购物车', 'cart', '/pages/goods/cart/cart'),
    tab('我的', 'member', '/pages/member/index/index'),
  ],
}

export const defaultImages: DefaultImages = {
  default_goods_img: 'upload/default/goods.png',
  default_headimg: 'upload/default/head.png',
  default_storeimg: 'upload/default/store.png',
}

export const copyright: Copyright = {
  logo: 'upload/site/logo.png',
  company_name: 'Velmaro医药商城',
  copyright_desc: '互联网药品交易服务资格证书 示例-2026-0001',
  copyright_link: '',
}

/**
 * qualifications_url is a JSON string inside the record, and its url has to match the key under
 * which siteFiles holds the PDF.
 */
export const siteInfo: SiteInfo = {
  logo: 'upload/site/logo.png',
  contacts: '林顾问',
  site_tel: '400-000-0000',
  qualifications_url: JSON.stringify({ name: '企业资质', url: 'upload/site/aptitude.pdf' }),
}
