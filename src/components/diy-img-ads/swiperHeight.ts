/** The shape of an advert whose size nobody knows. */
export const usualRatio = 2.5

/**
 * How high a carousel is: its relatively tallest picture, given by width through height, just fits. A picture whose
 * size can't be had has no say.
 */
export function getSwiperHeight(ratios: (number | undefined)[]) {
  const known = ratios.filter((ratio) => ratio !== undefined)
  const ratio = known.length ? Math.min(...known) : usualRatio
  return `calc((var(--app-width) - 30px) / ${ratio})`
}
