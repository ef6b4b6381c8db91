import { showModal } from './dialogs'

/** Milliseconds until a request, upload or download counts as lost. */
export const networkTimeout = 60_000

/** Tells the user when the connection is lost. */
export function followNetwork() {
  window.addEventListener('offline', () => {
    void showModal({ title: '网络失去链接', content: '请检查网络链接', showCancel: false })
  })
}
