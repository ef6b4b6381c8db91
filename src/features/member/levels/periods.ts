import { toCents } from '@/services/money'
import type { CustomerCard } from './contract'

const names: Partial<Record<string, { title: string; unit: string }>> = {
  week: { title: '周卡', unit: '周' },
  month: { title: '月卡', unit: '月' },
  quarter: { title: '季卡', unit: '季' },
  year: { title: '年卡', unit: '年' },
}

/** For how long a customer card can be bought, with its prices. */
export const periodsOf = ({ charge_rule }: Pick<CustomerCard, 'charge_rule'>) =>
  Object.entries(charge_rule).flatMap(([key, price]) => {
    const name = names[key]
    return name && toCents(price) >= 0 ? [{ key, price: String(price), ...name }] : []
  })
