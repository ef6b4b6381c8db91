import { computed, ref, shallowRef, watch } from 'vue'
import { request } from '@/services/request'
import { countDown, secondOfDay } from '@/services/time'
import { useLoad } from '@/ui/states/useLoad'
import { useNow } from '@/ui/useNow'
import { seckillSlots, type SeckillSlot } from './contract'
import { currentSlot, returnTimeText, transformSeckillTime } from './seckillSlots'

/** How long a finished countdown stays at zero, in seconds. */
const pause = 2

interface Options {
  /** Loads the goods of the chosen sale: when a different sale takes its place (`isOther`), and when the sale begins or ends. */
  loadGoods: (isOther: boolean) => void
  /** Whether the shop's answer replaces the sales shown. By default, an answer without a list only does so if none are shown. */
  accepts?: (slots?: readonly SeckillSlot[]) => boolean
  /** The user's choice outlasts a visit to other screens, until the next sale has its turn. */
  keepsChoice?: boolean
}

/**
 * The day's flash sales, one of which is chosen. They go by the shop's clock, as the phone's may be wrong: once a sale
 * begins on the screen, its goods can be bought.
 */
export function useSeckillSlots({ loadGoods, accepts, keepsChoice }: Options) {
  const phoneTime = useNow()
  /** How far the phone's clock is ahead, in milliseconds. */
  const ahead = ref(0)
  const now = computed(() => new Date(phoneTime.value - ahead.value))
  const second = computed(() => secondOfDay(now.value))
  const timeList = shallowRef<SeckillSlot[]>([])
  const seckillIndex = ref(-1)
  const seckillId = computed(() => timeList.value[seckillIndex.value]?.id)
  /** The sale that the user has chosen, and the one that was on or next at that moment. */
  let chosen: { id?: number; during?: number } | undefined

  /** The sale that is on, or next. One that has ended makes room after the pause. */
  const current = computed(() => {
    const found = currentSlot(timeList.value, second.value)
    const before = currentSlot(timeList.value, second.value - pause)
    return !found.runs && before.runs ? before : found
  })

  function show(index: number, slots = timeList.value) {
    const before = seckillId.value
    timeList.value = slots
    seckillIndex.value = index
    if (seckillId.value !== before) loadGoods(true)
  }

  function choose(index: number) {
    chosen = { id: timeList.value[index]?.id, during: timeList.value[current.value.index]?.id }
    show(index)
  }

  let asked = 0
  const ask = () => {
    asked = Date.now()
    return request(seckillSlots)
  }
  const slots = useLoad(ask, {
    succeeded: ({ code, data: { list } }) =>
      code >= 0 && (accepts?.(list) ?? Boolean(list ?? !timeList.value.length)),
    loaded({ data: { list = [] }, timestamp }, isFirst) {
      phoneTime.value = Date.now()
      // The shop has read its clock, in whole seconds, between the request and the answer, so `ahead` is between `least` and
      // `most`. A former value in that range stays, as a slow answer makes `most` too large.
      const most = phoneTime.value - timestamp * 1000
      const least = asked - (timestamp + 1) * 1000
      if (isFirst || ahead.value < least || ahead.value > most) ahead.value = most
      const { index } = currentSlot(list, second.value)
      const place = keepsChoice ? list.findIndex(({ id }) => id === chosen?.id) : -1
      const isOutdated = place < index && chosen?.during !== list[index]?.id
      show(place < 0 || isOutdated ? index : place, list)
    },
  })

  const today = computed(() => new Date(now.value).setHours(0, 0, 0, 0))
  /** The last sale that has begun. */
  const begun = computed(() =>
    timeList.value.findLastIndex(({ seckill_start_time }) => seckill_start_time <= second.value),
  )
  watch([today, begun, timeList], ([day, index, list], [dayBefore, before, listBefore]) => {
    if (list !== listBefore) return
    if (day !== dayBefore) {
      // The same sales come again on the new day.
      chosen = undefined
      void slots.load()
    } else if (index > before) show(index)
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
    isNow: computed(() => current.value.runs),
    /** That sale, or the next one, or the last one of the day. */
    index: computed(() => current.value.index),
    /** The time left of the sale that is on. */
    left: computed(() =>
      countDown((timeList.value[current.value.index]?.seckill_end_time ?? 0) - second.value),
    ),
  }
}
