import { randomBytes, randomInt } from 'node:crypto'
import type { Captcha } from '../../src/features/account/contract.ts'
import { Refusal } from '../refusal.ts'

/** Without characters that look alike, such as 1 and l. */
const characters = '2345678abcdefhkmnprstuvwxyz'
const lifetime = 5 * 60_000
const mostTries = 5

const pick = (choices: string) => choices.charAt(randomInt(choices.length))
const between = (least: number, most: number) => randomInt(least, most + 1)

function draw(answer: string) {
  const colour = () => `hsl(${between(0, 359)} 60% 32%)`
  const letters = [...answer].map(
    (letter, place) =>
      `<text x="${14 + place * 24}" y="${between(26, 32)}" fill="${colour()}" ` +
      `transform="rotate(${between(-18, 18)} ${20 + place * 24} 24)">${letter}</text>`,
  )
  const curves = [1, 2].map(
    () =>
      `<path d="M0 ${between(4, 36)}C40 ${between(0, 40)} 70 ${between(0, 40)} 110 ${between(4, 36)}" ` +
      `stroke="${colour()}" fill="none" opacity=".6"/>`,
  )
  const svg =
    '<svg xmlns="http://www.w3.org/2000/svg" width="110" height="40" font-family="Georgia,serif" font-size="26" ' +
    `font-weight="bold"><rect width="110" height="40" fill="#eef1f5"/>${letters.join('')}${curves.join('')}</svg>`
  // The real shop sends base64 with line breaks, which the app has to remove.
  const encoded = Buffer.from(svg).toString('base64').replace(/.{76}/g, '$&\r\n')
  return `data:image/svg+xml;base64,${encoded}`
}

export function createCaptchas() {
  const pending = new Map<string, { answer: string; expires: number; wrongTries: number }>()

  /** A right answer stays valid: one captcha may serve an SMS code and then the login itself. */
  function check(id = '', code = '') {
    const captcha = pending.get(id)
    if (!captcha || captcha.expires < Date.now() || captcha.wrongTries >= mostTries) {
      throw new Refusal('验证码已过期，请刷新后重试')
    }
    if (captcha.answer === code.trim().toLowerCase()) return
    captcha.wrongTries += 1
    throw new Refusal('验证码错误')
  }

  return {
    pending,
    /** Whether users need a captcha to log in. */
    isForLogin: true,
    issue(previous = ''): Captcha {
      pending.delete(previous)
      const id = randomBytes(12).toString('hex')
      const answer = Array.from({ length: 4 }, () => pick(characters)).join('')
      pending.set(id, { answer, expires: Date.now() + lifetime, wrongTries: 0 })
      return { id, img: draw(answer) }
    },
    check,
    /** Checks the answer and uses the captcha up, right or wrong. */
    use(id?: string, code?: string) {
      try {
        check(id, code)
      } finally {
        pending.delete(id ?? '')
      }
    },
  }
}
