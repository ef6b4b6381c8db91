import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'

/** Node 25 and newer have a `localStorage` of their own. It doesn't work, and hides the one of the tests' pages. */
const ownStorage = '--no-experimental-webstorage'
const execArgv = process.allowedNodeEnvironmentFlags.has(ownStorage) ? [ownStorage] : []

/** Must run alone: other tests may end while the browser's history is still moving. */
const history = 'src/platform/screens/stack.test.ts'

// Tests ignore the settings of a build: with the real shop's address, journeys would place orders there.
for (const name in process.env) if (name.startsWith('VITE_')) process.env[name] = ''

// Where the users are. In UTC, a date that is read in the wrong time zone would look right.
process.env.TZ = 'Asia/Shanghai'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig({
  envDir: false,
  // Otherwise components would import their pictures from `public`, which Node can't on Windows.
  plugins: [vue({ template: { transformAssetUrls: false } })],
  resolve: { alias: { '@': folder('./src'), '@tests': folder('./tests/support') } },
  test: {
    // A busy machine takes longer than the usual second.
    expect: { poll: { timeout: 10_000 } },
    // It can also lose a tap. The report marks tests that needed a second try: look into them.
    retry: 1,
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          environment: 'jsdom',
          execArgv,
          include: ['{src,shop,build}/**/*.test.ts'],
          exclude: [history],
          // Files share their modules, which is three times as fast. A test has to undo what it changes in them.
          isolate: false,
          setupFiles: 'tests/support/sharedModules.ts',
          unstubGlobals: true,
          restoreMocks: true,
          // Vant's components import style sheets, which Node can't.
          server: { deps: { inline: ['vant'] } },
          // A test may have to wait for imports, and to build a whole shop. That takes long on a busy machine.
          testTimeout: 120_000,
          hookTimeout: 120_000,
        },
      },
      { extends: true, test: { name: 'unit alone', environment: 'jsdom', execArgv, include: [history] } },
      {
        extends: true,
        test: {
          name: 'journeys',
          include: ['tests/**/*.test.ts'],
          globalSetup: 'tests/support/build.ts',
          testTimeout: 60_000,
          // Shortly before an hour ends, a journey waits for the next hour to begin.
          hookTimeout: 90_000,
        },
      },
    ],
  },
})
