import type { Locator } from 'playwright-core'

/** Whether a part is in view, and nothing lies above it. */
export const isUncovered = (part: Locator) =>
  part.evaluate((element) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
  })
