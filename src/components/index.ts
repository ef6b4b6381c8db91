/*
 * Makes the shared components usable by name in all templates of an app and tells Vue's type
 * checker the same names. `registerComponents` has to run before the app is mounted, or the first
 * render can't resolve the tags. Statically imported components load along with this module, the
 * async ones when first rendered.
 */
import { defineAsyncComponent, type App } from 'vue'
import CtrlShowText from './ctrl-show-text/ctrl-show-text.vue'
import LoadingCover from './loading-cover/loading-cover.vue'
import Occupied from './occupied/occupied.vue'
import QxCopyRight from './qx-copy-right/qx-copy-right.vue'
import QxEmpty from './qx-empty/qx-empty.vue'
import QxLoginAuth from './qx-login-auth/qx-login-auth.vue'
import QxLogin from './qx-login/qx-login.vue'
import QxShowToast from './qx-show-toast/qx-show-toast.vue'
import SafeHeight from './safe-height/safe-height.vue'

// Not needed for the first screen.
const PagedScrollList = defineAsyncComponent(() => import('./paged-scroll-list/paged-scroll-list.vue'))
/**
 * Fetched at its first render; with no loading component given, nothing shows in its place until
 * the code has come.
 */
const HtmlView = defineAsyncComponent(() => import('./html-view/html-view.vue'))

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

/**
 * This concerns types only and isn't derived from the registrations above: a name listed here but
 * not registered passes the type check and still fails to resolve at runtime, so change both
 * together.
 */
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
