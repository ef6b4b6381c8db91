/** Runs in the browser. Names the texts and pictures of a screen that lie on another one of their kind. */
export function findCollisions() {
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
  return [texts, pictures].flatMap((kind) => {
    const all = kind.map(seen)
    return all.flatMap((one, index) =>
      all
        .slice(index + 1)
        .filter((other) => !one.part.contains(other.part) && areOn(one, other))
        .map((other) => `${nameOf(one.part)} / ${nameOf(other.part)}`),
    )
  })
}
