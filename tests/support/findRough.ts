/**
 * Runs in the browser. Names what looks unfinished on a screen or popup: controls with the browser's own frame, cards that touch
 * each other, icons beside their text that aren't at its height, and tags that lie beside what they belong to.
 */
export function findRough(place: string) {
  // A selector that matches nothing leads to an empty result, the same as a screen without
  // findings. The root itself isn't tested, only what is in it.
  const root = document.querySelector(place)
  const all = [...(root?.querySelectorAll<HTMLElement>('*') ?? [])].filter(
    (part) => part.checkVisibility({ visibilityProperty: true }) && !part.closest('[inert], .van-swipe'),
  )
  const boxOf = (part: Element) => part.getBoundingClientRect()

  // One sign is enough: the raised or sunken border that browsers draw, or their grey for buttons.
  // The selector leaves out checkboxes and radio buttons.
  function isBare(part: Element) {
    const { borderLeftStyle, backgroundColor } = getComputedStyle(part)
    const isControl = part.matches('button, input:not([type=checkbox], [type=radio]), textarea')
    return isControl && (/outset|inset/.test(borderLeftStyle) || backgroundColor === 'rgb(239, 239, 239)')
  }

  // A card is at least 200 pixels wide, has round corners, and shows its shape by a background or
  // a border. A transparent background is computed as `rgba(0, 0, 0, 0)`, hence the test for the
  // ending.
  function isCard(part: Element | null) {
    if (!part || part.clientWidth < 200) return false
    const { borderTopLeftRadius, position, backgroundColor, borderLeftStyle } = getComputedStyle(part)
    const isPainted = !backgroundColor.endsWith(', 0)') || borderLeftStyle !== 'none'
    return isPainted && parseFloat(borderTopLeftRadius) >= 8 && position !== 'absolute'
  }
  // Measures the gap from the bottom of a card to the top of the next: 300 and 303 touch, 300 and
  // 310 don't. The absolute value keeps out cards side by side, where the next top is far above
  // this bottom.
  const touchesNext = (part: Element) =>
    part.nextElementSibling !== null &&
    isCard(part) &&
    isCard(part.nextElementSibling) &&
    Math.abs(boxOf(part.nextElementSibling).top - boxOf(part).bottom) < 4

  function isCrooked(part: Element) {
    const icon = boxOf(part)
    if (!part.matches('.line-icon') || icon.height > 32 || getComputedStyle(part).position === 'absolute')
      return false
    // The text after the icon goes before the text in front of it. Comment nodes have text content
    // too, so they must be passed over.
    const beside = [part.nextSibling, part.previousSibling].find(
      (node) => !(node instanceof Comment) && node?.textContent?.trim(),
    )
    if (!beside || (beside instanceof Element && getComputedStyle(beside).position === 'absolute'))
      return false
    if (beside instanceof HTMLSelectElement) return false
    const range = new Range()
    range.selectNodeContents(beside)
    const text = range.getBoundingClientRect()
    const isBeside = text.left >= icon.right - 1 || text.right <= icon.left + 1
    // Half the difference of the sums is the distance between the two middles. An icon from 100 to
    // 120 and a text from 106 to 126 are 6 apart, so the icon is named. The limit of 30 keeps out
    // texts of several lines, which have no single height to match.
    return isBeside && text.height < 30 && Math.abs((text.top + text.bottom - icon.top - icon.bottom) / 2) > 4
  }

  function isAstray(part: Element) {
    // A sign of loading is above its list.
    const isOwn = !part.className.toString().startsWith('van-')
    if (!isOwn || getComputedStyle(part).position !== 'absolute' || !part.parentElement) return false
    const [box, around] = [boxOf(part), boxOf(part.parentElement)]
    if (!box.width || !box.height || !around.width || !around.height) return false
    // Boxes that only share an edge count as apart: a tag that starts at 200 is astray if its
    // parent ends at 200.
    return (
      box.right <= around.left ||
      box.left >= around.right ||
      box.bottom <= around.top ||
      box.top >= around.bottom
    )
  }

  const named = (fault: string, found: Element[]) =>
    found.map(
      (part) =>
        `${fault}: ${part.getAttribute('class') ?? part.tagName} ${part.textContent.trim().slice(0, 20)}`,
    )
  return [
    ...named("the browser's own look", all.filter(isBare)),
    ...named('touches the next', all.filter(touchesNext)),
    ...named('beside the line', all.filter(isCrooked)),
    ...named('away from its place', all.filter(isAstray)),
  ]
}
