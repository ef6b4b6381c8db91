import type { QuantityChange } from '@/features/cart/useCartLines'
import type { GoodsSku } from '@/features/goods/contract'

type Limited = Pick<
  GoodsSku,
  'is_limit' | 'limit_type' | 'max_buy' | 'min_buy' | 'purchased_num' | 'stock' | 'unit'
>

/** How many the customer can have altogether. */
function availableOf({ is_limit, limit_type, max_buy, purchased_num, stock }: Limited) {
  if (max_buy <= 0) return stock
  return is_limit === 1 && limit_type === 1 ? max_buy : max_buy - purchased_num
}

/**
 * What a tap on "+" or "-" makes of the quantity in the cart. A new line begins with the least quantity, then each tap
 * counts one.
 */
export function varietyQuantity(goods: Limited, num: number, action: '-' | '+'): QuantityChange {
  if (action === '-') return { quantity: num - 1 }
  const { is_limit, limit_type, max_buy, min_buy, purchased_num } = goods
  const available = availableOf(goods)
  if (!available) return { quantity: num, message: '库存不足' }
  if (num && num < available) return { quantity: num + 1 }

  const unit = goods.unit || '件'
  const step = Math.max(min_buy, 1)
  const limit = `该商品每人限购${max_buy}${unit}`
  const isPersonal = is_limit === 1 && limit_type === 2 && max_buy > 0
  const refuse = (message: string) => ({ quantity: num, message })
  // Even when the limit leaves room for more.
  if (isPersonal && purchased_num > 0) return refuse(`${limit}，您已购买了${purchased_num}${unit}`)
  if (num || available < 0) return refuse(max_buy > 0 ? limit : '库存不足')
  return { quantity: step }
}
