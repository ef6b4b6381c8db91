import type { BlockSettings, DiyPicture } from '@/features/layouts/settings'
import { rpx } from '@/services/lengths'

/** A length from a layout, in points. */
export const points = (length: number) => rpx(2 * length)

export const boxStyle = ({
  marginTop,
  backgroundColor,
}: Pick<BlockSettings['Text'], 'marginTop' | 'backgroundColor'>) => ({
  marginTop: points(marginTop),
  backgroundColor,
})

/** For texts that the shop hides by giving them no colour. */
export const textColour = (colour: string) => colour || 'transparent'

/** Width divided by height; absent when the layout has no size. */
export const ratioOf = ({ imgWidth, imgHeight }: DiyPicture) =>
  imgWidth > 0 && imgHeight > 0 ? imgWidth / imgHeight : undefined
