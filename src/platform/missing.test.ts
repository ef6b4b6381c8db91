/*
 * Runs the compiled code of `missing.ts` in fresh contexts, because it changes built-in prototypes
 * and acts as soon as it loads. Each context holds just the globals that the code touches, so one
 * run can look like an old phone without harming the test's own lists.
 */
import { readFile } from 'node:fs/promises'
import { runInNewContext } from 'node:vm'
import { ModuleKind, transpile } from 'typescript'
import { expect, test } from 'vitest'

/**
 * `runInNewContext` takes a script, not a module. As CommonJS the code needs an `exports` object,
 * which both contexts supply.
 */
const readCode = async () =>
  transpile(await readFile('src/platform/missing.ts', 'utf8'), { module: ModuleKind.CommonJS })

test('the oldest phones get the functions that they lack', async () => {
  const code = await readCode()
  // With `supports` true, the code skips the height part and needs no `window` or `document`.
  const phone = { exports: {}, CSS: { supports: () => true }, URL: {}, Blob: { prototype: {} } }
  // A page of its own, with lists as on such a phone.
  const found: unknown = runInNewContext(
    `for (const name of ['at', 'findLast', 'findLastIndex']) delete Array.prototype[name]
    ${code}
    const list = [3, 4, 5, 6]
    const isOdd = (number) => number % 2
    JSON.stringify({
      at: [0, -1, 1.5, 4].map((place) => list.at(place)),
      last: [list.findLast(isOdd), list.findLastIndex(isOdd), list.findLastIndex(() => false)],
    })`,
    phone,
  )
  // Place 1.5 is cut to 1 and gives 4. Place 4 is past the end, and JSON turns its undefined into
  // null.
  expect(JSON.parse(String(found))).toEqual({ at: [3, 6, 4, null], last: [5, 2, -1] })
})

test('on phones whose page is partly behind the browser’s bars, the app is only as high as the visible part, even when that changes', async () => {
  const heights: string[] = []
  const page = Object.assign(new EventTarget(), { innerHeight: 600 })
  const setProperty = (_: string, height: string) => heights.push(height)
  runInNewContext(await readCode(), {
    exports: {},
    CSS: { supports: () => false },
    URL: {},
    Blob: { prototype: {} },
    window: page,
    document: { documentElement: { style: { setProperty } } },
  })
  page.innerHeight = 320
  page.dispatchEvent(new Event('resize'))
  expect(heights).toEqual(['600px', '320px'])
})
