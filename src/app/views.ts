import { markRaw, type Component } from 'vue'
import type { Screen } from '@/platform/screens'
import HomeScreen from '@/screens/pages/index/index/index.vue'
import { entryRoute } from '@/services/routeTable'

/** Screens lie at their addresses; `parts` folders hold what only one screen uses. */
const views = import.meta.glob<Component>(
  [
    '../screens/*/*/*.vue',
    '../screens/*/*/*/*.vue',
    '!../screens/**/parts/**',
    '!../screens/pages/index/index/index.vue',
  ],
  { import: 'default' },
)

const fileOf = (path: string) => `../screens${path}.vue`

/** The home screen comes in one file with the app, because most visits begin there. */
const loaded = new Map<string, Component>([[entryRoute, markRaw(HomeScreen)]])

/** Whether the address has a screen. */
export const isBuilt = (path: string) => loaded.has(path) || fileOf(path) in views

async function fetchView(path: string) {
  const view = await views[fileOf(path)]?.()
  if (view) loaded.set(path, markRaw(view))
  return loaded.get(path)
}

/** Sets the screen's view, synchronously when its code is loaded. */
export async function loadView(screen: Screen) {
  screen.lost = false
  screen.view = loaded.get(screen.path)
  if (screen.view || !isBuilt(screen.path)) return
  try {
    screen.view = await fetchView(screen.path)
  } catch {
    screen.lost = true
  }
}

/** Resolves when no file or answer has arrived for a second. */
const loadingEnds = () =>
  new Promise<void>((resolve) => {
    const end = () => {
      arrivals.disconnect()
      resolve()
    }
    let timer = setTimeout(end, 1000)
    const arrivals = new PerformanceObserver(() => {
      clearTimeout(timer)
      timer = setTimeout(end, 1000)
    })
    arrivals.observe({ type: 'resource' })
  })

/** Loads the code of likely next screens, once the first one has all its pictures. */
export async function preload(paths: readonly string[]) {
  await loadingEnds()
  for (const path of paths) await fetchView(path).catch(() => undefined)
}
