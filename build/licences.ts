import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

/** Packages inside a file that vue-advanced-cropper publishes, where the build doesn't see them. */
const hidden = ['classnames', 'debounce']

/** Adds the licences of the hidden packages to those that the build collects. */
export function hiddenLicences(fileName: string): Plugin {
  return {
    name: 'hidden-licences',
    apply: 'build',
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        const file = bundle[fileName]
        if (file?.type !== 'asset') this.error(`The build has written no ${fileName}.`)
        const texts = hidden.map(
          (name) => `## ${name}\n\n${readFileSync(`node_modules/${name}/LICENSE`, 'utf8')}`,
        )
        file.source = [String(file.source), ...texts].join('\n')
      },
    },
  }
}
