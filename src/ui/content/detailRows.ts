/** A line of a record's details. */
export interface DetailRow {
  label?: string
  value: string
  /** The value can be copied. */
  copied?: boolean
}

/** A row that is left out when it has no value. */
export const given = (label: string, value: string): DetailRow[] => (value ? [{ label, value }] : [])

/** An amount with its sign; left out unless it is positive. */
export const sum = (label: string, money: string, sign = ''): DetailRow[] =>
  Number(money) > 0 ? [{ label, value: `${sign}￥${money}` }] : []
