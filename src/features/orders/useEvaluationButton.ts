import { evaluateConfig } from '@/features/goods/evaluationContract'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import type { Order } from './contract'

const texts: Partial<Record<number, string>> = { 0: '评价', 1: '追评' }

/** Gives the text of the button that evaluates an order; none when it can't be evaluated now. */
export function useEvaluationButton() {
  const config = useLoad(() => request(evaluateConfig), {
    once: true,
  })

  return ({ is_evaluate, evaluate_status }: Pick<Order, 'is_evaluate' | 'evaluate_status'>) => {
    const isOn = !config.data || config.data.evaluate_status === 1
    return isOn && is_evaluate === 1 ? texts[evaluate_status] : undefined
  }
}
