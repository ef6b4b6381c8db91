import type { DetailRow } from '@/ui/content/detailRows'

interface Ranked {
  level: number
  parent_salesman_name: string
  next_salesman_count: number
}

/** A salesman's superior, and the number of salesmen below. `alone` shows if there is no superior. */
export function rankRows(
  { level, parent_salesman_name, next_salesman_count }: Ranked,
  alone = '',
): DetailRow[] {
  const superior = parent_salesman_name || alone
  return [
    ...(level > 1 && superior ? [{ label: '上级：', value: superior }] : []),
    ...(level < 3 ? [{ label: '下级业务员：', value: String(next_salesman_count) }] : []),
  ]
}
