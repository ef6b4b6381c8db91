import { execFileSync } from 'node:child_process'
import { findChromium } from './findChromium.ts'

/** Makes sure that there is a browser for the journeys: installs Chromium with apt-get where none is found. */
if (!findChromium()) {
  const asRoot = process.getuid?.() === 0 ? [] : ['sudo', '-n']
  const run = (...command: string[]) => {
    const [program = '', ...words] = [...asRoot, ...command]
    execFileSync(program, words, {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    })
  }
  console.log('Installing Chromium …')
  try {
    run('apt-get', 'update', '-qq')
    run('apt-get', 'install', '-y', '-qq', 'chromium')
  } catch {
    console.error('The journeys need Chromium or Chrome: install one, or name it in CHROMIUM.')
    process.exit(1)
  }
}
