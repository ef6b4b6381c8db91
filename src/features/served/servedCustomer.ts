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

/** When the salesman was found to have got another customer elsewhere, such as on another phone, in milliseconds. */
const changedElsewhere = stored('customerChangedElsewhere', 0)

async function askCustomer() {
  const user = currentCustomer()
  // His last login may have known another one.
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

/** The question under way, by the user. */
const asked = new Map<number, ReturnType<typeof askCustomer>>()

/**
 * Asks whom the salesman orders for. The shop may have changed that, too, or he himself on another phone: then he is told.
 * Parts of a screen ask together, as an answer behind that change doesn't count.
 */
export function requestCustomer() {
  const user = currentCustomer()
  const reply = asked.get(user) ?? askCustomer().finally(() => asked.delete(user))
  asked.set(user, reply)
  return reply
}

/** Whether the salesman may have got another customer elsewhere since this time. */
export async function customerMayHaveChanged(since: number) {
  if (!servedCustomer.get()) return false
  const { code } = await requestCustomer()
  return code < 0 || (changedElsewhere.get() ?? 0) >= since
}

const present = (customer: Customer) =>
  customerName(customer) ? `现在的客户是${customerName(customer)}` : '现在未绑定客户'

/** Absent for who is known to be no salesman: he isn't asked about it. */
async function findServed(ask = requestCustomer) {
  // The shop may be busy, or the network away.
  if (!(await identifyMember())) return { code: -1, message: failedText, data: null }
  const record = knownMember()
  if (!isLoggedIn() || (record && record.staff_type !== 1)) return undefined
  const reply = await ask()
  // Who is refused both his record and a customer is no salesman.
  return record || reply.code >= 0 || !hasSpoken(busyAsLost(reply)) ? reply : undefined
}

/**
 * For a screen that sends something for the customer whom a salesman serves. The shop takes it for the customer whom it has bound
 * by then, and the salesman, or a colleague, may have changed that, also on another phone. What this returns is asked last, right
 * before sending: whether the customer still is the one whom the salesman means. If not, the salesman reads so, and nothing may
 * be sent.
 *
 * The salesman means the customer whom this phone has named to him last, not the one whom an answer under way is about to name,
 * even if the screen has loaded the new customer's data already. While the screen `follows`, it shows the new customer instead of
 * what was entered for the former one, and belongs to the new one as soon as the phone names him. What has been entered stays
 * with the customer named by then.
 */
export function useCustomerCheck(follows = () => false) {
  /** Absent until the phone knows. */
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
  // Also when nothing is left of what was entered for the former customer.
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
      // The question at the opening got lost. Now he knows for whom it is.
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
