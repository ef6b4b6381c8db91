import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import type { ChatFrame, DialogRow } from '../../src/features/support/chatContract.ts'
import type { Member } from '../account/members.ts'
import type { Sent } from '../protocol.ts'

/** What one side says: a text, goods, an order, or the path of a picture. */
export type Word = { text: string } | { sku_id: number } | { order_id: number } | { image: string }

function rowOf(word: Word, speaker: 'consumer_say' | 'servicer_say'): DialogRow {
  const row = {
    content_type: 0,
    type: speaker === 'consumer_say' ? 0 : 1,
    consumer_say: '',
    servicer_say: '',
    goods_sku_id: 0,
    order_id: 0,
  }
  if ('text' in word) return { ...row, [speaker]: word.text }
  if ('image' in word) return { ...row, content_type: 3, [speaker]: word.image }
  if ('sku_id' in word) return { ...row, content_type: 1, goods_sku_id: word.sku_id }
  return { ...row, content_type: 2, order_id: word.order_id }
}

/** What frames call each `content_type`. */
const frameTypes = ['string', 'goodssku', 'order', 'image']

const send = (line: WebSocket, frame: Sent<ChatFrame>) => line.send(JSON.stringify(frame))

/** What customers and the shop's service have said to each other, and the open web sockets to the customers. */
export function createChats() {
  const talks = new Map<number, DialogRow[]>()
  const lines = new Map<string, { line: WebSocket; listener?: Member }>()

  function talkOf({ member_id }: Member) {
    const talk = talks.get(member_id) ?? []
    talks.set(member_id, talk)
    return talk
  }

  return {
    talkOf,
    connect(line: WebSocket) {
      const client_id = randomUUID()
      lines.set(client_id, { line })
      line.on('close', () => lines.delete(client_id))
      send(line, { type: 'init', data: { client_id } })
    },
    /** Returns false for an unknown connection. */
    bind(client_id: string, listener: Member): boolean {
      const known = lines.get(client_id)
      if (known) known.listener = listener
      return Boolean(known)
    },
    /** The customer speaks. */
    hear: (member: Member, word: Word) => talkOf(member).push(rowOf(word, 'consumer_say')),
    /** The service speaks to a customer. */
    tell(member: Member, word: Word) {
      const row = rowOf(word, 'servicer_say')
      talkOf(member).push(row)
      for (const { line, listener } of lines.values()) {
        if (listener === member) send(line, { type: frameTypes[row.content_type], data: row })
      }
    },
    /** Breaks all connections, as a lost network does. */
    breakLines: () => lines.forEach(({ line }) => line.terminate()),
  }
}
