import { computed, shallowRef, watch } from 'vue'
import type { GoodsSku } from '@/features/goods/contract'
import { goodsDetail } from '@/features/goods/detailContract'
import { ordinary, prepareSku } from '@/features/goods/sku/prepareSku'
import { purchaseRefusal } from '@/features/goods/sku/purchaseRefusal'
import { openLoginAuth } from '@/features/qualifications/openLoginAuth'
import { showToast } from '@/platform/dialogs'
import { request, toastIfFailed } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { numOf, withNum, type BaleLine } from './baleCart'

/** What a visitor has chosen last. It is in the bale again after the login. */
let ofVisitor: { bale_id: number; lines: readonly BaleLine[] } | undefined

/** Asks for a size of a goods item. If that fails, the user sees the reason. */
export async function findSku(sku_id: number) {
  const reply = await request(goodsDetail, { sku_id })
  return toastIfFailed(reply) ? undefined : prepareSku(reply, ordinary)
}

/** What the customer has chosen for a bale, as long as its screen is open. */
export function useBaleCart(bale_id: number) {
  const lines = shallowRef<BaleLine[]>([])
  const count = (field: 'goods_id' | 'sku_id') => (goods: GoodsSku) =>
    numOf(lines.value.filter(({ sku }) => sku[field] === goods[field]))
  const numOfSku = count('sku_id')

  const setNum = (sku: GoodsSku, num: number) => (lines.value = withNum(lines.value, sku, num))

  /** Puts this number into the bale, or shows why not. What a visitor may buy is only known after the login. */
  function add(sku: GoodsSku, num: number) {
    if (isLoggedIn() && sku.sale_control?.popup_type) return void openLoginAuth(sku.sale_control)
    const refusal = (isLoggedIn() && purchaseRefusal(sku)) || (num > sku.stock ? '库存不足' : '')
    if (refusal) showToast({ title: refusal })
    else setNum(sku, num)
  }

  /** Puts back what the visitor had chosen, with the prices and rights that apply after the login. */
  async function restore(chosen: readonly BaleLine[]) {
    const found = await Promise.all(chosen.map(({ sku }) => findSku(sku.sku_id)))
    chosen.forEach(({ num }, index) => {
      const sku = found[index]
      if (sku && !numOfSku(sku)) add(sku, num)
    })
  }

  if (isLoggedIn() && ofVisitor?.bale_id === bale_id) void restore(ofVisitor.lines)
  ofVisitor = undefined
  watch(lines, () => {
    if (!isLoggedIn()) ofVisitor = { bale_id, lines: lines.value }
  })

  return {
    lines,
    total: computed(() => numOf(lines.value)),
    /** How many of a goods item, in all sizes. */
    numOfGoods: count('goods_id'),
    numOfSku,
    setNum,
    change(sku: GoodsSku, action: '-' | '+') {
      const num = numOfSku(sku)
      if (action === '+') add(sku, num + 1)
      else setNum(sku, num - 1)
    },
    clear: () => (lines.value = []),
  }
}
