import { gzipSync } from 'node:zlib'
import type { Plugin, Rolldown } from 'vite'

/** In kB, compressed. The entry runs while all the rest is still being loaded, as long as it stays small. */
const budget = { entry: 6, JS: 100, CSS: 25 }

const chunksOf = (bundle: Rolldown.OutputBundle) =>
  Object.values(bundle).filter((file) => file.type === 'chunk')

/** The files of the build that contain these modules, with everything they import. */
function filesOf(bundle: Rolldown.OutputBundle, ...modules: string[]) {
  const starts = modules.map((name) => {
    const chunk = chunksOf(bundle).find(({ moduleIds }) => moduleIds.some((id) => id.endsWith(name)))
    if (!chunk) throw new Error(`No file of the build contains ${name}, which build/firstLoad.ts names.`)
    return chunk
  })
  const found = new Set(starts)
  for (const { imports } of found) {
    for (const name of imports) {
      const file = bundle[name]
      if (file?.type === 'chunk') found.add(file)
    }
  }
  const styles = [...found].flatMap((chunk) => [...(chunk.viteMetadata?.importedCss ?? [])])
  return { JS: [...found].map((chunk) => chunk.fileName), CSS: [...new Set(styles)] }
}

const entryFiles = (bundle: Rolldown.OutputBundle) => filesOf(bundle, 'src/main.ts')

/** Everything that a first visitor's home screen loads. */
const firstFiles = (bundle: Rolldown.OutputBundle) => filesOf(bundle, 'src/main.ts', 'src/app/start.ts')

/**
 * Loads the home screen's files together with the entry, compiled as a whole, and fails the build when they outgrow their
 * budget.
 */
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
        const entry = entryFiles(bundle)
        const all = firstFiles(bundle)
        const link = (attrs: { rel: string; as?: string }) => (file: string) => ({
          tag: 'link',
          attrs: { ...attrs, crossorigin: true, href: base + file },
          injectTo: 'head' as const,
        })
        return [
          ...all.JS.filter((file) => !entry.JS.includes(file)).map(link({ rel: 'modulepreload' })),
          // Stylesheets would keep the launch picture from being painted. The entry applies them with the app.
          ...all.CSS.filter((file) => !entry.CSS.includes(file)).map(link({ rel: 'preload', as: 'style' })),
        ]
      },
    },
    generateBundle: {
      // Runs last: browsers ignore the comment below unless a file begins with it.
      order: 'post',
      handler(_options, bundle) {
        const first = firstFiles(bundle).JS
        for (const chunk of chunksOf(bundle)) {
          // The browser compiles all functions while the file arrives, not one by one when they are called.
          if (first.includes(chunk.fileName)) chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`
        }
      },
    },
    writeBundle(_options, bundle) {
      const files = { entry: entryFiles(bundle).JS, ...firstFiles(bundle) }
      const size = (name: string) => {
        const file = bundle[name]
        const content = file?.type === 'chunk' ? file.code : (file?.source ?? '')
        return gzipSync(content).length / 1000
      }
      const report = (['entry', 'JS', 'CSS'] as const).map((kind) => {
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
