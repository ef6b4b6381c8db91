import { monthlyStatements, readStatement, type StatementFilter } from '@/features/staff/withdrawalContract'
import { usePagedList } from '@/ui/lists/usePagedList'

/** Statements page by page. */
export const useStatementList = (fields: () => StatementFilter) =>
  usePagedList(monthlyStatements, {
    fields,
    succeeded: ({ code, data }) => code === 0 && data !== undefined,
    rows: ({ data = [] }) => data.map(readStatement),
    id: ({ id }) => id,
  })
