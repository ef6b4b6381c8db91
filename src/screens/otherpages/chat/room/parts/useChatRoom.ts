import { onScopeDispose, ref, shallowRef } from 'vue'
import { goodsDetail } from '@/features/goods/detailContract'
import { orderDetail } from '@/features/orders/contract'
import { bindChat, chatPicture, leaveChat, sayInChat } from '@/features/support/chatContract'
import { newestOnly } from '@/platform/newest'
import { onHide, onShow, openScreens, useScreen } from '@/platform/screens'
import { hasSpoken, inquire, request, toastIfFailed } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { uploadPictures } from '@/ui/form/upload'
import { fromFrame, isOffer, newMessage, sayFields, toSaid, type ChatMessage } from './messages'
import { useChatHistory } from './useChatHistory'
import { useChatSocket } from './useChatSocket'

/**
 * The chat with the shop's service. The screen's parameters say what it is about: the goods `sku_id`, which may come from
 * the promotion `type` with the id `type_id`, or the order `order_id`.
 */
export function useChatRoom() {
  const screen = useScreen()
  const { sku_id, order_id, type = '', type_id } = screen.query
  const promotion = JSON.stringify(type_id ? { promotion_id: type_id, promotion_name: type } : {})

  const messages = shallowRef<ChatMessage[]>([])
  const servicerId = ref(0)
  /** The message on its way; there is one at a time. */
  const sending = ref<number>()
  /** The newest message that was said while the customer was here. */
  const latest = ref<number>()
  const history = useChatHistory(
    messages,
    servicerId,
    (message) => isOffer(message) || !message.sendStatus || message.id === sending.value,
  )

  /** Puts a message at the end, even if it was elsewhere before. */
  const put = (message: ChatMessage) => {
    messages.value = [...messages.value.filter(({ id }) => id !== message.id), message]
    latest.value = message.id
  }

  const beginBinding = newestOnly()
  const socket = useChatSocket({
    async opened(client_id) {
      const isNewest = beginBinding()
      const { code, data, ...reply } = await inquire(bindChat, { client_id, site_id: 0 })
      if (!isNewest()) return
      // The shop may not know whose connection this is. Then nothing would ever arrive on it.
      if (!hasSpoken(reply)) return socket.renew()
      servicerId.value = code < 0 ? 0 : data.servicer_id
      if (code >= 0) socket.bound()
      void history.update()
    },
    received: (frame) => put(fromFrame(frame)),
    failed: () => void history.update(),
  })

  // A covered room listens again when the customer is back.
  onShow(socket.wake)
  onHide(() => {
    if (openScreens.value.includes(screen)) socket.rest()
  })
  onScopeDispose(() => {
    const talksOn = socket.isResting() || openScreens.value.some(({ path }) => path === screen.path)
    void socket.end(talksOn ? undefined : request(leaveChat, { servicer_id: servicerId.value, site_id: 0 }))
  })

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

  /** A picture is uploaded first; absent when that fails. */
  async function uploaded({ file, ...message }: ChatMessage): Promise<ChatMessage | undefined> {
    if (!file) return message
    const [image] = await uploadPictures([file], { path: 'chatimg' }, chatPicture.path)
    return image ? { ...message, image } : undefined
  }

  /** Says something new, something that the shop didn't get, or a card. */
  const { run: say, busy } = useAction(async (wanted: ChatMessage) => {
    const message = await uploaded(toSaid(wanted))
    if (!message) return put({ ...wanted, sendStatus: false })
    sending.value = message.id
    put({ ...message, sendStatus: true })
    const reply = await request(sayInChat, {
      ...sayFields(message, promotion),
      servicer_id: servicerId.value,
    })
    // If only the answer got lost, the message is among the shop's newest ones.
    if (reply.lost || !socket.isOpen()) await history.update()
    sending.value = undefined
    if (reply.code < 0 && messages.value.some(({ id }) => id === message.id)) {
      toastIfFailed(reply)
      put({ ...message, sendStatus: false })
    }
  })

  return { messages, latest, history, say, busy, sending }
}
