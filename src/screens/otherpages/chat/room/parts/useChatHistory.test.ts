/*
 * Runs the chat history against a small shop in memory, whose numbered texts in `said` are served
 * page by page through a stubbed `fetch`. Thanks to the numbers, a gap, a repetition or a wrong
 * order shows when the room is compared with `said`. Some tests change `said` or `messages`
 * between the start of a request and its end, where the two lists can drift apart.
 */
import { ref, shallowRef } from 'vue'
import { expect, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { noDialogRow } from '@/features/support/chatContract'
import { newMessage, type ChatMessage } from './messages'
import { useChatHistory } from './useChatHistory'

/** A chat in which the service has said the numbers up to `count`. The shop sends the newest page first. */
function openChat(count: number) {
  const said: string[] = []
  const say = (more: number) => {
    for (; more > 0; more--) said.push(String(said.length + 1))
  }
  say(count)
  const faults: object[] = []
  vi.stubGlobal('fetch', async (_: string, { body }: RequestInit) => {
    const fields = new URLSearchParams(String(body))
    const limit = Number(fields.get('limit'))
    // Pages are counted from the end, but each keeps the order of speaking: of 40 texts, page 2
    // holds 11 to 25 and page 3 holds 1 to 10. Pages beyond that are empty.
    const end = Math.max(said.length - (Number(fields.get('page')) - 1) * limit, 0)
    const list = said
      .slice(Math.max(end - limit, 0), end)
      .map((servicer_say) => ({ ...noDialogRow, content_type: 0, type: 1, servicer_say }))
    return Response.json(faults.shift() ?? { code: 0, data: { list } })
  })
  const messages = shallowRef<ChatMessage[]>([])
  const history = useChatHistory(messages, ref(1), ({ sendStatus }) => !sendStatus)
  const shown = () => messages.value.map(({ content }) => content)
  return { said, say, faults, messages, history, shown }
}

// With 30 texts, only an empty third page proves that the chat is complete. With 15 or 20 new ones
// the newest page overlaps nothing, so it replaces what was shown and the older pages are loaded
// again.
test.each([
  ['has no earlier messages', 0, 0],
  ['has one message', 1, 0],
  ['has exactly two pages', 30, 0],
  ['has a new message', 40, 1],
  ['has a whole page of new messages', 40, 15],
  ['has more new messages than a page', 40, 20],
])('a customer whose chat %s can read all of it', async (_, before, since) => {
  const { said, say, history, shown } = openChat(before)
  await history.update()
  expect(shown()).toEqual(said.slice(-15))
  if (!history.complete) await history.loadOlder()
  say(since)
  // The connection is back.
  await history.update()
  // The limit on the pages makes a history that never completes fail the test instead of hanging
  // it.
  for (let pages = 0; pages < 5 && !history.complete; pages++) await history.loadOlder()
  expect(shown()).toEqual(said)
  expect(history).toMatchObject({ complete: true, loading: false, failed: false })
})

test('messages that arrive while older ones load are neither lost nor shown twice', async () => {
  const { said, say, messages, history, shown } = openChat(40)
  await history.update()
  const older = history.loadOlder()
  say(1)
  // The room is now longer than when the request began, so `loadOlder` drops its expected number
  // and looks for the overlap itself.
  const arrived = newMessage({ isItMe: false, contentType: 'string', content: said.at(-1) })
  messages.value = [...messages.value, arrived]
  await older
  await history.update()
  expect(shown()).toEqual(said.slice(-shown().length))
  while (!history.complete) await history.loadOlder()
  expect(shown()).toEqual(said)
})

test('the same words, said twice while the history loads, are shown twice', async () => {
  const { said, messages, history, shown } = openChat(3)
  await history.update()
  said.push('请稍等')
  // `update` notes the shown messages before it waits, so both arrivals count as later ones. The
  // single new row removes one of them.
  const answer = history.update()
  const arrived = () => newMessage({ isItMe: false, contentType: 'string', content: '请稍等' })
  messages.value = [...messages.value, arrived(), arrived()]
  await answer
  expect(shown()).toEqual(['1', '2', '3', '请稍等', '请稍等'])
})

test('a customer reads once why there are no messages, and again after another try', async () => {
  const { said, faults, history, shown } = openChat(3)
  const refusal = { code: -1, message: '消息服务升级中' }
  faults.push(refusal, refusal, refusal)
  const reasons: string[] = []
  // No page is shown yet, so `loadOlder` also asks for the newest page, but it forgets the last
  // reason first.
  for (const ask of [history.update, history.update, history.loadOlder]) {
    notice.title = ''
    await ask()
    reasons.push(notice.title)
    expect(history).toMatchObject({ opened: true, loading: false, failed: true })
  }
  expect(reasons).toEqual([refusal.message, '', refusal.message])
  await history.loadOlder()
  expect(shown()).toEqual(said)
  expect(history.failed).toBe(false)
})
