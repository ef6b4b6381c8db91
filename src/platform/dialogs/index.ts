export { hideLoading, showLoading, showModal, showToast, whileCovered } from './dialogs'
