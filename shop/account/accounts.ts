/*
 * Keeps the shop's members and logins in memory and bundles them with the captchas, SMS codes and
 * login guard. A login is a random token that `sessions` maps to a member id, and `memberOf`
 * follows it back to the member on each call. Ending a login therefore only takes removing its
 * token.
 */
import { randomBytes } from 'node:crypto'
import { createCancellations } from './cancellations.ts'
import { createCaptchas } from './captchas.ts'
import { createLoginGuard } from './loginGuard.ts'
import type { Member } from './members.ts'
import { registerConfig, seedMembers } from './seed.ts'
import { createSmsCodes, type Message } from './smsCodes.ts'

/** All accounts and logins. `onMessage` is called with every SMS. */
export function createAccounts(onMessage?: (message: Message) => void) {
  const members = seedMembers()
  /** Login token to member id. */
  const sessions = new Map<string, number>()
  const outbox: Message[] = []
  const deliver = (message: Message) => {
    // Recorded first, so the outbox has the message even if the callback throws.
    outbox.push(message)
    onMessage?.(message)
  }
  return {
    members,
    sessions,
    outbox,
    registerConfig: { ...registerConfig },
    cancellations: createCancellations(),
    captchas: createCaptchas(),
    smsCodes: createSmsCodes(deliver),
    loginGuard: createLoginGuard(),
    logIn({ member_id }: Member): string {
      const token = randomBytes(24).toString('hex')
      // Earlier tokens stay valid, so a member can be logged in several times at once.
      sessions.set(token, member_id)
      return token
    },
    /** Ends the logins of a member, except for one. */
    logOut({ member_id }: Member, kept?: string) {
      // Without `kept`, no token matches the exception, and all of the member's logins end.
      for (const [token, id] of sessions) if (id === member_id && token !== kept) sessions.delete(token)
    },
    // An unknown token yields undefined, which equals no member's id.
    memberOf: (token = '') => members.find(({ member_id }) => member_id === sessions.get(token)),
    addMember(fields: Omit<Member, 'member_id' | 'reg_time'>): Member {
      // One above the highest id: after 103 comes 104.
      const member_id = Math.max(...members.map((member) => member.member_id)) + 1
      const member = { member_id, reg_time: Math.floor(Date.now() / 1000), ...fields }
      members.push(member)
      return member
    },
  }
}
