import { createApp, nextTick, type Component } from 'vue'
import { expect, onTestFinished, vi } from 'vitest'
import { parseAddress, push, relaunch, showAgain, topScreen } from '@/platform/screens'
import { renewToken, syncWithOtherTabs } from '@/services/session'
import HtmlView from '@/ui/content/html-view.vue'
import PagedScrollList from '@/ui/lists/paged-scroll-list.vue'
import LoadView from '@/ui/states/load-view.vue'
import LoadingCover from '@/ui/states/loading-cover.vue'
import QxEmpty from '@/ui/states/qx-empty.vue'

/** Reports at once that what it observes is visible. */
class Observer {
  constructor(private see: (entries: object[]) => void) {}
  observe = () => this.see([{ isIntersecting: true, boundingClientRect: { width: 375, top: 0 } }])
  unobserve = () => undefined
  disconnect = () => undefined
}

/** Without spaces and line breaks. */
const unspaced = (text: string) => text.replace(/\s+/g, '')

/** What the shop answers. A function finds it by the fields of the request. */
type Answer = object | Promise<object> | ((fields: Record<string, string>) => object)

/**
 * For unit tests. Opens a screen of a member whom the shop answers with these data, by the end of the path. The test can change
 * them, and let an answer wait for its promise. One with a `code` is taken whole, and a path without data stays unanswered.
 */
export function openScreen(screen: Component, address: string, answers: Record<string, Answer>) {
  // An earlier test may have emptied the storage. The app would take that for a login in another tab, and drop an answer.
  syncWithOtherTabs()
  renewToken('token')
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  vi.stubGlobal('CSS', { supports: () => true })
  vi.stubGlobal('IntersectionObserver', Observer)
  const sent: { path: string; fields: Record<string, string> }[] = []
  /** End the questions for the member. Tests share these, so the next one would wait for the answer. */
  const ends: (() => void)[] = []
  const noAnswer = (name: string) =>
    new Promise<object>((_, lose) => name.endsWith('member/info') && ends.push(() => lose(new Error('lost'))))
  vi.stubGlobal('fetch', async (path: string, { body }: { body?: string } = {}) => {
    const [name = ''] = path.split('?')
    const fields = Object.fromEntries(new URLSearchParams(body))
    sent.push({ path: name, fields })
    const [, found] = Object.entries(answers).find(([end]) => name.endsWith(end)) ?? []
    const given = typeof found === 'function' ? found(fields) : found
    const answer = await (given ?? noAnswer(name))
    return Response.json('code' in answer ? answer : { code: 0, data: answer })
  })
  const target = parseAddress(address)
  push(target)
  const opened = topScreen.value
  // A tab that an earlier test has opened is still there.
  Object.assign(opened, { query: target.query })
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp(screen)
  app.component('HtmlView', HtmlView)
  app.component('LoadView', LoadView)
  app.component('LoadingCover', LoadingCover)
  app.component('PagedScrollList', PagedScrollList)
  app.component('QxEmpty', QxEmpty)
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    page.remove()
    for (const end of ends) end()
    relaunch({ path: '/', query: {} })
  })

  const text = () => unspaced(page.textContent)
  const controls = 'button, [role=button], [role=tab], input, select, textarea'
  /** What a control is called, says or asks for. */
  const namesOf = (control: HTMLElement) =>
    [
      control.ariaLabel,
      page.querySelector(`label[for="${control.id}"]`)?.textContent,
      control.textContent,
      control.getAttribute('placeholder'),
    ].map((name) => unspaced(name ?? ''))
  /** Waits for a button, a tab or a field by one of its whole names. */
  const control = (name: string) => {
    const find = () =>
      [...page.querySelectorAll<HTMLElement>(controls)].find(
        (each) => !each.closest('[aria-hidden=true]') && namesOf(each).includes(unspaced(name)),
      )
    return vi.waitUntil(find, { timeout: 10_000 }).catch(() => expect.fail(`nothing is called ${name}`))
  }
  return {
    page,
    text,
    control,
    /** Waits until the screen shows a text, however it is spaced. */
    shows: (part: string) => expect.poll(text).toContain(unspaced(part)),
    async tap(name: string) {
      ;(await control(name)).click()
      // A popup that closes tells the screen first.
      await nextTick()
      await nextTick()
    },
    /** Types into a field, or chooses one of its options by value. */
    async enter(name: string, value: string) {
      const field = await control(name)
      Object.assign(field, { value })
      field.dispatchEvent(new Event(field.matches('select') ? 'change' : 'input', { bubbles: true }))
      await nextTick()
    },
    /** The fields of the requests at paths that end so. */
    sentTo: (end: string) => sent.filter(({ path }) => path.endsWith(end)).map(({ fields }) => fields),
    /** The user comes back from a different screen. */
    comeBack: () => showAgain(opened),
  }
}
