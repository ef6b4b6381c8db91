import { toCents } from '@/services/money'
import type { FenxiaoOrder, FenxiaoOrderGoods } from './orderContract'

/** What a distributor earns with a line of an order. */
interface CommissionRow {
  level_name: string
  fenxiao_name: string
  money: string
  fx_id: FenxiaoOrder['fenxiao_id']
}

/** The distributors who earn with a line of an order, up to the one who is looking at the order. */
export function fenxiaoRender(
  line: FenxiaoOrderGoods,
  { fenxiao_id }: Pick<FenxiaoOrder, 'fenxiao_id'>,
): CommissionRow[] {
  const rows = [
    {
      level_name: '一级',
      fenxiao_name: line.one_fenxiao_name,
      money: line.one_commission,
      fx_id: line.one_fenxiao_id,
    },
    {
      level_name: '二级',
      fenxiao_name: line.two_fenxiao_name,
      money: line.two_commission,
      fx_id: line.two_fenxiao_id,
    },
    {
      level_name: '三级',
      fenxiao_name: line.three_fenxiao_name,
      money: line.three_commission,
      fx_id: line.three_fenxiao_id,
    },
  ]
  const own = rows.findIndex(({ fx_id }) => fx_id === fenxiao_id)
  return rows.slice(0, own + 1 || rows.length).filter(({ fx_id }) => Number(fx_id) > 0)
}

/** What each level earns with the whole order, in yuan. */
export function fenxiaoMapTotalMoney(order: Pick<FenxiaoOrder, 'fenxiao_id' | 'order_list'>) {
  const totals = new Map<string, number>()
  for (const { level_name, money } of order.order_list.flatMap((line) => fenxiaoRender(line, order))) {
    totals.set(level_name, (totals.get(level_name) ?? 0) + (Number(money) || 0))
  }
  return [...totals].map(([level_name, total]) => ({ level_name, total: toCents(total) / 100 }))
}
