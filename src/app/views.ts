import { markRaw, type Component } from 'vue'
import { comingScreen, type Screen } from '@/platform/screens'
import HomeScreen from '@/screens/pages/index/index/index.vue'
import { within } from '@/platform/wait'
import { hasKept } from '@/services/kept'
import { entryRoute } from '@/services/routeTable'
import { isMemberKnown } from '@/services/session'
import { loadAsked } from '@/ui/loadAsked'
import { fetchCommonViews, preloadComponents } from './components'

const loaded = new Map<string, Component>([[entryRoute, markRaw(HomeScreen)]])

/** Absent when the address has no screen. */
async function fetchView(path: string) {
  const commonViews = fetchCommonViews()
  // The list of all screens is long, and the home screen doesn't need it.
  const { screenFiles } = await import('./screenFiles')
  const view = await screenFiles[`../screens${path}.vue`]?.()
  // Without them, the screen would be blank until they come.
  await commonViews
  if (view) loaded.set(path, markRaw(view))
  return loaded.get(path)
}

/** Whether the app has to know the member first: what a screen has kept is only for the member who had it open. */
const needsMember = (screen: Screen) => screen.isAgain && !isMemberKnown() && hasKept(screen)

/** Finds out which member has logged in. Resolves with false when the shop hasn't answered. */
export async function identifyMember() {
  // Visitors don't need the code.
  if (isMemberKnown()) return true
  const memberRecord = await import('@/features/member/memberRecord')
  return memberRecord.identifyMember()
}

/** Sets the screen's view, synchronously when its code is loaded. */
export async function loadView(screen: Screen) {
  screen.isLost = false
  screen.view = needsMember(screen) ? undefined : loaded.get(screen.path)
  if (!screen.view) await fetchFor(screen)
  if (screen.view && comingScreen.get()?.id === screen.id) comingScreen.remove()
}

async function fetchFor(screen: Screen) {
  if (!screen.isAgain) comingScreen.set({ id: screen.id })
  try {
    screen.isLost = needsMember(screen) && !(await within(20, identifyMember()))
    if (!screen.isLost) screen.view = await loadAsked(() => fetchView(screen.path))
  } catch {
    screen.isLost = true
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
  await preloadComponents()
  for (const path of paths) await fetchView(path).catch(() => undefined)
}
