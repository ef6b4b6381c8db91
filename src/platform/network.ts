import { showModal } from './dialogs'

/** Tells the user when the connection is lost. */
export function followNetwork() {
  window.addEventListener('offline', () => {
    void showModal({ title: '网络失去链接', content: '请检查网络链接', showCancel: false })
  })
}
