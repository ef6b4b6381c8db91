/*
 * Connects the endpoints for payout accounts to shop.bankAccounts. Except for transferTypes, they
 * work on the accounts of the calling member, whose id goes to the store with each call, so
 * another member's account isn't found. Adding and editing both pass through readDetails, because
 * the store doesn't check the details itself.
 */
import {
  addBankAccount,
  bankAccountInfo,
  bankAccountPage,
  defaultBankAccount,
  deleteBankAccount,
  editBankAccount,
  setDefaultBankAccount,
  transferTypes,
  type BankAccount,
} from '../../src/features/wallet/payout/contract.ts'
import { isMobile } from '../../src/ui/form/formValidator.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { transferNames } from './bankAccounts.ts'

type DetailFields = Pick<
  BankAccount,
  'realname' | 'mobile' | 'withdraw_type' | 'bank_account' | 'branch_bank_name'
>

/**
 * The checks stop at the first failure. A bank name is needed for the type bank only, an account
 * number for bank and alipay but not for wechatpay.
 */
function readDetails({ fields }: Call<DetailFields>): DetailFields {
  const { realname = '', mobile = '', withdraw_type = '', bank_account = '', branch_bank_name = '' } = fields
  if (!realname.trim()) throw new Refusal('请输入姓名')
  if (!isMobile(mobile)) throw new Refusal('请输入正确的手机号')
  if (!transferNames[withdraw_type]) throw new Refusal('请选择账户类型')
  if (withdraw_type === 'bank' && !branch_bank_name) throw new Refusal('请输入银行名称')
  if (withdraw_type !== 'wechatpay' && !bank_account) throw new Refusal('请输入提现账号')
  // Returns just these five fields. edit copies all that it gets onto the stored account, so an id
  // passed on from the request would overwrite the account's own.
  return { realname: realname.trim(), mobile, withdraw_type, bank_account, branch_bank_name }
}

export const bankAccountRoutes = [
  on(transferTypes, () => ok(transferNames)),

  on(bankAccountPage, ({ fields, shop, member }) =>
    ok(pageOf(shop.bankAccounts.of(member().member_id), fields)),
  ),
  on(bankAccountInfo, ({ fields, shop, member }) =>
    ok(shop.bankAccounts.of(member().member_id).find(({ id }) => id === Number(fields.id))),
  ),
  on(defaultBankAccount, ({ shop, member }) =>
    ok(shop.bankAccounts.of(member().member_id).find(({ is_default }) => is_default)),
  ),

  on(addBankAccount, (call) => {
    call.shop.bankAccounts.add(call.member().member_id, readDetails(call))
    return ok()
  }),
  on(editBankAccount, (call) => {
    call.shop.bankAccounts.edit(call.member().member_id, call.fields.id, readDetails(call))
    return ok()
  }),
  on(setDefaultBankAccount, ({ fields, shop, member }) => {
    shop.bankAccounts.makeDefault(member().member_id, fields.id)
    return ok(1)
  }),
  on(deleteBankAccount, ({ fields, shop, member }) => {
    shop.bankAccounts.remove(member().member_id, fields.id)
    return ok()
  }),
]
