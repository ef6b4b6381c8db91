import type { RememberedFields } from '@/features/goods/rememberedContract'
import { useScreen } from '@/platform/screens'
import type { Endpoint } from '@/services/endpoint'
import { usePagedList } from '@/ui/lists/usePagedList'

/**
 * Goods that a member follows or has looked at: his own, or those of the customer whom the address names. `title` is the
 * screen's for his own, `titleOfOther` for another's.
 */
export function useRememberedGoods<Data extends { list: object[] }>(
  endpoint: Endpoint<RememberedFields, Data, Record<never, never>>,
  {
    id,
    size,
    title,
    titleOfOther,
  }: { id: (goods: Data['list'][number]) => number; size?: number; title: string; titleOfOther: string },
) {
  const screen = useScreen()
  const { member_id } = screen.query
  screen.title = member_id ? titleOfOther : title

  const list = usePagedList(endpoint, {
    id,
    size,
    fields: () => ({ member_id }),
  })

  return { list, isOwn: !member_id, route: screen.path }
}
