import type { GoodsRecord } from '@/features/goods/detailContract'
import type { Order } from '@/features/orders/contract'
import type { ChatFrame, DialogRow, SayFields } from '@/features/support/chatContract'

/** A message as the room shows it. */
export interface ChatMessage {
  id: number
  /** Said by the customer. */
  isItMe: boolean
  /**
   * "string", "image", "order", or goods: "goodssku" from the service, "goods" or "sendGood" from the customer. "sendOrder",
   * and "sendGood" with `goodsDetail`, are cards that wait to be sent. Messages of any other kind are empty.
   */
  contentType: string
  /** HTML. */
  content?: string
  /** The picture's path. Until the picture is uploaded, its address on the phone. */
  image?: string
  /** A picture that still has to be uploaded. */
  file?: File
  sku_id?: number | string
  order_id?: number | string
  goodsDetail?: GoodsRecord
  orderDetail?: Order
  /** False when the shop doesn't have it. */
  sendStatus: boolean
}

let count = 0

export const newMessage = (
  message: Pick<ChatMessage, 'isItMe' | 'contentType'> & Partial<ChatMessage>,
): ChatMessage => ({ id: ++count, sendStatus: true, ...message })

export function fromHistory(row: DialogRow): ChatMessage {
  const isItMe = row.type === 0
  const said = isItMe ? row.consumer_say : row.servicer_say
  const kinds: Partial<ChatMessage>[] = [
    { contentType: 'string', content: said },
    { contentType: isItMe ? 'sendGood' : 'goodssku', sku_id: row.goods_sku_id },
    { contentType: 'order', order_id: row.order_id },
    { contentType: 'image', image: said },
  ]
  return newMessage({ isItMe, contentType: '', ...kinds[row.content_type] })
}

export function fromFrame({ type, data }: ChatFrame): ChatMessage {
  const contents: Partial<Record<string, Partial<ChatMessage>>> = {
    string: { content: data.servicer_say },
    image: { image: data.servicer_say },
    order: { order_id: data.order_id },
    goodssku: { sku_id: data.goods_sku_id },
  }
  return newMessage({ isItMe: false, contentType: type, ...contents[type] })
}

/** The fields that send a message to the shop. */
export function sayFields(message: ChatMessage, promotion: string): SayFields {
  const { contentType, content, image, sku_id, order_id } = message
  if (contentType === 'string') return { content_type: 0, message: content }
  if (contentType === 'image') return { content_type: 3, message: image?.trim(), site_id: 0 }
  if (order_id) return { content_type: 2, order_id, site_id: 0 }
  return { content_type: 1, goods_id: sku_id, relate_data: promotion, site_id: 0 }
}

/** A card that waits to be sent. */
export const isOffer = ({ contentType, goodsDetail }: ChatMessage) =>
  contentType === 'sendOrder' || (contentType === 'sendGood' && Boolean(goodsDetail))

/** Turns a card into the message that it offers to send. */
export const toSaid = (message: ChatMessage): ChatMessage =>
  isOffer(message) ? { ...message, contentType: message.order_id ? 'order' : 'goods' } : message

/**
 * What messages are compared by. An id is a number, or text if it comes from a screen's parameters. The shop may keep a text with
 * different blanks.
 */
const contentOf = ({ isItMe, content, image, sku_id, order_id }: ChatMessage) =>
  [isItMe, content, image, sku_id, order_id]
    .map((part) => String(part ?? '').replace(/\s|&nbsp;/g, ''))
    .join('\n')

/**
 * How many messages at the end of the first list are also at the beginning of the second one. Different messages with the same
 * text can make the overlap look longer than it is, so an `expected` number is preferred if it fits.
 */
export function overlap(earlier: ChatMessage[], later: ChatMessage[], expected?: number): number {
  const fits = (count: number) =>
    count <= later.length &&
    earlier.slice(earlier.length - count).every((message, place) => {
      const other = later[place]
      return other && contentOf(message) === contentOf(other)
    })
  if (expected !== undefined && fits(expected)) return expected
  let count = Math.min(earlier.length, later.length)
  while (!fits(count)) count--
  return count
}

/** Leaves out the messages that are among the shop's new rows. Each row removes only one message: a text may be sent twice. */
export function withoutArrived(messages: ChatMessage[], rows: ChatMessage[]): ChatMessage[] {
  const unseen = rows.map(contentOf)
  return messages.filter((message) => {
    const place = isOffer(message) ? -1 : unseen.indexOf(contentOf(message))
    if (place >= 0) unseen.splice(place, 1)
    return place < 0
  })
}

/** What was written into an editor, as the shop expects it; empty when there is nothing to see. */
export function toParagraph(html: string): string {
  const text = html.replace(/\n/g, '<br>').replace(/(<br>|&nbsp;|\s)+$/, '')
  return text.replace(/<br>|&nbsp;|\s/g, '') && `<p>${text}</p>`
}
