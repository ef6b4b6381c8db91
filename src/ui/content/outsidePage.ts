/** The hosts that a page may move to: its own, and others of the same site, unless the app is one of them. */
function sitesOf({ hostname, origin }: URL) {
  const site = hostname.replace(/^(www|m|wap|h5)\./, '')
  const isOwnSite = `.${location.hostname}`.endsWith(`.${site}`)
  return isOwnSite ? origin : `${origin} http://${site}:* http://*.${site}:*`
}

/**
 * A document that shows an outside page, for a frame. The page keeps its own cookies and storage, without which few
 * pages work. If it could move on to the app's own address, it would also get at the login there. Only the policy of a
 * surrounding document prevents that, redirects included.
 */
export function framePage(url: URL, fullscreen = false): string {
  const page = document.implementation.createHTMLDocument()
  const policy = page.createElement('meta')
  policy.httpEquiv = 'Content-Security-Policy'
  policy.content = `default-src 'none'; style-src 'unsafe-inline'; frame-src ${sitesOf(url)}`
  const style = page.createElement('style')
  style.textContent = 'iframe { position: fixed; top: 0; left: 0; width: 100%; height: 100%; border: 0 }'
  page.head.append(policy, style)

  const frame = page.createElement('iframe')
  frame.src = url.href
  frame.title = url.host
  frame.allow = fullscreen ? 'fullscreen; autoplay' : 'autoplay'
  const rights =
    'allow-scripts allow-forms allow-modals allow-downloads allow-popups allow-popups-to-escape-sandbox'
  // A page of the app's own address gets no storage at all.
  frame.setAttribute('sandbox', url.origin === location.origin ? rights : `${rights} allow-same-origin`)
  page.body.append(frame)
  return page.documentElement.outerHTML
}
