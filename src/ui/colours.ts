function read(colour: string) {
  const probe = document.createElement('i')
  probe.style.color = colour
  if (!probe.style.color) return NaN
  // The browser only resolves a colour's name or variable within the page.
  document.head.append(probe)
  const { color } = getComputedStyle(probe)
  probe.remove()
  const [red = NaN, green = NaN, blue = NaN, alpha = 1] = color.match(/[\d.]+/g)?.map(Number) ?? []
  // Behind a half-transparent colour, there is mostly something light.
  return alpha ? 255 - alpha * (255 - 0.3 * red - 0.59 * green - 0.11 * blue) : NaN
}

/** Reading a colour makes the browser lay out the page, so each is read once. */
const known = new Map<string, number>()

/** How light a colour is, from 0 to 255, in any notation that CSS knows. NaN if it is missing, unknown or transparent. */
export function lightness(colour: string) {
  const light = known.get(colour) ?? read(colour)
  known.set(colour, light)
  return light
}

/** Whether a colour stands out from white. */
export const isDark = (colour: string) => lightness(colour) < 150
