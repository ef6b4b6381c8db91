import { showToast } from '@/platform/dialogs'
import { refused, request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { followFenxiaoGoods, unfollowFenxiaoGoods, type FenxiaoGoods } from './distributionContract'

/** Follows distribution goods, or no longer does. The record must be reactive; it changes once the shop has agreed. */
export function useFenxiaoFollow() {
  const { run: follow, busy: follows } = useAction(async (goods: FenxiaoGoods) => {
    const { goods_id, sku_id } = goods
    const reply = await request(followFenxiaoGoods, { goods_id, sku_id })
    if (refused(reply)) return
    Object.assign(goods, { is_collect: true, collect_id: reply.data })
    showToast({ title: '关注成功' })
  })

  const { run: unfollow, busy: unfollows } = useAction(async (goods: FenxiaoGoods) => {
    const reply = await request(unfollowFenxiaoGoods, { collect_id: goods.collect_id })
    if (refused(reply)) return
    goods.is_collect = false
    showToast({ title: '取消成功' })
  })

  return { follow, follows, unfollow, unfollows }
}
