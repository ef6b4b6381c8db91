/*
 * Runs the built app and a shop of its own behind one local address, so that a browser can use
 * both as one site. Requests for paths of the shop go to the shop, and the others are answered
 * from the build folder. The chat is attached to the same server.
 */
import { readFile } from 'node:fs/promises'
import { extname, join } from 'node:path'
import { serve } from '@hono/node-server'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { serveChat } from '../../shop/support/socket.ts'
import { isShopPath } from '../../shop/paths.ts'
import { createShop, type Shop } from '../../shop/shop.ts'

const types: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.webmanifest': 'application/manifest+json',
  '.woff2': 'font/woff2',
}

/** A file of the build; addresses without one are screens and get index.html. */
async function builtFile(path: string) {
  // "/assets/a.js" has an extension and is read as it is, while "/goods/detail" has none and gets
  // index.html.
  const file = join(process.env.DIST ?? 'dist', extname(path) ? path : 'index.html')
  try {
    const headers = {
      'content-type': types[extname(file)] ?? '',
      'cache-control': path.startsWith('/assets/') ? 'max-age=315360000' : 'no-cache',
    }
    return new Response(await readFile(file), { headers })
  } catch {
    return new Response('', { status: 404 })
  }
}

/** Serves the build and a fresh shop at one address, maybe with one photo for all its pictures. */
export async function startApp(photo?: Buffer<ArrayBuffer>) {
  const shop = createShop()
  const app = new Hono()
  app.use(compress())
  // Hono tries routes in the order they are added, so this one has to come before the catch-all
  // below.
  if (photo) {
    app.get('/upload/*', () => new Response(photo, { headers: { 'content-type': 'image/jpeg' } }))
  }
  app.all('*', ({ req }) => (isShopPath(req.path) ? shop.fetch(req.raw) : builtFile(req.path)))
  return new Promise<{ url: string; shop: Shop; stop: () => void }>((resolve) => {
    // With port 0 the system picks a free port, so several apps can run at once. The address is
    // known only when the callback runs.
    const server = serve({ fetch: app.fetch, port: 0, hostname: '127.0.0.1' }, ({ port }) =>
      resolve({ url: `http://127.0.0.1:${port}`, shop, stop: () => server.close() }),
    )
    serveChat(server, () => shop)
  })
}

export const phone = {
  userAgent: 'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 Chrome/140.0.0.0 Mobile Safari/537.36',
  viewport: { width: 375, height: 740 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  timezoneId: 'Asia/Shanghai',
}
