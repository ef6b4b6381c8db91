import { markRaw, type Component } from 'vue'
import type { Screen } from '@/platform/screens'

/** Screens lie at their addresses; `parts` folders hold what only one screen uses. */
const views = import.meta.glob<Component>(
  ['../screens/*/*/*.vue', '../screens/*/*/*/*.vue', '!../screens/**/parts/**'],
  { import: 'default' },
)

const fileOf = (path: string) => `../screens${path}.vue`

/** Whether the address has a screen. */
export const isBuilt = (path: string) => fileOf(path) in views

const loaded = new Map<string, Component>()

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

/** Loads the code of likely next screens while the app is idle. */
export function preload(paths: readonly string[]) {
  const [next, ...rest] = paths
  if (!next) return
  const load = () =>
    void fetchView(next)
      .catch(() => undefined)
      .then(() => preload(rest))
  if ('requestIdleCallback' in window) window.requestIdleCallback(load)
  else setTimeout(load, 200)
}
