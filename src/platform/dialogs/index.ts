export {
  hideLoading,
  showLoading,
  showModal,
  showToast,
  type ModalOptions,
  type ToastOptions,
} from './dialogs'
