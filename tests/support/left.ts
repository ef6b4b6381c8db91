import { vi } from 'vitest'

/** For unit tests. The addresses that the app moves to from now on without opening a screen, such as "tel:4000000000". */
export function left() {
  const addresses: string[] = []
  vi.stubGlobal('location', {
    set href(address: string) {
      addresses.push(address)
    },
  })
  return addresses
}
