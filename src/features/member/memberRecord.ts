import { personal } from '@/services/personal'
import { hasSpoken, inquire } from '@/services/request'
import { currentCustomer, isLoggedIn, isMemberKnown, nameMember } from '@/services/session'
import { memberInfo, noMember } from './contract'

const userInfo = personal('userInfo', noMember, ['login'])

/** The member as last loaded, even without a connection; absent for visitors. */
export const knownMember = () => (isLoggedIn() ? userInfo.get() : undefined)

/** Loads the member, as in `useLoad(requestMember)`. */
export async function requestMember() {
  const user = currentCustomer()
  const reply = await inquire(memberInfo)
  const data = reply.data && { ...reply.data, password: Number(reply.data.password ?? 0) === 0 ? 0 : 1 }
  if (data && reply.code >= 0 && user === currentCustomer()) {
    userInfo.set(data)
    nameMember(data.member_id)
  }
  return { ...reply, data }
}

/** The requests for the member that are under way, by user. */
const questions = new Map<number, Promise<boolean>>()

/** Asks the shop who the member is. Resolves with true if the shop has answered, even without a record of the member. */
export async function identifyMember() {
  if (isMemberKnown()) return true
  const user = currentCustomer()
  const question =
    questions.get(user) ??
    requestMember()
      // Codes above 0, such as 429, come from a server in front of the shop.
      .then((reply) => isMemberKnown() || (reply.code <= 0 && hasSpoken(reply)))
      .finally(() => questions.delete(user))
  questions.set(user, question)
  return question
}
