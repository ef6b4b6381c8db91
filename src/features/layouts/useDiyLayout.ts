import { computed, ref, shallowRef } from 'vue'
import { loadBlocks } from './loadBlocks'
import { countPopup, type PopupCounters } from './popup/popupRule'
import { type DiyEntry, type DiyLayout } from './contract'
import { noLink } from '@/services/link'
import { isRecord, readJson, readRecord } from '@/platform/json'
import { afterPause, onShow, useScreen } from '@/platform/screens'
import { storage } from '@/platform/storage'
import { answered, request } from '@/services/request'
import { newestOnly } from '@/platform/newest'

interface LayoutHost {
  name: string
  /** Reload on every show of the screen. */
  everyShow?: boolean
  /** Storage key of the last layout, shown at the next start until the shop answers. */
  cache?: 'DIYVIEW_INDEX'
  popup: PopupCounters
}

const isEntry = (value: unknown): value is DiyEntry => isRecord(value) && typeof value.controller === 'string'

const usualGlobal = {
  title: '',
  bgColor: '',
  bgUrl: '',
  topNavbg: false,
  openBottomNav: false,
  topNavColor: '',
  textNavColor: '',
  popWindow: { imageUrl: '', count: -1, link: noLink },
}

/** Parses a layout; absent when the text holds none. */
function readLayout(text: unknown): DiyLayout | undefined {
  const layout = readJson(text)
  if (!isRecord(layout)) return undefined
  return {
    global: readRecord(layout.global, usualGlobal),
    value: Array.isArray(layout.value) ? layout.value.filter(isEntry) : [],
  }
}

/** The layout, title and popup advert of a composed screen. */
export function useDiyLayout({ name, everyShow, cache, popup }: LayoutHost) {
  const screen = useScreen()
  const ownTitle = screen.title
  const nothingYet: DiyLayout = { global: {} }
  const diyData = shallowRef(nothingYet)
  const loading = ref(true)
  /** There is still no layout after the last load. */
  const failed = ref(false)
  const popupShown = ref(false)
  /** The popup advert while it is open. */
  const popWindow = computed(() => {
    const advert = diyData.value.global.popWindow
    return popupShown.value && advert?.imageUrl ? advert : undefined
  })
  const begin = newestOnly()

  function show(layout: DiyLayout) {
    diyData.value = layout
    screen.title = layout.global.title || ownTitle
  }

  function openPopup() {
    const advert = diyData.value.global.popWindow
    if (advert?.imageUrl && countPopup(advert, popup)) popupShown.value = true
  }

  function closePopup() {
    popupShown.value = false
    storage.set(popup.count, -1)
  }

  async function showCached() {
    const layout = readLayout(cache && storage.get(cache))
    if (!layout) return
    await loadBlocks(layout)
    if (diyData.value === nothingYet) show(layout)
  }

  async function load() {
    const isNewest = begin()
    loading.value = true
    // After a lost request the layout on the screen stays.
    const reply = await answered(request('/api/diyview/info', { name })).catch(() => undefined)
    const refused = reply && (reply.code !== 0 || !reply.data)
    const text = reply?.data?.value
    const layout = refused ? { global: {} } : readLayout(text)
    if (layout) await loadBlocks(layout)
    if (!isNewest()) return
    loading.value = false
    if (layout) show(layout)
    failed.value = !diyData.value.value
    if (!layout || refused || !text) return
    if (cache) storage.set(cache, text)
    afterPause(500, openPopup, screen)
  }

  void showCached()
  if (everyShow) onShow(() => void load())
  else void load()

  return { diyData, loading, failed, load, popWindow, closePopup }
}
