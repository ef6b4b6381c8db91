import { computed, ref } from 'vue'
import { isMonthOld, stored } from '@/platform/storage'
import { currentCustomer, isMemberKnown, isOwnLogin, loginTime } from '@/services/session'
import { identifyMember } from './memberRecord'

/**
 * What members have begun on this phone and nobody knows the end of yet, such as payments. It outlasts a reload, is there again
 * in the member's next login, whoever uses the phone in between, and follows what other tabs change.
 */
export function leftOpen<Thing extends object>(key: string, example: Thing) {
  /** With the time when it began, in milliseconds, and the login. */
  type Open = Thing & { time: number; login: number }
  const saved = stored<Open[]>(key, [{ ...example, time: 0, login: 0 }])
  const changes = ref(0)
  const refresh = () => {
    changes.value++
  }
  window.addEventListener('storage', refresh)

  const read = () => (saved.get() ?? []).filter((open) => !isMonthOld(open))
  const own = computed(() => {
    void [changes.value, currentCustomer()]
    return read().filter(({ login }) => isOwnLogin(login))
  })

  /** Also what isn't the user's. */
  function change(how: (all: Open[]) => Open[]) {
    saved.set(how(read()))
    refresh()
  }

  return {
    change,
    /** What is the user's, as far as it is known who he is. */
    own: () => own.value,
    /** What may be the user's: after a login only the shop knows who he is. */
    possible: () => read().filter(({ login }) => isOwnLogin(login) || !isMemberKnown()),
    /** Adds something in the place of what it replaces. */
    put(thing: Thing, replaces: (other: Open) => boolean) {
      const open = { ...thing, time: Date.now(), login: loginTime() }
      change((all) => [...all.filter((other) => !replaces(other)), open])
      // His next login has to know whose it is.
      void identifyMember()
      return open
    },
    /** Finds out what is the user's, also if another tab has just changed it. Resolves with false when the shop doesn't answer. */
    async find() {
      const isKnown = !read().length || (await identifyMember())
      refresh()
      return isKnown
    },
  }
}
