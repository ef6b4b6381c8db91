import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

export default mergeConfig(
  app,
  defineConfig({
    test: {
      projects: [
        {
          extends: true,
          test: {
            name: 'unit',
            environment: 'jsdom',
            include: ['{src,shop}/**/*.test.ts'],
            // Its components bring their style sheets, which Node can't import.
            server: { deps: { inline: ['vant'] } },
            // The first test of a file may also wait for imports, on a busy machine for seconds.
            testTimeout: 20_000,
          },
        },
        {
          extends: true,
          test: {
            name: 'journeys',
            include: ['tests/**/*.test.ts'],
            testTimeout: 60_000,
            hookTimeout: 30_000,
          },
        },
      ],
    },
  }),
)
