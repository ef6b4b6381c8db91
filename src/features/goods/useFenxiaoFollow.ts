import { showToast } from '@/platform/dialogs'
import { request, toastIfFailed } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { followFenxiaoGoods, unfollowFenxiaoGoods, type FenxiaoGoods } from './distributionContract'

/** Follows or unfollows distribution goods. The record must be reactive; it changes once the shop has agreed. */
export const useFenxiaoFollow = () =>
  useAction(async (goods: FenxiaoGoods) => {
    const { goods_id, sku_id, collect_id, is_collect } = goods
    const reply = is_collect
      ? await request(unfollowFenxiaoGoods, { collect_id })
      : await request(followFenxiaoGoods, { goods_id, sku_id })
    if (toastIfFailed(reply)) return
    Object.assign(goods, { is_collect: !is_collect, collect_id: reply.data ?? 0 })
    showToast({ title: is_collect ? '取消成功' : '关注成功' })
  })
