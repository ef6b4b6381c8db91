/*
 * Turns a cart line into the coloured tags that describe it. Each possible tag stands in one table
 * with its condition, and those that hold are kept in the table's order, so a line can have
 * several.
 */
import type { CartLine } from '@/features/cart/contract'

interface Tag {
  content: string
  /** Which colours it has. */
  type: 'primary' | 'success' | 'warning' | 'error'
}

/** The tags of a line in a cart that can only be looked at. */
export function textElements(line: CartLine): Tag[] {
  const { attr, get_free_goods, promotion_label, stock, is_sale_control: right } = line
  const tags: (Tag & { condition: boolean })[] = [
    { condition: Boolean(attr?.attr_country_code), content: '国家码', type: 'primary' },
    { condition: Boolean(get_free_goods), content: '换购', type: 'success' },
    { condition: promotion_label === 'seckill', content: '秒杀', type: 'warning' },
    { condition: promotion_label === 'discount', content: '折扣', type: 'warning' },
    { condition: promotion_label === 'wholesale', content: '阶梯', type: 'warning' },
    { condition: !stock, content: '暂无库存', type: 'error' },
    { condition: right?.is_member_by === false, content: right?.not_buy_msg ?? '', type: 'error' },
  ]
  // With stock 0 and `is_member_by` false, both errors stay. Without `is_sale_control`, the right
  // to buy adds no tag.
  return tags.filter(({ condition }) => condition)
}
