import { readFileSync, readdirSync } from 'node:fs'
import { posix, relative, resolve, sep } from 'node:path'
import type { Rule } from 'eslint'
import type { Node } from 'estree'

const { dirname, join } = posix

const root = resolve(import.meta.dirname, '../..')

/** All paths here have slashes, as imports do. Windows gives backslashes. */
const withSlashes = (path: string) => path.replaceAll(sep, '/')

const fileOf = ({ filename }: Rule.RuleContext) => withSlashes(relative(root, filename))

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

/** Calls the handler with every import of a file. `isType` marks an import of types alone, which loads nothing. */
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

/** Each folder in the given order may import from itself and from those before it. */
const oneWay: Rule.RuleModule = {
  meta: { type: 'problem', schema: [{ type: 'array', items: { type: 'string' } }] },
  create(context) {
    const order = context.options[0] as string[]
    const file = fileOf(context)
    const [top] = file.split('/')
    const placeOf = (path: string) => order.findIndex((folder) => path.startsWith(`${top}/${folder}/`))
    const own = placeOf(file)
    return {
      Program(node) {
        const isPlaced = own >= 0 || !/^\w+\/.+\//.test(file)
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

/** Finds the imports and exports from other files in formatted code, except those of types. */
const loads = /^(?:import(?!\s+type\b)|export\s*[*{])(?:[^'"]*?\bfrom)?\s*'([^']+)'/gm

/** What each file loads at once, by its path. */
type Graph = Map<string, string[]>

function readGraph(): Graph {
  const files = ['src', 'shop'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
      .filter((name) => /\.(ts|vue)$/.test(name))
      .map((name) => join(folder, withSlashes(name))),
  )
  const known = new Set(files)
  const find = (path = '') => [path, `${path}.ts`, join(path, 'index.ts')].filter((name) => known.has(name))
  const importsOf = (file: string) =>
    [...readFileSync(join(root, file), 'utf8').matchAll(loads)].flatMap(([, name = '']) =>
      find(targetOf(file, name)),
    )
  return new Map(files.map((file) => [file, importsOf(file)]))
}

/** Every file that the given ones load, directly or not, with the one that it was reached from. */
function reach(graph: Graph, starts: string[]) {
  const from = new Map<string, string>()
  const follow = (file: string) => {
    for (const next of graph.get(file) ?? []) if (!from.has(next)) from.set(next, file)
  }
  starts.forEach(follow)
  for (const file of from.keys()) follow(file)
  return from
}

let known: { graph: Graph; byShop: Map<string, string>; since: number } | undefined

/** The imports of all files. They are read again after a while, because editors keep this module running. */
function knownImports() {
  if (known && Date.now() - known.since < 10_000) return known
  const graph = readGraph()
  const shop = [...graph.keys()].filter((name) => name.startsWith('shop/'))
  known = { graph, byShop: reach(graph, shop), since: Date.now() }
  return known
}

const noCircle: Rule.RuleModule = {
  meta: { type: 'problem' },
  create: (context) => ({
    Program(node) {
      const file = fileOf(context)
      const from = reach(knownImports().graph, [file])
      if (!from.has(file)) return
      const circle = [file]
      do circle.unshift(from.get(circle[0] ?? '') ?? '')
      while (circle[0] !== file)
      context.report({ node, message: `These import each other: ${circle.join(' → ')}` })
    },
  }),
}

/** Contracts and whatever else the development shop loads must name their imports as Node finds them. */
const forNode: Rule.RuleModule = {
  meta: { type: 'problem' },
  create(context) {
    const file = fileOf(context)
    const isContract = /^src\/features\/.*contract(\.ts$|\/)/i.test(file)
    if (!isContract && !knownImports().byShop.has(file)) return {}
    return onImport((name, node, isType) => {
      if (isType || !targetOf(file, name) || /^\..*\.ts$/.test(name)) return
      const message =
        'The development shop loads this file, too, and needs a relative import with ".ts" here.'
      context.report({ node, message })
    })
  },
}

export const imports = { rules: { 'one-way': oneWay, 'no-circle': noCircle, 'for-node': forNode } }
