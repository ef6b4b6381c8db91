import type { DetailRow } from '@/ui/content/detailRows'
import type { Visit } from './contract'

/** Names that the shop has joined by "-". */
export const placeText = (names: string) => names.split('-').filter(Boolean).join(' ') || '暂无'

/** Only the salesman who has reserved a customer sees the phone number. */
export const phoneText = (mobile: string, isShown: boolean) => (isShown ? mobile || '暂无' : '***********')

/** How and when a salesman has visited a customer, and where, if that was recorded. */
export function visitRows(visit: Visit, place: string | undefined): DetailRow[] {
  const ways = [visit.visit_phone_name, visit.visit_door_name].filter((name) => name.trim()).join('/')
  return [
    ...(ways ? [{ label: '拜访方式：', value: ways }] : []),
    ...(visit.visit_time ? [{ label: '拜访时间：', value: visit.visit_time }] : []),
    ...(place === undefined ? [] : [{ label: '拜访地点：', value: place || '暂无' }]),
  ]
}
