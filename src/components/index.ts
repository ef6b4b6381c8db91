import { defineAsyncComponent, type App } from 'vue'
import LoadingCover from './loading-cover/loading-cover.vue'
import QxCopyRight from './qx-copy-right/qx-copy-right.vue'
import QxEmpty from './qx-empty/qx-empty.vue'
import SafeHeight from './safe-height/safe-height.vue'

// Brings the sanitiser along.
const HtmlView = defineAsyncComponent(() => import('./html-view/html-view.vue'))

/** The components that any screen may place without importing them, as in `<loading-cover />`. */
export function registerComponents(app: App) {
  app.component('LoadingCover', LoadingCover)
  app.component('QxEmpty', QxEmpty)
  app.component('SafeHeight', SafeHeight)
  app.component('QxCopyRight', QxCopyRight)
  app.component('HtmlView', HtmlView)
}

declare module 'vue' {
  interface GlobalComponents {
    LoadingCover: typeof LoadingCover
    QxEmpty: typeof QxEmpty
    SafeHeight: typeof SafeHeight
    QxCopyRight: typeof QxCopyRight
    HtmlView: typeof HtmlView
  }
}
