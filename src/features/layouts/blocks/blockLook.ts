import type { BlockSettings, DiyPicture } from '@/features/layouts/settings'
import { rpx } from '@/services/lengths'
import { lightness } from '@/ui/colours'

/** A length from a layout, in points. */
export const points = (length: number) => rpx(2 * length)

/**
 * A ground with a colour for texts that can be read on it, and a white card for prices where red wouldn't stand out. A
 * block without a colour of its own shows that of its page.
 */
export function groundStyle(backgroundColor: string) {
  const light = lightness(backgroundColor)
  if (isNaN(light)) return { backgroundColor }
  return {
    backgroundColor,
    '--ground-text': light < 150 ? '#fff' : 'initial',
    '--ground-card': light < 235 ? '#fff' : 'initial',
  }
}

export const boxStyle = ({
  marginTop,
  backgroundColor,
}: Pick<BlockSettings['Text'], 'marginTop' | 'backgroundColor'>) => ({
  marginTop: points(marginTop),
  ...groundStyle(backgroundColor),
})

/** For texts that the shop hides by giving them no colour. */
export const textColour = (colour: string) => colour || 'transparent'

/** Width divided by height; absent when the layout has no size. */
export const ratioOf = ({ imgWidth, imgHeight }: DiyPicture) =>
  imgWidth > 0 && imgHeight > 0 ? imgWidth / imgHeight : undefined
