import type { AgencyOrderRow, SalesmanOrderRow } from '@/features/staff/orderContract'
import { formatMoney } from '@/services/money'

interface Earner {
  label: string
  name: string
  money: string
}

/** What the card of a sales order shows to salesmen and to the national agent. */
interface SaleCard {
  customer: string
  mobile: string
  salesman: string
  /** What the salesmen of each level earn with the order. */
  totals: { label: string; money: string }[]
  lines: {
    id: number
    picture: string
    name: string
    commission: string
    factory: string
    specs: string
    num: number
    earners: Earner[]
    status: string
    paid: string
  }[]
  freightName: string
  time: string
}

const commissionNames: Partial<Record<string, string>> = {
  discount: '特价提成',
  seckill: '秒杀提成',
  bundling: '组合提成',
}

/** The kind of commission that a line of an order brings. */
const returnLabel = ({ promotion_label }: { promotion_label: string }) =>
  commissionNames[promotion_label] ?? '普通提成'

type SaleLine = SalesmanOrderRow['salesmanOrder'][number] | AgencyOrderRow['orderGoods'][number]

/** The salesmen of a line by level, from the first to the third. */
const earnersOf = (line: SaleLine): [Earner, Earner, Earner] => [
  { label: '一级区域业务员：', name: line.one_salesman_name, money: line.one_commission },
  { label: '二级区域业务员：', name: line.two_salesman_name, money: line.two_commission },
  { label: '三级区域业务员：', name: line.three_salesman_name, money: line.three_commission },
]

const commonOf = (line: SaleLine) => ({
  id: line.order_goods_id,
  name: line.goods_name,
  commission: returnLabel(line),
  num: line.num,
  paid: line.real_goods_money,
})

/** Salesmen see what their own level and those below it earn. */
export function salesmanCard(order: SalesmanOrderRow, word: string): SaleCard {
  const { login_level } = order
  const ownAndBelow = <Item>(levels: Item[]) => levels.slice(login_level - 1)
  return {
    customer: order.nickname,
    mobile: order.mobile || '暂无号码',
    salesman: order.three_salesman_name,
    totals: ownAndBelow([
      { label: `一级合计${word}`, money: order.one_commission },
      { label: `二级合计${word}`, money: order.two_commission },
      { label: `${login_level < 3 ? '三级' : ''}合计${word}`, money: order.three_commission },
    ]),
    lines: order.salesmanOrder.map((line) => ({
      ...commonOf(line),
      picture: line.goods_image,
      factory: line.attr.attr_factory,
      specs: line.attr.attr_specs,
      earners: ownAndBelow(earnersOf(line)),
      status: line.status_name,
    })),
    freightName: '邮费',
    time: order.created_at,
  }
}

/** The national agent sees everybody who earns. */
export function agencyCard(order: AgencyOrderRow, word: string): SaleCard {
  const { total_one_commission: one, total_two_commission: two, total_three_commission: three } = order
  const total = (name: string, amount: number) => ({
    label: `${name}合计${word || '佣金'}`,
    money: formatMoney(amount),
  })
  const isShared = one > 0 || two > 0
  return {
    customer: order.name,
    mobile: order.mobile,
    salesman: String(order.salesman_name ?? '暂无业务员'),
    totals: isShared
      ? [
          ...(one > 0 ? [total('一级', one)] : []),
          ...(two > 0 ? [total('二级', two)] : []),
          total('三级', three),
        ]
      : [total('', three)],
    lines: order.orderGoods.map((line) => ({
      ...commonOf(line),
      picture: line.sku_image,
      factory: line.goods_attr ? line.goods_attr.attr_factory : '暂无',
      specs: line.goods_attr ? line.goods_attr.attr_specs : '暂无',
      earners: earnersOf(line).filter(({ name }) => name),
      status: line.delivery_status_name,
    })),
    freightName: '运费',
    time: order.create_time,
  }
}

/** The number of orders next to a tab, for salesmen: none for 0, and not above 99. */
export const cappedBadge = (count: unknown) => (Number(count) >= 99 ? '99+' : Number(count) || '')
