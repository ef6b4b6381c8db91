/** Build settings. The addresses default to the page's own origin. */
const {
  VITE_BASE_URL,
  VITE_IMG_DOMAIN,
  VITE_H5_DOMAIN,
  VITE_WEB_SOCKET,
  VITE_PICTURE_FOLDER,
  VITE_VERSION_CODE,
  VITE_APP_STORE_PAGE,
  VITE_PAY_MINI_PROGRAM,
  VITE_PAYMENT_HOSTS,
  VITE_APP_PACKAGE,
  VITE_DEVELOPER_ADDRESS,
  VITE_DEVELOPER_PHONE,
  VITE_DEVELOPER_POSTCODE,
} = import.meta.env

const origin = location.origin

const baseUrl = (VITE_BASE_URL || origin).replace(/\/*$/, '/')

export const config = {
  /** The shop's address; ends with "/". */
  baseUrl,
  /** The address for stored pictures. */
  imgDomain: (VITE_IMG_DOMAIN || baseUrl).replace(/\/+$/, ''),
  /** The address for shared links. */
  h5Domain: (VITE_H5_DOMAIN || origin).replace(/\/+$/, ''),
  mpKey: '',
  /** The address of the customer-service chat, and its ping interval in milliseconds. */
  webSocket: VITE_WEB_SOCKET || `${baseUrl.replace(/^http/, 'ws')}servicer/api/chat/socket`,
  pingInterval: 1500,
  /** The folder with the pictures that the shop keeps for the app. */
  pictureFolder: VITE_PICTURE_FOLDER || 'app',
  /** Grows with every version. */
  versionCode: Number(VITE_VERSION_CODE) || 100,
  appStorePage: VITE_APP_STORE_PAGE || '',
  /** The package name by which Android's app markets find the app. */
  appPackage: VITE_APP_PACKAGE || '',
  /** Named on the screen about the app. */
  developer: {
    address: VITE_DEVELOPER_ADDRESS || '',
    phone: VITE_DEVELOPER_PHONE || '',
    postcode: VITE_DEVELOPER_POSTCODE || '',
  },
  /** The mini program that takes payments. */
  payMiniProgramId: VITE_PAY_MINI_PROGRAM || '',
  /** The hosts of payment pages that open without a question. */
  paymentHosts: (VITE_PAYMENT_HOSTS || '').split(','),
} as const
