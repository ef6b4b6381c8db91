import type { Page } from 'playwright-core'

/** The pictures that are cut off or out of shape, except those that fill the ground behind a text. */
export const misfits = (page: Page) =>
  page.locator('img:visible:not(.topic-card--shaded img)').evaluateAll((pictures: HTMLImageElement[]) =>
    pictures
      .filter((picture) => {
        const { naturalWidth, naturalHeight, clientWidth, clientHeight } = picture
        // Not loaded yet.
        if (!naturalWidth || ['contain', 'scale-down'].includes(getComputedStyle(picture).objectFit))
          return false
        // A narrow edge may be missing.
        return Math.abs((clientHeight * naturalWidth) / naturalHeight - clientWidth) > clientWidth / 6
      })
      .map(({ className, src }) => `${className} ${decodeURI(src)}`),
  )
