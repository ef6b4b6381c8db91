import { currentCustomer } from '@/services/session'
import type { GoodsSku } from './contract'

const tapped = new Map<number, { goods: GoodsSku; login: number }>()

/** Keeps what a card has shown, so that the goods' own screen can begin with it. */
export const rememberTapped = (goods: GoodsSku) =>
  tapped.set(goods.sku_id, { goods, login: currentCustomer() })

/** What is known of a goods item from its card. Prices of another login don't count. */
export function tappedGoods(skuId: number | string | undefined) {
  const { goods, login } = tapped.get(Number(skuId)) ?? {}
  return login === currentCustomer() ? goods : undefined
}
