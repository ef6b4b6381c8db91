import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build } from 'vite'

/** Builds the app for the journeys, without the settings for the real shop. */
export default async function buildApp() {
  const folder = await mkdtemp(join(tmpdir(), 'app-'))
  // Otherwise Vue's own checks would come with it.
  process.env.NODE_ENV = 'production'
  await build({ envDir: false, logLevel: 'error', build: { outDir: folder, emptyOutDir: true } })
  process.env.NODE_ENV = 'test'
  process.env.DIST = folder
  return () => rm(folder, { recursive: true })
}
