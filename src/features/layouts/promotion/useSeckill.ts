import { computed, inject, ref, shallowRef, watch } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import type { GoodsSku } from '@/features/goods/contract'
import type { BlockSettings } from '@/features/layouts/settings'
import { blockPlace } from '@/features/layouts/useBlockLoad'
import { seckillPage, seckillSlots, type SeckillSlot } from '@/features/promotions/seckill/contract'
import { currentSlot, returnTimeText } from '@/features/promotions/seckill/seckillSlots'
import { showToast } from '@/platform/dialogs'
import { onShow, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { countDown, secondOfDay } from '@/services/time'
import { useLoad } from '@/ui/states/useLoad'
import { useNow } from '@/ui/useNow'

/** How long a finished countdown stands at zero, in milliseconds. */
const pause = 2000

/**
 * The day's flash sales and the goods of one of them. The shop's clock decides which sale is on, when the screen shows
 * and when the next one begins; the phone's clock counts down.
 */
export function useSeckill(settings: () => BlockSettings['Seckill']) {
  const now = useNow()
  const timeList = shallowRef<SeckillSlot[]>([])
  /** The sale whose goods are shown. */
  const seckillIndex = ref(-1)
  /** The sale that the user has chosen himself. */
  let chosenId: number | undefined
  /** The sale that was on, or next, at the last load; when it ends, if it was on; and when the next one begins. */
  const loaded = shallowRef<{ index: number; end?: number; next?: number }>({ index: -1 })

  /** By style. */
  const pageSize = () => ({ 1: 10, 3: 9 })[settings().style] ?? settings().goodsCount

  const goods = useLoad(
    () =>
      request(seckillPage, {
        seckill_time_id: timeList.value[seckillIndex.value]?.id,
        page_size: pageSize(),
      }),
    { lazy: true, succeeded: ({ code }) => code === 0 },
  )

  function show(index: number, slots = timeList.value) {
    // Never another sale's goods.
    if (slots[index]?.id !== timeList.value[seckillIndex.value]?.id) goods.data = undefined
    timeList.value = slots
    seckillIndex.value = index
    if (slots[index]) void goods.load()
  }

  function choose(index: number) {
    chosenId = timeList.value[index]?.id
    show(index)
  }

  const slots = useLoad(() => request(seckillSlots), {
    everyShow: true,
    // In style 1 the earlier sales stay when there are no new ones.
    succeeded: ({ code, data: { list } }) =>
      code === 0 && Boolean(list && (list.length || settings().style !== 1)),
    loaded({ data: { list = [] }, timestamp }) {
      const second = secondOfDay(new Date(timestamp * 1000))
      const { index, runs } = currentSlot(list, second)
      const end = new Date().setHours(0, 0, list[index]?.seckill_end_time ?? 0, 0)
      const starts = list
        .map(({ seckill_start_time }) => seckill_start_time)
        .filter((start) => start > second)
      const next = starts.length ? Date.now() + (Math.min(...starts) - second) * 1000 : undefined
      loaded.value = { index, end: runs ? end : undefined, next }
      // A chosen sale stays until it is over.
      const chosen = list.findIndex(({ id }) => id === chosenId)
      show(Math.max(index, chosen), list)
    },
  })
  watch(
    () => now.value >= (loaded.value.next ?? Infinity),
    (begins) => begins && void slots.load(),
  )
  // The app's own tabs begin anew.
  const { window } = useScreen()
  onShow(() => {
    if (window.tab) chosenId = undefined
  })
  inject(blockPlace, undefined)?.push(slots, goods)

  const isNow = computed(() => now.value < (loaded.value.end ?? -Infinity) + pause)
  /** When a sale has ended, the next one takes its place. */
  const index = computed(() => {
    const { index: first, end } = loaded.value
    return end && !isNow.value ? Math.min(first + 1, timeList.value.length - 1) : first
  })

  const states = computed(() => {
    const second = secondOfDay(new Date(now.value))
    return timeList.value.map((slot) => returnTimeText(slot, second))
  })

  function toDetail({ sku_id }: GoodsSku) {
    if (seckillIndex.value < index.value) {
      showToast({ title: isNow.value ? '限时秒杀活动已结束' : '秒杀活动已结束！' })
    } else if (!isNow.value) showToast({ title: '活动还未开始，敬请期待' })
    else if (useAppState().token) redirectTo('/pages/goods/detail/detail', { sku_id })
    else void openLogin(entryRoute)
  }

  return {
    timeList,
    seckillIndex: computed({ get: () => seckillIndex.value, set: choose }),
    states,
    /** A sale is on. */
    isNow,
    /** The time left of it. */
    left: computed(() => countDown(Math.ceil(((loaded.value.end ?? 0) - now.value) / 1000))),
    goods,
    toDetail,
  }
}
