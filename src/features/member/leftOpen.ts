import { computed, ref } from 'vue'
import { isMonthOld, stored } from '@/platform/storage'
import { currentCustomer, isMemberKnown, isOwnLogin, loginTime } from '@/services/session'
import { identifyMember } from './memberRecord'

/**
 * Things that members have begun on this phone and whose end isn't known yet, such as payments. They outlast a reload. They are
 * there again in the member's next login, even if others have used the phone in between. Changes from other tabs show here, too.
 */
export function leftOpen<Thing extends object>(key: string, example: Thing) {
  /** With the time when it was last put here, in milliseconds, and the login. */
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

  /** Changes the things of all members, not only the user's own. */
  function change(how: (all: Open[]) => Open[]) {
    saved.set(how(read()))
    refresh()
  }

  return {
    change,
    /** The user's own things. Those from earlier logins are missing until the shop has said who the user is. */
    own: () => own.value,
    /** All things that may be the user's. Until the shop has said who the user is, those of other members are among them. */
    possible: () => read().filter(({ login }) => isOwnLogin(login) || !isMemberKnown()),
    /** Adds something, and removes what it replaces. */
    put(thing: Thing, replaces: (other: Open) => boolean) {
      const open = { ...thing, time: Date.now(), login: loginTime() }
      change((all) => [...all.filter((other) => !replaces(other)), open])
      // The next login has to know which member this belongs to.
      void identifyMember()
      return open
    },
    /**
     * Asks the shop who the user is, so that `own` is complete, and takes in what other tabs have just changed. Resolves with
     * false when the shop doesn't answer.
     */
    async find() {
      const isKnown = !read().length || (await identifyMember())
      refresh()
      return isKnown
    },
  }
}
