import { createRequire } from 'node:module'
import type bcd from '@mdn/browser-compat-data'
import type { CompatStatement, Identifier } from '@mdn/browser-compat-data'
import type { Rule, Scope } from 'eslint'
import type { Expression, Node, PrivateIdentifier, Super } from 'estree'
import { oldest } from '../phones.ts'

const { api, javascript } = createRequire(import.meta.url)('@mdn/browser-compat-data') as typeof bcd

const versions = { chrome_android: oldest.chrome, webview_android: oldest.chrome, safari_ios: oldest.safari }

const isSupported = ({ support }: CompatStatement) =>
  Object.entries(versions).every(([browser, oldestVersion]) =>
    [support[browser as keyof typeof versions] ?? []]
      .flat()
      .some(
        ({ version_added: since, version_removed: until, prefix, flags, alternative_name: other }) =>
          since &&
          parseFloat(since.replace('≤', '')) <= oldestVersion &&
          !(until || prefix || flags || other),
      ),
  )

/** Whether the oldest phones have a global such as `URL`, or a member such as `Object.hasOwn`, by its name. */
const globals = new Map<string, boolean>()
/** Whether the oldest phones have a method, by its name alone. If several objects have it, one that is supported is enough. */
const methods = new Map<string, boolean>()

for (const [owner, entry] of Object.entries<Identifier>({ ...api, ...javascript.builtins })) {
  if (entry.__compat) globals.set(owner, isSupported(entry.__compat))
  for (const [key, { __compat }] of Object.entries<Identifier>(entry)) {
    if (key === '__compat' || !__compat) continue
    const name = key.replace(/_static$/, '')
    globals.set(`${owner}.${name}`, isSupported(__compat))
    methods.set(name, methods.get(name) || isSupported(__compat))
  }
}

/**
 * Reports what the oldest phones don't have. An optional call, as in `scope.missing?.()`, is fine, and so is one below
 * `if ('missing' in scope)`.
 */
const supported: Rule.RuleModule = {
  meta: { type: 'problem', schema: [{ type: 'array', items: { type: 'string' } }] },
  create(context) {
    const supplied = new Set(context.options[0] as string[])

    function isAsked(node: Node, name: string) {
      const question = `'${name.replace(/.*\./, '')}' in `
      return context.sourceCode
        .getAncestors(node)
        .some(
          (outer) =>
            'test' in outer && outer.test && context.sourceCode.getText(outer.test).includes(question),
        )
    }

    function check(node: Node, name: string, known?: boolean) {
      if (known !== false || supplied.has(name) || isAsked(node, name)) return
      context.report({ node, message: `${name} is missing on phones that the app runs on.` })
    }

    function isGlobal({ name }: { name: string }, node: Node) {
      let scope: Scope.Scope | null = context.sourceCode.getScope(node)
      while (scope && !scope.set.get(name)?.defs.length) scope = scope.upper
      return !scope
    }

    const called = (callee: Expression | Super | PrivateIdentifier, node: Node) => {
      if (callee.type === 'Identifier' && isGlobal(callee, node))
        check(callee, callee.name, globals.get(callee.name))
    }

    return {
      NewExpression: (node) => called(node.callee, node),
      CallExpression(node) {
        const { callee, optional } = node
        if (optional) return
        called(callee, node)
        if (callee.type !== 'MemberExpression' || callee.property.type !== 'Identifier') return
        const { object, property } = callee
        const owner = object.type === 'Identifier' && /^[A-Z]/.test(object.name) && isGlobal(object, node)
        if (owner)
          check(callee, `${object.name}.${property.name}`, globals.get(`${object.name}.${property.name}`))
        // Names of a single word are often the app's own. TypeScript already reports missing ones of the language.
        else if (/[A-Z]/.test(property.name)) check(callee, property.name, methods.get(property.name))
      },
    }
  },
}

export const phones = { rules: { supported } }
