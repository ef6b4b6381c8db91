import { randomBytes, randomInt } from 'node:crypto'
import { isMobile } from '../../src/ui/form/formValidator.ts'
import { Refusal } from '../refusal.ts'

/** An SMS that the real shop would have sent. */
export interface Message {
  mobile: string
  text: string
  code: string
}

/** A code is only valid for the purpose it was sent for. */
type Purpose = '登录' | '注册' | '找回密码' | '绑定手机' | '修改密码' | '支付密码'

interface CodeFields {
  key?: string
  mobile?: string
  code?: string
}

interface PendingCode {
  mobile: string
  purpose: Purpose
  code: string
  expires: number
  wrongTries: number
  isVerified?: boolean
}

const minutes = 5
const mostTries = 5
/** The most unused codes for one number, against flooding and guessing. */
const mostWaiting = 5

/** Unused SMS codes, by key. */
export function createSmsCodes(deliver: (message: Message) => void) {
  const pending = new Map<string, PendingCode>()

  /** A right code stays valid. */
  function check({ key = '', mobile, code }: CodeFields, purpose: Purpose) {
    const sent = pending.get(key)
    if (!sent || sent.mobile !== mobile || sent.purpose !== purpose) throw new Refusal('请先获取动态码')
    if (sent.expires < Date.now() || sent.wrongTries >= mostTries) {
      throw new Refusal('动态码已失效，请重新获取')
    }
    if (sent.code === code) return
    sent.wrongTries += 1
    throw new Refusal('动态码错误')
  }

  return {
    pending,
    send(mobile = '', purpose: Purpose) {
      if (!isMobile(mobile)) throw new Refusal('请输入正确的手机号')
      const waiting = [...pending.values()].filter(
        (sent) => sent.mobile === mobile && sent.expires > Date.now(),
      )
      if (waiting.length >= mostWaiting) throw new Refusal('获取动态码过于频繁，请稍后再试')
      const key = randomBytes(16).toString('hex')
      const code = String(randomInt(10_000)).padStart(4, '0')
      pending.set(key, { mobile, purpose, code, expires: Date.now() + minutes * 60_000, wrongTries: 0 })
      deliver({ mobile, code, text: `您的${purpose}动态码是${code}，${minutes}分钟内有效，请勿告诉他人。` })
      return { key }
    },
    /** Checks a code that is used in a later request. This works once. */
    verify(fields: CodeFields, purpose: Purpose) {
      check(fields, purpose)
      const sent = pending.get(fields.key ?? '')
      if (sent?.isVerified) throw new Refusal('动态码已使用，请重新获取')
      if (sent) sent.isVerified = true
    },
    /** A right code can be used once. */
    use(fields: CodeFields, purpose: Purpose) {
      check(fields, purpose)
      pending.delete(fields.key ?? '')
    },
  }
}
