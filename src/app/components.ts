import { defineAsyncComponent, type App } from 'vue'
import LoadingCover from '@/ui/states/loading-cover.vue'
import QxEmpty from '@/ui/states/qx-empty.vue'

// Not needed for the first screen.
const PagedScrollList = defineAsyncComponent(() => import('@/ui/lists/paged-scroll-list.vue'))
const HtmlView = defineAsyncComponent(() => import('@/ui/content/html-view.vue'))
const LoadView = defineAsyncComponent(() => import('@/ui/states/load-view.vue'))

/** Components that need no import, as in `<load-view />`. */
export function registerComponents(app: App) {
  app.component('LoadingCover', LoadingCover)
  app.component('QxEmpty', QxEmpty)
  app.component('PagedScrollList', PagedScrollList)
  app.component('HtmlView', HtmlView)
  app.component('LoadView', LoadView)
}

declare module 'vue' {
  interface GlobalComponents {
    LoadingCover: typeof LoadingCover
    QxEmpty: typeof QxEmpty
    PagedScrollList: typeof PagedScrollList
    HtmlView: typeof HtmlView
    LoadView: typeof LoadView
  }
}
