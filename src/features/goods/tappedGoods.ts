import { currentCustomer } from '@/services/session'
import type { GoodsSku } from './contract'

const tapped = new Map<number, { goods: GoodsSku; customer: number }>()

/** Keeps what a card has shown, so that the goods' own screen can begin with it. */
export const rememberTapped = (goods: GoodsSku) =>
  tapped.set(goods.sku_id, { goods, customer: currentCustomer() })

/** What a goods item's card has shown to the present customer. Others may have seen different prices. */
export function tappedGoods(skuId: number | string | undefined) {
  const { goods, customer } = tapped.get(Number(skuId)) ?? {}
  return customer === currentCustomer() ? goods : undefined
}
