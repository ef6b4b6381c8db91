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

/** Makes an endpoint fail, to test the app with. */
export interface Fault {
  /** Refuse, answer late, never answer, or answer with an error page. */
  kind: 'refuse' | 'late' | 'silent' | 'rubbish'
  message?: string
  /** The refusal's code; -1 unless given. */
  code?: number
  /** Milliseconds of a late answer; 3 seconds unless given. */
  delay?: number
  /** How many requests fail; all of them unless given. */
  times?: number
}

/** An SMS that a real shop would have sent. */
export interface Message {
  mobile: string
  text: string
  code: string
}

export interface Upload {
  type: string
  bytes: Uint8Array<ArrayBuffer>
}

/** The shop's memory, fresh at every start. `onMessage` gets every SMS. */
export function createState(onMessage?: (message: Message) => void) {
  const members = seedMembers()
  const sessions = new Map<string, number>()
  /** Salesman id to the id of the customer he orders for. */
  const bindings = new Map([[15, 101]])
  const outbox: Message[] = []
  const deliver = (message: Message) => {
    outbox.push(message)
    onMessage?.(message)
  }
  return {
    members,
    /** Login token to member id. */
    sessions,
    bindings,
    boundCustomer: (salesman: Member) =>
      members.find((member) => member.member_id === bindings.get(salesman.member_id)),
    outbox,
    registerConfig: { ...registerConfig },
    captchas: createCaptchas(),
    smsCodes: createSmsCodes(deliver),
    loginGuard: createLoginGuard(),
    /** Documents and uploaded files by path, as in `upload/a.jpg`. */
    uploads: new Map<string, Upload>([...documents, ['upload/package/mall.apk', appPackage]]),
    qualifications: createQualifications(),
    appVersion: { ...appVersion },
    /** Page editor layouts by name. */
    layouts: new Map<string, object>(Object.entries(layouts)),
    /** The layout for the home screen. */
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
