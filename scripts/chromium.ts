import { execFileSync, spawnSync } from 'node:child_process'
import { findChromium } from './findChromium.ts'

/** Without one, each Chinese character is an empty box of a different width, so texts aren't where phones show them. */
const hasChineseFont = () => spawnSync('fc-list', [':lang=zh'], { encoding: 'utf8' }).stdout?.trim() !== ''

/** Makes sure that there is a browser for the journeys, with a Chinese font: installs with apt-get what is missing. */
const missing = [
  ...(findChromium() ? [] : ['chromium-headless-shell']),
  ...(hasChineseFont() ? [] : ['fonts-noto-cjk']),
]
if (missing.length) {
  const asRoot = process.getuid?.() === 0 ? [] : ['sudo', '-n']
  const run = (...command: string[]) => {
    const [program = '', ...words] = [...asRoot, ...command]
    execFileSync(program, words, {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    })
  }
  console.log(`Installing ${missing.join(' and ')} …`)
  try {
    run('apt-get', 'update', '-qq')
    run('apt-get', 'install', '-y', '-qq', ...missing)
  } catch {
    if (!findChromium()) {
      console.error('The journeys need Chromium or Chrome: install one, or name it in CHROMIUM.')
      process.exit(1)
    }
  }
}
