import type { Page } from 'playwright-core'

/** Scrolls all that a user can scroll on the screen, such as its list, to the end. Returns the longest way, in pixels. */
export const scrollToEnd = (page: Page) =>
  page.locator('.app__screen *').evaluateAll((parts) => {
    const areas = parts.filter((part) => /auto|scroll/.test(getComputedStyle(part).overflowY))
    for (const area of areas) area.scrollTop = area.scrollHeight
    return Math.max(...areas.map(({ scrollTop }) => scrollTop))
  })
