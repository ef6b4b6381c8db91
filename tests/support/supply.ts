import { onTestFinished } from 'vitest'

/** For unit tests. Gives an object of the browser what jsdom lacks there, until the test ends. */
export function supply(owner: object, parts: Record<string, unknown>) {
  for (const [name, value] of Object.entries(parts)) {
    Object.defineProperty(owner, name, { value, configurable: true, writable: true })
  }
  onTestFinished(() => {
    for (const name of Object.keys(parts)) Reflect.deleteProperty(owner, name)
  })
}
