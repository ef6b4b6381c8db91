import { homeLayout } from './home.ts'
import { oddLayout } from './odd.ts'

/** The layout of the home screen. */
export const homeName = 'DIYVIEW_INDEX'

const seed: Record<string, object> = { [homeName]: homeLayout, ODD: oddLayout }

/** Page editor layouts by name. */
export const createLayouts = () => new Map(Object.entries(seed))

/** Shows another layout on the home screen, as in `/_shop/home?layout=ODD`; without a name the usual one again. */
export function setHome(layouts: Map<string, object>, name = homeName) {
  const chosen = seed[name]
  if (chosen) layouts.set(homeName, chosen)
  return { layout: name, known: Object.keys(seed) }
}
