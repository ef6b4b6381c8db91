import { onScopeDispose, ref, shallowRef } from 'vue'
import { goodsDetail } from '@/features/goods/detailContract'
import { orderDetail } from '@/features/orders/contract'
import { bindChat, leaveChat, sayInChat } from '@/features/support/chatContract'
import { useScreen } from '@/platform/screens'
import { refused, request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { fromFrame, isOffer, newMessage, sayFields, type ChatMessage } from './messages'
import { useChatHistory } from './useChatHistory'
import { useChatSocket } from './useChatSocket'

/**
 * The talk with the shop's service. The screen's parameters say what it is about: the goods `sku_id`, which may come from
 * the promotion `type` with the id `type_id`, or the order `order_id`.
 */
export function useChatRoom() {
  const { sku_id, order_id, type = '', type_id } = useScreen().query
  const promotion = JSON.stringify(type_id ? { promotion_id: type_id, promotion_name: type } : {})

  const messages = shallowRef<ChatMessage[]>([])
  const servicerId = ref(0)
  const history = useChatHistory(messages, servicerId)

  /** Puts a message at the end, also one that stood elsewhere. */
  const put = (message: ChatMessage) => {
    messages.value = [...messages.value.filter(({ id }) => id !== message.id), message]
  }

  const socket = useChatSocket({
    async opened(client_id) {
      const { code, data, lost } = await request(bindChat, { client_id, site_id: 0 })
      servicerId.value = code === 0 ? data.servicer_id : 0
      // Nothing would ever come on this line.
      if (lost) socket.renew()
      else void history.restart()
    },
    received: (frame) => put(fromFrame(frame)),
    failed() {
      if (!history.opened) void history.restart()
    },
  })
  onScopeDispose(() => socket.end(request(leaveChat, { servicer_id: servicerId.value, site_id: 0 })))

  /** The cards of the goods and the order stay until they are sent. */
  async function offerGoods(id: string) {
    const { data } = await request(goodsDetail, { sku_id: id })
    const goods = data?.goods_sku_detail
    if (goods) put(newMessage({ isItMe: true, contentType: 'sendGood', sku_id: id, goodsDetail: goods }))
  }
  async function offerOrder(id: string) {
    const { code, data } = await request(orderDetail, { order_id: id })
    if (code >= 0)
      put(newMessage({ isItMe: true, contentType: 'sendOrder', order_id: id, orderDetail: data }))
  }
  if (sku_id) void offerGoods(sku_id)
  if (order_id) void offerOrder(order_id)

  /** The message on its way; there is one at a time. */
  const sending = ref<number>()

  /** Says something new, something that the shop didn't get, or a card. */
  const { run: say, busy } = useAction(async (message: ChatMessage) => {
    const isCard = isOffer(message)
    if (!isCard) put({ ...message, sendStatus: true })
    sending.value = message.id
    const reply = await request(sayInChat, {
      ...sayFields(message, promotion),
      servicer_id: servicerId.value,
    })
    sending.value = undefined
    if (refused(reply)) {
      if (!isCard) put({ ...message, sendStatus: false })
    } else if (isCard) {
      put({ ...message, contentType: message.order_id ? 'order' : 'goods' })
    }
  })

  return { messages, history, say, busy, sending }
}
