import { expect, onTestFinished } from 'vitest'
import { createApp, h, nextTick, shallowRef, type Component, type InputHTMLAttributes } from 'vue'

/**
 * The names of a component's props and events, and of attributes that it may pass on. Their values can be anything. Generic
 * components would take any name, too: that is left out here.
 */
type PropsOf<View> = View extends (new () => { $props: infer Props }) | ((props: infer Props) => unknown)
  ? { [Name in keyof (Props & InputHTMLAttributes) as string extends Name ? never : Name]?: unknown }
  : Record<string, unknown>

/** For unit tests. Shows a component until the test ends. */
export function mount<View extends Component>(view: View, props?: PropsOf<View>) {
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp(view, props)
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
const lookOf = (page: Element) =>
  [...page.querySelectorAll('*')].map((part) => [
    part.tagName,
    part instanceof HTMLInputElement ? `${part.value} ${part.checked}` : '',
    ...[...part.childNodes].flatMap((node) => (node instanceof Text ? node.data.trim() : [])),
    ...[...part.attributes]
      .flatMap(({ name, value }) => (name === 'style' ? value.split(/;\s*/) : `${name}=${value}`))
      .filter((part) => part && !part.startsWith('z-index'))
      .sort(),
  ])

/**
 * For unit tests. Shows a component whose props can change. The returned function gives it new ones, makes sure that it then looks
 * like a new component with these props, and returns that look.
 */
export function mountWithProps(view: Component, first: object, content?: () => string) {
  const props = shallowRef(first)
  const page = mount({ render: () => h(view, props.value, content) })
  return async (changed: object, message?: string) => {
    props.value = changed
    await nextTick()
    await nextTick()
    const look = lookOf(page)
    const fresh = mount({ render: () => h(view, changed, content) })
    await nextTick()
    await nextTick()
    expect(look, message).toEqual(lookOf(fresh))
    return look
  }
}
