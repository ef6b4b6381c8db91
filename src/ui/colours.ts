function read(colour: string) {
  const probe = document.createElement('i')
  probe.style.color = colour
  if (!probe.style.color) return NaN
  // Names and variables are only known within the page.
  document.head.append(probe)
  const { color } = getComputedStyle(probe)
  probe.remove()
  const [red = NaN, green = NaN, blue = NaN, alpha = 1] = color.match(/[\d.]+/g)?.map(Number) ?? []
  return alpha < 0.5 ? NaN : 0.3 * red + 0.59 * green + 0.11 * blue
}

/** Reading one makes the browser lay out the page. */
const known = new Map<string, number>()

/**
 * How light a colour is, from 0 to 255, however the office has written it. NaN for none, an unknown one, and one through
 * which the ground shows.
 */
export function lightness(colour: string) {
  const light = known.get(colour) ?? read(colour)
  known.set(colour, light)
  return light
}

/** Whether a colour stands out from white. */
export const isDark = (colour: string) => lightness(colour) < 150
