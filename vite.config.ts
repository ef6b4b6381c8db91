/*
 * Sets up Vite for the Vue app, with browser targets from `oldest` and chunk names from
 * `sharedFiles`. The plugin and Vite's licence output get the same name, `licences.md`, so it has
 * to change in both places.
 */
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig, normalizePath } from 'vite'
import { firstLoad } from './build/firstLoad.ts'
import { iconFont } from './build/iconFont.ts'
import { importedFiles } from './build/importedFiles.ts'
import { hiddenLicences } from './build/licences.ts'
import { oldest } from './build/phones.ts'
import { sharedFiles } from './build/sharedFiles.ts'
import { developmentShop } from './shop/vitePlugin.ts'

/**
 * Resolves from this config's folder, not the working directory. Vite's module ids have forward
 * slashes on Windows too, so a path with backslashes would match none of them.
 */
const file = (path: string) => normalizePath(fileURLToPath(new URL(path, import.meta.url)))

/**
 * With `includeDependenciesRecursively` off, a chunk takes just the modules that `sharedFiles`
 * names for it. Otherwise their imports would be pulled in after them.
 */
export default defineConfig({
  plugins: [
    // The journeys' build would keep comments, and a component with one beside its element would lose the class that it is given.
    vue({ template: { compilerOptions: { comments: false } } }),
    iconFont(),
    firstLoad(),
    importedFiles(),
    hiddenLicences('licences.md'),
    developmentShop(),
  ],
  build: {
    target: [`chrome${oldest.chrome}`, `safari${oldest.safari}`],
    license: { fileName: 'licences.md' },
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [{ name: sharedFiles(file('./src/main.ts'), file('./src/app/start.ts')) }],
          includeDependenciesRecursively: false,
        },
      },
    },
  },
  resolve: { alias: { '@': file('./src') } },
})
