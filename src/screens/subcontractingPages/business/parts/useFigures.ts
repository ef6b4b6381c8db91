import { computed, reactive, ref, watch } from 'vue'
import type { salesmanInfo, nationalAgencyInfo } from '@/features/staff/contract'
import { showToast } from '@/platform/dialogs'
import type { Endpoint } from '@/services/endpoint'
import { request } from '@/services/request'
import { monthName } from '@/services/time'
import { useLoad } from '@/ui/states/useLoad'
import { useToday } from '@/ui/useNow'

type MonthFields = NonNullable<(typeof salesmanInfo | typeof nationalAgencyInfo)['fields']>

/** A record of staff with totals for the chosen months. Until both months are chosen, the totals are for all time. */
export function useFigures<Data, Extra extends object>(endpoint: Endpoint<MonthFields, Data, Extra>) {
  /** The first and last month, as in 2024-03. */
  const months = reactive({ begin: '', end: '' })
  const range = computed(() => (months.begin && months.end ? `${months.begin}–${months.end}` : ''))
  const counted = ref('')

  const load = useLoad(
    () => {
      const fields = { startTime: monthName(months.begin), endTime: monthName(months.end) }
      return request(endpoint, range.value ? fields : undefined)
    },
    {
      loaded: () => (counted.value = range.value),
      refused: () => {
        if (load.data !== undefined && load.failure) showToast({ title: load.failure })
      },
    },
  )
  watch([range, useToday()], load.load)

  return reactive({
    months,
    choose: (end: keyof typeof months, month: string) => (months[end] = month),
    load,
    /** The totals belong to the chosen months. */
    isCurrent: computed(() => counted.value === range.value),
  })
}

export type Figures = Pick<ReturnType<typeof useFigures>, 'months' | 'choose' | 'isCurrent'>
