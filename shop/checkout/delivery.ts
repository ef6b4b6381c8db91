import type { MemberAddress } from '../../src/features/address/contract.ts'
import { toCents } from '../../src/services/money.ts'
import { secondOfDay } from '../../src/services/time.ts'
import { isMobile } from '../../src/ui/form/formValidator.ts'
import type { Goods } from '../catalogue/catalogue.ts'
import type { Delivery } from '../orders/order.ts'
import { storesNear } from '../stores/stores.ts'
import { refuseOrder } from './refusals.ts'

/** The ways to deliver goods, in the order in which they are offered. */
const deliveryTypes = [
  { name: 'express', title: '快递配送', freight: { price: toCents(10), freeFrom: toCents(800) } },
  { name: 'local', title: '同城配送', freight: { price: toCents(6), freeFrom: toCents(300) } },
  { name: 'store', title: '门店自提' },
]

const typeNamed = (wanted: string) => deliveryTypes.find(({ name }) => name === wanted)

/** When the shop itself delivers. The days are 0 for Sunday to 6, the times seconds from midnight. */
export const localHours = {
  time_is_open: true,
  time_type: 1,
  time_week: ['1', '2', '3', '4', '5', '6'],
  start_time: 8 * 3600,
  end_time: 21 * 3600,
}

export interface DeliveryChoice {
  /** "express", "local" or "store". */
  type: string
  store_id: number
  /** For local delivery, as in 09:05. */
  askedTime: string
  /** The number of the person who collects the goods, or who gets virtual ones. */
  mobile: string
}

interface Place {
  latitude: number
  longitude: number
}

/** `store_id` is the store that the customer had already chosen in the app. */
export const offeredTypes = (place: Place | undefined, store_id: number) =>
  deliveryTypes.map(({ name, title }) =>
    name === 'store' ? { name, title, store_id, store_list: storesNear(place) } : { name, title },
  )

export const freightOf = ({ type }: DeliveryChoice) => typeNamed(type)?.freight

/** The kind of address that a delivery goes to. */
export const addressKind = ({ type }: DeliveryChoice) => (type === 'local' ? 2 : 1)

/** Provinces, by the first two digits of their codes. */
const unreachable = { always: [71, 81, 82], cold: [54, 65] }
const localCity = 330_100

export const isComplete = ({ province_id, address }: MemberAddress) => province_id > 0 && address !== ''

/** Refuses an address that the goods can't be brought to. */
export function checkAddress({ type }: DeliveryChoice, address: MemberAddress | undefined, goods: Goods[]) {
  if (type === 'store') return
  const reason = type === 'local' ? 'localAddress' : 'address'
  if (!address) throw refuseOrder(reason, '请先设置收货地址')
  if (!isComplete(address)) throw refuseOrder(reason, '请补全收货地址的地区和详细地址')
  if (type === 'local') {
    if (address.city_id !== localCity) throw refuseOrder(reason, '收货地址超出同城配送范围')
    return
  }
  const province = Math.floor(address.province_id / 10_000)
  const cold = goods.find(({ labels }) => labels?.includes('冷链配送'))
  if (unreachable.always.includes(province)) throw refuseOrder(reason, '收货地址超出配送范围')
  if (cold && unreachable.cold.includes(province)) {
    throw refuseOrder(reason, `${cold.name}需冷链运输，暂时无法送达该地区`)
  }
}

/** Refuses a time at which the shop doesn't deliver. Hours with the same start and end mean all day, as `time_type` 0 does. */
function checkTime(hours: typeof localHours, askedTime: string) {
  const { time_is_open, time_type, time_week, start_time, end_time } = hours
  if (!time_is_open) throw refuseOrder('choice', '店铺未设置配送时间')
  const isOvernight = Boolean(time_type) && end_time < start_time
  const now = new Date()
  // Hours across midnight belong to the day on which they begin.
  const isYesterdays = isOvernight && secondOfDay(now) <= end_time
  const days = [now.getDay(), ...(isYesterdays ? [(now.getDay() + 6) % 7] : [])]
  if (time_week.length && !days.some((day) => time_week.includes(String(day))))
    throw refuseOrder('choice', '本店已休息')
  if (!time_type || start_time === end_time) return
  const [hour = NaN, minute = NaN] = askedTime.split(':').map(Number)
  const asked = hour * 3600 + minute * 60
  const isWithin = isOvernight
    ? asked >= start_time || asked <= end_time
    : asked >= start_time && asked <= end_time
  if (!isWithin) throw refuseOrder('choice', '送达时间不在配送时间内')
}

/** The delivery of an order. Refuses incomplete choices. Without `hours`, the requested time isn't checked. */
export function deliveryOf(
  choice: DeliveryChoice,
  address: MemberAddress | undefined,
  isVirtual: boolean,
  hours: typeof localHours | undefined,
): Delivery {
  const { type, store_id, askedTime, mobile } = choice
  if (isVirtual || type === 'store') {
    if (!isMobile(mobile)) throw refuseOrder('choice', '请输入正确的手机号码')
    if (isVirtual) return { type: 'virtual', title: '无需配送', mobile }
  }
  const title = typeNamed(type)?.title
  if (!title) throw refuseOrder('choice', '请选择配送方式')
  if (type === 'store') {
    const store = storesNear().find((each) => each.store_id === store_id)
    if (!store) throw refuseOrder('choice', '没有可提货的门店,请选择其他配送方式')
    return { type, title, store, mobile }
  }
  if (!address) throw refuseOrder('address', '请先设置收货地址')
  if (type !== 'local') return { type: 'express', title, address: { ...address } }
  if (hours) checkTime(hours, askedTime)
  return { type, title, address: { ...address }, askedTime }
}
