/**
 * Runs in the browser. Names three or more buttons or figures on one line that aren't spread over it, or whose texts aren't in their
 * middle, and links that look like the text around them.
 */
export function findUneven(place: string) {
  // The star is appended to the selector, so `place` must be a single one: in a list with commas
  // it would apply to the last entry alone.
  const all = [...document.querySelectorAll<HTMLElement>(`${place} *`)].filter(
    (part) => part.checkVisibility({ visibilityProperty: true }) && !part.closest('[inert], .van-swipe'),
  )
  const textIn = (part: Element) =>
    [...part.childNodes].some((node) => node instanceof Text && node.data.trim())
  // A picture has no contents to measure, so the range goes around it. For other nodes it goes
  // around the contents, which leaves out the padding of the element.
  function boxOf(node: Node) {
    const range = new Range()
    if (node instanceof Element && node.matches('img, svg')) range.selectNode(node)
    else range.selectNodeContents(node)
    return range.getBoundingClientRect()
  }

  // Only a button in the middle of a text can be mistaken for it, so the parent must have text of
  // its own. An icon, a background, a border or another colour is enough to tell the button apart.
  const plain = all.filter((part) => {
    if (!part.matches('button') || part.querySelector('svg') || !textIn(part)) return false
    if (!part.parentElement || !textIn(part.parentElement)) return false
    const { color, backgroundColor, borderLeftStyle } = getComputedStyle(part)
    const isPainted = !backgroundColor.endsWith(', 0)') || borderLeftStyle !== 'none'
    return !isPainted && color === getComputedStyle(part.parentElement).color
  })

  const rows = all.flatMap((part) => {
    const buttons = [...part.children].filter(
      (child) => child.clientWidth && child.matches('button, dl > div'),
    )
    const places = buttons.map((child) => child.getBoundingClientRect())
    const [first, last] = [places[0], places.at(-1)]
    if (places.length < 3 || !first || !last) return []
    // Each one must overlap the first in height. If the buttons wrap to a second line, the whole
    // group is dropped.
    if (places.some(({ top, bottom }) => bottom < first.top || top > first.bottom)) return []
    return [{ part, buttons, first, last }]
  })
  const uneven = rows.filter(({ part, first, last }) => {
    const { left, right } = part.getBoundingClientRect()
    // Compares the room on the right with that on the left. In a part from 0 to 375 with 12 free
    // on the left, a last button that ends at 300 leaves 75, more than 52, and is uneven; one that
    // ends at 330 leaves 45 and passes.
    return right - last.right > first.left - left + 40
  })
  function isOffCentre(button: Element) {
    const parts = [...button.querySelectorAll('*')].filter(
      (part) => (textIn(part) || part.matches('img, svg')) && !part.closest('.badge'),
    )
    const texts = [...button.childNodes].filter((node) => node instanceof Text && node.data.trim())
    // Without any box the sums below become NaN, the comparison is false, and the button isn't
    // named.
    const boxes = [...parts, ...texts].map(boxOf).filter(({ width }) => width)
    const left = Math.min(...boxes.map((box) => box.left))
    const right = Math.max(...boxes.map((box) => box.right))
    const box = button.getBoundingClientRect()
    // The difference of the sums is twice the distance between the middles, so 16 allows 8 pixels.
    // Contents from 110 to 170 in a button from 100 to 200 give 20 and are named.
    return Math.abs(left + right - box.left - box.right) > 16
  }

  const named = (fault: string, found: Element[]) =>
    found.map(
      (part) =>
        `${fault}: ${part.getAttribute('class') ?? part.tagName} ${part.textContent.trim().slice(0, 12)}`,
    )
  return [
    ...named(
      'not spread over the line',
      uneven.map(({ part }) => part),
    ),
    ...named(
      'not centred',
      rows.flatMap(({ buttons }) => buttons.filter(isOffCentre)),
    ),
    ...named('not marked as a link', plain),
  ]
}
