import { computed, ref, shallowRef, watch } from 'vue'
import { request } from '@/services/request'
import { countDown, secondOfDay } from '@/services/time'
import { useLoad } from '@/ui/states/useLoad'
import { useNow } from '@/ui/useNow'
import { seckillSlots, type SeckillSlot } from './contract'
import { currentSlot, returnTimeText, transformSeckillTime } from './seckillSlots'

/** How long a finished countdown stands at zero, in milliseconds. */
const pause = 2000

interface Options {
  /** Loads the goods of the chosen sale: of another one than before, or of the same as it begins or ends. */
  loadGoods: (isOther: boolean) => void
  /** Whether the shop's answer takes the place of the sales shown. Without a list it does where there are none. */
  accepts?: (slots?: readonly SeckillSlot[]) => boolean
  /** The user's choice outlasts a visit to other screens, until that sale is over. */
  keepsChoice?: boolean
}

/**
 * The day's flash sales, one of which is chosen. The shop's clock decides which is on when the screen shows; from then
 * on the phone's clock ends it and begins the next one, which is then chosen.
 */
export function useSeckillSlots({ loadGoods, accepts, keepsChoice }: Options) {
  const now = useNow()
  const second = computed(() => secondOfDay(new Date(now.value)))
  const timeList = shallowRef<SeckillSlot[]>([])
  const seckillIndex = ref(-1)
  const seckillId = computed(() => timeList.value[seckillIndex.value]?.id)
  /** The sale that the user has chosen himself. */
  let chosenId: number | undefined
  /** The sale that was on, or next, and when it ends, if it was on. */
  const found = shallowRef<{ index: number; end?: number }>({ index: -1 })

  function show(index: number, slots = timeList.value) {
    const before = seckillId.value
    timeList.value = slots
    seckillIndex.value = index
    if (seckillId.value !== before) loadGoods(true)
  }

  function find(index: number, runs: boolean, slots = timeList.value) {
    const end = new Date().setHours(0, 0, slots[index]?.seckill_end_time ?? 0, 0)
    found.value = { index, end: runs ? end : undefined }
  }

  function choose(index: number) {
    chosenId = timeList.value[index]?.id
    show(index)
  }

  const slots = useLoad(() => request(seckillSlots), {
    everyShow: true,
    succeeded: ({ code, data: { list } }) =>
      code === 0 && (accepts?.(list) ?? Boolean(list ?? !timeList.value.length)),
    loaded({ data: { list = [] }, timestamp }) {
      const { index, runs } = currentSlot(list, secondOfDay(new Date(timestamp * 1000)))
      find(index, runs, list)
      const chosen = keepsChoice ? list.findIndex(({ id }) => id === chosenId) : -1
      show(Math.max(index, chosen), list)
    },
  })

  /** The last sale that has begun by the phone's clock. */
  const begun = computed(() =>
    timeList.value.findLastIndex(({ seckill_start_time }) => seckill_start_time <= second.value),
  )
  watch([begun, timeList], ([index, list], [before, listBefore]) => {
    if (list !== listBefore) return
    // After midnight they come again.
    if (index < before) return void slots.load()
    find(index, true)
    show(index)
  })

  const tabs = computed(() =>
    timeList.value.map((slot) => ({
      title: transformSeckillTime(slot.seckill_start_time),
      desc: returnTimeText(slot, second.value),
    })),
  )
  const state = computed(() => tabs.value[seckillIndex.value]?.desc ?? '')
  watch([() => state.value === '抢购中', seckillId], ([, id], [, before]) => {
    if (id === before) loadGoods(false)
  })

  const isNow = computed(() => now.value < (found.value.end ?? -Infinity) + pause)

  return {
    slots,
    timeList,
    seckillIndex: computed({ get: () => seckillIndex.value, set: choose }),
    seckillId,
    /** When the sales begin, and their states. */
    tabs,
    /** "抢购中" and so on, of the chosen sale. */
    state,
    /** A sale is on. */
    isNow,
    /** That sale, or the next one, which takes the place of one that has ended; or the last one of the day. */
    index: computed(() => {
      const { index, end } = found.value
      return end && !isNow.value ? Math.min(index + 1, timeList.value.length - 1) : index
    }),
    /** The time left of the sale that is on. */
    left: computed(() => countDown(Math.ceil(((found.value.end ?? 0) - now.value) / 1000))),
  }
}
