/** Loads each address once, and again after a failure. */
function onceEach(load: (address: string) => Promise<unknown>) {
  const loads = new Map<string, Promise<unknown>>()
  return (address: string) => {
    const known = loads.get(address)
    if (known) return known
    const begun = load(address)
    loads.set(address, begun)
    begun.catch(() => loads.delete(address))
    return begun
  }
}

const fetchFile = onceEach(async (address) => {
  const answer = await fetch(address)
  // Some servers put a page in the place of what they can't give.
  const isPage = answer.headers.get('content-type')?.includes('html')
  if (!answer.ok || isPage) throw new Error(`${address}: ${answer.status}`)
  // Only what was read to its end stays in the browser's cache.
  await answer.arrayBuffer()
})

const applyStyles = onceEach(
  (address) =>
    new Promise((resolve, reject) => {
      const link = document.createElement('link')
      Object.assign(link, { rel: 'stylesheet', crossOrigin: '', href: address, onload: resolve })
      link.onerror = () => {
        link.remove()
        // An iPhone asks again for a lost one that the page preloads only after this.
        fetch(address).then(reject, reject)
      }
      document.head.append(link)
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
        file.endsWith('.css') ? applyStyles(file) : preloaded.has(file) || fetchFile(file),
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
