/** Makes an endpoint fail, to test the app with. */
interface Fault {
  /** Refuse, answer late, never answer, or answer with an error page. */
  kind: (typeof kinds)[number]
  message?: string
  /** The refusal's code; -1 by default. */
  code?: number
  /** Milliseconds of a late answer; 3 seconds by default. */
  delay?: number
  /** How many requests fail; all of them by default. */
  times?: number
}

/** By path, in lower case. */
export type Faults = Map<string, Fault>

const kinds = ['refuse', 'late', 'silent', 'rubbish'] as const

/** The fault for the next request to this path. */
export function faultFor(faults: Faults, path: string): Fault | undefined {
  const fault = faults.get(path)
  if (fault?.times !== undefined) {
    fault.times -= 1
    if (fault.times <= 0) faults.delete(path)
  }
  return fault
}

/** Sets a fault, as in `/_shop/fault?path=/api/cart/count&kind=late`. Without a kind it is removed. */
export function setFault(faults: Faults, query: URLSearchParams) {
  const path = (query.get('path') ?? '').toLowerCase()
  const kind = kinds.find((known) => known === query.get('kind'))
  if (!kind) return faults.delete(path)
  const number = (name: string) => (query.has(name) ? Number(query.get(name)) : undefined)
  const message = query.get('message') ?? undefined
  faults.set(path, {
    kind,
    message,
    code: number('code'),
    delay: number('delay'),
    times: number('times'),
  })
}
