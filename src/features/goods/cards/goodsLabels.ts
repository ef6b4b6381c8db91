/*
 * Works out the small labels of one kind for goods. Labels of a group come straight from the
 * record with their colours; the others are picked from a fixed table by testing its entries, and
 * the shop's colours, where given, replace those of the table.
 */
import type { GoodsSku } from '../contract'

/** A small tag on a goods card. Without colours it has its own look. */
interface Label {
  text: string
  background?: string
  color?: string
}

interface FixedLabel {
  text: string
  /** The shop's colours for it, as in "seckill_background_color". */
  colours: string
  background?: string
  /**
   * Only whether the result is truthy counts, so an id or an object will do.
   */
  applies: (goods: GoodsSku) => unknown
}

/**
 * The order here is the order of the labels in the result. `satisfies` checks the entries but
 * keeps the two keys, from which `LabelKind` is made.
 */
const fixedLabels = {
  promotion: [
    { text: '换购', colours: 'getfree', applies: (goods) => goods.is_getfree || goods.get_free_goods },
    { text: '秒杀', colours: 'seckill', applies: (goods) => goods.promotion_label === 'seckill' },
    { text: '特价', colours: 'discount', applies: (goods) => goods.promotion_label === 'discount' },
    {
      text: '阶梯',
      colours: 'wholesale',
      // `Number` turns an id of '0' into 0, which as text would be truthy.
      applies: (goods) => goods.promotion_label === 'wholesale' || Number(goods.wholesale_goods_id),
    },
  ],
  code: [
    {
      text: '国家码',
      colours: 'country_code',
      background: '#6DD4C4',
      applies: (goods) => goods.attr?.attr_country_code,
    },
    { text: '集采', colours: 'collect', background: '#FFAA00', applies: (goods) => goods.is_jc === 1 },
    {
      text: '追溯码',
      colours: 'trace_code',
      background: '#F55E82',
      applies: (goods) => goods.traceability_code === 1,
    },
  ],
} satisfies Record<string, FixedLabel[]>

/** Promotions, the groups that the shop's staff put the goods in, and codes. */
export type LabelKind = keyof typeof fixedLabels | 'group'

export function goodsLabels(goods: GoodsSku, kind: LabelKind): Label[] {
  if (kind === 'group') {
    return goods.goods_label.map(({ label_name, label_color, font_color }) => ({
      text: label_name,
      background: label_color,
      color: font_color,
    }))
  }
  // The wider type lets `background` be read from entries that have none. For 'collect' the shop's
  // colours are looked up as `collect_background_color` and `collect_font_color`.
  const labels: FixedLabel[] = fixedLabels[kind]
  return labels
    .filter(({ applies }) => applies(goods))
    .map(({ text, colours, background }) => ({
      text,
      background: goods.promotion_color?.[`${colours}_background_color`] ?? background,
      color: goods.promotion_color?.[`${colours}_font_color`],
    }))
}
