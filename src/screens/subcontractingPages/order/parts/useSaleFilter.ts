import { computed, reactive, ref, watch } from 'vue'
import type { Settlement } from '@/features/staff/orderContract'
import { settlementIn } from '@/features/staff/settlements'
import { useScreen } from '@/platform/screens'
import { useHandedOver } from '@/services/kept'
import type { Filter, FilterSection } from '@/ui/lists/filters'
import { useFilter } from '@/ui/lists/useFilter'
import { useToday } from '@/ui/useNow'
import { daysOf } from './saleDays'

type Field = 'date' | 'dateend' | 'salesman' | 'customername' | 'order_no'

/** The filter for sales orders, with days as in 2024-03-05. */
interface SaleFilter extends Filter {
  date: string
  dateend: string
  salesman: string
  /** The customer's name or phone number. */
  customername: string
  order_no: string
}

const noFilter: SaleFilter = { date: '', dateend: '', salesman: '', customername: '', order_no: '' }

const sections: (FilterSection<Field> & { field: Field })[] = [
  { title: '下单开始时间', kind: 'moment', type: 'date', field: 'date', placeholder: '点击选择' },
  { title: '下单截止时间', kind: 'moment', type: 'date', field: 'dateend', placeholder: '点击选择' },
  { title: '业务员', kind: 'text', field: 'salesman', placeholder: '请输入业务员姓名' },
  { title: '客户名称/电话', kind: 'text', field: 'customername', placeholder: '请输入客户名称/电话' },
  { title: '订单编号', kind: 'text', field: 'order_no', placeholder: '请输入订单号' },
]

interface Options {
  /** Takes the days that the previous screen has left. Only called with the parameter `needTime`. */
  takeDays: () => string[]
  /** The user can't change a salesman or customer that is given. */
  fixed?: boolean
}

/** The tab and the filter of a list of sales orders. They begin with the screen's parameters. */
export function useSaleFilter(
  { salesman = '', customername = '' }: { salesman?: string; customername?: string },
  { takeDays, fixed }: Options,
) {
  const { type, needTime, transfer } = useScreen().query
  const left = needTime ? useHandedOver('sale-days', [''], takeDays) : undefined
  const today = useToday()
  const days = computed(() => daysOf(transfer, today.value) ?? left ?? [])
  const date = computed(() => days.value[0] ?? '')
  const dateend = computed(() => days.value[1] ?? '')
  const hidden = fixed ? [salesman && 'salesman', customername && 'customername'] : []

  const first = { date: date.value, dateend: dateend.value, salesman, customername, order_no: '' }
  const filter = useFilter(noFilter, { first })
  // After midnight, "today" is a new day. Days that the user has chosen stay.
  watch([date, dateend], ([begin, end], [lastBegin, lastEnd]) => {
    const { values } = filter
    if (values.date !== lastBegin || values.dateend !== lastEnd) return
    filter.values = { ...values, date: begin, dateend: end }
  })

  const selectId = ref(settlementIn(type))

  return reactive({
    selectId,
    select: (state: Settlement) => (selectId.value = state),
    filter,
    sections: sections.filter(({ field }) => !hidden.includes(field)),
  })
}

export type SaleFilterState = ReturnType<typeof useSaleFilter>
