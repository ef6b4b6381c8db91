/** For adverts of unknown size. */
export const usualRatio = 2.5

/** The height at which the relatively tallest picture just fits. Unknown ratios are ignored. */
export function getSwiperHeight(ratios: (number | undefined)[]) {
  const known = ratios.filter((ratio) => ratio !== undefined)
  const ratio = known.length ? Math.min(...known) : usualRatio
  return `calc((var(--app-width) - 30px) / ${ratio})`
}
