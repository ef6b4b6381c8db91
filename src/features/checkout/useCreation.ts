import { computed, ref } from 'vue'
import { readAs } from '@/platform/json'
import { useScreen } from '@/platform/screens'
import { stored } from '@/platform/storage'
import type { Reply } from '@/services/endpoint'
import { request } from '@/services/request'
import type { OrderEndpoints, OrderSubmission } from './contract'

/**
 * The last order asked for on this phone, and the checkout it comes from. The browser may have to load that anew, because
 * the customer has paid in another app. The trade number is missing until the shop has answered, and the route unless the
 * order leads elsewhere than to the pay result.
 */
const noOrder = { screen: '', out_trade_no: '', route: '' }
const lastOrder = stored('lastOrder', noOrder)

/** The reason for which the shop refuses an order; 0 when there is no special one. */
export const errorOf = (data: unknown) => readAs(data, { error_code: 0 }).error_code

/** Creates the one order of a checkout, however often the customer has to try. */
export function useCreation({ create: endpoint }: Pick<OrderEndpoints, 'create'>) {
  const { id: screen } = useScreen()
  const known = lastOrder.get()
  const last = known?.screen === screen ? known : undefined

  /** The trade number of the order that this checkout has created. */
  const out_trade_no = ref(last?.out_trade_no ?? '')
  /** The order was asked for, and nobody knows whether it exists, because there is no answer yet or it got lost. */
  const isAsked = ref(last?.out_trade_no === '')
  const route = ref(last?.route ?? '')
  /** What is ordered can't be changed any more. */
  const isOrdered = computed(() => isAsked.value || out_trade_no.value !== '')

  async function ask(sent: OrderSubmission | object, isOpen: (reply: Reply<unknown>) => boolean) {
    isAsked.value = true
    lastOrder.set({ ...noOrder, screen })
    const reply = await request(endpoint, { ...sent, order_key: screen })
    if (isOpen(reply)) return reply
    if (reply.code >= 0) out_trade_no.value = readAs(reply.data, '')
    isAsked.value = false
    if (out_trade_no.value) lastOrder.set({ ...noOrder, screen, out_trade_no: out_trade_no.value })
    else lastOrder.remove()
    return reply
  }

  const create = (sent: OrderSubmission) => ask(sent, ({ lost }) => lost)

  /**
   * Learns after a lost answer whether the order exists. Without any goods the shop can't create one, and says so with a
   * reason. Any other refusal, such as that of a busy shop, tells nothing about the order.
   */
  const find = () => ask({}, ({ code, data }) => code < 0 && !errorOf(data))

  /** Remembers a screen to which the order leads instead of the pay result. */
  function leadTo(address: string) {
    route.value = address
    lastOrder.set({ screen, out_trade_no: out_trade_no.value, route: address })
  }

  return { out_trade_no, isAsked, isOrdered, route, create, find, leadTo }
}
