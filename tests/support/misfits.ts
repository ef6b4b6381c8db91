import type { Page } from 'playwright-core'

/** The pictures that are cut off, out of shape or in the wrong size, except those that fill the ground behind a text. */
export const misfits = (page: Page) =>
  page.locator('img:visible:not(.topic-card--shaded img)').evaluateAll((pictures: HTMLImageElement[]) =>
    pictures
      .filter((picture) => {
        const { naturalWidth, naturalHeight, clientWidth, clientHeight } = picture
        // Not loaded yet.
        if (!naturalWidth) return false
        // Goods have pictures in several sizes. The largest ones would make a list slow, the smallest ones are blurred. Prizes
        // only have one.
        const isGoods = picture.src.includes('/upload/goods/') && !picture.closest('.wheel, .my-prizes__list')
        if (isGoods && (naturalWidth < 0.9 * clientWidth || naturalWidth > 4 * Math.max(clientWidth, 120)))
          return true
        if (['contain', 'scale-down'].includes(getComputedStyle(picture).objectFit)) return false
        // A narrow edge may be missing.
        return Math.abs((clientHeight * naturalWidth) / naturalHeight - clientWidth) > clientWidth / 6
      })
      .map(({ className, src }) => `${className} ${decodeURI(src)}`),
  )
