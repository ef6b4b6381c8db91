/// <reference types="vite/client" />

interface ImportMetaEnv {
  /**
   * Vite fills these in at build time, as text; one that isn't set is undefined.
   */
  readonly VITE_BASE_URL?: string
  readonly VITE_IMG_DOMAIN?: string
  readonly VITE_H5_DOMAIN?: string
  readonly VITE_WEB_SOCKET?: string
  readonly VITE_PICTURE_FOLDER?: string
  readonly VITE_VERSION_CODE?: string
  readonly VITE_APP_STORE_PAGE?: string
  readonly VITE_PAY_MINI_PROGRAM?: string
  readonly VITE_PAYMENT_HOSTS?: string
  readonly VITE_APP_PACKAGE?: string
  readonly VITE_DEVELOPER_ADDRESS?: string
  readonly VITE_DEVELOPER_PHONE?: string
  readonly VITE_DEVELOPER_POSTCODE?: string
}

/**
 * Declared without a body, so the import type-checks and whatever comes from it is `any`.
 */
declare module '@vant/touch-emulator'
