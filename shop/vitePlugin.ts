import { fileURLToPath } from 'node:url'
import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Connect, type Plugin } from 'vite'
import { seedAccounts } from './account/seed.ts'
import { isShopPath } from './paths.ts'
import type * as ShopFile from './shop.ts'
import { serveChat } from './support/socket.ts'

type ShopModule = typeof ShopFile

const shopFile = fileURLToPath(new URL('./shop.ts', import.meta.url))

/** The part of Vite's servers that the shop needs. `httpServer` is null when Vite runs inside another server. */
interface ViteServer {
  httpServer: Parameters<typeof serveChat>[0] | null
  middlewares: Connect.Server
}

/** Answers the shop's requests. The shop is created at the first request, and again when its code has changed. */
function serveShop({ httpServer, middlewares }: ViteServer, load: () => Promise<ShopModule>) {
  let code: ShopModule | undefined
  let shop: ShopFile.Shop | undefined

  async function currentShop() {
    const loaded = await load()
    if (shop && loaded === code) return shop
    code = loaded
    const former = shop
    const sessions = former?.state.sessions ?? []
    shop = code.createShop(({ mobile, text }) => console.info(`  SMS to ${mobile}: ${text}`))
    // Members stay logged in.
    for (const [token, id] of sessions) shop.state.sessions.set(token, id)
    former?.state.chats.breakLines()
    return shop
  }
  const listener = getRequestListener(async (request) => (await currentShop()).fetch(request))

  middlewares.use((request, response, next) => {
    if (isShopPath(request.url ?? '')) void listener(request, response)
    else next()
  })
  if (httpServer) serveChat(httpServer, currentShop)
}

/** Serves the development shop at the app's own address. It isn't part of the build. */
export function developmentShop(): Plugin {
  return {
    name: 'development-shop',
    transformIndexHtml: (_html, { server }) =>
      server && [{ tag: 'script', attrs: { type: 'module', src: '/shop/payment/paymentSheet.js' } }],
    configureServer(server) {
      serveShop(server, () => server.ssrLoadModule(shopFile) as Promise<ShopModule>)
      const printUrls = server.printUrls.bind(server)
      server.printUrls = () => {
        printUrls()
        const accounts = seedAccounts.map(
          ({ who, username, password }) => `    ${username} / ${password}  ${who}`,
        )
        server.config.logger.info(`\n  Accounts of the development shop:\n${accounts.join('\n')}\n`)
      }
    },
    configurePreviewServer(server) {
      const loaded = runnerImport<ShopModule>(shopFile)
      serveShop(server, async () => (await loaded).module)
    },
  }
}
