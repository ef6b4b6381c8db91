import type { AddonTable, Copyright, DefaultImages } from '@/contract/config'
import type { MemberInfo } from '@/contract/member'
import type { StoreRecord } from '@/contract/store'
import { isNumber, isText, listOf, recordOf } from './json'

/** All stored values with their checks. */
export const storageKeys = {
  /** The login token. Present while logged in. */
  token: isText,
  /** 1 after a forced logout. */
  loginLock: isNumber,
  unbound: isNumber,
  /** The outside account to bind to a mobile number. */
  authInfo: recordOf<Record<string, string>>(),
  weapp_openid: isText,
  /** The last member record. */
  userInfo: recordOf<Partial<MemberInfo>>(),

  /** The last site settings, used until the shop answers. */
  setThemeStyle: isText,
  memberAddonIsExit: recordOf<AddonTable>(),
  default_img: recordOf<DefaultImages>(),
  copyright: recordOf<Copyright>(),
  bottomNav: isText,
  lang: isText,

  /** The chosen store and the customer's position. */
  store: recordOf<StoreRecord>(),
  location: recordOf<{ latitude?: number | string; longitude?: number | string }>(),

  /** The last home layout, and the counters of its popup advert. */
  DIYVIEW_INDEX: isText,
  index_popwindow_count: isNumber,
  index_popwindow_ex_time: isNumber,

  /** Who invited this customer: another member or a salesman. */
  source_member: isText,
  invite_id: isText,
  /** The remembered account name. */
  usernamepassword: recordOf<{ username?: string }>(),
  /** The key of the SMS code for a new password. */
  forgot_password_token: isText,
  /** Uploaded certificate pictures, for the screen that asked for them. */
  imgurl_key_qua: listOf<{ id: string; imgurl: string }>(),
}
