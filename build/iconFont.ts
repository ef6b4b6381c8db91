import type { Plugin } from 'vite'

/**
 * The component library carries its icon font inside its style sheet, which would keep the first screen waiting for
 * 30 kB it hardly needs. This puts the font into a file of its own, fetched when an icon is first drawn.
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
