import { computed, ref } from 'vue'
import { newestOnly } from '@/platform/newest'
import type { GoodsSku, Specifications, SpecificationValue } from '../contract'

/** A value keeps its name in every record of the goods, while its `sku_id` depends on the other groups' values. */
const isSame = (one: SpecificationValue, other: SpecificationValue) =>
  one.spec_id === other.spec_id && one.spec_value_name === other.spec_value_name

/**
 * The values that the user chooses from `<specification-groups>`. In each group the newest one wins. `load` shows a
 * specification while `isNewest` says so, and resolves with its record if there was one.
 */
export function useSpecificationChoice(
  goods: () => Pick<GoodsSku, 'sku_id'>,
  load: (sku_id: number, isNewest: () => boolean) => Promise<Specifications | undefined>,
) {
  const begin = newestOnly()
  /** A value for each changed group. The record for the first is loading, and shows which `sku_id` the others lead to. */
  const choices = ref<SpecificationValue[]>([])

  function isSelected(value: SpecificationValue) {
    const choice = choices.value.find(({ spec_id }) => spec_id === value.spec_id)
    return choice ? isSame(choice, value) : value.selected || value.sku_id === goods().sku_id
  }

  async function choose(value: SpecificationValue) {
    const [first] = choices.value
    const others = choices.value.filter(({ spec_id }) => spec_id !== value.spec_id)
    const waits = first && first.spec_id !== value.spec_id
    choices.value = waits ? [...others, value] : [value, ...others]
    if (!waits) await follow(value)
  }

  async function follow({ sku_id }: SpecificationValue) {
    const isNewest = begin()
    const record = await load(sku_id, isNewest)
    if (!isNewest()) return
    const others = choices.value.slice(1)
    const values = record?.goods_spec_format?.flatMap((group) => group.value) ?? []
    choices.value = values.filter((value) => !value.selected && others.some((other) => isSame(other, value)))
    if (choices.value[0]) await follow(choices.value[0])
  }

  return {
    skuId: computed(() => choices.value[0]?.sku_id ?? goods().sku_id),
    isLoading: computed(() => choices.value.length > 0),
    isSelected,
    choose,
  }
}
