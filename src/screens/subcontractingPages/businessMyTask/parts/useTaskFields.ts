import { useHandedSalesman } from '@/features/staff/staffState'
import { useScreen } from '@/platform/screens'

/** The field that asks for a different salesman's tasks. Without it, the shop sends the user's own. */
export function useSalesmanField() {
  const { salesman_id } = useHandedSalesman() ?? {}
  return salesman_id ? { salesman_id } : {}
}

/** The fields that ask for the orders or customers behind a task of the overview. */
export function useTaskFields() {
  const { task_id, time = '' } = useScreen().query
  return { task_id: Number(task_id) || 0, time, ...useSalesmanField() }
}
