/**
 * Runs in the browser. Names the texts and controls of a screen or popup that a user can't read or tap: something covers them, they
 * are where nobody can scroll, or a text hardly differs from its background. Of parts that look alike, only the first and the last
 * are tried.
 */
export function findHidden(place = '.app__screen') {
  const screen = document.querySelector(place)
  const ends = new Map<string, Element[]>()
  for (const part of screen?.querySelectorAll('*') ?? []) {
    const hasText = [...part.childNodes].some((node) => node instanceof Text && node.data.trim())
    if (!hasText && !part.matches('button, a, input, select, textarea')) continue
    // Only for screen readers, only for the eye, or in view after a swipe or a moment.
    const moves = part.closest('[inert], [aria-hidden=true], .van-swipe, .winners__room--running')
    if (getComputedStyle(part).clipPath !== 'none' || moves) continue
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

  const partsOf = (colour: string) => (colour.match(/[\d.]+/g) ?? []).map(Number)

  function lightOf(colour: string) {
    const [red = 0, green = 0, blue = 0] = partsOf(colour).map((value) => {
      const share = value / 255
      return share <= 0.04 ? share / 12.9 : ((share + 0.055) / 1.055) ** 2.4
    })
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue
  }

  /** A text on a picture can't be judged. */
  function isFaint(part: Element) {
    const { left, top, width, height } = part.getBoundingClientRect()
    if (!width || !height || !part.textContent.trim() || part.matches(':disabled')) return false
    const stack = document.elementsFromPoint(left + width / 2, top + height / 2)
    for (const below of stack.slice(Math.max(0, stack.indexOf(part)))) {
      const { backgroundColor, backgroundImage } = getComputedStyle(below)
      if (backgroundImage !== 'none' || below.matches('img, video, canvas, svg')) return false
      const [, , , alpha = 1] = partsOf(backgroundColor)
      if (alpha < 0.5) continue
      const [dark = 0, light = 0] = [backgroundColor, getComputedStyle(part).color]
        .map(lightOf)
        .sort((a, b) => a - b)
      return (light + 0.05) / (dark + 0.05) < 3
    }
    return false
  }

  return [...ends].flatMap(([look, parts]) =>
    [...new Set(parts)]
      .filter((part) => isHidden(part) || isFaint(part))
      .map(({ textContent }) => `${look} ${textContent.trim().slice(0, 20)}`),
  )
}
