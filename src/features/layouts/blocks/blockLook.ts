import type { BoxSettings, DiyPicture } from '@/features/layouts/settings'
import { noLink } from '@/services/link'
import { rpx } from '@/services/lengths'

export const noBox: BoxSettings = { marginTop: 0, backgroundColor: '' }
export const noPicture: DiyPicture = { imageUrl: '', imgWidth: 0, imgHeight: 0, title: '', link: noLink }

/** A length from a layout, in points. */
export const points = (length: number) => rpx(2 * length)

export const boxStyle = ({ marginTop, backgroundColor }: BoxSettings) => ({
  marginTop: points(marginTop),
  backgroundColor,
})

/** A text without a colour is hidden. */
export const textColour = (colour: string) => colour || 'transparent'

/** Width divided by height; absent when the layout has no size. */
export const ratioOf = ({ imgWidth, imgHeight }: DiyPicture) =>
  imgWidth > 0 && imgHeight > 0 ? imgWidth / imgHeight : undefined
