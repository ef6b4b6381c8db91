export {
  hideLoading,
  noticeEnds,
  showLoading,
  showModal,
  showToast,
  whileCovered,
  whileWaiting,
} from './dialogs'
