/** The same as `networkTimeout`, which isn't imported, because the file that contains it could get lost, too. */
const timeout = 60_000

/** Resolves when the browser's cache has the file. */
async function fetchFile(address: string, cache?: RequestCache) {
  const waiting = new AbortController()
  const timer = setTimeout(() => waiting.abort(), timeout)
  try {
    const answer = await fetch(address, { cache, signal: waiting.signal })
    // Some servers send a page in the place of a missing file.
    const isPage = answer.headers.get('content-type')?.includes('html')
    if (!answer.ok || isPage) throw new Error(`${address}: ${answer.status}`)
    // The cache only keeps what was read to its end.
    await answer.arrayBuffer()
  } finally {
    clearTimeout(timer)
  }
}

/**
 * Loads each address once, and again after a failure. Before a new try, the file is fetched past the cache: if a page came in its
 * place, the cache may hold that for days. iPhones also need this `fetch`: without it, they never ask again for a lost file that
 * the page preloads.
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
      // Chromium also calls a style sheet loaded when a page came in its place. The sheet then has no rules.
      link.onload = (event) => (link.sheet?.cssRules.length ? resolve() : link.onerror?.(event))
      document.head.append(link)
      setTimeout(() => link.sheet ?? link.onerror?.(''), timeout)
    }),
)

/** The files that the page itself names. The browser is already loading them. */
const preloaded = new Set(
  [...document.querySelectorAll('link, script')].map(
    (tag) => tag.getAttribute('href') ?? tag.getAttribute('src'),
  ),
)

/**
 * Runs each `import()` of the build. `names` are the imported file and all files that it needs. Most browsers never ask again for
 * a module that got lost. So it is only imported when all files have arrived, and then comes from the browser's cache.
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
    // A file that the page preloads was lost. iPhones only ask for it again after a `fetch`, so now all files are fetched.
    preloaded.clear()
    return importFiles(load, names)
  }
}
