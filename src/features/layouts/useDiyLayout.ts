import { computed, ref, shallowRef, watch } from 'vue'
import { readAs } from '@/platform/json'
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { img } from '@/services/pictures'
import { request } from '@/services/request'
import { loadPicture } from '@/ui/pictures/loadPicture'
import { isPopupOpen } from '@/ui/popups/openPopup'
import { useLoad, type Load } from '@/ui/states/useLoad'
import { diyInfo, noGlobal, noLayout, type DiyLayout, type PopWindow } from './contract'
import { popupRule, type PopupKeys } from './popup/popupRule'
import { blockSettings, type BlockSettings } from './settings'

/** What a composed screen does differently from the others. */
export interface LayoutHost {
  name: string
  /** The storage key of the last layout, which shows at the next start until the shop answers. */
  cache?: string
  /** Without it no popup advert opens. */
  popup?: PopupKeys
  /** The shop may have no layout for the screen, which then has no blocks. */
  optional?: boolean
  /** The screen keeps its own title. */
  ownTitle?: boolean
}

/** The layout, title and popup advert of a composed screen. */
export function useDiyLayout({ name, cache, popup, optional, ownTitle }: LayoutHost) {
  const screen = useScreen()
  const ifStillHere = useStillHere()
  const usualTitle = screen.title
  const rule = popup && popupRule(popup)
  const cached = cache ? stored(cache, noLayout) : undefined

  const diyData = shallowRef<DiyLayout>()
  /** Asks the screen to show tabs around the blocks. Stays when a later layout has none. */
  const topCategory = shallowRef<BlockSettings['TopCategory']>()
  /** The popup advert while it is open. */
  const popWindow = shallowRef<PopWindow>()

  function show(layout: DiyLayout | undefined) {
    diyData.value = layout
    if (!ownTitle) screen.title = layout?.global.title || usualTitle
  }

  function showNew(layout: DiyLayout) {
    show(layout)
    cached?.set(layout)
    const tabs = layout.value.findLast(({ controller }) => controller === 'TopCategory')
    if (tabs) topCategory.value = readAs(tabs, blockSettings.TopCategory)
    if (!hasOpened || popup?.everyShow) ifStillHere(openPopup, 500)
  }

  /** The popup advert has been shown since the screen was opened. */
  let hasOpened = false

  async function openPopup() {
    const advert = diyData.value?.global.popWindow
    if (!advert?.imageUrl || !rule?.isDue(advert.count)) return
    // An advert without its picture, or on a screen that was left, hasn't been shown.
    if (!(await loadPicture(img(advert.imageUrl))) || !isOnTop(screen)) return
    rule.opened(advert.count)
    hasOpened = true
    popWindow.value = advert
  }

  function closePopup() {
    popWindow.value = undefined
    rule?.closed()
  }

  show(cached?.get())
  const withoutLayout = () => show(optional ? { global: noGlobal, value: [] } : undefined)
  const load: Load<typeof diyInfo.data> = useLoad(() => request(diyInfo, { name }), {
    loaded({ code }) {
      // A malformed layout leaves the one on the screen.
      if (code < 0 || !load.data) withoutLayout()
      else if (load.data.value) showNew(load.data.value)
      else if (!diyData.value) withoutLayout()
    },
    refused: withoutLayout,
  })

  /** There is still no layout after the last load. */
  const failed = ref(false)
  watch(
    () => load.busy,
    (isBusy) => {
      if (!isBusy) failed.value = !diyData.value
    },
  )

  return {
    diyData,
    global: computed(() => diyData.value?.global ?? noGlobal),
    topCategory,
    loading: computed(() => load.busy),
    failed,
    failure: computed(() => load.failure ?? ''),
    load: load.load,
    popWindow: computed(() => (isPopupOpen.value ? undefined : popWindow.value)),
    closePopup,
  }
}
