import { expect } from 'vitest'
import { useApp } from './app.ts'

const pages = '/subcontractingPages/'
const unspaced = (text: string) => text.replace(/\s/g, '')

/** The app, with steps for the screens of salesmen. */
export function useWorkbench() {
  const app = useApp()

  /** The screen that is open, with its parameters. The folder of the workbench is left out. */
  function address() {
    const { pathname, search } = new URL(app.page.url())
    return decodeURIComponent(pathname + search).replace(pages, '')
  }

  /** Chooses a year in the open picker, and returns the last one on offer. On a busy machine, a tap on a wheel can get lost. */
  async function pickYear(name: string, year: number) {
    const picker = app.page.getByRole('dialog', { name, exact: true })
    const chosen = async () => {
      await picker.getByRole('button', { name: `${year}`, exact: true }).tap()
      return picker.getByRole('status').innerText()
    }
    await expect.poll(chosen).toContain(`${year}`)
    const years = await picker.getByRole('button', { name: /^\d{4}$/ }).allInnerTexts()
    await picker.getByRole('button', { name: '确定' }).tap()
    await picker.waitFor({ state: 'hidden' })
    return Number(years.at(-1))
  }

  return Object.assign(app, {
    address,
    pickYear,
    /** Opens a screen of the workbench with a login. */
    open: (username: string, screen: string) => app.openAs(username, pages + screen),
    /** From now on, the shop answers with these data at this path. */
    answer: (path: string, data: unknown, beside?: object) =>
      app.page.route(
        (url) => url.pathname.endsWith(path),
        (route) => route.fulfill({ json: { code: 0, data, ...beside } }),
      ),
    /** Waits until the screen shows a text, however it is spaced. */
    shows: (text: string) =>
      expect
        .poll(async () => unspaced(await app.page.getByRole('main').innerText()))
        .toContain(unspaced(text)),
    /** Waits until a picture shows whose path contains this, and has loaded. It keeps its shape. */
    async pictures(path: string) {
      const picture = app.page.locator(`img[src*="${path}"]`).first()
      const width = () => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)
      await expect.poll(width, { message: path }).toBeGreaterThan(0)
      const fit = await picture.evaluate((image) => getComputedStyle(image).objectFit)
      expect(fit, path).toMatch(/contain|cover/)
    },
    /**
     * Chooses the span from 2025 to this year, by the labels of its two pickers. In the journeys that use it, it is March
     * 2026. Returns the last year on offer.
     */
    async chooseSpan(begin: string, end: string) {
      let last = 0
      for (const [name, year] of [
        [begin, 2025],
        [end, 2026],
      ] as const) {
        await app.page.getByRole('button', { name }).tap()
        last = await pickYear(name, year)
      }
      return last
    },
    /** Each button, by its whole text, leads to this screen. */
    async expectWays(ways: Record<string, string>) {
      const begin = address()
      const found: Record<string, string> = {}
      for (const name of Object.keys(ways)) {
        await app.button(name).tap()
        await expect.poll(address, { message: name }).not.toBe(begin)
        found[name] = address()
        await app.page.goBack()
      }
      expect(found).toEqual(ways)
    },
  })
}
