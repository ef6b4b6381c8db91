import { useHandedSalesman } from '@/features/staff/staffState'
import { useScreen } from '@/platform/screens'

/** Whose work a task overview wants to see; no field for the user's own. */
export function useSalesmanField() {
  const { salesman_id } = useHandedSalesman() ?? {}
  return salesman_id ? { salesman_id } : {}
}

/** What is asked for behind a task of the overview. */
export function useTaskFields() {
  const { task_id, time = '' } = useScreen().query
  return { task_id: Number(task_id) || 0, time, ...useSalesmanField() }
}
