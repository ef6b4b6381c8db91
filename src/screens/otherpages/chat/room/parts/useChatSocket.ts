import { onScopeDispose } from 'vue'
import { noChatFrame, type ChatFrame } from '@/features/support/chatContract'
import { readAs, readJson } from '@/platform/json'
import { config } from '@/services/config'

interface Listener {
  /** A connection is open, and this is its name. */
  opened: (clientId: string) => void
  received: (frame: ChatFrame) => void
  /** There is no connection for now. */
  failed: () => void
}

/** Milliseconds until a silent connection is given up, and the longest pause before a new attempt. */
const patience = 5_000
const longestPause = 30_000

/** Absent when the browser won't even try, as with an unsafe address on a safe page. */
function openSocket() {
  try {
    return new WebSocket(config.webSocket)
  } catch {
    return undefined
  }
}

/** The connection to the shop's service. A broken one is replaced, until the shop or the room ends it. */
export function useChatSocket({ opened, received, failed }: Listener) {
  let socket: WebSocket | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  let pings: ReturnType<typeof setInterval> | undefined
  let failures = 0
  let hasEnded = false
  let isResting = false

  function stop() {
    clearTimeout(timer)
    clearInterval(pings)
  }

  function connect() {
    stop()
    const former = socket
    const line = openSocket()
    socket = line
    former?.close()
    if (!line) return failed()
    timer = setTimeout(() => line.close(), patience)
    line.addEventListener('message', ({ data }) => listen(line, readAs(readJson(data), noChatFrame)))
    line.addEventListener('close', () => {
      if (hasEnded || line !== socket) return
      stop()
      socket = undefined
      timer = setTimeout(connect, Math.min(config.pingInterval * 2 ** failures++, longestPause))
      failed()
    })
  }

  function listen(line: WebSocket, frame: ChatFrame) {
    if (hasEnded || line !== socket || !frame.type) return
    if (frame.type === 'close') return void end()
    stop()
    pings = setInterval(() => line.send('ping'), config.pingInterval)
    if (frame.type === 'init') opened(frame.data.client_id)
    else if (frame.type !== 'connect') received(frame)
  }

  /** Closes the connection for good, once `lastWord` has been sent. */
  async function end(lastWord?: Promise<unknown>) {
    hasEnded = true
    stop()
    await lastWord
    socket?.close()
  }

  const connectAgain = () => {
    if (!hasEnded && !isResting) connect()
  }
  // This also replaces an open connection: Safari doesn't notice when one has died with the phone's former network.
  window.addEventListener('online', connectAgain)
  onScopeDispose(() => window.removeEventListener('online', connectAgain))

  const isOpen = () => socket?.readyState === WebSocket.OPEN

  connect()
  return {
    end,
    /** Replaces the connection by a new one. */
    renew: () => socket?.close(),
    isOpen,
    /** The shop now uses the connection. Until then, broken connections are replaced after ever longer pauses. */
    bound() {
      if (isOpen()) failures = 0
    },
    isResting: () => isResting,
    /** Does without a connection until `wake`. */
    rest() {
      isResting = true
      stop()
      const line = socket
      socket = undefined
      line?.close()
    },
    wake() {
      isResting = false
      if (!socket) connectAgain()
    },
  }
}
