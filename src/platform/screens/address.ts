export type Query = Record<string, string>

export interface ScreenAddress {
  path: string
  query: Query
}

/** Parameters for a screen; absent ones are left out. */
export type Parameters = Record<string, string | number | boolean | null | undefined>

/** Cuts off words that people have written directly behind a link, in ids and in the `scene` of a QR code. */
const withoutWords = (name: string, value: string) =>
  /(id|arr)$|^(coupon|source_member|scene)$/i.test(name) ? value.replace(/(\d)\D*[^ -~].*/s, '$1') : value

/**
 * Addresses are also written by hand, where a "+" isn't a space, and copied from a page's source, with "&amp;" for "&". Messaging
 * apps add a `scene` of their own, a mere number; that of a QR code has a "-".
 */
function readParameters(search: string) {
  const parameters = new URLSearchParams(search.replaceAll('+', '%2B').replaceAll('&amp;', '&'))
  const counting = [...parameters].filter(([name, value]) => name !== 'scene' || value.includes('-'))
  return Object.fromEntries(counting.map(([name, value]) => [name, withoutWords(name, value)]))
}

/** An unencoded web address is the last parameter and includes everything after it, "?" and "&" too. */
const webAddress = /(?:^|&)(src|link)=(https?:\/\/.*)$/

export function parseAddress(text: string): ScreenAddress {
  const [, path = '', search = ''] = /^([^?#]*)\??(.*)$/s.exec(text.trim()) ?? []
  const whole = webAddress.exec(search)
  const query: Query = readParameters(whole ? search.slice(0, whole.index) : search)
  if (whole?.[1] && whole[2]) query[whole[1]] = whole[2]
  return { path: `/${path.replace(/^\/+|\/+$/g, '')}`, query }
}

export function formatAddress({ path, query }: ScreenAddress): string {
  const search = new URLSearchParams(query).toString().replaceAll('+', '%20')
  return search ? `${path}?${search}` : path
}

export function withParameters(address: ScreenAddress, parameters: Parameters = {}): ScreenAddress {
  const query = { ...address.query }
  for (const [key, value] of Object.entries(parameters)) {
    if (value !== undefined && value !== null) query[key] = String(value)
  }
  return { path: address.path, query }
}
