import { noWithdrawal } from '../../../assumed.ts'
import { optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'

interface IdField {
  id: number | string
}

/** Where withdrawn money goes. */
export type BankAccount = typeof noBankAccount
export const noBankAccount = {
  id: 0,
  realname: '',
  mobile: '',
  /** "bank", "alipay" or "wechatpay". */
  withdraw_type: '',
  withdraw_type_name: '',
  /** The number of the card or the Alipay account; WeChat needs none. */
  bank_account: '',
  branch_bank_name: '',
  /** 1: the account that withdrawals go to. */
  is_default: 0,
}

type BankAccountFields = Omit<BankAccount, 'id' | 'withdraw_type_name' | 'is_default'>

export const bankAccountPage = endpoint('/api/memberbankaccount/page', {
  fields: typed<PageFields>(),
  data: pageOf(noBankAccount),
})
export const bankAccountInfo = endpoint('/api/memberbankaccount/info', {
  needs: true,
  fields: typed<IdField>(),
  data: optional(noBankAccount),
})
/** Without data while there is no account. */
export const defaultBankAccount = endpoint('/api/memberbankaccount/defaultinfo', {
  data: optional(noBankAccount),
})
/** Done when `data` is 0 or more, whatever the code. Without `data`, the code decides. */
export const setDefaultBankAccount = endpoint('/api/memberbankaccount/setdefault', {
  fields: typed<IdField>(),
  data: NaN,
})
export const deleteBankAccount = endpoint('/api/memberbankaccount/delete', {
  strict: true,
  fields: typed<IdField>(),
})
export const addBankAccount = endpoint('/api/memberbankaccount/add', {
  strict: true,
  fields: typed<BankAccountFields>(),
})
export const editBankAccount = endpoint('/api/memberbankaccount/edit', {
  strict: true,
  fields: typed<BankAccountFields & IdField>(),
})

/** The names of the types of accounts that the shop pays to, by type. */
const noTransferTypes: Record<string, unknown> = {}
export const transferTypes = endpoint('/api/memberwithdraw/transferType', {
  data: noTransferTypes,
})

/** Whether, how much and from what a customer can withdraw. */
export const withdrawInfo = endpoint('/api/memberwithdraw/info', {
  needs: true,
  data: optional({
    config: {
      is_use: 0,
      min: 1,
      /** The fee in percent. */
      rate: 0,
    },
    member_info: {
      balance_money: '0',
      /** What was paid out so far, and what else was applied for. */
      balance_withdraw: '0',
      balance_withdraw_apply: '0',
    },
  }),
})

/** The account that an application names. */
export interface TransferFields {
  transfer_type: string
  realname: string
  mobile: string
  bank_name: string
  account_number: string
}
export const applyForWithdrawal = endpoint('/api/memberwithdraw/apply', {
  fields: typed<TransferFields & { apply_money: string; applet_type: 0 }>(),
})

/** The customer's ids at WeChat, for a one-time code. */
export const wechatIds = endpoint('/weapp/api/weapp/authcodetoopenid', {
  fields: typed<{ code: string }>(),
  data: { openid: '', unionid: '' },
})
export const updateWechatIds = endpoint('/api/member/updateMemberOpenid', {
  fields: typed<{ weapp_openid?: string; wx_unionid?: string }>(),
})

export type Withdrawal = typeof noWithdrawal
const unsure = [
  'withdraw_no',
  'apply_money',
  'service_money',
  'money',
  'transfer_type_name',
  'realname',
  'bank_name',
  'account_number',
  'status',
  'status_name',
  'refuse_reason',
  'apply_time',
  'payment_time',
] as const
export const withdrawalPage = endpoint('/api/memberwithdraw/page', {
  fields: typed<PageFields>(),
  data: pageOf(noWithdrawal),
  unsure,
})
export const withdrawalDetail = endpoint('/api/memberwithdraw/detail', {
  needs: true,
  anyCode: true,
  fields: typed<IdField>(),
  data: optional(noWithdrawal),
  unsure,
})
