import type { Permission } from './platform/permissionTips.ts'
import { noLink, type DiyLink } from './services/link.ts'

/**
 * What the app has to assume, as nobody has seen it yet: some addresses and fields of the real shop, and the native shell
 * around the app. When they are connected, the differences have to be corrected here.
 */

export const assumedPaths = {
  /** A page of the shop's notices. */
  noticePage: '/api/notice/page',
  /** Withdraws the request for a refund. */
  cancelRefund: '/api/orderrefund/cancel',
  /** Redeems a code for pickup or a service. */
  redeem: '/api/verify/verify',
  /** What the operator calls the referral programme and its parts. */
  fenxiaoWords: '/fenxiao/api/config/words',
  /** What a customer does with a presale's order. The last two answer with the trade number to pay. */
  closePresaleOrder: '/presale/api/order/close',
  deletePresaleOrder: '/presale/api/order/delete',
  refundPresaleDeposit: '/presale/api/order/refundDeposit',
  payPresaleDeposit: '/presale/api/order/payDeposit',
  payPresaleFinal: '/presale/api/order/payFinal',
}

/** The page footer, in the shop's settings. */
export const noCopyright = { logo: '', copyright_link: '', company_name: '', copyright_desc: '' }

/** An article of the help centre, and a class with its articles. Only the article's `id` and `link_address` are known. */
export const noHelpArticle = {
  id: 0,
  title: '',
  /** An outside page instead of a text of the shop. */
  link_address: '',
}
export const noHelpClass = {
  class_id: 0,
  class_name: '',
  child_list: [noHelpArticle],
}

/** A group of notes. Only the `group_id` is known. */
export const noNoteGroup = { group_id: 0, group_name: '' }

/** A customer's withdrawal. Only the `id` is known. */
export const noWithdrawal = {
  id: '',
  withdraw_no: '',
  apply_money: '',
  /** The fee, and what is paid out. */
  service_money: '',
  money: '',
  transfer_type_name: '',
  realname: '',
  bank_name: '',
  account_number: '',
  /** 0 under review, 2 paid, -1 refused. */
  status: 0,
  status_name: '',
  refuse_reason: '',
  /** In seconds; `payment_time` is 0 until the money is paid out. */
  apply_time: 0,
  payment_time: 0,
}

const link: DiyLink = noLink
const titledLink = { title: '', link }

/** The texts, colours and pictures of a page layout's blocks, by `controller`. */
export const assumedBlocks = {
  HorzLine: {
    marginTop: 0,
    marginLeftRight: 0,
    borderColor: '',
    /** "dashed", or anything else for a solid line. */
    borderStyle: '',
  },
  Notice: { marginTop: 0, list: [titledLink] },
  RichText: { html: '' },
  RubikCube: { marginTop: 0, list: [{ imageUrl: '', imgWidth: 0, imgHeight: 0, ...titledLink }] },
  Search: { title: '' },
  Text: {
    textColor: '',
    fontSize: 14,
    /** "center", or anything else for the left. */
    textAlign: '',
    /** Its parts. */
    list: [titledLink],
  },
  TextNav: { textColor: '', list: [titledLink] },
  /** A heading with a control on each side. */
  Title: { ...titledLink, textColor: '', leftText: '', rightText: '', rightLink: link },
}

/** What a native shell offers for payments. A plain browser has none of it. */
interface PaymentService {
  /** Pays in the provider's app. Rejects with the provider's own words. */
  pay: (provider: Provider, orderInfo: unknown) => Promise<void>
  /** Opens the released version of a mini program. Absent on a phone without the app that it runs in. */
  launchMiniProgram?: (program: MiniProgram) => Promise<void>
  /** How the app was launched, as a number of the messaging platform. */
  scene?: number
}

export type Provider = 'wxpay' | 'alipay'

export interface MiniProgram {
  id: string
  /** The page with its parameters. */
  path: string
  extraData: Record<string, string>
}

/** The words with which a provider says that the customer has cancelled the payment. */
export const saysCancelled: Record<Provider, (words: string) => boolean> = {
  wxpay: (words) => words === 'requestPayment:fail cancel',
  alipay: (words) => words.includes('用户中途取消支付操作'),
}

/** What else a native shell offers. */
interface AppShell {
  versionCode: number
  /** Rejects when the installation fails. */
  installPackage: (file: Blob) => Promise<void>
  restart: () => void
  /** Logs in to WeChat and resolves with a one-time code. Absent on a phone without it. */
  wechatCode?: () => Promise<string>
  /** Android only. */
  permissions?: {
    isGranted: (permission: Permission) => Promise<boolean>
    /** Opens the app's permissions in the system settings. */
    openSettings: () => void
  }
}

declare global {
  interface Window {
    paymentService?: PaymentService
    appShell?: AppShell
  }
}
