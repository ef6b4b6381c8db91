/**
 * Runs in the browser. Names the texts and controls of a screen that a user can't read or tap: something covers them, or they are
 * where nobody can scroll. Of parts that look alike, only the first and the last are tried.
 */
export function findHidden() {
  const screen = document.querySelector('.app__screen')
  const ends = new Map<string, Element[]>()
  for (const part of screen?.querySelectorAll('*') ?? []) {
    const hasText = [...part.childNodes].some((node) => node instanceof Text && node.data.trim())
    if (!hasText && !part.matches('button, a, input, select, textarea')) continue
    // Only for screen readers, only for the eye, or in view after a swipe.
    if (getComputedStyle(part).clipPath !== 'none' || part.closest('[inert], [aria-hidden=true], .van-swipe'))
      continue
    const look = `${part.tagName} ${part.getAttribute('class') ?? ''}`
    ends.set(look, [ends.get(look)?.[0] ?? part, part])
  }

  function isHidden(part: Element) {
    part.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' })
    // Users can't scroll what a program can.
    for (let around = part.parentElement; around; around = around.parentElement) {
      const { overflowX, overflowY } = getComputedStyle(around)
      if (overflowX === 'hidden') around.scrollLeft = 0
      if (overflowY === 'hidden') around.scrollTop = 0
    }
    const { left, top, width, height } = part.getBoundingClientRect()
    if (!width || !height) return false
    const [x, y] = [left + width / 2, top + height / 2]
    const [above] = document.elementsFromPoint(x, y).filter((element) => screen?.contains(element))
    if (!above) return true
    if (above.contains(part) || part.contains(above)) return false
    // The main button of a card reaches over its texts, which stay readable. It mustn't reach over other buttons.
    const box = above.getBoundingClientRect()
    const isOnlyReach = x < box.left || x > box.right || y < box.top || y > box.bottom
    return !isOnlyReach || part.matches('button, a, input, select, textarea')
  }

  return [...ends].flatMap(([look, parts]) =>
    [...new Set(parts)]
      .filter(isHidden)
      .map(({ textContent }) => `${look} ${textContent.trim().slice(0, 20)}`),
  )
}
