// @vitest-environment node
import { Linter } from 'eslint'
import ts from 'typescript-eslint'
import { expect, test } from 'vitest'
import { imports } from './imports.ts'
import { phones } from './phones.ts'
import { screens } from './screens.ts'

/**
 * Runs four lint rules on short snippets and compares whether they report anything with the
 * verdict expected. The tables pair a snippet with that verdict, and `isWrong` lints it under a
 * made-up file name with a single rule switched on. The name matters, because the import rules
 * work out folders and relative paths from it.
 */
const linter = new Linter()

/** Whether the rule has something to say about the code. */
function isWrong(rule: string, code: string, filename: string, options: unknown[] = []) {
  const messages = linter.verify(
    code,
    {
      files: ['**/*.ts'],
      plugins: { imports, phones, screens },
      languageOptions: { parser: ts.parser as Linter.Parser },
      rules: { [rule]: ['error', ...options] },
    },
    { filename },
  )
  // A snippet that can't be parsed also yields a message, which would otherwise count as a finding
  // of the rule.
  expect(messages.filter(({ fatal }) => fatal)).toEqual([])
  return messages.length > 0
}

test.each([
  ["import { a } from '@/features/cart/a'", true],
  ["import type { A } from '../cart/a'", true],
  ["export * from '../../ui/a'", false],
  ["const a = () => import('@/features/cart/a')", true],
  ["import { a } from './a'", false],
  ["import { a } from '@/services/a'", false],
  ["import { ref } from 'vue'", false],
])('goods come before the cart: %s', (code, wrong) => {
  // `goods` has place 2 here. An import from `features/cart`, place 3, is reported, while `ui`,
  // place 1, and the folder itself pass. A package such as `vue` has no place, so it passes too.
  const order = ['services', 'ui', 'features/goods', 'features/cart']
  expect(isWrong('imports/one-way', code, 'src/features/goods/b.ts', [order])).toBe(wrong)
})

test('the folders of the development shop import from each other by their own list', () => {
  // Places count only below the file's own top folder, so `src/features/cart` has none in this
  // list.
  const isBad = (code: string) => isWrong('imports/one-way', code, 'shop/orders/a.ts', [['orders', 'cart']])
  expect(isBad("import { a } from '../cart/a.ts'")).toBe(true)
  expect(isBad("import { a } from '../../src/features/cart/a.ts'")).toBe(false)
})

test.each([
  ["import { endpoint } from '../../services/endpoint.ts'", false],
  ["import { endpoint } from '../../services/endpoint'", true],
  ["import { endpoint } from '@/services/endpoint'", true],
  ["import type { Endpoint } from '@/services/endpoint'", false],
])('Node can load contracts: %s', (code, wrong) => {
  // The path alone marks this file as a contract, so the rule doesn't have to read the project's
  // imports.
  expect(isWrong('imports/for-node', code, 'src/features/goods/contract.ts')).toBe(wrong)
})

test.each([
  ['Object.hasOwn({}, name)', false],
  ['Object.groupBy(list, first)', true],
  ['dialog.showModal()', true],
  ['navigator.canShare?.(data)', false],
  ["if ('requestIdleCallback' in window) window.requestIdleCallback(next)", false],
  ['structuredClone(record)', true],
  ['import { structuredClone } from "./own"; structuredClone(record)', false],
  ['new IntersectionObserver(see).observe(end)', false],
])('old phones: %s', (code, wrong) => {
  // `Object.hasOwn` passes only because this option lists it as supplied.
  expect(isWrong('phones/supported', code, 'src/a.ts', [['Object.hasOwn']])).toBe(wrong)
})

// In the loop, `goBack` stands before the `await` but follows it in the next round. `leave` counts
// as leading away because its body calls `goBack` directly.
test.each([
  ['redirectTo(next)', false],
  ['await send(); redirectTo(next)', true],
  ['await send(); ifStillHere(() => redirectTo(next))', false],
  ['await send(); ifStillHere(goBack, 1000)', false],
  ['if (isNew) { await send(); return }; goBack()', false],
  ['if (isNew) await send(); goBack()', true],
  ['for (const one of all) { if (one.done) goBack(); await send(one) }', true],
  ['if (await send()) return goBack()', true],
  ['send().then(() => goBack())', true],
  ['setTimeout(goBack, 1000)', true],
  ['useLoad(send, { loaded({ data }) { if (!data) goBack() } })', true],
  ['const leave = () => goBack(); await send(); leave()', true],
  ['const leave = () => ifStillHere(goBack); await send(); leave()', false],
])('a late answer never leads the user away: %s', (code, wrong) => {
  const options = { leads: ['redirectTo', 'goBack'], later: ['then', 'setTimeout', 'loaded'] }
  // The wrapper lets snippets use `await` and `return`.
  expect(isWrong('screens/still-here', `async function run() { ${code} }`, 'src/a.ts', [options])).toBe(wrong)
})
