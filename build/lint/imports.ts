import { readFileSync, readdirSync } from 'node:fs'
import { dirname, join, relative, resolve } from 'node:path'
import type { Rule } from 'eslint'
import type { Node } from 'estree'

const root = resolve(import.meta.dirname, '../..')

const fileOf = ({ filename }: Rule.RuleContext) => relative(root, filename)

/** The path that an import names, from the project's folder; absent for a package. */
function targetOf(file: string, name: string) {
  if (name.startsWith('@/')) return join('src', name.slice(2))
  return name.startsWith('.') ? join(dirname(file), name) : undefined
}

interface Import {
  source?: Node | null
  importKind?: string
  exportKind?: string
}

/** Calls the handler with every import of a file; types aren't loaded. */
function onImport(handler: (name: string, node: Node, isType: boolean) => void): Rule.RuleListener {
  const visit = (node: Import) => {
    const { source, importKind, exportKind } = node
    if (source?.type !== 'Literal' || typeof source.value !== 'string') return
    handler(source.value, source, importKind === 'type' || exportKind === 'type')
  }
  return {
    ImportDeclaration: visit,
    ImportExpression: visit,
    ExportNamedDeclaration: visit,
    ExportAllDeclaration: visit,
  }
}

/** Each folder of `src` may import from itself and from those before it in the given order. */
const oneWay: Rule.RuleModule = {
  meta: { type: 'problem', schema: [{ type: 'array', items: { type: 'string' } }] },
  create(context) {
    const order = context.options[0] as string[]
    const placeOf = (path: string) => order.findIndex((folder) => path.startsWith(`src/${folder}/`))
    const file = fileOf(context)
    const own = placeOf(file)
    return {
      Program(node) {
        const isPlaced = own >= 0 || !/^src\/.+\//.test(file)
        if (!isPlaced)
          context.report({ node, message: 'This folder has no place in the order of imports yet.' })
      },
      ...onImport((name, node) => {
        const other = placeOf(targetOf(file, name) ?? '')
        if (own < 0 || other <= own) return
        context.report({
          node,
          message: `${order[own]} comes before ${order[other]} and can't import from it.`,
        })
      }),
    }
  },
}

/** Formatted imports and exports from other files, without those of types. */
const loads = /^(?:import(?!\s+type\b)|export\s*[*{])(?:[^'"]*?\bfrom)?\s*'([^']+)'/gm

let graph = new Map<string, string[]>()
let drawn = 0

/** What each file loads at once. Drawn anew after a while, for editors. */
function importGraph() {
  if (Date.now() - drawn < 10_000) return graph
  const files = ['src', 'shop'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
      .filter((name) => /\.(ts|vue)$/.test(name))
      .map((name) => join(folder, name)),
  )
  const known = new Set(files)
  const find = (path = '') => [path, `${path}.ts`, join(path, 'index.ts')].filter((name) => known.has(name))
  const importsOf = (file: string) =>
    [...readFileSync(join(root, file), 'utf8').matchAll(loads)].flatMap(([, name = '']) =>
      find(targetOf(file, name)),
    )
  graph = new Map(files.map((file) => [file, importsOf(file)]))
  drawn = Date.now()
  return graph
}

/** Everything that the given files load, directly or not, with the shortest way to it. */
function reach(starts: string[]) {
  const ways = new Map<string, string[]>()
  const follow = (file: string, way: string[]) => {
    for (const next of importGraph().get(file) ?? []) if (!ways.has(next)) ways.set(next, [...way, next])
  }
  for (const start of starts) follow(start, [start])
  for (const [file, way] of ways) follow(file, way)
  return ways
}

const noCircle: Rule.RuleModule = {
  meta: { type: 'problem' },
  create: (context) => ({
    Program(node) {
      const file = fileOf(context)
      const circle = reach([file]).get(file)
      if (circle) context.report({ node, message: `These import each other: ${circle.join(' → ')}` })
    },
  }),
}

/** Contracts and whatever else the development shop loads must name their imports as Node finds them. */
const forNode: Rule.RuleModule = {
  meta: { type: 'problem' },
  create(context) {
    const file = fileOf(context)
    const shopFiles = [...importGraph().keys()].filter((name) => name.startsWith('shop/'))
    if (!/^src\/features\/.*contract(\.ts$|\/)/i.test(file) && !reach(shopFiles).has(file)) return {}
    return onImport((name, node, isType) => {
      if (isType || !targetOf(file, name) || /^\..*\.ts$/.test(name)) return
      const message =
        'The development shop loads this file, too, and needs a relative import with ".ts" here.'
      context.report({ node, message })
    })
  },
}

export const imports = { rules: { 'one-way': oneWay, 'no-circle': noCircle, 'for-node': forNode } }
