import type { SaleControlRight } from './contract'
import { formatMoney } from '@/services/money'
import { useAppState } from '@/services/appState'

/** A goods record, as far as it decides who sees its price. */
export interface ControlledGoods {
  sale_control?: SaleControlRight | null
}

const isPrice = (value: unknown): value is string | number =>
  typeof value === 'number' || (typeof value === 'string' && value.trim() !== '')

/**
 * The price as this user may see it: guests are asked to log in, and customers without the right get the shop's reason.
 * The price is an amount, or the name of the field that holds it.
 */
export function priceAuth<Goods extends ControlledGoods>(
  goods: Goods,
  price: (keyof Goods & string) | number = 'price' as keyof Goods & string,
): string {
  if (!useAppState().token) return '￥登录可见'
  const { sale_control } = goods
  if (!Number(sale_control?.view_price ?? 0)) return `￥${sale_control?.not_buy_msg || '暂无权限-'}`
  const amount: unknown = typeof price === 'number' ? price : goods[price]
  return `￥${formatMoney(isPrice(amount) ? amount : undefined)}`
}
