import { ref, shallowRef } from 'vue'
import { loadBlocks } from '@/components/diy-group/loadBlocks'
import { countPopup, type PopupCounters } from '@/components/diy-popup/popupRule'
import type { DiyEntry, DiyLayout } from '@/contract/diyview'
import { isRecord, readJson, recordOf } from '@/platform/json'
import { afterPause, onShow, topScreen, useScreen } from '@/platform/screens'
import { storage } from '@/platform/storage'
import { request } from '@/services/api'
import { newestOnly } from '@/services/newest'

/** How a kind of screen deals with its layout. */
interface LayoutHost {
  /** The layout's name at the shop. */
  name: string
  /** Asked for on every show of the screen, instead of once. */
  everyShow?: boolean
  /** Where its text is kept, to be shown at the next start before the shop has answered. */
  cache?: 'DIYVIEW_INDEX'
  popup: PopupCounters
}

const isEntry = recordOf<DiyEntry>()

/** A switch of the page editor, which writes 1, "1" or true. */
const isSet = (flag: unknown) => flag === 'true' || Boolean(Number(flag))

/** Reads what the page editor wrote; absent when the text holds no layout. */
export function readLayout(text: unknown): DiyLayout | undefined {
  const layout = readJson(text, isRecord)
  if (!layout) return undefined
  const global = isRecord(layout.global) ? layout.global : {}
  return {
    global: { ...global, topNavbg: isSet(global.topNavbg), openBottomNav: isSet(global.openBottomNav) },
    value: Array.isArray(layout.value) ? layout.value.filter(isEntry) : [],
  }
}

/** The layout of a screen that the shop's staff compose, with its title and its popup advert. */
export function useDiyLayout({ name, everyShow, cache, popup }: LayoutHost) {
  const screen = useScreen()
  const nothingYet: DiyLayout = { global: {} }
  const diyData = shallowRef(nothingYet)
  const loading = ref(true)
  const popupShown = ref(false)
  const begin = newestOnly()

  function show(layout: DiyLayout) {
    diyData.value = layout
    screen.title = layout.global.title || screen.title
  }

  function openPopup() {
    const { popWindow } = diyData.value.global
    if (popWindow?.imageUrl && countPopup(popWindow, popup)) popupShown.value = true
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
    const reply = await request('/api/diyview/info', { name }).catch(() => undefined)
    // A lost request, and an error page in the place of an answer, leave on the screen what is there.
    const answered = reply && !Number.isNaN(reply.code)
    const refused = answered && (reply.code !== 0 || !reply.data)
    const text = reply?.data?.value
    const layout = refused ? { global: {} } : readLayout(text)
    if (layout) await loadBlocks(layout)
    if (!isNewest()) return
    loading.value = false
    if (!layout) return
    show(layout)
    if (refused || !text) return
    if (cache) storage.set(cache, text)
    // An advert opens over its own screen only.
    if (topScreen.value.id === screen.id) afterPause(500, openPopup)
  }

  void showCached()
  if (everyShow) onShow(() => void load())
  else void load()

  return { diyData, loading, load, popupShown, closePopup }
}
