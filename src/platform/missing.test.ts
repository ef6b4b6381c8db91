import { readFile } from 'node:fs/promises'
import { runInNewContext } from 'node:vm'
import { ModuleKind, transpile } from 'typescript'
import { expect, test } from 'vitest'

test('the oldest phones get the functions that they lack', async () => {
  const module = ModuleKind.CommonJS
  const code = transpile(await readFile('src/platform/missing.ts', 'utf8'), { module })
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
  expect(JSON.parse(String(found))).toEqual({ at: [3, 6, 4, null], last: [5, 2, -1] })
})
