import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { findHidden } from './findHidden.ts'
import { findIllegible } from './findIllegible.ts'
import { findRough } from './findRough.ts'
import { misfits } from './misfits.ts'

/**
 * Runs in the browser. Names the texts of a screen or popup that are cut off or have no room beside a picture, and the chosen
 * buttons that look like the others.
 */
export function findUnclear(place: string) {
  const parts = [...(document.querySelector(place)?.querySelectorAll('*') ?? [])]
  const nameOf = ({ className, textContent }: Element) => `${className} ${textContent.trim().slice(0, 20)}`

  function isSqueezed(part: Element) {
    const text = [...part.childNodes].find((node) => node instanceof Text && node.data.trim().length > 2)
    if (!text || !part.checkVisibility() || getComputedStyle(part).clipPath !== 'none') return false
    return part.getBoundingClientRect().width < 20
  }

  /** The end of a text is missing, without the dots that say so. */
  function isCut(part: Element) {
    const text = [...part.childNodes].find((node) => node instanceof Text && node.data.trim())
    if (!text || !part.checkVisibility() || part.closest('.van-swipe, [inert], [aria-hidden=true]'))
      return false
    const range = new Range()
    range.selectNodeContents(text)
    const { right } = range.getBoundingClientRect()
    for (let around: Element | null = part; around; around = around.parentElement) {
      const { overflowX, textOverflow, webkitLineClamp, clipPath } = getComputedStyle(around)
      if (
        /auto|scroll/.test(overflowX) ||
        textOverflow === 'ellipsis' ||
        webkitLineClamp !== 'none' ||
        clipPath !== 'none'
      )
        return false
      if (overflowX !== 'visible' && right > around.getBoundingClientRect().right + 1) return true
    }
    return right > innerWidth + 1
  }

  const lookOf = (button: Element) =>
    [button, ...button.querySelectorAll('*')].map((part) => {
      const { color, backgroundColor, borderColor, fontWeight } = getComputedStyle(part)
      return [part.tagName, color, backgroundColor, borderColor, fontWeight].join()
    })
  const isLike = (one: Element, other: Element) =>
    one.className === other.className && lookOf(one).join() === lookOf(other).join()
  const chosen = parts.filter((part) => part.matches('[aria-pressed=true]:enabled'))
  const others = parts.filter((part) => part.matches('[aria-pressed=false]:enabled'))

  return [
    ...parts.filter(isCut).map((part) => `cut off: ${nameOf(part)}`),
    ...parts.filter(isSqueezed).map((part) => `squeezed: ${nameOf(part)}`),
    ...chosen
      .filter((button) => others.some((other) => isLike(button, other)))
      .map((button) => `not marked: ${nameOf(button)}`),
  ]
}

/** Runs in the browser. Names the controls that are too small for a finger. */
function findTiny(place: string) {
  function isTiny(part: Element) {
    // The picture beside a heading does the same as a tap on its text.
    if (part.matches(':disabled, h3 *') || !part.checkVisibility()) return false
    part.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' })
    const { left, top, width, height } = part.getBoundingClientRect()
    const isHit = (down: number) => {
      const hit = document.elementFromPoint(left + width / 2, top + height / 2 + down)
      return hit && (part.contains(hit) || hit.closest('label')?.control === part)
    }
    return height < 24 && ![-13, 13].some(isHit)
  }

  const controls = 'button, a, input, select, textarea, [role=radio], [role=switch], [role=checkbox]'
  return [...document.querySelectorAll(`${place} :is(${controls})`)]
    .filter(isTiny)
    .map(({ className, textContent }) => `tiny: ${className} ${textContent.trim().slice(0, 20)}`)
}

/** Runs in the browser. Names the chosen tabs that look like the others. */
function findLostTabs() {
  const lookOf = (tab: Element) =>
    [tab, ...tab.querySelectorAll('*')].map((part) => {
      const { color, backgroundColor } = getComputedStyle(part)
      const hasText = [...part.childNodes].some((node) => node instanceof Text && node.data.trim())
      return [part.tagName, backgroundColor, hasText && color].join()
    })
  return [...document.querySelectorAll('.app__screen :is([role=tab][aria-selected=true], [aria-current])')]
    .filter((tab) => {
      const others = [...(tab.parentElement?.children ?? [])].filter((other) => other !== tab)
      return others.some((other) => lookOf(other).join() === lookOf(tab).join())
    })
    .map(({ className, textContent }) => `${className} ${textContent.trim()}`)
}

/** Runs in the browser. Finds the sums without a sign or a unit, with the words before them. */
function findBareSums() {
  let text = document.querySelector<HTMLElement>('.app__screen')?.innerText ?? ''
  // Notes name their prices like this.
  for (const part of document.querySelectorAll<HTMLElement>('.note-goods'))
    text = text.replace(part.innerText, '')
  const sum =
    /.{0,12}(?<![\d.])(?<!([￥¥]|[+-]|元[)）]?|(到账金额|手续费)：)\s*)\d+\.\d\d(?![\d.a-zA-Z%×折])(?![^\d￥¥]{0,8}(元|成长值|余额))/g
  return text.replace(/\s+/g, ' ').match(sum) ?? []
}

/**
 * Waits until the user of a small phone can read and tap all that is on the screen, or in a popup, and sees what is chosen there.
 * This scrolls.
 */
export async function isClear(page: Page, place = '.app__screen') {
  const size = page.viewportSize()
  await page.setViewportSize({ width: 320, height: 480 })
  await expect
    .poll(async () => [
      ...(await page.evaluate(findHidden, place)),
      ...(await page.evaluate(findUnclear, place)),
      ...(await page.evaluate(findTiny, place)),
    ])
    .toEqual([])
  // High enough for most screens.
  await page.setViewportSize({ width: 320, height: 2000 })
  await expect
    .poll(async () => [...(await findIllegible(page, place)), ...(await page.evaluate(findRough, place))])
    .toEqual([])
  if (size) await page.setViewportSize(size)
}

/** Opens the screen at each address, and waits until it shows its text and is clear, with pictures that fit. */
export async function areClear(page: Page, screens: Record<string, string>) {
  for (const [address, text] of Object.entries(screens)) {
    await page.goto(address)
    await page.getByText(text).first().waitFor()
    await isClear(page)
    await expect
      .poll(async () => [
        ...(await misfits(page)),
        ...(await page.evaluate(findLostTabs)),
        ...(await page.evaluate(findBareSums)),
      ])
      .toEqual([])
  }
}
