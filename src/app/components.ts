import { defineAsyncComponent, type App } from 'vue'
import CtrlShowText from '@/features/goods/ctrl-show-text.vue'
import LoadingCover from '@/ui/states/loading-cover.vue'
import Occupied from '@/ui/states/occupied.vue'
import QxCopyRight from '@/features/site/qx-copy-right.vue'
import QxEmpty from '@/ui/states/qx-empty.vue'
import QxLoginAuth from '@/features/qualifications/qx-login-auth.vue'
import QxLogin from '@/features/account/qx-login.vue'
import QxShowToast from '@/ui/states/qx-show-toast.vue'
import SafeHeight from '@/ui/states/safe-height.vue'

// Not needed for the first screen.
const PagedScrollList = defineAsyncComponent(() => import('@/ui/lists/paged-scroll-list.vue'))
const HtmlView = defineAsyncComponent(() => import('@/ui/content/html-view.vue'))

/** Components that need no import, as in `<loading-cover />`. */
export function registerComponents(app: App) {
  app.component('LoadingCover', LoadingCover)
  app.component('QxEmpty', QxEmpty)
  app.component('Occupied', Occupied)
  app.component('PagedScrollList', PagedScrollList)
  // The same component: a list fills the screen when nothing else is on it.
  app.component('PagedScrollBody', PagedScrollList)
  app.component('CtrlShowText', CtrlShowText)
  app.component('QxLogin', QxLogin)
  app.component('QxLoginAuth', QxLoginAuth)
  app.component('QxShowToast', QxShowToast)
  app.component('SafeHeight', SafeHeight)
  app.component('QxCopyRight', QxCopyRight)
  app.component('HtmlView', HtmlView)
}

declare module 'vue' {
  interface GlobalComponents {
    LoadingCover: typeof LoadingCover
    QxEmpty: typeof QxEmpty
    Occupied: typeof Occupied
    PagedScrollList: typeof PagedScrollList
    PagedScrollBody: typeof PagedScrollList
    CtrlShowText: typeof CtrlShowText
    QxLogin: typeof QxLogin
    QxLoginAuth: typeof QxLoginAuth
    QxShowToast: typeof QxShowToast
    SafeHeight: typeof SafeHeight
    QxCopyRight: typeof QxCopyRight
    HtmlView: typeof HtmlView
  }
}
