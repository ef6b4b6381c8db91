/*
 * Makes five components usable in templates without an import: two are bundled, three are fetched
 * on demand through `lazyPart`. The preload functions call the same import functions, and as a
 * module is loaded just once, a component preloaded by them needs no second download.
 */
import type { App } from 'vue'
import { lazyPart } from '@/ui/lazyPart'
import LoadingCover from '@/ui/states/loading-cover.vue'
import QxEmpty from '@/ui/states/qx-empty.vue'

// Not needed for the first screen.
const fetchList = () => import('@/ui/lists/paged-scroll-list.vue')
const fetchHtml = () => import('@/ui/content/html-view.vue')
const fetchLoad = () => import('@/ui/states/load-view.vue')

const PagedScrollList = lazyPart(fetchList)
const HtmlView = lazyPart(fetchHtml)
const LoadView = lazyPart(fetchLoad)

/** Fetches what nearly all screens consist of. */
export const fetchCommonViews = () => Promise.allSettled([fetchLoad(), fetchList()])
/**
 * `allSettled` fulfils even when a fetch fails, so awaiting this can't reject.
 */
export const preloadComponents = () => Promise.allSettled([fetchCommonViews(), fetchHtml()])

/** Components that need no import, as in `<load-view />`. */
export function registerComponents(app: App) {
  app.component('LoadingCover', LoadingCover)
  app.component('QxEmpty', QxEmpty)
  app.component('PagedScrollList', PagedScrollList)
  app.component('HtmlView', HtmlView)
  app.component('LoadView', LoadView)
}

/**
 * Types the names for templates, so it has to list the same components as `registerComponents`.
 */
declare module 'vue' {
  interface GlobalComponents {
    LoadingCover: typeof LoadingCover
    QxEmpty: typeof QxEmpty
    PagedScrollList: typeof PagedScrollList
    HtmlView: typeof HtmlView
    LoadView: typeof LoadView
  }
}
