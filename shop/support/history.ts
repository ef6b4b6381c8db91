/*
 * Plays a past conversation into one member's chat by giving each sample question to the clerk.
 * The replies come from answerTo, which reads the member's orders and the stock, so both must be
 * filled first.
 */
import { goodsNamed, mainSku } from '../catalogue/catalogue.ts'
import type { ShopState } from '../state.ts'
import type { Word } from './chats.ts'
import { answerTo, greeting } from './clerk.ts'

const goods = (name: string): Word => ({ sku_id: mainSku(goodsNamed(name)).sku_id })

/** What a customer asked before the shop started. */
const questions: Word[] = [
  { text: '<p>你好，首营资料需要准备哪些？</p>' },
  { image: 'upload/licence/药品经营许可证.jpg' },
  { text: '<p>好的，谢谢</p>' },
  goods('藿香正气口服液'),
  { text: '<p>最近有什么热销的？</p>' },
  { text: '<p>上次的订单怎么开发票？</p>' },
  goods('双黄连口服液'),
  { text: '<p>什么时候发货？</p>' },
]

export function createTalks(shop: ShopState) {
  const member = shop.members.find(({ username }) => username === 'kangning')
  if (!member) return
  shop.chats.tell(member, greeting)
  // A question is heard before its answers are told, which keeps the talk in order.
  for (const question of questions) {
    shop.chats.hear(member, question)
    for (const answer of answerTo(question, member, shop)) shop.chats.tell(member, answer)
  }
}
