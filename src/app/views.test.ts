import { expect, onTestFinished, test } from 'vitest'
import { relaunch, startScreens, topScreen } from '@/platform/screens'
import { routes } from '@/services/routeTable'
import { loadView } from './views'

/** Starts the app again with the entry of the browser's history that belongs to this screen. */
function reload({ id, path }: { id: string; path: string }) {
  relaunch({ path: '/pages/index/index/index', query: {} })
  history.replaceState({ screens: [{ id, address: path }] }, '', path)
  startScreens(routes)
  return topScreen.value
}

test('a screen that the user has seen goes on after a reload, and one that was still loading begins', async ({
  task,
}) => {
  // This needs a screen whose code no other test has loaded, nor the first try of this one.
  const isAgain = Boolean(task.result?.retryCount)
  const path = isAgain ? '/otherpages/help/list/list' : '/otherpages/storeclose/storeclose/storeclose'
  startScreens(routes)
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  relaunch({ path, query: {} })
  const loading = loadView(topScreen.value)
  const early = reload(topScreen.value)
  expect(early.isAgain).toBe(false)
  await loading
  await loadView(early)
  expect(early.view).toBeDefined()
  expect(reload(early)).toMatchObject({ id: early.id, isAgain: true })
})
