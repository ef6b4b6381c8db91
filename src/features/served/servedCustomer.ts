import { watch } from 'vue'
import { identifyMember, knownMember } from '@/features/member/memberRecord'
import { showModal, showToast } from '@/platform/dialogs'
import { onShow } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { announceCustomer } from '@/services/replyReactions'
import { busyAsLost, failedText, hasSpoken, request, toastIfFailed } from '@/services/request'
import {
  changeCustomer,
  currentCustomer,
  customerKey,
  customerName,
  isLoggedIn,
  servedCustomer,
} from '@/services/session'
import { boundCustomer } from './contract'

type Customer = { username: string; nickname: string }

const nobody: Customer = { username: '', nickname: '' }

/** When the app last found that the salesman's customer was changed elsewhere, such as on another phone. In milliseconds. */
const changedElsewhere = stored('customerChangedElsewhere', 0)

async function askCustomer() {
  const user = currentCustomer()
  // Once the member is identified, `servedCustomer` has the customer of the salesman's last login, who may be a different one.
  const [reply] = await Promise.all([request(boundCustomer), identifyMember()])
  const customer = reply.data?.cusMember
  if (reply.code >= 0 && user === currentCustomer()) {
    const { username, nickname } = customer ?? nobody
    const former = servedCustomer.get()
    if (!former || customerKey(former) === customerKey({ username, nickname }))
      servedCustomer.set({ username, nickname })
    else {
      changeCustomer({ username, nickname })
      changedElsewhere.set(Date.now())
      announceCustomer()
    }
  }
  return { ...reply, data: customer ?? null }
}

/** The questions that are under way, by user. */
const asked = new Map<number, ReturnType<typeof askCustomer>>()

/**
 * Asks which customer the salesman orders for. The shop, or the salesman on another phone, may have changed that: then a message
 * says so. Parts of a screen share one question, because once an answer has changed the customer, all other answers are dropped.
 */
export function requestCustomer() {
  const user = currentCustomer()
  const reply = asked.get(user) ?? askCustomer().finally(() => asked.delete(user))
  asked.set(user, reply)
  return reply
}

/** Whether the salesman's customer may have been changed elsewhere since this time. */
export async function customerMayHaveChanged(since: number) {
  if (!servedCustomer.get()) return false
  const { code } = await requestCustomer()
  return code < 0 || (changedElsewhere.get() ?? 0) >= since
}

const present = (customer: Customer) =>
  customerName(customer) ? `现在的客户是${customerName(customer)}` : '现在未绑定客户'

/** Asks for the salesman's customer. Absent if the user is known to be no salesman. */
async function findServed(ask = requestCustomer) {
  // The shop may be busy, or the network down.
  if (!(await identifyMember())) return { code: -1, message: failedText, data: null }
  const record = knownMember()
  if (!isLoggedIn() || (record && record.staff_type !== 1)) return undefined
  const reply = await ask()
  // If the shop refuses both the user's record and a customer, the user is no salesman.
  return record || reply.code >= 0 || !hasSpoken(busyAsLost(reply)) ? reply : undefined
}

/**
 * For screens that send something for a salesman's customer. The shop assigns it to the customer who is bound to the salesman at
 * that moment. The salesman or a colleague may have changed that, even on another phone. So call the returned function last,
 * right before sending. It resolves with whether the bound customer is still the one whom the salesman means. If not, the
 * salesman reads so, and nothing may be sent.
 *
 * The salesman means the customer whom this phone has named last. This holds even if the screen has already loaded the data of a
 * new customer whom the phone is only about to name. While the screen `follows`, it belongs to each new customer as soon as the
 * phone names that one. A form for a single customer, such as that of a postal address, doesn't follow once it has entries.
 */
export function useCustomerCheck(follows = () => false) {
  /** The customer whom the salesman means. Absent until the phone knows. */
  let meant = servedCustomer.get()
  let question: Promise<void> | undefined
  const adopt = () => {
    if (!meant || follows()) meant = servedCustomer.get()
  }
  function learn() {
    adopt()
    if (!meant || follows()) question = findServed().then(adopt)
  }
  onShow(learn)
  // The screen follows again when nothing is left of what was entered for the former customer.
  watch([currentCustomer, follows], learn)

  return async () => {
    if (!meant) await question
    const customer = meant
    const reply = await findServed(askCustomer)
    if (!reply) return true
    if (toastIfFailed(reply)) return false
    const bound = reply.data ?? nobody
    if (customer && customerKey(bound) === customerKey(customer)) return true
    if (!customer) {
      // The question at the opening got lost, so the salesman only reads now who the customer is.
      adopt()
      showToast({ title: `${present(bound)}，请核对后重试` })
    } else if (!follows()) {
      const name = customerName(customer)
      void showModal({
        title: '客户已切换，未提交',
        content: `此页${name ? `是为${name}打开的` : '打开时未绑定客户'}，${present(bound)}。请${name && '切换回原客户再提交，或'}返回后重新打开`,
        showCancel: false,
      })
    }
    return false
  }
}
