import { Refusal } from '../refusal.ts'

const freeTries = 5
const firstPause = 30_000

/** Slows down password guessing: from the fifth wrong try in a row on, the pause doubles each time. */
export function createLoginGuard() {
  const wrong = new Map<string, { tries: number; until: number }>()
  return {
    check(username: string) {
      const seconds = Math.ceil(((wrong.get(username)?.until ?? 0) - Date.now()) / 1000)
      if (seconds > 0) throw new Refusal(`密码错误次数过多，请${seconds}秒后再试`)
    },
    failed(username: string) {
      const tries = (wrong.get(username)?.tries ?? 0) + 1
      const pause = tries < freeTries ? 0 : firstPause * 2 ** (tries - freeTries)
      wrong.set(username, { tries, until: Date.now() + pause })
    },
    succeeded: (username: string) => wrong.delete(username),
  }
}
