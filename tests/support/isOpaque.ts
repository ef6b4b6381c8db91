import type { Locator } from 'playwright-core'

/** Whether a part has a background of its own, so that nothing shows through that scrolls below it. */
export const isOpaque = (part: Locator) =>
  part.evaluate((element) => !getComputedStyle(element).backgroundColor.endsWith(', 0)'))
