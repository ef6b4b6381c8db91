import { request } from '@/services/request'
import { currentLogin, personal, storedToken } from '@/services/session'
import { memberInfo, noMember } from './contract'

const userInfo = personal('userInfo', noMember, ['login'])

/** The member as last loaded, also without a connection; absent for visitors. */
export const knownMember = () => (storedToken() ? userInfo.get() : undefined)

/** Loads the member, as in `useLoad(requestMember)`. */
export async function requestMember() {
  const login = currentLogin()
  const reply = await request(memberInfo)
  const data = reply.data && { ...reply.data, password: Number(reply.data.password ?? 0) === 0 ? 0 : 1 }
  if (data && reply.code >= 0 && login === currentLogin()) userInfo.set(data)
  return { ...reply, data }
}
