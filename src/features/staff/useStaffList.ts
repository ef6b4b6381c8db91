import type { Endpoint, PageFields, Reply } from '@/services/endpoint'
import { usePagedList, type PagedList } from '@/ui/lists/usePagedList'

interface Options<Fields, Data extends { data: object[] }> {
  /** The filter. */
  fields?: () => Omit<Fields, keyof PageFields>
  /** As in `usePagedList`. */
  id?: (row: Data['data'][number]) => string | number
  size?: number
  keepRows?: boolean
  /** Called after the rows of a page were added. */
  received?: (data: Data) => void
}

/** A paged list of the workbench, which has its rows in `data.data`. */
export function useStaffList<Fields extends object, Row extends object, Data extends { data: Row[] }>(
  endpoint: Endpoint<Fields, Data | undefined, object>,
  { fields, id, size, keepRows, received }: Options<Fields, Data> = {},
): PagedList<Data['data'][number]> {
  return usePagedList(endpoint, {
    fields,
    id,
    size,
    keepRows,
    rows: ({ data }: Reply<Data | undefined>) => data?.data ?? [],
    received: ({ data }) => data && received?.(data),
  })
}
