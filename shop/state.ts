import { randomBytes } from 'node:crypto'
import { createCaptchas } from './captchas.ts'
import { createLoginGuard } from './loginGuard.ts'
import { seedMembers, type Member } from './members.ts'
import { createQualifications } from './qualifications.ts'
import { appPackage, appVersion } from './seed/appVersion.ts'
import { documents } from './seed/documents.ts'
import { layouts } from './seed/layouts/index.ts'
import { registerConfig } from './seed/registration.ts'
import { createSmsCodes } from './smsCodes.ts'

/** How an endpoint can be made to fail, for trying the roads that fail. */
export interface Fault {
  /** Say no, answer late, never answer, or answer with something that is no reply. */
  kind: 'refuse' | 'late' | 'silent' | 'rubbish'
  /** The refusal's text. */
  message?: string
  /** The refusal's code; -1 unless given. */
  code?: number
  /** Milliseconds of a late answer; 3 seconds unless given. */
  delay?: number
  /** How many requests it befalls; all of them unless given. */
  times?: number
}

/** An SMS that a real shop would have sent. */
export interface Message {
  mobile: string
  text: string
  code: string
}

/** An uploaded file, given back as it came. */
export interface Upload {
  type: string
  bytes: Uint8Array<ArrayBuffer>
}

/** All that the shop remembers. It starts afresh with every start. `onMessage` hears of every SMS. */
export function createState(onMessage?: (message: Message) => void) {
  const members = seedMembers()
  const sessions = new Map<string, number>()
  /** The customer for whom each salesman orders, both by their ids. */
  const bindings = new Map([[15, 101]])
  const outbox: Message[] = []
  const deliver = (message: Message) => {
    outbox.push(message)
    onMessage?.(message)
  }
  return {
    members,
    /** Login tokens and whose they are. */
    sessions,
    bindings,
    boundCustomer: (salesman: Member) =>
      members.find((member) => member.member_id === bindings.get(salesman.member_id)),
    outbox,
    registerConfig: { ...registerConfig },
    captchas: createCaptchas(),
    smsCodes: createSmsCodes(deliver),
    loginGuard: createLoginGuard(),
    /** The shop's documents and what users have uploaded, by its path: `upload/…`, without a size. */
    uploads: new Map<string, Upload>([...documents, ['upload/package/mall.apk', appPackage]]),
    qualifications: createQualifications(),
    /** The newest version of the app. */
    appVersion: { ...appVersion },
    /** Composed screens, by name. */
    layouts: new Map<string, object>(Object.entries(layouts)),
    /** The one that the home screen shows. */
    homeLayout: 'DIYVIEW_INDEX',
    faults: new Map<string, Fault>(),
    logIn(member: Member): string {
      const token = randomBytes(24).toString('hex')
      sessions.set(token, member.member_id)
      return token
    },
    addMember(fields: Omit<Member, 'member_id'>): Member {
      const member_id = Math.max(...members.map((member) => member.member_id)) + 1
      const member = { member_id, ...fields }
      members.push(member)
      return member
    },
    memberOf: (token?: string) => members.find((member) => member.member_id === sessions.get(token ?? '')),
  }
}

export type ShopState = ReturnType<typeof createState>
