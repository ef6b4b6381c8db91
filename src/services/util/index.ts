export * from './lengths'
export * from './navigation'
export * from './pictures'
export { showToast } from '@/platform/dialogs'
