import { stored } from '@/platform/storage'
import { request } from '@/services/request'
import { currentLogin, isLoggedIn, loginTime, personal } from '@/services/session'
import { memberInfo, noMember } from './contract'

const userInfo = personal('userInfo', noMember, ['login'])

/** The member as last loaded, also without a connection; absent for visitors. */
export const knownMember = () => (isLoggedIn() ? userInfo.get() : undefined)

/** Whose the last logins on this phone were, by the times when they began. */
const logins = stored('logins', [{ time: 0, member_id: 0 }])
const memberIn = (login: number) => logins.get()?.find(({ time }) => time === login)?.member_id ?? 0

/**
 * Whether what was begun in a login, as named by `loginTime`, belongs to the user: he may have logged in anew since, and
 * others in between.
 */
export const isOwn = (login: number) =>
  login === loginTime() || (memberIn(login) !== 0 && memberIn(login) === memberIn(loginTime()))

/** Loads the member, as in `useLoad(requestMember)`. */
export async function requestMember() {
  const login = currentLogin()
  const reply = await request(memberInfo)
  const data = reply.data && { ...reply.data, password: Number(reply.data.password ?? 0) === 0 ? 0 : 1 }
  if (data && reply.code >= 0 && login === currentLogin()) {
    userInfo.set(data)
    const others = (logins.get() ?? []).filter(({ time }) => time !== loginTime())
    logins.set([...others.slice(-30), { time: loginTime(), member_id: data.member_id }])
  }
  return { ...reply, data }
}

/** After a login the shop has to tell whose it is. */
export const isMemberKnown = () => !isLoggedIn() || memberIn(loginTime()) !== 0

/** The questions for the member that are under way, by login. */
const questions = new Map<number, Promise<boolean>>()

/** Resolves with false when the shop's answer got lost. */
export async function findMember() {
  if (isMemberKnown()) return true
  const login = currentLogin()
  const question =
    questions.get(login) ??
    requestMember()
      .then(({ answered }) => answered)
      .finally(() => questions.delete(login))
  questions.set(login, question)
  return question
}
