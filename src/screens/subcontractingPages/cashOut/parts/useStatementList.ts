/*
 * Joins the request for monthly statements to the shared paged list, with filter fields from the
 * caller.
 */
import { monthlyStatements, readStatement, type StatementFilter } from '@/features/staff/withdrawalContract'
import { usePagedList } from '@/ui/lists/usePagedList'

/** Statements page by page. */
export const useStatementList = (fields: () => StatementFilter) =>
  usePagedList(monthlyStatements, {
    fields,
    // A reply without `data` gives no rows instead of failing.
    rows: ({ data = [] }) => data.map(readStatement),
    id: ({ id }) => id,
  })
