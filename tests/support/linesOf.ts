import type { Page } from 'playwright-core'
import { expect } from 'vitest'

/**
 * Runs in the browser. The texts of a screen or popup as the eye groups them: those at the same height are on one line, in their
 * order from left to right. Each number is written as 0, and each icon as ▫.
 */
function readLines(place: string) {
  const root = document.querySelector(place)
  const lines: { top: number; bottom: number; texts: { left: number; text: string }[] }[] = []
  const nodes = document.createTreeWalker(root ?? document, NodeFilter.SHOW_TEXT)
  while (nodes.nextNode()) {
    const { currentNode: node } = nodes
    const part = node.parentElement
    const text = node.textContent
      ?.trim()
      .replace(/\s+/g, ' ')
      .replace(/\d[\d.,]*/g, '0')
    if (!text || !part?.checkVisibility({ visibilityProperty: true }) || part.closest('[inert], select'))
      continue
    const range = new Range()
    range.selectNodeContents(node)
    const [box] = range.getClientRects()
    if (!box?.width || getComputedStyle(part).clipPath !== 'none') continue
    const { top, bottom, left } = box
    const middle = (top + bottom) / 2
    const line = lines.find((other) => middle > other.top && middle < other.bottom)
    if (line) line.texts.push({ left, text })
    else lines.push({ top, bottom, texts: [{ left, text }] })
  }
  for (const icon of root?.querySelectorAll('svg, img') ?? []) {
    const { top, bottom, left, height } = icon.getBoundingClientRect()
    if (
      !height ||
      height > 48 ||
      !icon.checkVisibility({ visibilityProperty: true }) ||
      icon.closest('[inert]')
    )
      continue
    const away = (line: { top: number; bottom: number }) =>
      Math.abs(line.top + line.bottom - top - bottom) / 2
    const [line] = lines
      .filter((other) => other.bottom > top && other.top < bottom)
      .sort((one, other) => away(one) - away(other))
    if (line) line.texts.push({ left, text: '▫' })
    else lines.push({ top, bottom, texts: [{ left, text: '▫' }] })
  }
  return lines
    .sort((one, other) => one.top - other.top)
    .map(({ texts }) =>
      texts
        .sort((one, other) => one.left - other.left)
        .map(({ text }) => text)
        .join(' | '),
    )
}

export const linesOf = (page: Page, place = '.app__screen') => page.evaluate(readLines, place)

/** Runs in the browser. The texts that are too small or too large to read well. */
function findOddSizes() {
  return [...document.querySelectorAll('.app__screen *')]
    .filter((part) => {
      const size = parseFloat(getComputedStyle(part).fontSize)
      const hasText = [...part.childNodes].some((node) => node instanceof Text && node.data.trim())
      return hasText && part.checkVisibility() && (size < 11 || size > 32)
    })
    .map((part) => `${part.className} ${part.textContent.trim().slice(0, 20)}`)
}

/** Opens the screen at each address, and waits until it has these lines, as `linesOf` writes them, in sizes that can be read. */
export async function haveLines(page: Page, screens: Record<string, string[]>) {
  for (const [address, lines] of Object.entries(screens)) {
    await page.goto(address)
    await expect.poll(() => linesOf(page), { message: address }).toEqual(expect.arrayContaining(lines))
    expect(await page.evaluate(findOddSizes), address).toEqual([])
  }
}
