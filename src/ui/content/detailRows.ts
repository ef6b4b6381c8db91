/** A line of what a record tells. */
export interface DetailRow {
  label?: string
  value: string
  /** The value can be copied. */
  copied?: boolean
}

/** A row that is left out when there is nothing to tell. */
export const given = (label: string, value: string): DetailRow[] => (value ? [{ label, value }] : [])

/** An amount with its sign; left out unless it is positive. */
export const sum = (label: string, money: string, sign = ''): DetailRow[] =>
  Number(money) > 0 ? [{ label, value: `${sign}￥${money}` }] : []
