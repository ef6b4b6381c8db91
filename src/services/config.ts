/** Settings of the build. The three that say where the shop is are the page's own origin unless set. */
const {
  VITE_BASE_URL,
  VITE_IMG_DOMAIN,
  VITE_H5_DOMAIN,
  VITE_WEB_SOCKET,
  VITE_PICTURE_FOLDER,
  VITE_VERSION_CODE,
  VITE_APP_STORE_PAGE,
} = import.meta.env

const origin = location.origin

export const config = {
  /** Every endpoint's path is put behind it; ends with "/". */
  baseUrl: (VITE_BASE_URL || origin).replace(/\/*$/, '/'),
  /** Put before the stored path of a picture. */
  imgDomain: (VITE_IMG_DOMAIN || origin).replace(/\/+$/, ''),
  /** Put before a route to make a link that can be shared. */
  h5Domain: (VITE_H5_DOMAIN || origin).replace(/\/+$/, ''),
  mpKey: '',
  /** The customer-service chat, and the milliseconds between its signs of life. */
  webSocket: VITE_WEB_SOCKET || '',
  pingInterval: 1500,
  /** The shop's folder with the app's own pictures. */
  pictureFolder: VITE_PICTURE_FOLDER || 'app',
  /** The whole number that grows with every version of the app. */
  versionCode: Number(VITE_VERSION_CODE) || 100,
  /** The app's page in the iOS app store. */
  appStorePage: VITE_APP_STORE_PAGE || '',
} as const
