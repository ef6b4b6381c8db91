import { createApp, nextTick, type Component } from 'vue'
import { expect, onTestFinished, vi } from 'vitest'
import { parseAddress, push, relaunch, showAgain, topScreen } from '@/platform/screens'
import { renewToken } from '@/services/session'
import PagedScrollList from '@/ui/lists/paged-scroll-list.vue'
import LoadView from '@/ui/states/load-view.vue'
import QxEmpty from '@/ui/states/qx-empty.vue'

/**
 * For unit tests. Opens a screen of a member whom the shop answers with these data, by the end of the path. The test can change
 * them. An answer with a `code` is taken whole, and a path without data stays unanswered.
 */
export function openScreen(screen: Component, address: string, answers: Record<string, object>) {
  renewToken('token')
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  vi.stubGlobal('CSS', { supports: () => true })
  const sent: { path: string; fields: Record<string, string> }[] = []
  vi.stubGlobal('fetch', (path: string, { body }: { body?: string } = {}) => {
    const [name = ''] = path.split('?')
    sent.push({ path: name, fields: Object.fromEntries(new URLSearchParams(body)) })
    const answer = Object.entries(answers).find(([end]) => name.endsWith(end))?.[1]
    if (!answer) return new Promise(() => undefined)
    return Promise.resolve(Response.json('code' in answer ? answer : { code: 0, data: answer }))
  })
  push(parseAddress(address))
  const opened = topScreen.value
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp(screen)
  app.component('LoadView', LoadView)
  app.component('PagedScrollList', PagedScrollList)
  app.component('QxEmpty', QxEmpty)
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    page.remove()
    relaunch({ path: '/', query: {} })
  })

  const text = () => page.textContent.replace(/\s+/g, '')
  const named = (name: string) =>
    [...page.querySelectorAll<HTMLElement>('button, [role=tab], [role=checkbox], input[type=checkbox]')].find(
      (each) => (each.ariaLabel ?? each.textContent).replace(/\s+/g, '') === name,
    )
  return {
    page,
    /** Waits until the screen shows a text, however it is spaced. */
    shows: (part: string) => expect.poll(text).toContain(part.replace(/\s+/g, '')),
    text,
    /** Waits for a button, a tab or a box by its whole name, and taps it. */
    async tap(name: string) {
      const control = await vi.waitUntil(() => named(name.replace(/\s+/g, '')), { timeout: 10_000 })
      control.click()
      await nextTick()
    },
    /** The fields of the requests at paths that end so. */
    sentTo: (end: string) => sent.filter(({ path }) => path.endsWith(end)).map(({ fields }) => fields),
    /** The user comes back from a different screen. */
    comeBack: () => showAgain(opened),
  }
}
