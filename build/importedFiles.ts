import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const helper = fileURLToPath(new URL('../src/platform/importFiles.ts', import.meta.url))

/** Has each `import()` of the build done by `importFiles`, which gets the names of its file and of all that this needs. */
export const importedFiles = (): Plugin => ({
  name: 'imported-files',
  apply: 'build',
  enforce: 'pre',
  config: () => ({
    build: {
      modulePreload: {
        // It would load the app's first files twice.
        polyfill: false,
        resolveDependencies: (file, files, { hostType }) =>
          hostType === 'js' ? [...new Set([file, ...files])] : files,
      },
    },
  }),
  // The place of Vite's own function.
  load: {
    filter: { id: /^\0vite\/preload-helper\.js$/ },
    handler: () => `export { importFiles as __vitePreload } from ${JSON.stringify(helper)}`,
  },
})
