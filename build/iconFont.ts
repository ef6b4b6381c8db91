import type { Plugin } from 'vite'

/**
 * Vant's style sheet has its icon font inlined: 30 kB that the first screen would wait for. This moves the font into a
 * file of its own, fetched when an icon is first drawn.
 */
export const iconFont = (): Plugin => ({
  name: 'icon-font',
  apply: 'build',
  enforce: 'pre',
  transform(code, id) {
    if (!id.includes('vant/es/icon/index.css')) return
    return code.replace(/url\(data:font\/woff2;[^,]*,([^)]+)\)/, (_, data: string) => {
      const file = this.emitFile({ type: 'asset', name: 'icons.woff2', source: Buffer.from(data, 'base64') })
      return `url(__VITE_ASSET__${file}__)`
    })
  },
})
