/*
 * Keeps the payout accounts of all members in one array in memory, and each member's chosen
 * default in a separate map. Reading goes through of, which gives copies with the computed fields.
 * Changes to an existing account go through find, which refuses an id that isn't among the
 * member's accounts.
 */
import type { BankAccount } from '../../src/features/wallet/payout/contract.ts'
import { Refusal } from '../refusal.ts'

type Details = Omit<BankAccount, 'id' | 'withdraw_type_name' | 'is_default'>

interface OwnedAccount extends Details {
  id: number
  member_id: number
}

/** The kinds of accounts that the shop pays to, by `withdraw_type`. */
export const transferNames: Partial<Record<string, string>> = {
  bank: '银行卡',
  alipay: '支付宝',
  wechatpay: '微信',
}

const bank = (realname: string, mobile: string, bank_account: string): Details => ({
  realname,
  mobile,
  bank_account,
  withdraw_type: 'bank',
  branch_bank_name: '示例银行示例市城西支行',
})

/** The accounts to which members withdraw their money. The first one is the default until the member chooses. */
export function createBankAccounts() {
  let accounts: OwnedAccount[] = []
  // Only grows, so the id of a removed account isn't given out again.
  let lastId = 0
  const defaults = new Map<number, number>()

  const ownedBy = (member_id: number) => accounts.filter((account) => account.member_id === member_id)
  // Without a choice the oldest account counts: member 101 starts with ids 1 and 2, and 1 is the
  // default until makeDefault names 2.
  const defaultIn = (owned: OwnedAccount[], member_id: number) =>
    owned.find(({ id }) => id === defaults.get(member_id)) ?? owned[0]

  // A missing id becomes NaN, which matches no account, so it's refused as well.
  function find(member_id: number, id?: string | number) {
    const account = ownedBy(member_id).find((other) => other.id === Number(id))
    if (!account) throw new Refusal('提现账户不存在')
    return account
  }

  function of(member_id: number): BankAccount[] {
    const owned = ownedBy(member_id)
    const chosen = defaultIn(owned, member_id)
    // The copies leave out member_id, and one of them has is_default 1 whenever the member has an
    // account.
    return owned.map(({ member_id: _, ...account }) => ({
      ...account,
      withdraw_type_name: transferNames[account.withdraw_type] ?? '',
      is_default: account.id === chosen?.id ? 1 : 0,
    }))
  }

  const add = (member_id: number, details: Details) => {
    accounts.push({ ...details, member_id, id: ++lastId })
  }

  add(101, bank('周康宁', '13800000101', '6200 0000 0000 0101'))
  add(101, {
    realname: '周康宁',
    mobile: '13800000101',
    branch_bank_name: '',
    withdraw_type: 'alipay',
    bank_account: 'kangning@example.com',
  })
  add(15, bank('林晓', '13800000015', '6200 0000 0000 0015'))

  return {
    of,
    add,
    edit: (member_id: number, id: string | undefined, details: Details) =>
      Object.assign(find(member_id, id), details),
    // find runs first, so the map stays as it was when the id is refused. It also supplies the id
    // as a number, which the strict comparison in defaultIn needs.
    makeDefault: (member_id: number, id?: string) => defaults.set(member_id, find(member_id, id).id),
    remove(member_id: number, id?: string) {
      const account = find(member_id, id)
      // Both sides are objects from the same array, so comparing references works. A member's sole
      // account is the default too and can't be removed.
      if (account === defaultIn(ownedBy(member_id), member_id)) throw new Refusal('默认账户，不能删除')
      accounts = accounts.filter((other) => other !== account)
    },
  }
}
