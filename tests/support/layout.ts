/*
 * Gives tests two views of a rendered screen: its texts and icons as lines in reading order, and a
 * list of parts that look unfinished. Each exported function sends another one into the page with
 * `page.evaluate`, which passes on its source, not its surroundings. So `readLines` and
 * `findRough` can use only their argument, their own helpers and what the browser offers, and
 * share no helper with each other. Both measure boxes and computed styles at the moment of the
 * call without waiting, so the result depends on the window size and on what has been drawn by
 * then.
 */
import type { Page } from 'playwright-core'

/**
 * Runs in the browser. The texts of a screen or popup as the eye groups them: those at the same height are on one line, in their
 * order from left to right. Each number is written as 0, and each icon as ▫.
 */
function readLines(place: string) {
  const root = document.querySelector(place)
  const lines: { top: number; bottom: number; texts: { left: number; text: string }[] }[] = []
  // If nothing matches `place`, the texts of the whole document are read, but no icons, as these
  // are looked up in the root alone.
  const nodes = document.createTreeWalker(root ?? document, NodeFilter.SHOW_TEXT)
  while (nodes.nextNode()) {
    const { currentNode: node } = nodes
    const part = node.parentElement
    // Spaces are joined first, then each run of digits, dots and commas becomes one 0: "￥1,299.00"
    // turns into "￥0" and "12:30" into "0:0". Lines thus stay equal when only the figures change.
    const text = node.textContent
      ?.trim()
      .replace(/\s+/g, ' ')
      .replace(/\d[\d.,]*/g, '0')
    if (!text || !part?.checkVisibility({ visibilityProperty: true }) || part.closest('[inert], select'))
      continue
    const range = new Range()
    range.selectNodeContents(node)
    // A text that wraps has a box for each line. Only the first counts, so the text is placed
    // where it starts.
    const [box] = range.getClientRects()
    if (!box?.width || getComputedStyle(part).clipPath !== 'none') continue
    const { top, bottom, left } = box
    const middle = (top + bottom) / 2
    // A line keeps the height of what opened it. On a line from 100 to 120, a text from 108 to 124
    // has its middle at 116 and joins; one from 118 to 134 has it at 126 and opens a new line.
    const line = lines.find((other) => middle > other.top && middle < other.bottom)
    if (line) line.texts.push({ left, text })
    else lines.push({ top, bottom, texts: [{ left, text }] })
  }
  // Icons come after the texts, so that the lines they can join already exist. Those higher than
  // 48 pixels are taken for pictures and left out.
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
    // An icon can overlap several lines and joins the one with the nearest middle. From 100 to 140
    // its middle is 120: a line from 100 to 118 is 11 away, one from 120 to 138 is 9 away and gets
    // it.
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

/**
 * Runs in the browser. Names what looks unfinished: controls with the browser's own frame, texts at the very edge of their card or outside it,
 * texts squeezed into a column, cards that touch each other, icons beside their text that aren't at its height, buttons that only fill a part of their line, and
 * links that look like the text around them.
 */
function findRough(place: string) {
  const root = document.querySelector(place)
  const all = [...(root?.querySelectorAll<HTMLElement>('*') ?? [])].filter(
    (part) => part.checkVisibility({ visibilityProperty: true }) && !part.closest('[inert], .van-swipe'),
  )
  const nameOf = (part: Element) =>
    `${part.getAttribute('class') ?? part.tagName} ${part.textContent.trim().slice(0, 12)}`
  const isPainted = (part: Element) => {
    const { backgroundColor, borderLeftStyle } = getComputedStyle(part)
    return !/, 0\)$/.test(backgroundColor) || borderLeftStyle !== 'none'
  }
  // Returns the text node itself, not just whether there is one, because the checks below measure
  // its box.
  const textIn = (part: Element) =>
    [...part.childNodes].find((node) => node instanceof Text && node.data.trim())
  const boxOf = (node: Node) => {
    const range = new Range()
    if (node instanceof Element && node.matches('img, svg')) range.selectNode(node)
    else range.selectNodeContents(node)
    return range.getBoundingClientRect()
  }

  const native = all.filter((part) => {
    if (!part.matches('button, input:not([type=checkbox], [type=radio]), textarea')) return false
    const { borderLeftStyle, backgroundColor } = getComputedStyle(part)
    return /outset|inset/.test(borderLeftStyle) || backgroundColor === 'rgb(239, 239, 239)'
  })

  const atEdge = all.filter((part) => {
    const text = textIn(part)
    if (!text || getComputedStyle(part).clipPath !== 'none') return false
    // Climbs to the nearest painted box, the ground on which the text is seen. `isFree` notes
    // whether an unpainted box on the way is placed absolutely or cuts off or scrolls its
    // contents; such a text may lie above or below the ground.
    let ground: Element | null = part
    let isFree = false
    while (ground && !isPainted(ground)) {
      const { position, overflowY } = getComputedStyle(ground)
      isFree ||= position === 'absolute' || overflowY !== 'visible'
      ground = ground.parentElement
    }
    const { left, right, top, bottom } = boxOf(text)
    const box = (ground ?? document.body).getBoundingClientRect()
    // Grounds up to 40 pixels wide, such as small badges, have no room for a margin. A text that
    // reaches past the side of the window isn't judged here.
    if (box.width <= 40 || left < 0 || right > innerWidth) return false
    // Height counts only for a ground inside the root that doesn't scroll, since a scrolling one
    // has contents beyond its box.
    const isWithin =
      ground && !ground.contains(root) && !/auto|scroll/.test(getComputedStyle(ground).overflowY)
    const isOutside = isWithin && !isFree && (top < box.top - 2 || bottom > box.bottom + 2)
    // With a card that starts at 12, a text at 14 has only 2 pixels and is named; at 15 it passes.
    // On the right, 1 pixel is enough.
    return left - box.left < 3 || box.right - right < 1 || isOutside
  })

  const squeezed = all.filter((part) => {
    const text = textIn(part)
    const { fontSize, clipPath } = getComputedStyle(part)
    const length = text?.textContent?.trim().length ?? 0
    // At a font size of 14 the limit is 21 pixels, so four or more characters in a box of 14 must
    // stand below each other.
    return text && length > 3 && clipPath === 'none' && boxOf(text).width < 1.5 * parseFloat(fontSize)
  })

  const cards = all.filter((part) => {
    const { borderTopLeftRadius, position } = getComputedStyle(part)
    return (
      parseFloat(borderTopLeftRadius) >= 8 &&
      position !== 'absolute' &&
      isPainted(part) &&
      part.clientWidth > 200
    )
  })
  const touching = cards.filter((card) => {
    const next = card.nextElementSibling
    if (!next || !cards.some((other) => other === next)) return false
    // The gap is negative when the next card overlaps this one, which counts as touching too.
    return next.getBoundingClientRect().top - card.getBoundingClientRect().bottom < 4
  })

  const crooked = all.filter((part) => {
    if (!part.matches('.line-icon, img')) return false
    const icon = part.getBoundingClientRect()
    if (icon.height > 32 || getComputedStyle(part).position === 'absolute') return false
    const beside = [part.nextSibling, part.previousSibling].find((node) => node?.textContent?.trim())
    if (!beside) return false
    const text = boxOf(beside)
    const isBeside = text.left >= icon.right - 1 || text.right <= icon.left + 1
    // Both sides are sums of two edges, so half their difference is how far the middles are apart,
    // with up to 4 pixels allowed.
    return isBeside && text.height < 30 && Math.abs((text.top + text.bottom - icon.top - icon.bottom) / 2) > 4
  })

  const plain = all.filter((part) => {
    if (!part.matches('button') || part.querySelector('svg') || !textIn(part)) return false
    if (!part.parentElement || !textIn(part.parentElement)) return false
    const [own, around] = [part, part.parentElement].map((each) => getComputedStyle(each).color)
    return own === around && !isPainted(part)
  })

  /** Three or more buttons or figures on one line. */
  const rows = all.flatMap((part) => {
    // Children without a width, such as hidden ones, would distort the first and last place and
    // are left out.
    const buttons = [...part.children].filter(
      (child) => child.clientWidth && child.matches('button, dl > div'),
    )
    const places = buttons.map((child) => child.getBoundingClientRect())
    const [first, last] = [places[0], places.at(-1)]
    if (places.length < 3 || !first || !last) return []
    if (places.some(({ top, bottom }) => bottom < first.top || top > first.bottom)) return []
    return [{ part, buttons, first, last }]
  })
  const uneven = rows.filter(({ part, first, last }) => {
    const { left, right } = part.getBoundingClientRect()
    // Only free room on the right is a finding, and only if it exceeds that on the left by more
    // than 40: a group moved to the right passes.
    return right - last.right > first.left - left + 40
  })
  const offCentre = rows.flatMap(({ buttons }) =>
    buttons.filter((button) => {
      // A badge may hang over the corner of its button and would shift the middle of the contents.
      const parts = [...button.querySelectorAll('*')].filter(
        (part) => (textIn(part) || part.matches('img, svg')) && !part.closest('.badge'),
      )
      const texts = [...button.childNodes].filter((node) => node instanceof Text && node.data.trim())
      const boxes = [...parts, ...texts].map(boxOf).filter(({ width }) => width)
      const [left, right] = [
        Math.min(...boxes.map((box) => box.left)),
        Math.max(...boxes.map((box) => box.right)),
      ]
      const box = button.getBoundingClientRect()
      return Math.abs(left + right - box.left - box.right) > 16
    }),
  )

  // A part can appear under several headings. A crooked icon is named by its parent, whose text
  // tells where it is.
  return [
    ...native.map((part) => `the browser's own look: ${nameOf(part)}`),
    ...atEdge.map((part) => `at the edge: ${nameOf(part)}`),
    ...squeezed.map((part) => `one letter a line: ${nameOf(part)}`),
    ...touching.map((part) => `touches the next: ${nameOf(part)}`),
    ...crooked.map((part) => `beside the line: ${nameOf(part.parentElement ?? part)}`),
    ...uneven.map(({ part }) => `not spread over the line: ${nameOf(part)}`),
    ...offCentre.map((part) => `not centred: ${nameOf(part)}`),
    ...plain.map((part) => `not marked as a link: ${nameOf(part)}`),
  ]
}

export const roughParts = (page: Page, place = '.app__screen') => page.evaluate(findRough, place)
