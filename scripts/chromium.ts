import { execSync, spawnSync } from 'node:child_process'
import { chromium } from 'playwright-core'
import { findChromium } from './findChromium.ts'

/** Without a path, Playwright starts the browser that it has installed itself. */
async function hasBrowser() {
  if (findChromium()) return true
  try {
    await (await chromium.launch()).close()
    return true
  } catch {
    return false
  }
}

/** Without one, each Chinese character is an empty box of a different width, so texts aren't where phones show them. */
const hasChineseFont = () => Boolean(spawnSync('fc-list', [':lang=zh'], { encoding: 'utf8' }).stdout?.trim())

/** Runs a command, and says whether it succeeded. */
function run(command: string, output: 'ignore' | 'inherit') {
  try {
    execSync(command, {
      stdio: ['ignore', output, 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    })
    return true
  } catch {
    return false
  }
}

function installPackage(name: string) {
  if (spawnSync('apt-get', ['--version']).error) return
  console.log(`Installing ${name} …`)
  const aptGet = process.getuid?.() === 0 ? 'apt-get -qq' : 'sudo -n apt-get -qq'
  run(`${aptGet} update && ${aptGet} install -y ${name}`, 'ignore')
}

/** Installs Playwright's own browser, if possible with the libraries that it needs. */
function installOwnBrowser() {
  const install = 'playwright-core install --only-shell chromium'
  return run(`${install} --with-deps`, 'inherit') || run(install, 'inherit')
}

/** Makes sure that there is a browser for the journeys, with a Chinese font: installs what is missing. */
if (!hasChineseFont()) installPackage('fontconfig fonts-noto-cjk')
if (!(await hasBrowser())) installPackage('chromium-headless-shell')
if (!(await hasBrowser())) installOwnBrowser()
if (!(await hasBrowser())) {
  console.error('The journeys need Chromium, Chrome or Edge: install one, or name it in CHROMIUM.')
  process.exit(1)
}
