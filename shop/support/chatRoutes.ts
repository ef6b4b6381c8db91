/*
 * Handles the customer's side of the support chat. A client first binds its open connection to the
 * member, after which replies can be pushed to it. What the customer says is checked, recorded and
 * answered by the clerk with a delay, while the request itself returns at once.
 */
import {
  bindChat,
  chatDialogs,
  leaveChat,
  quickReplies,
  sayInChat,
  type SayFields,
} from '../../src/features/support/chatContract.ts'
import type { Member } from '../account/members.ts'
import { skuOf } from '../catalogue/catalogue.ts'
import { orderFor } from '../orders/access.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'
import type { Word } from './chats.ts'
import { answerTo, greeting, quickQuestions } from './clerk.ts'

const servicer_id = 1

/** Milliseconds that the service takes to write. */
const writing = 800

/**
 * Each word has its own timer, so three words follow after 800, 1600 and 2400 ms. A word enters
 * the talk only when its timer fires.
 */
const speak = (shop: ShopState, member: Member, words: Word[]) =>
  words.forEach((word, index) => setTimeout(() => shop.chats.tell(member, word), writing * (index + 1)))

/**
 * Goods and orders come without a message, so they are handled before the check for an empty one.
 * Types other than '1', '2' and '3' count as text.
 */
function wordOf(call: Call<SayFields>): Word {
  const { message = '', content_type, goods_id } = call.fields
  if (content_type === '1') {
    const sku = skuOf(goods_id)
    if (!sku) throw new Refusal('商品不存在')
    return { sku_id: sku.sku_id }
  }
  if (content_type === '2') return { order_id: orderFor(call).order_id }
  if (!message) throw new Refusal('发送内容不能为空')
  if (content_type !== '3') return { text: message }
  if (!call.shop.uploads.has(message)) throw new Refusal('请先上传图片')
  return { image: message }
}

export const chatRoutes = [
  on(bindChat, ({ member, shop, fields }) => {
    const customer = member()
    if (!shop.chats.bind(fields.client_id ?? '', customer)) throw new Refusal('连接已断开')
    if (!shop.chats.talkOf(customer).length) speak(shop, customer, [greeting])
    return ok({ servicer_id })
  }),

  on(chatDialogs, ({ member, shop, fields: { page, limit } }) => {
    // Copied first, as `reverse` would otherwise turn round the stored talk itself. Pages count
    // from the newest row, but the rows within a page go out oldest first.
    const newestFirst = [...shop.chats.talkOf(member())].reverse()
    return ok({ list: pageOf(newestFirst, { page, page_size: limit }).list.reverse() })
  }),

  on(sayInChat, (call) => {
    const { shop } = call
    const member = call.member()
    // Throws for an invalid word, so nothing refused gets into the talk or is answered.
    const word = wordOf(call)
    shop.chats.hear(member, word)
    speak(shop, member, answerTo(word, member, shop))
    return ok()
  }),

  // The app closes its connection itself.
  on(leaveChat, () => ok()),

  on(quickReplies, () => ok({ is_open: 1, keyword_list: quickQuestions.map((keyword) => ({ keyword })) })),
]
