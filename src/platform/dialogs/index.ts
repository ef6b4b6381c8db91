export { hideLoading, showLoading, showModal, showToast } from './dialogs'
