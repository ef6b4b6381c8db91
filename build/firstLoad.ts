import { gzipSync } from 'node:zlib'
import type { Plugin, Rolldown } from 'vite'

/** What a first visitor's home screen consists of, apart from the entry. */
const homeScreen = ['src/app/start.ts', 'src/screens/pages/index/index/index.vue']

/** In kB, compressed. */
const budget = { JS: 100, CSS: 25 }

/** The chosen chunks with everything they import. */
function withImports(bundle: Rolldown.OutputBundle, starts: (chunk: Rolldown.OutputChunk) => boolean) {
  const found = new Set<Rolldown.OutputChunk>()
  const add = (file: Rolldown.OutputAsset | Rolldown.OutputChunk | undefined) => {
    if (file?.type !== 'chunk' || found.has(file)) return
    found.add(file)
    for (const name of file.imports) add(bundle[name])
  }
  for (const file of Object.values(bundle)) {
    if (file.type === 'chunk' && starts(file)) add(file)
  }
  const styles = [...found].flatMap((chunk) => [...(chunk.viteMetadata?.importedCss ?? [])])
  return { JS: [...found].map((chunk) => chunk.fileName), CSS: [...new Set(styles)] }
}

const isFirstLoad = (chunk: Rolldown.OutputChunk) =>
  chunk.isEntry || homeScreen.some((file) => chunk.facadeModuleId?.endsWith(file))

/** Preloads the home screen's files together with the entry, and fails the build when they outgrow their budget. */
export function firstLoad(): Plugin {
  let base = '/'
  return {
    name: 'first-load',
    apply: 'build',
    configResolved(config) {
      base = config.base
    },
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle = {} }) {
        const entry = withImports(bundle, (chunk) => chunk.isEntry)
        const all = withImports(bundle, isFirstLoad)
        const link = (rel: string) => (file: string) => ({
          tag: 'link',
          attrs: { rel, crossorigin: true, href: base + file },
          injectTo: 'head' as const,
        })
        return [
          ...all.JS.filter((file) => !entry.JS.includes(file)).map(link('modulepreload')),
          ...all.CSS.filter((file) => !entry.CSS.includes(file)).map(link('stylesheet')),
        ]
      },
    },
    writeBundle(_options, bundle) {
      const files = withImports(bundle, isFirstLoad)
      const size = (name: string) => {
        const file = bundle[name]
        const content = file?.type === 'chunk' ? file.code : (file?.source ?? '')
        return gzipSync(content).length / 1000
      }
      const report = (['JS', 'CSS'] as const).map((kind) => {
        const sizes = files[kind].map((name) => ({ name, size: size(name) })).sort((a, b) => b.size - a.size)
        const total = sizes.reduce((sum, file) => sum + file.size, 0)
        const rows = sizes.map((file) => `    ${file.size.toFixed(1).padStart(6)}  ${file.name}`)
        return {
          over: total > budget[kind],
          line: `${kind} ${total.toFixed(1)} of ${budget[kind]} kB`,
          table: [`  ${kind}: ${total.toFixed(1)} kB, budget ${budget[kind]} kB`, ...rows].join('\n'),
        }
      })
      if (report.some(({ over }) => over)) {
        const tables = report.filter(({ over }) => over).map(({ table }) => table)
        this.error(`The home screen's first load outgrows its budget (gzip).\n${tables.join('\n')}`)
      }
      this.info(`First load (gzip): ${report.map(({ line }) => line).join(', ')}`)
    },
  }
}
