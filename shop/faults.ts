import type { Fault, ShopState } from './state.ts'

const kinds = ['refuse', 'late', 'silent', 'rubbish'] as const

const toKind = (text: string | null | undefined) => kinds.find((kind) => kind === text)

/** The fault for a request: set for its path, or asked for in its header. */
export function faultFor(shop: ShopState, path: string, header?: string | null): Fault | undefined {
  const asked = toKind(header)
  if (asked) return { kind: asked }
  const fault = shop.faults.get(path)
  if (fault?.times !== undefined) {
    fault.times -= 1
    if (fault.times <= 0) shop.faults.delete(path)
  }
  return fault
}

/** Sets a fault, as in `/_shop/fault?path=/api/cart/count&kind=late`. Without a kind it is removed. */
export function setFault(shop: ShopState, query: URLSearchParams) {
  const path = (query.get('path') ?? '').toLowerCase()
  const kind = toKind(query.get('kind'))
  if (!kind) return shop.faults.delete(path)
  const number = (name: string) => (query.has(name) ? Number(query.get(name)) : undefined)
  const message = query.get('message') ?? undefined
  shop.faults.set(path, {
    kind,
    message,
    code: number('code'),
    delay: number('delay'),
    times: number('times'),
  })
}
