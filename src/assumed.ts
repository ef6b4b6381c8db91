import type { Permission } from './platform/permissionTips.ts'
import { noLink, type DiyLink } from './services/link.ts'

/**
 * What the app has to assume, as nobody has seen it yet: some addresses, fields and messages of the real shop, the messages of
 * payment providers, and the native shell around the app. When they are connected, the differences have to be corrected here.
 *
 * Two assumptions lie elsewhere. Check them first: if they are wrong, customers can't hand in certificates, and salesmen aren't
 * paid.
 * - Lists and records are sent as JSON text in one field (`toForm` in `services/send.ts`). The shop may expect a field for each
 *   value, such as `qualifications[0][identify]`.
 * - Portraits and some certificates are sent as text that begins like "data:image/jpeg;base64," (`services/uploads.ts`). The shop
 *   may expect only what follows.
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
export const cancelWords: Record<Provider, RegExp> = {
  wxpay: /^requestPayment:fail cancel|user cancel/i,
  alipay: /用户(中途)?取消|操作已经取消|\b6001\b/,
}

/** The words with which a provider speaks of a trade number, to the phone or through the shop. */
export const paymentWords = {
  /** It is paid. */
  paid: /已经?(被|成功|完成)?(支付|付款)|交易已成功/,
  /** Whether it is paid isn't certain. */
  perhaps: /可能|或者?已/,
  /** It was used before. */
  repeated: /重复(支付|付款)/,
  /** It can't be used again. */
  refused: /订单号重复|(订单|交易)(已经?(过期|关闭|超时)|超时已?关闭)/,
  /** It was first used by a different account, or in a different way. */
  differs: /交易买家不匹配|交易信息被篡改|支付方式冲突/,
  /** The provider couldn't answer, or is still at work. */
  temporary: /处理中|确认中|网络|连接|超时|繁忙|process|network|connect|fetch|time.?out/i,
  /** The money may have been taken. */
  unclear: /未知|重复|系统(异常|错误)|unknown|system.?error/i,
}

/** The words with which the shop refuses. It has no codes for these reasons. */
export const refusalWords = {
  /** The shop is busy. Real answers, such as "账户异常" and "订单超时已关闭", don't match. */
  busy: /稍[后候]|繁忙|频繁|过快|火爆|(系统|正在)维护|维护中|(系统|网络|服务器|请求(?!参数)|连接)[^，。]{0,2}(忙|错误|异常|超时|失败|故障|升级|开小差|不给力)/,
  /** There is no such order. */
  missing: /不存在/,
  /** The user needs a new SMS code, because the last one was used or has expired. */
  newCode: /获取/,
  /** The SMS code is wrong. */
  code: /动态码/,
  /** The code in the picture is wrong. */
  captcha: /验证码/,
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
