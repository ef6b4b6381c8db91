/*
 * Checks that `importFiles` recovers from files that got lost, and imports only once all have
 * arrived. The stubbed `fetch` records each request in `asked` and takes its reply from `answers`,
 * or else sends an empty script. Style sheets aren't fetched at first but applied by a link
 * element, so that test sends the link's events itself.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { importFiles } from './importFiles'

const file = { headers: { 'content-type': 'text/javascript' } }
const page = { headers: { 'content-type': 'text/html' } }

/** How each file was asked for, such as "/a.js reload" past the cache. */
let asked: string[]
/** The next answer for each file. */
let answers: Record<string, () => Response | Promise<Response>>
beforeEach(() => {
  asked = []
  vi.stubGlobal('fetch', async (address: string, { cache }: RequestInit) => {
    asked.push(cache ? `${address} ${cache}` : address)
    return answers[address]?.() ?? new Response('', file)
  })
})

test.each([
  ['a lost connection', () => Promise.reject(new TypeError())],
  ['a missing file', () => new Response('', { ...file, status: 404 })],
  ['a page in its place', () => new Response('', page)],
])('after %s, a screen opens at the next try, and asks only for what it lacks', async (name, answer) => {
  // What has been loaded is remembered across tests, so each row needs file names of its own.
  const [first, second] = [`${name}/screen.js`, `${name}/parts.js`]
  const load = vi.fn(() => Promise.resolve('screen'))
  answers = { [`/${first}`]: answer }
  await expect(importFiles(load, [first, second])).rejects.toThrow()
  expect(load).not.toHaveBeenCalled()

  answers = {}
  expect(await importFiles(load, [first, second])).toBe('screen')
  expect(await importFiles(load, [first, second])).toBe('screen')
  // The lost file is fetched past the cache and then once more normally. The second file had
  // arrived and isn't asked for again, and the third call asks for nothing.
  expect(asked).toEqual([`/${first}`, `/${second}`, `/${first} reload`, `/${first}`])
})

test('a style sheet that got lost is applied at the next try', async () => {
  const load = () => Promise.resolve('screen')
  const sheet = () => document.head.querySelector<HTMLLinkElement>('[href="/screen.css"]')
  answers = {}
  const lost = importFiles(load, ['screen.css'])
  sheet()?.dispatchEvent(new Event('error'))
  await expect(lost).rejects.toThrow()
  expect(sheet()).toBeNull()

  const applied = importFiles(load, ['screen.css'])
  // The new link only appears after the file was fetched past the cache, hence the wait.
  await expect.poll(sheet).not.toBeNull()
  // A sheet without rules would count as lost.
  Object.defineProperty(sheet(), 'sheet', { value: { cssRules: ['a rule'] } })
  sheet()?.dispatchEvent(new Event('load'))
  expect(await applied).toBe('screen')
  sheet()?.remove()
})
