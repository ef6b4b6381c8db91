export { hideLoading, noticeEnds, showLoading, showModal, showToast, whileCovered } from './dialogs'
