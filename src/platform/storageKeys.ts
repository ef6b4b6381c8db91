import type { AddonTable, Copyright, DefaultImages } from '@/contract/config'
import type { MemberInfo } from '@/contract/member'
import type { StoreRecord } from '@/contract/store'
import { isNumber, isText, listOf, recordOf } from './json'

/** Everything the app keeps on the phone, by name and kind. */
export const storageKeys = {
  /** The login token; its presence means logged in. */
  token: isText,
  /** 1 after a forced logout. */
  loginLock: isNumber,
  unbound: isNumber,
  /** The record of an outside account that is being bound to a mobile number. */
  authInfo: recordOf<Record<string, string>>(),
  weapp_openid: isText,
  /** The member record as the customer centre last got it. */
  userInfo: recordOf<Partial<MemberInfo>>(),

  /** The last run's site settings, shown until the shop has answered. */
  setThemeStyle: isText,
  memberAddonIsExit: recordOf<AddonTable>(),
  default_img: recordOf<DefaultImages>(),
  copyright: recordOf<Copyright>(),
  bottomNav: isText,
  lang: isText,

  /** The store the customer has chosen, and where the customer is. */
  store: recordOf<StoreRecord>(),
  location: recordOf<{ latitude?: number | string; longitude?: number | string }>(),

  /** The home layout as the shop sent it, and the counters of its popup advert. */
  DIYVIEW_INDEX: isText,
  index_popwindow_count: isNumber,
  index_popwindow_ex_time: isNumber,

  /** Who brought this customer: the sharing member or the inviting salesman. */
  source_member: isText,
  invite_id: isText,
  /** The remembered account name. */
  usernamepassword: recordOf<{ username?: string }>(),
  /** The key of the code check under which a new password may be set. */
  forgot_password_token: isText,
  /** Certificate pictures handed back to the screen that asked for them. */
  imgurl_key_qua: listOf<{ id: string; imgurl: string }>(),
}
