import type { Page } from 'playwright-core'

/**
 * Runs in the browser, with a picture of the page. Names the texts and icons of a screen or popup that can't be told from their
 * ground, lie on top of each other, or stick to an edge.
 */
async function findOn({ picture, place }: { picture: string; place: string }) {
  const bitmap = await createImageBitmap(await (await fetch(`data:image/png;base64,${picture}`)).blob())
  const canvas = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d', {
    willReadFrequently: true,
  })
  canvas?.drawImage(bitmap, 0, 0)

  /** What the parts around a box leave of it. */
  function cut(box: DOMRect, around: Element | null): DOMRect {
    if (!around) return box
    const { overflowX, paddingRight, position } = getComputedStyle(around)
    if (position === 'fixed') return box
    const isOpen = overflowX === 'visible'
    const ends = isOpen ? box : around.getBoundingClientRect()
    // The dots at the end of a long text come before the padding.
    const end = isOpen ? box.right : ends.right - parseFloat(paddingRight)
    const [left, top] = [Math.max(box.left, ends.left), Math.max(box.top, ends.top)]
    const [right, bottom] = [Math.min(box.right, end), Math.min(box.bottom, ends.bottom)]
    const [width, height] = [Math.max(0, right - left), Math.max(0, bottom - top)]
    return cut(new DOMRect(left, top, width, height), around.parentElement)
  }

  function boxesOf(part: Element) {
    if (part.matches('svg')) return [part.getBoundingClientRect()]
    const text = [...part.childNodes].find((node) => node instanceof Text && node.data.trim())
    if (!text) return []
    const range = new Range()
    range.selectNodeContents(text)
    return [...range.getClientRects()].map((box) => cut(box, part))
  }
  /** Enough of it to judge. */
  const isInView = (part: Element, { left, top, width, height }: DOMRect) => {
    const above = document.elementFromPoint(left + width / 2, top + height / 2)
    return width > 12 && height > 8 && (above?.contains(part) || part.contains(above))
  }
  const marks = [...(document.querySelector(place)?.querySelectorAll('*') ?? [])]
    .filter((part) => part.checkVisibility({ opacityProperty: true, visibilityProperty: true }))
    .filter((part) => !part.closest(':disabled, [inert], .van-swipe, .winners__room--running'))
    .filter((part) => getComputedStyle(part).clipPath === 'none')
    .flatMap((part) => boxesOf(part).map((box) => ({ part, box })))
    .filter(({ part, box }) => isInView(part, box))
  const texts = marks.filter(({ part }) => !part.matches('svg'))

  /** The lightest and the darkest dot of a mark hardly differ in any colour. */
  function isFaint({ box: { left, top, width, height } }: (typeof marks)[number]) {
    const dots = canvas?.getImageData(left, top, width, height).data ?? []
    return [0, 1, 2].every((colour) => {
      const values = dots.filter((_, index) => index % 4 === colour).sort()
      return (values.at(-1) ?? 0) - (values[0] ?? 0) < 24
    })
  }

  const meet = (one: DOMRect, other: DOMRect) =>
    Math.min(one.right, other.right) - Math.max(one.left, other.left) > 3 &&
    Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top) >
      0.4 * Math.min(one.height, other.height)
  const isOnOther = ({ part, box }: (typeof marks)[number], index: number) =>
    marks.slice(0, index).some((other) => other.part !== part && meet(box, other.box))

  const colourOf = (part: Element) => getComputedStyle(part).backgroundColor
  const groundsOf = (part: Element | null): Element[] =>
    part ? [...(colourOf(part).endsWith(', 0)') ? [] : [part]), ...groundsOf(part.parentElement)] : []
  const canScroll = (part: Element | null): boolean =>
    part !== null &&
    ((part.clientWidth > 0 && part.scrollWidth > part.clientWidth + 1) || canScroll(part.parentElement))

  /** The edge of the screen, or of the coloured box around a text. */
  function isAtEdge({ part, box }: (typeof marks)[number]) {
    if (canScroll(part)) return false
    const grounds = groundsOf(part)
    const edge = grounds.find((ground, index) => colourOf(ground) !== colourOf(grounds[index + 1] ?? ground))
    const { left = 0, right = innerWidth } = edge?.getBoundingClientRect() ?? {}
    return box.left < Math.max(4, left + 1) || box.right > Math.min(innerWidth - 4, right)
  }

  const named = (fault: string, found: typeof marks) =>
    found.map(
      ({ part }) =>
        `${fault}: ${part.getAttribute('class') ?? part.tagName} ${part.textContent.trim().slice(0, 20)}`,
    )
  return [
    ...named('faint', marks.filter(isFaint)),
    ...named('on something else', marks.filter(isOnOther)),
    ...named('at the edge', texts.filter(isAtEdge)),
  ]
}

/** Names what can't be read well on a page that is high enough to show all of a screen or popup. */
export async function findIllegible(page: Page, place: string) {
  const picture = (await page.screenshot({ animations: 'disabled', scale: 'css' })).toString('base64')
  return page.evaluate(findOn, { picture, place })
}
