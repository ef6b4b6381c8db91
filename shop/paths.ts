/** The real shop ignores letter case, doubled slashes and a missing leading slash. */
export const normalise = (path: string) => `/${path.toLowerCase()}`.replace(/\/{2,}/g, '/').replace(/\/$/, '')

/** The paths that belong to the shop; all others are the app's. */
export const isShopPath = (path: string) =>
  /^\/(?:[a-z]+\/)?api\/|^\/upload\/|^\/static\/images\/|^\/webview\b|^\/_shop\b/.test(normalise(path))
