import {
  bankAccountInfo,
  noBankAccount,
  transferTypes,
  type BankAccount,
} from '@/features/wallet/payout/contract'
import { readAs } from '@/platform/json'
import { request } from '@/services/request'

interface TypeChoice {
  type: string
  name: string
}

/** The types to choose from: those of the shop in reverse order, and the account's own type even if the shop has dropped it. */
export function typeChoices(
  types: Record<string, unknown>,
  { withdraw_type, withdraw_type_name }: Pick<BankAccount, 'withdraw_type' | 'withdraw_type_name'>,
): TypeChoice[] {
  const offered = Object.entries(types)
    .map(([type, name]) => ({ type, name: readAs(name, '') }))
    .filter(({ name }) => name)
    .reverse()
  const isOffered = !withdraw_type || offered.some(({ type }) => type === withdraw_type)
  return isOffered ? offered : [...offered, { type: withdraw_type, name: withdraw_type_name }]
}

/** Loads the account with this id, or begins a new one, with the types that it can have. */
export async function startingAccount(id?: string) {
  const [types, known] = await Promise.all([
    request(transferTypes),
    id ? request(bankAccountInfo, { id }) : undefined,
  ])
  const account = known ? known.data : noBankAccount
  const reply = known && !known.data ? known : types
  if (!account) return { ...reply, data: undefined }
  const choices = typeChoices(types.data, account)
  const withdraw_type = account.withdraw_type || (choices[0]?.type ?? '')
  return { ...reply, data: { account: { ...account, withdraw_type }, choices } }
}
