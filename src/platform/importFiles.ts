/** Like `networkTimeout`, which lies in a file that can get lost itself. */
const timeout = 60_000

/** Resolves when the browser's cache has the file. */
async function fetchFile(address: string, cache?: RequestCache) {
  const waiting = new AbortController()
  const timer = setTimeout(() => waiting.abort(), timeout)
  try {
    const answer = await fetch(address, { cache, signal: waiting.signal })
    // Some servers put a page in the place of what they can't give.
    const isPage = answer.headers.get('content-type')?.includes('html')
    if (!answer.ok || isPage) throw new Error(`${address}: ${answer.status}`)
    // Only what was read to its end stays there.
    await answer.arrayBuffer()
  } finally {
    clearTimeout(timer)
  }
}

/**
 * Loads each address once, and again after a failure. Before that it is fetched past the cache, where a page that came in its place
 * may lie for days. An iPhone, too, asks again for a lost file that the page preloads only after a `fetch`.
 */
function onceEach(load: (address: string) => Promise<unknown>) {
  const loads = new Map<string, Promise<unknown> | undefined>()
  return (address: string) => {
    const known = loads.get(address)
    if (known) return known
    const begun = loads.has(address) ? fetchFile(address, 'reload').then(() => load(address)) : load(address)
    loads.set(address, begun)
    begun.catch(() => loads.set(address, undefined))
    return begun
  }
}

const fetchOnce = onceEach((address) => fetchFile(address))

const applyStyles = onceEach(
  (address) =>
    new Promise<void>((resolve, reject) => {
      const link = document.createElement('link')
      Object.assign(link, { rel: 'stylesheet', crossOrigin: '', href: address })
      link.onerror = () => {
        link.remove()
        reject(new Error(address))
      }
      // Chromium calls it loaded also when a page came in its place. Then it has no rules.
      link.onload = (event) => (link.sheet?.cssRules.length ? resolve() : link.onerror?.(event))
      document.head.append(link)
      setTimeout(() => link.sheet ?? link.onerror?.(''), timeout)
    }),
)

/** What the page itself names: the browser loads it already. */
const preloaded = new Set(
  [...document.querySelectorAll('link, script')].map(
    (tag) => tag.getAttribute('href') ?? tag.getAttribute('src'),
  ),
)

/**
 * Does each `import()` of the build, and gets the name of its file and those of all that this needs. Most browsers never ask again
 * for a module that got lost. So it is only imported when all have arrived, and comes from the browser's cache.
 */
export async function importFiles<Code>(
  load: () => Promise<Code>,
  names: readonly string[] = [],
): Promise<Code> {
  const files = names.map((name) => import.meta.env.BASE_URL + name)
  try {
    await Promise.all(
      files.map((file) =>
        file.endsWith('.css') ? applyStyles(file) : preloaded.has(file) || fetchOnce(file),
      ),
    )
    return await load()
  } catch (error) {
    if (!preloaded.has(files[0] ?? '')) throw error
    // The app itself. iPhones ask again for a lost one of its files only after a `fetch`.
    preloaded.clear()
    return importFiles(load, names)
  }
}
