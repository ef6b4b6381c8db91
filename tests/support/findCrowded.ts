/**
 * Runs in the browser. Names what has too little room on a screen: texts and pictures that lie on another one of their kind, and
 * short words, dates and prices that go on in the next line.
 */
export function findCrowded() {
  const parts = [...document.querySelectorAll('.app__screen *')].filter(
    (part) => part.checkVisibility() && !part.closest('[inert], [aria-hidden=true], .corner-buttons'),
  )
  const styleOf = (part: Element) => getComputedStyle(part)
  const nameOf = (part: Element) =>
    `${part.getAttribute('class') ?? part.tagName} ${part.textContent.trim().slice(0, 12)}`

  /** What is in view of a part: its text or picture, without what a box around it cuts off. */
  function seen(part: Element) {
    const range = new Range()
    range.selectNodeContents(part)
    let { left, right, top, bottom } = (part.matches('img') ? part : range).getBoundingClientRect()
    for (let around: Element | null = part; around; around = around.parentElement) {
      if (styleOf(around).overflow === 'visible') continue
      const box = around.getBoundingClientRect()
      ;[left, right] = [Math.max(left, box.left), Math.min(right, box.right)]
      ;[top, bottom] = [Math.max(top, box.top), Math.min(bottom, box.bottom)]
    }
    return { part, left, right, top, bottom }
  }
  const areOn = (one: ReturnType<typeof seen>, other: ReturnType<typeof seen>) =>
    Math.min(one.right, other.right) - Math.max(one.left, other.left) > 3 &&
    Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top) > 3

  // Some texts are only for screen readers.
  const texts = parts.filter(
    (part) =>
      [...part.childNodes].some((node) => node instanceof Text && node.data.trim()) &&
      styleOf(part).clipPath === 'none',
  )
  // A tag may lie on a picture.
  const pictures = parts.filter((part) => part.matches('img') && styleOf(part).position !== 'absolute')

  /** Dates and prices must stay whole anywhere, and other words if they are all that a part says. */
  function isBroken(part: Element) {
    // Two dates are wider than half of a small screen.
    if (part.matches('.topic-card__period')) return false
    return [...part.childNodes].some((node) => {
      if (!(node instanceof Text)) return false
      const words = /^\s*\S{2,4}\s*$/.test(node.data) ? /\S+/g : /￥?\d+([-.:/]\d+)+/g
      return [...node.data.matchAll(words)].some(({ index, 0: { length } }) => {
        const range = new Range()
        range.setStart(node, index)
        range.setEnd(node, index + length)
        return new Set([...range.getClientRects()].map(({ top }) => Math.round(top))).size > 1
      })
    })
  }

  const collisions = [texts, pictures].flatMap((kind) => {
    const all = kind.map(seen)
    return all.flatMap((one, index) =>
      all
        .slice(index + 1)
        .filter((other) => !one.part.contains(other.part) && areOn(one, other))
        .map((other) => `${nameOf(one.part)} / ${nameOf(other.part)}`),
    )
  })
  return [...collisions, ...texts.filter(isBroken).map((part) => `broken: ${nameOf(part)}`)]
}
