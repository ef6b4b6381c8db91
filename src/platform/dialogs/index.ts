export { hideLoading, showLoading, showModal, showToast, uncovered, whileCovered } from './dialogs'
