import type { Settlement } from './orderContract'

/** The tabs of lists of orders that bring commission. */
export const settlements: { state: Settlement; text: string; empty: string }[] = [
  { state: 0, text: '全部', empty: '暂无订单' },
  { state: 1, text: '待结算', empty: '暂无待结算订单' },
  { state: 2, text: '已结算', empty: '暂无已结算订单' },
  { state: 3, text: '已退款', empty: '暂无已退款订单' },
]

/** The tab that a link names, otherwise the first. */
export const settlementIn = (type?: string): Settlement =>
  settlements.find(({ state }) => String(state) === type)?.state ?? 0

export const noOrdersText = (state: Settlement) => settlements.find((tab) => tab.state === state)?.empty
