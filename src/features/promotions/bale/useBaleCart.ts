import { computed, shallowRef } from 'vue'
import type { GoodsSku } from '@/features/goods/contract'
import { showToast } from '@/platform/dialogs'
import { numOf, withNum, type BaleLine } from './baleCart'

/** What the customer has chosen for a bale, as long as its screen is open. */
export function useBaleCart() {
  const lines = shallowRef<BaleLine[]>([])
  const count = (field: 'goods_id' | 'sku_id') => (goods: GoodsSku) =>
    numOf(lines.value.filter(({ sku }) => sku[field] === goods[field]))
  const numOfSku = count('sku_id')

  const setNum = (sku: GoodsSku, num: number) => (lines.value = withNum(lines.value, sku, num))

  return {
    lines,
    total: computed(() => numOf(lines.value)),
    /** How many of a goods item, in all sizes. */
    numOfGoods: count('goods_id'),
    numOfSku,
    setNum,
    change(sku: GoodsSku, action: '-' | '+') {
      const num = numOfSku(sku) + (action === '+' ? 1 : -1)
      if (action === '+' && num > sku.stock) showToast({ title: '库存不足' })
      else setNum(sku, num)
    },
    clear: () => (lines.value = []),
  }
}
