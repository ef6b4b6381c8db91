import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer } from 'ws'
import { normalise } from '../paths.ts'
import type { Shop } from '../shop.ts'

interface WebServer {
  on(event: 'upgrade', handler: (request: IncomingMessage, socket: Duplex, head: Buffer) => void): unknown
}

/** Opens the chat's web sockets on a web server. Its other sockets, such as Vite's own, aren't touched. */
export function serveChat(server: WebServer, currentShop: () => Shop | Promise<Shop>) {
  const sockets = new WebSocketServer({ noServer: true })
  server.on('upgrade', async (request, socket, head) => {
    if (normalise(request.url ?? '') !== '/servicer/api/chat/socket') return
    try {
      const { state } = await currentShop()
      sockets.handleUpgrade(request, socket, head, (line) => state.chats.connect(line))
    } catch {
      // The shop's code can't be loaded at the moment. Its answers to other requests say why.
      socket.destroy()
    }
  })
}
