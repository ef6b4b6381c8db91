import { onTestFinished } from 'vitest'
import { createApp } from 'vue'

/** For unit tests. Shows a component until the test ends. */
export function mount(...component: Parameters<typeof createApp>) {
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp(...component)
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    page.remove()
  })
  return page
}

/**
 * For unit tests. The elements of a page with their texts, entries and attributes, to compare two pages. The order of styles makes
 * no difference here, and neither does that of popups.
 */
export const lookOf = (page: Element) =>
  [...page.querySelectorAll('*')].map((part) => [
    part.tagName,
    part instanceof HTMLInputElement ? `${part.value} ${part.checked}` : '',
    ...[...part.childNodes].flatMap((node) => (node instanceof Text ? node.data.trim() : [])),
    ...[...part.attributes]
      .flatMap(({ name, value }) => (name === 'style' ? value.split(/;\s*/) : `${name}=${value}`))
      .filter((part) => part && !part.startsWith('z-index'))
      .sort(),
  ])
