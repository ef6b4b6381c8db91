import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'

/** Node 25 and newer have a `localStorage` of their own, which hides that of the tests' pages and doesn't work. */
const ownStorage = '--no-experimental-webstorage'
const execArgv = process.allowedNodeEnvironmentFlags.has(ownStorage) ? [ownStorage] : []

/** Needs the browser's history for itself: other tests leave moves under way. */
const history = 'src/platform/screens/stack.test.ts'

// Tests don't heed the settings of a build: with the real shop's address, journeys would order there.
for (const name in process.env) if (name.startsWith('VITE_')) process.env[name] = ''

export default defineConfig({
  envDir: false,
  plugins: [vue()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          environment: 'jsdom',
          execArgv,
          include: ['{src,shop,build}/**/*.test.ts'],
          exclude: [history],
          // Files share their modules: three times as fast. What a test changes in them, it must put back.
          isolate: false,
          setupFiles: 'tests/support/sharedModules.ts',
          unstubGlobals: true,
          restoreMocks: true,
          // Its components bring their style sheets, which Node can't import.
          server: { deps: { inline: ['vant'] } },
          // A test may also wait for imports, and builds a whole shop: on a busy machine for long.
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
          // Before the hour ends, a journey waits for the next one.
          hookTimeout: 90_000,
          // A busy machine takes longer than the usual second.
          expect: { poll: { timeout: 10_000 } },
          // And it can lose a tap. The report marks a journey that needed it: it still wants to be looked into.
          retry: 1,
        },
      },
    ],
  },
})
