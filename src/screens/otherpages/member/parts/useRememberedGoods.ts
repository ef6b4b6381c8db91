import type { RememberedFields } from '@/features/goods/rememberedContract'
import { useScreen } from '@/platform/screens'
import type { Endpoint } from '@/services/endpoint'
import { usePagedList } from '@/ui/lists/usePagedList'

/**
 * Goods that a member follows or has looked at: the user's own, or those of the customer in the screen's parameters. The screen
 * has the title `title` for the user's own goods, and `titleOfOther` for a customer's.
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
