import { stored } from '@/platform/storage'
import { config } from './config'
import { noImages, type DefaultImages } from './siteConfig'

/** The pictures that the shop last chose to replace missing ones. */
export const storedImages = stored('default_img', noImages)

export type PictureSize = 'big' | 'mid' | 'small'

const hasHost = (path: string) => /https?:\/\//.test(path)

/** Old paths contain folders that no longer exist. */
const withoutOldFolders = (address: string) =>
  address.replace('addons/ReRadidEdezod/', '').replace('shop/goods/', '')

/**
 * The address of a stored picture, or of the default one. Of several paths, the first is used. With `complete`, a full address
 * stays as it is.
 */
export function img(path?: string | null, options?: { size?: PictureSize; complete?: boolean }): string {
  if (path && options?.complete && hasHost(path)) return path
  const [first = ''] = String(path ?? '').split(',')
  if (!first) {
    const defaultPath = storedImages.get()?.default_goods_img
    if (!defaultPath) return `${config.imgDomain}/static/images/default_img.png`
    return hasHost(defaultPath) ? defaultPath : config.imgDomain + defaultPath.replace(/^\/?/, '/')
  }
  const suffix = options?.size && !isDefault(first) ? `_${options.size.toUpperCase()}` : ''
  const sized = first.replace(/\.(?=[^./]*$)/, `${suffix}.`)
  return withoutOldFolders(hasHost(sized) ? sized : `${config.imgDomain}/${sized}`)
}

/** The default picture has only one size. */
function isDefault(address: string) {
  const path = storedImages.get()?.default_goods_img
  return path !== undefined && address === img(path)
}

/** The pictures that replace missing ones. */
export function getDefaultImage(): DefaultImages {
  const stored = storedImages.get()
  if (!stored) return noImages
  return {
    default_goods_img: img(stored.default_goods_img),
    default_headimg: img(stored.default_headimg),
    default_storeimg: img(stored.default_storeimg),
  }
}

/** For the CSS property `background-image`. */
export const backgroundImage = (path?: string | null) =>
  path ? `url(${JSON.stringify(img(path))})` : undefined

/** The pictures that come with the app, in `public/pictures`. */
export type OwnPicture =
  | 'balance'
  | 'birthday'
  | 'blindbox'
  | 'blindbox_ground'
  | 'cards'
  | 'coupon'
  | 'egg'
  | 'festival'
  | 'gift'
  | 'hongbao'
  | 'hongbao_head'
  | 'invite_friends'
  | 'none'
  | 'points'
  | 'turntable'

export const ownPicture = (name: OwnPicture) => `${config.h5Domain}/pictures/${name}.svg`

/** The address of one of the pictures that the shop keeps for the app. */
export const appPicture = (path: string) => img(`upload/${config.pictureFolder}/${path}`)
