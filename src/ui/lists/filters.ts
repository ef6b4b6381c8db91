import type { Reply } from '@/services/endpoint'

/** The fields that narrow a list. An empty one has no effect. */
export type Filter = Record<string, string | number>

export interface Choice {
  name: string
  value: string | number
}

/** A part of the filter drawer. Without choices it isn't shown. */
export type FilterSection<Field extends string = string> = { title: string } & (
  | { kind: 'switches'; switches: { name: string; field: Field }[] }
  | {
      kind: 'choices'
      field: Field
      choices: Choice[]
      /** A choice applies at once, without "确定". */
      atOnce?: boolean
    }
  | {
      kind: 'selects'
      selects: { field: Field; placeholder: string }[]
      /** Loads the choices of a select. They depend on the choice in the select before it. */
      ask: (above: string, level: number) => Promise<Reply<Choice[] | undefined>>
    }
  | { kind: 'text'; field: Field; placeholder: string }
  | { kind: 'moment'; type: 'date' | 'month'; field: Field; placeholder: string }
  | { kind: 'range' | 'dates' | 'months'; from: Field; to: Field; placeholders?: [from: string, to: string] }
)

export const priceSection = {
  title: '价格区间(元)',
  kind: 'range',
  from: 'min_price',
  to: 'max_price',
  placeholders: ['最低价', '最高价'],
} satisfies FilterSection<'min_price' | 'max_price'>

/** What is wrong with a range of prices. */
export function priceRangeError(min_price: string, max_price: string): string | undefined {
  const [min, max] = [min_price, max_price].map((price) => (price.trim() ? Number(price) : undefined))
  if (min !== undefined && !min) return '请输入最低价'
  if (max !== undefined && !max) return '请输入最高价'
  if (Math.min(min ?? 0, max ?? 0) < 0) return '筛选价格不能小于0'
  if (min && max && min > max) return '最低价不能大于最高价'
  return undefined
}
