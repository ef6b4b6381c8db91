import { readFile } from 'node:fs/promises'
import { chromium } from 'playwright-core'
import { findChromium } from './findChromium.ts'

/** Renders `src/icon.svg` to the PNG files that phones want. Run it after changing the drawing. */
const drawing = await readFile('src/icon.svg', 'utf8')

/** `bleed`: phones crop this icon to their own shape, so the drawing is scaled to stay clear of the edges. */
const icons = [
  { file: 'icon-192.png', side: 192 },
  { file: 'icon-512.png', side: 512 },
  { file: 'icon-maskable.png', side: 512, bleed: 0.84 },
  { file: 'apple-touch-icon.png', side: 180, bleed: 1 },
]

const browser = await chromium.launch({ executablePath: findChromium() })
const page = await browser.newPage()
for (const { file, side, bleed } of icons) {
  await page.setViewportSize({ width: side, height: side })
  await page.setContent(
    `<style>body { margin: 0; background: ${bleed ? '#1264c8' : 'none'} } svg { display: block; transform: scale(${bleed ?? 1}) }</style>${drawing}`,
  )
  await page.screenshot({ path: `public/${file}`, omitBackground: true })
}
await browser.close()
