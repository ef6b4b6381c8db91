import { computed, onScopeDispose, shallowRef } from 'vue'
import { newestOnly } from '@/platform/newest'
import { useScreen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import type { OrderEndpoints, OrderSubmission } from './contract'
import { findOrder, lastOrder, noLastOrder, tradeNumberIn } from './lastOrder'

/**
 * Creates the one order of a checkout, however often the customer has to try. After a lost answer, or a reload of the app
 * before it, the shop is asked what became of the order until it tells; then `learned` is called.
 */
export function useCreation({ create: endpoint }: Pick<OrderEndpoints, 'create'>, learned: () => void) {
  const { id: screen } = useScreen()
  const last = lastOrder.get()
  const asked = shallowRef(last?.screen === screen ? last : undefined)

  /** The trade number of the order that this checkout has created. */
  const out_trade_no = computed(() => asked.value?.out_trade_no ?? '')
  /** The order was asked for, and nobody knows whether it exists. */
  const isUnknown = computed(() => asked.value?.out_trade_no === '')
  /** What is ordered can't be changed any more. */
  const isOrdered = computed(() => asked.value !== undefined)

  function learn(tradeNo: string) {
    asked.value = tradeNo && asked.value ? { ...asked.value, out_trade_no: tradeNo } : undefined
    // Another checkout may have asked for an order since.
    if (lastOrder.get()?.screen !== screen) return
    if (asked.value) lastOrder.set(asked.value)
    else lastOrder.remove()
  }

  const begin = newestOnly()
  onScopeDispose(begin)

  async function find() {
    const isNewest = begin()
    const { reply, tradeNo } = await findOrder(asked.value ?? noLastOrder, isNewest)
    if (tradeNo || (tradeNo === '' && isNewest())) learn(tradeNo)
    return reply
  }
  const outcome = useLoad(find, {
    lazy: true,
    once: true,
    membersOnly: true,
    succeeded: () => !isUnknown.value,
    loaded: learned,
  })

  async function create(
    sent: OrderSubmission,
    rest: Pick<typeof noLastOrder, 'hasToPay' | 'route' | 'list'>,
  ) {
    begin()
    asked.value = { ...noLastOrder, ...rest, screen, path: endpoint.path, time: Date.now() }
    lastOrder.set(asked.value)
    const reply = await request(endpoint, { ...sent, order_key: screen })
    if (!reply.lost) learn(reply.code >= 0 ? tradeNumberIn(reply.data) : '')
    // It goes on while the customer is told.
    else await Promise.race([outcome.load(), wait(10_000)])
    return reply
  }

  return { asked, out_trade_no, isUnknown, isOrdered, outcome, create }
}
