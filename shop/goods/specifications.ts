import type { Sku } from '../catalogue/catalogue.ts'
import type { ShopState } from '../state.ts'
import { pictureOf } from './description.ts'

/**
 * The sizes that the customer can choose, and the `sku_id` to which each choice leads. Goods with a single size leave
 * no choice.
 */
export function specificationsOf(sku: Sku, { stock }: ShopState) {
  const { choices, skus } = sku.goods
  if (skus.length < 2) return {}
  return {
    sku_spec_format: choices.map((spec_name, index) => ({ spec_name, spec_value_name: sku.values[index] })),
    goods_spec_format: choices.map((spec_name, index) => ({
      spec_name,
      value: [...new Set(skus.map(({ values }) => values[index]))].map((value) => {
        const others = skus.filter(({ values }) => values[index] === value)
        const isReached = (other: Sku) =>
          other.values.every((own, place) => place === index || own === sku.values[place])
        const target = others.find(isReached) ?? others[0] ?? sku
        return {
          spec_id: String(index + 1),
          sku_id: target.sku_id,
          spec_value_name: value,
          image: index ? '' : pictureOf(target),
          selected: value === sku.values[index],
          disabled: !stock.of(target),
        }
      }),
    })),
  }
}
