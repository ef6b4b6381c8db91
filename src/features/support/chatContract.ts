import { optional } from '../../platform/json.ts'
import { endpoint, typed, type NoFields } from '../../services/endpoint.ts'

/** Something said in the shop's chat, as the shop keeps it. */
export type DialogRow = typeof noDialogRow
export const noDialogRow = {
  /** 0 a text, 1 goods, 2 an order, 3 a picture. */
  content_type: -1,
  /** 0: said by the customer. */
  type: -1,
  /** The text, or the path of the picture, of the side that has spoken. */
  consumer_say: '',
  servicer_say: '',
  goods_sku_id: 0,
  order_id: 0,
}

/** What the service's socket sends, as JSON. */
export type ChatFrame = typeof noChatFrame
export const noChatFrame = {
  /**
   * "init" has the `client_id` of the connection, "connect" says nothing, "close" ends the connection. The others are
   * messages: "string" and "image" with what the service says, "order" and "goodssku".
   */
  type: '',
  data: { client_id: '', servicer_say: '', order_id: 0, goods_sku_id: 0 },
}

/** The shop has only one site. */
interface SiteField {
  site_id: 0
}

/** Who answers; 0 while nobody is assigned. */
interface ServicerField {
  servicer_id: number
}

/** Assigns a connection to the customer. */
export const bindChat = endpoint('/servicer/api/chat/bind', {
  strict: true,
  fields: typed<SiteField & { client_id: string }>(),
  data: { servicer_id: 0 },
})

/** The earlier messages. The first page has the newest ones. Within a page, the oldest message comes first. */
export const chatDialogs = endpoint('/servicer/api/chat/dialogs', {
  fields: typed<ServicerField & SiteField & { page: number; limit: number }>(),
  data: optional({ list: [noDialogRow] }),
})

/** Texts are sent without the site. */
export interface SayFields extends Partial<SiteField> {
  /** As in a `DialogRow`. */
  content_type: number
  /** A text as HTML, or the path of a picture. */
  message?: string
  /** The id of one of the goods' specifications. */
  goods_id?: number | string
  /** JSON with the promotion that the goods were found in. */
  relate_data?: string
  order_id?: number | string
}
export const sayInChat = endpoint('/servicer/api/chat/say', { fields: typed<ServicerField & SayFields>() })

export const leaveChat = endpoint('/servicer/api/chat/bye', { fields: typed<ServicerField & SiteField>() })

/** Questions to send by a tap; `is_open` 1: shown. */
export const quickReplies = endpoint('/servicer/api/chat/keyword', {
  data: optional({ is_open: 0, keyword_list: [{ keyword: '' }] }),
})

/** Uploads a picture for the chat. */
export const chatPicture = endpoint('/servicer/api/chat/chatimg', {
  fields: typed<NoFields>(),
  data: { pic_path: '' },
})
