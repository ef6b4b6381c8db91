import { getRequestListener } from '@hono/node-server'
import type { Connect, Plugin } from 'vite'
import { seedAccounts } from './members.ts'
import { createShop, isShopPath } from './shop.ts'

/** Serves the development shop at the app's own address. It isn't part of the build. */
export function developmentShop(): Plugin {
  const shop = createShop(({ mobile, text }) => console.info(`  SMS to ${mobile}: ${text}`))
  const listener = getRequestListener(shop.fetch)
  const middleware: Connect.NextHandleFunction = (request, response, next) => {
    if (isShopPath(request.url ?? '')) void listener(request, response)
    else next()
  }
  return {
    name: 'development-shop',
    configureServer(server) {
      server.middlewares.use(middleware)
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
      server.middlewares.use(middleware)
    },
  }
}
