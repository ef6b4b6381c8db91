import { noAddons, noCopyright, noImages } from './siteConfig'
import { noMember } from '@/features/member/contract'
import { noStore } from '@/features/stores/contract'
import { noOutsideAccount } from '@/features/account/tripartite'

/** All stored values by example. */
export const storageKeys = {
  /** The login token. Present while logged in. */
  token: '',
  /** 1 after a forced logout. */
  loginLock: 0,
  unbound: 0,
  /** The outside account to bind to a mobile number. */
  authInfo: noOutsideAccount,
  weapp_openid: '',
  /** The last member record. */
  userInfo: noMember,

  /** The last site settings, used until the shop answers. */
  setThemeStyle: '',
  memberAddonIsExit: noAddons,
  default_img: noImages,
  copyright: noCopyright,
  bottomNav: '',
  lang: '',

  /** The chosen store and the customer's position. */
  store: noStore,
  location: { latitude: '', longitude: '' },

  /** The last home layout, and the counters of its popup advert. */
  DIYVIEW_INDEX: '',
  index_popwindow_count: 0,
  index_popwindow_ex_time: 0,

  /** Who invited this customer: another member or a salesman. */
  source_member: '',
  invite_id: '',
  /** The remembered account name. */
  usernamepassword: { username: '' },
  /** The key of the SMS code for a new password. */
  forgot_password_token: '',
  /** Uploaded certificate pictures, for the screen that asked for them. */
  imgurl_key_qua: [{ id: '', imgurl: '' }],
}
