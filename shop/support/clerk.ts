/*
 * Picks the replies of customer service. A message is told apart by the key it has: image,
 * order_id, sku_id or, if none of these, text. answerTo handles the first three itself and hands
 * text to the first topic whose pattern matches. Replies have the same type as questions, so an
 * answer can carry a picture, an order or a product beside its text.
 */
import type { Member } from '../account/members.ts'
import { goodsNamed, mainSku, skuOf } from '../catalogue/catalogue.ts'
import type { Order, OrderStatus } from '../orders/order.ts'
import type { ShopState } from '../state.ts'
import type { Word } from './chats.ts'

const states: Record<OrderStatus, string> = {
  unpaid: '还未付款，付款后我们会尽快安排发货',
  paid: '已付款，仓库正在备货',
  shipped: '已经发出，请留意收货',
  completed: '已完成，感谢您的支持',
  closed: '已关闭，如有需要可以重新下单',
}

const aboutOrder = ({ order_no, status }: Order) => ({ text: `订单 ${order_no} ${states[status]}。` })

/** The questions that the service can answer, recognised by their words. */
const topics: { about: RegExp; answer: (orders: Order[]) => Word[] }[] = [
  {
    about: /发货|物流|快递|到货/,
    answer(orders) {
      // Takes the last match in the given list; unpaid, completed and closed orders don't count as
      // awaited.
      const order = orders.findLast(({ status }) => status === 'shipped' || status === 'paid')
      return order
        ? [aboutOrder(order), { order_id: order.order_id }]
        : [{ text: '您目前没有等待收货的订单。' }]
    },
  },
  { about: /发票/, answer: () => [{ text: '订单完成后会开具电子发票，您可以在订单详情里查看。' }] },
  { about: /退|换货/, answer: () => [{ text: '请在订单详情里选择商品申请退款，我们审核后会尽快处理。' }] },
  {
    about: /资质|证照|首营/,
    answer: () => [
      { text: '请上传清晰完整的证照，像这样四角都在画面内：' },
      { image: 'upload/licence/营业执照.jpg' },
    ],
  },
  {
    about: /推荐|新品|热销/,
    answer: () => [
      { text: '最近这款很受欢迎 [emjoy_点赞]' },
      { sku_id: mainSku(goodsNamed('板蓝根颗粒')).sku_id },
    ],
  },
]

/**
 * Each question matches a topic above, as 如何退换货 does by 退. A new wording that matches none gets
 * the general reply.
 */
export const quickQuestions = ['什么时候发货', '怎么开发票', '如何退换货', '资质要求', '热销推荐']

export const greeting: Word = { text: '您好，我是客服小林，请问有什么可以帮您？[emjoy_微笑]' }

export function answerTo(word: Word, member: Member, { orders, stock }: ShopState): Word[] {
  if ('image' in word) return [{ text: '图片收到了，我看一下，请稍等。' }]
  if ('order_id' in word) {
    // Searches just the member's own orders, so an unknown id or another member's gives an empty
    // list, which means no reply.
    return orders
      .of(member.member_id)
      .filter(({ order_id }) => order_id === word.order_id)
      .map(aboutOrder)
  }
  if ('sku_id' in word) {
    const sku = skuOf(word.sku_id)
    if (!sku) return []
    return [
      {
        text: `${sku.goods.name}目前${stock.of(sku) > 0 ? '有货，今天下单最快今天发出' : '缺货，到货后可以再来看看'}。`,
      },
    ]
  }
  // The first match wins: 退货的快递 gets the answer about delivery, not the one about refunds.
  const topic = topics.find(({ about }) => about.test(word.text))
  return topic?.answer(orders.of(member.member_id)) ?? [{ text: '收到，正在为您核实，请稍等 [emjoy_好的]' }]
}
