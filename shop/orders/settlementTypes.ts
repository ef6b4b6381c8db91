/** How an order can be paid. */
export interface SettlementType {
  id: number
  name: string
  /** 1: in the app, before the goods are sent. */
  is_pay: 0 | 1
  /** What the customer needs to know to pay, as a JSON text. */
  json_data?: string
}

export const settlementTypes: SettlementType[] = [
  { id: 1, name: '在线支付', is_pay: 1 },
  { id: 2, name: '货到付款', is_pay: 0 },
  {
    id: 19,
    name: '对公转账',
    is_pay: 0,
    json_data: JSON.stringify({
      account_name: '户名：示例市医药商城有限公司',
      bank: '开户行：示例银行示例市分行',
      account: '账号：0000 0000 0000 0000',
    }),
  },
]
