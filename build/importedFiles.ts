import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const helper = fileURLToPath(new URL('../src/platform/importFiles.ts', import.meta.url))

/** Has `importFiles` do each `import()` of the build. It gets the names of the file and of all files that this one needs. */
export const importedFiles = (): Plugin => ({
  name: 'imported-files',
  apply: 'build',
  enforce: 'pre',
  config: () => ({
    build: {
      modulePreload: {
        // The polyfill would load the app's first files twice.
        polyfill: false,
        resolveDependencies: (file, files, { hostType }) =>
          hostType === 'js' ? [...new Set([file, ...files])] : files,
      },
    },
  }),
  // Takes the place of Vite's own functions. A new version of Vite may change them, so package.json names an exact one.
  load: {
    filter: { id: /^\0vite\/preload-helper\.js$/ },
    handler: () => `
      import { importFiles } from ${JSON.stringify(helper)}
      export const __vitePreload = importFiles
      export const __vitePreloadThunk = (load, names) => importFiles(load, names).then((thunk) => thunk?.())
    `,
  },
})
