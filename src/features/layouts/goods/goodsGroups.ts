import { computed, inject, provide, reactive, type InjectionKey } from 'vue'
import { readAs } from '@/platform/json'
import type { DiyLayout } from '../contract'
import { blockSettings, type SourcedSettings } from '../settings'

/** The index of the chosen tab, by the title of its strip. */
type ChosenTabs = Partial<Record<string, number>>
const chosenTabs: InjectionKey<ChosenTabs> = Symbol('chosen goods tabs')

/** Called by a layout, whose tabs then choose what its blocks show. */
export const provideGoodsGroups = () => provide(chosenTabs, reactive<ChosenTabs>({}))

export const useChosenTabs = () => inject(chosenTabs, () => reactive<ChosenTabs>({}), true)

/** A block's settings with the source of the chosen tab, which is the first one until the user chooses. */
export function useSourced<Settings extends Pick<SourcedSettings, 'groupTitle'>>(props: {
  value: Settings
  diyData: DiyLayout
}) {
  const chosen = useChosenTabs()
  return computed((): Settings => {
    const { value, diyData } = props
    const strip = diyData.value
      .filter(({ controller }) => controller === 'ManyGoodsList')
      .map((entry) => readAs(entry, blockSettings.ManyGoodsList))
      .findLast(({ title }) => title && title === value.groupTitle)
    const tab = strip?.list[chosen[strip.title] ?? 0]
    if (!tab) return value
    const { sources, categoryId, goodsId, promotionType } = tab
    return { ...value, sources, categoryId, goodsId, promotionType }
  })
}
