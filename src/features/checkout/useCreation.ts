import { computed, shallowRef } from 'vue'
import { readAs } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { useScreen } from '@/platform/screens'
import { stored } from '@/platform/storage'
import type { Reply } from '@/services/endpoint'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import type { OrderEndpoints, OrderSubmission } from './contract'

/**
 * The last order asked for on this phone, and the checkout it comes from. The browser may have to load that anew, because
 * the customer has paid in another app.
 */
const noOrder = {
  screen: '',
  /** Missing until the shop has answered. */
  out_trade_no: '',
  /** Something of it is paid in the app. */
  hasToPay: false,
  /** Where it leads instead, if it is settled elsewhere. */
  route: '',
}
const lastOrder = stored('lastOrder', noOrder)

/** The reason for which the shop refuses an order; 0 when there is no special one. */
export const errorOf = (data: unknown) => readAs(data, { error_code: 0 }).error_code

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

  function remember(order: typeof noOrder | undefined) {
    asked.value = order
    if (order) lastOrder.set(order)
    else lastOrder.remove()
  }

  const begin = newestOnly()
  function learn({ code, data }: Reply<unknown>) {
    const tradeNo = code >= 0 ? readAs(data, '') : ''
    remember(tradeNo && asked.value ? { ...asked.value, out_trade_no: tradeNo } : undefined)
  }

  /**
   * Without any goods the shop can't create an order, and says so with a reason. Any other refusal, such as that of a busy
   * shop, tells nothing.
   */
  async function find() {
    const isNewest = begin()
    const reply = await request(endpoint, { order_key: screen })
    if (reply.code >= 0 || (errorOf(reply.data) && isNewest())) learn(reply)
    return reply
  }
  const outcome = useLoad(find, {
    lazy: !isUnknown.value,
    once: true,
    membersOnly: true,
    succeeded: () => !isUnknown.value,
    loaded: learned,
  })

  async function create(sent: OrderSubmission, rest: Pick<typeof noOrder, 'hasToPay' | 'route'>) {
    begin()
    remember({ ...noOrder, ...rest, screen })
    const reply = await request(endpoint, { ...sent, order_key: screen })
    if (reply.lost) await outcome.load()
    else learn(reply)
    return reply
  }

  return { asked, out_trade_no, isUnknown, isOrdered, outcome, create }
}
