export {
  hideLoading,
  untilToastEnds,
  showLoading,
  showModal,
  showToast,
  whileCovered,
  whileWaiting,
} from './dialogs'
