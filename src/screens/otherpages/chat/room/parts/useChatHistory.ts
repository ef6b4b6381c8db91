import { reactive, type Ref } from 'vue'
import { chatDialogs } from '@/features/support/chatContract'
import { showToast } from '@/platform/dialogs'
import { newestOnly } from '@/platform/newest'
import { request } from '@/services/request'
import { fromHistory, overlap, withoutArrived, type ChatMessage } from './messages'

const limit = 15

/** Fewer matching messages than this may match by chance. */
const proof = 3

/**
 * Adds the messages that the shop has: older ones, page by page, before those in the room, and the newest ones after them.
 * `isOwn` finds the messages that may only be in the room so far.
 */
export function useChatHistory(
  messages: Ref<ChatMessage[]>,
  servicerId: Ref<number>,
  isOwn: (message: ChatMessage) => boolean,
) {
  const beginNewest = newestOnly()
  const beginOlder = newestOnly()
  /** How many pages are shown. */
  let pages = 0
  /** The reason that was shown last. The shop is asked again and again, but the user reads the same reason only once. */
  let shownReason = ''
  const history = reactive({
    /** The first request for messages has ended, successfully or not. */
    opened: false,
    loading: false,
    failed: false,
    complete: false,
    loadOlder() {
      // The user has tried again, so the same reason is shown once more.
      shownReason = ''
      return pages ? loadOlder() : update()
    },
    update,
  })

  const known = () => messages.value.filter((message) => !isOwn(message))
  const ask = (page: number) =>
    request(chatDialogs, { servicer_id: servicerId.value, page, limit, site_id: 0 })

  function fail(message: string) {
    Object.assign(history, { loading: false, failed: true })
    if (message !== shownReason) showToast({ title: message })
    shownReason = message
  }

  /** Adds the messages of the newest page that aren't shown yet, without scrolling: the user may be reading older ones. */
  async function update() {
    const isNewest = beginNewest()
    const shown = known()
    if (!pages) Object.assign(history, { loading: true, failed: false })
    const { code, data, message } = await ask(1)
    if (!isNewest()) return
    history.opened = true
    if (code < 0 || !data) {
      if (!pages) fail(message)
      return
    }
    const rows = data.list.map(fromHistory)
    const ids = new Set(shown.map(({ id }) => id))
    const since = messages.value.filter(({ id }) => !ids.has(id))
    const shared = overlap(shown, rows)
    const isWhole = rows.length < limit
    if (pages && (shared >= proof || (isWhole && shared === shown.length))) {
      const fresh = rows.slice(shared)
      messages.value = [...shown, ...fresh, ...withoutArrived(since, fresh)]
      return
    }
    // The page replaces the shown messages. A short page is the whole chat. Otherwise so much is new that messages may be missing
    // between the two. On the first load, nobody knows what is new, so the messages that may only be in the room all stay.
    const own = pages ? [] : since.filter(isOwn)
    const others = since.filter((each) => !own.includes(each))
    // Only rows that are new can be the messages sent since: the customer may have sent the same text before.
    const fresh = withoutArrived(rows, shown.slice(-limit))
    messages.value = [...rows, ...own, ...withoutArrived(others, fresh)]
    beginOlder()
    pages = 1
    Object.assign(history, { loading: false, complete: isWhole })
  }

  async function loadOlder() {
    const isNewest = beginOlder()
    const { length } = known()
    // New messages push older ones to later pages.
    const page = Math.max(Math.floor(length / limit), pages) + 1
    Object.assign(history, { loading: true, failed: false })
    const { code, data, message } = await ask(page)
    if (!isNewest()) return
    if (code < 0 || !data) return fail(message)
    const rows = data.list.map(fromHistory)
    const shown = known()
    const expected = Math.max(length - (page - 1) * limit, 0)
    const shared = overlap(rows, shown, shown.length === length ? expected : undefined)
    messages.value = [...rows.slice(0, rows.length - shared), ...messages.value]
    pages = page
    Object.assign(history, { loading: false, complete: rows.length < limit })
  }

  return history
}
