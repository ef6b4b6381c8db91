import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'

type Style = 'color' | 'backgroundColor' | 'backgroundImage' | 'borderColor' | 'fontWeight' | 'opacity'

/** The colours of a part, and how far it shows through, or other styles of it. */
export const lookOf = (part: Locator, styles: readonly Style[] = ['color', 'backgroundColor', 'opacity']) =>
  part.first().evaluate((element, names) => {
    const all = getComputedStyle(element)
    return names.map((name) => all[name]).join()
  }, styles)

/** Waits until each of these parts looks different from the others. */
export async function differ(page: Page, parts: string[], styles?: readonly Style[]) {
  const found = parts.map((part) => page.locator(part).first())
  for (const part of found) await part.waitFor()
  const looks = () => Promise.all(found.map((part) => lookOf(part, styles)))
  await expect.poll(async () => new Set(await looks()).size, { message: parts.join() }).toBe(parts.length)
}
