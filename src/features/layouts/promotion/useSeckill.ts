import { inject } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import type { GoodsSku } from '@/features/goods/contract'
import type { BlockSettings } from '@/features/layouts/settings'
import { blockPlace } from '@/features/layouts/useBlockLoad'
import { seckillPage } from '@/features/promotions/seckill/contract'
import { useSeckillSlots } from '@/features/promotions/seckill/useSeckillSlots'
import { showToast } from '@/platform/dialogs'
import { useScreen } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { isLoggedIn } from '@/services/session'
import { useLoad } from '@/ui/states/useLoad'

/** The day's flash sales and the goods of one of them. */
export function useSeckill(settings: () => BlockSettings['Seckill']) {
  /** By style. */
  const pageSize = () => ({ 1: 10, 3: 9 })[settings().style] ?? settings().goodsCount

  const { slots, ...seckill } = useSeckillSlots({
    loadGoods(isOther) {
      // The goods of the sale chosen before mustn't stay.
      if (isOther) goods.data = undefined
      if (seckill.seckillId.value) void goods.load()
    },
    // In style 1 the earlier sales stay when there are no new ones.
    accepts: (sales) => Boolean(sales && (sales.length || settings().style !== 1)),
    // On the app's own tabs, each visit begins with the current sale.
    keepsChoice: !useScreen().window.tab,
  })
  const { seckillId, seckillIndex, index, isNow } = seckill

  const goods = useLoad(
    () => request(seckillPage, { seckill_time_id: seckillId.value, page_size: pageSize() }),
    { lazy: true },
  )
  inject(blockPlace, undefined)?.push(slots, goods)

  function toDetail({ sku_id }: GoodsSku) {
    if (seckillIndex.value < index.value) {
      showToast({ title: isNow.value ? '限时秒杀活动已结束' : '秒杀活动已结束！' })
    } else if (!isNow.value) showToast({ title: '活动还未开始，敬请期待' })
    else if (isLoggedIn()) redirectTo('/pages/goods/detail/detail', { sku_id })
    else void openLogin(entryRoute)
  }

  return { ...seckill, goods, toDetail }
}
