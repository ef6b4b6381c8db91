import { reactive, type Ref } from 'vue'
import { chatDialogs } from '@/features/support/chatContract'
import { showToast } from '@/platform/dialogs'
import { newestOnly } from '@/platform/newest'
import { request } from '@/services/request'
import { fromHistory, isOffer, withoutArrived, withoutShown, type ChatMessage } from './messages'

const limit = 15

/** Only the room knows of it yet. */
const isOwn = (message: ChatMessage) => isOffer(message) || !message.sendStatus

/** What was said before, put in front of the room's messages page by page. */
export function useChatHistory(messages: Ref<ChatMessage[]>, servicerId: Ref<number>) {
  const begin = newestOnly()
  /** The newest page is still to come. */
  let isBehind = true
  /** It has come before. */
  let isKnown = false
  const history = reactive({
    /** The first page was answered, well or not. */
    opened: false,
    loading: false,
    failed: false,
    complete: false,
    loadOlder: () => load(isBehind ? 0 : messages.value.filter((message) => !isOwn(message)).length),
    /** Loads the newest page in the place of all that is shown. */
    restart: () => load(0),
  })

  /** `known`: how many of the shop's newest messages are shown. */
  async function load(known: number) {
    const isNewest = begin()
    const before = new Set(messages.value)
    isBehind = !known
    Object.assign(history, { loading: true, failed: false, complete: false })
    const page = Math.floor(known / limit) + 1
    const { code, data, message } = await request(chatDialogs, {
      servicer_id: servicerId.value,
      page,
      limit,
      site_id: 0,
    })
    if (!isNewest()) return
    Object.assign(history, { opened: true, loading: false })
    if (code < 0 || !data) {
      history.failed = true
      showToast({ title: message })
      return
    }
    isBehind = false
    history.complete = data.list.length < limit
    const rows = data.list.map(fromHistory)
    if (known) {
      messages.value = [...withoutShown(rows, messages.value), ...messages.value]
    } else {
      const earlier = messages.value.filter((each) => before.has(each))
      const own = earlier.filter(isOwn)
      const said = earlier.filter((each) => !isOwn(each))
      const arrived = messages.value.filter((each) => !before.has(each))
      messages.value = [
        ...withoutShown(rows, arrived),
        ...(isKnown ? withoutArrived(own, rows, said) : own),
        ...arrived,
      ]
      isKnown = true
    }
  }

  return history
}
