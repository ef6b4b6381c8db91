/*
 * Puts a fixed table of refunds into a shop's orders. For each entry, a matching order line is
 * looked up, `applyFor` begins the refund on it, and the optional `then` moves it on with `note`.
 * Both stamp their log entries with the present time, so the log is dated again as the last step.
 */
import type { ShopState } from '../../state.ts'
import type { Order, OrderLine } from '../order.ts'
import { applyFor, note } from './life.ts'
import type { Refund } from './refund.ts'

interface Past {
  /** The name of the goods. The refund is for the customer's newest order line with them. */
  goods: string
  returnsGoods?: boolean
  reason: string
  remark?: string
  then?: (refund: Refund) => void
}

/** The refunds that customers asked for before the shop started, by member id. `createWalletHistory` books their money. */
const recent: Record<number, Past[]> = {
  101: [
    {
      goods: '六味地黄丸',
      reason: '发错货/漏发货',
      // `note` changes the state and the log alone, so the refund keeps the amount from its
      // application and nothing is booked here.
      then: (refund) => note(refund, 'refunded', false, '卖家已退款'),
    },
    {
      goods: '乌鸡白凤丸',
      reason: '拍错/多拍/不想要',
      returnsGoods: true,
      then: (refund) => note(refund, 'refused', false, '卖家拒绝退款', '商品已拆封，不支持退货'),
    },
    {
      goods: '益生菌冻干粉',
      reason: '效期不符合要求',
      returnsGoods: true,
      then: (refund) => note(refund, 'agreed', false, '卖家同意退货', '请将商品寄回退货地址，并填写物流单号'),
    },
    { goods: '蓝芩口服液', reason: '商品破损或包装问题', remark: '外箱受潮，有两盒变形' },
  ],
  104: [
    {
      goods: '雾化器',
      reason: '拍错/多拍/不想要',
      then: (refund) => note(refund, 'refunded', false, '卖家已退款'),
    },
  ],
}

/** How long each side takes, in seconds. */
const stepTime = 6 * 3600

/**
 * `filter` returns a new array, so `reverse` turns round that copy and leaves the given list in
 * its order.
 */
function lineOf(orders: Order[], name: string): [Order, OrderLine] | undefined {
  const isCompleted = ({ status }: Order) => status === 'completed' || status === 'shipped'
  for (const order of orders.filter(isCompleted).reverse()) {
    const line = order.lines.find(({ sku }) => sku.goods.name === name)
    if (line) return [order, line]
  }
  return undefined
}

export function createRefundHistory({ orders }: ShopState) {
  for (const [member_id, refunds] of Object.entries(recent)) {
    for (const { goods, returnsGoods = false, reason, remark = '', then } of refunds) {
      const [order, line] = lineOf(orders.of(Number(member_id)), goods) ?? []
      if (!order || !line) continue
      // Asks for all units of the line without `checkApplication`, so the table itself has to hold
      // only what may be refunded.
      const refund = applyFor(order, line, { num: line.num, returnsGoods, reason, remark })
      then?.(refund)
      // Counts from the order's last event: the application comes 21600 seconds after it, the step
      // from `then` 43200.
      const arrived = order.events.at(-1)?.time ?? 0
      for (const [index, step] of refund.log.entries()) step.time = arrived + (index + 1) * stepTime
    }
  }
}
