/*
 * Works out the rights for a menu, asking the shop only about features that the menu really
 * contains. Each feature has its own load with a condition, and the computed result combines their
 * data, with a fallback for as long as an answer is absent.
 */
import { computed } from 'vue'
import {
  checkIsVerifier,
  fenxiaoBasics,
  signStatus,
  withdrawConfig,
  type MemberMenuEntry,
} from '@/features/member/contract'
import { appState } from '@/services/appState'
import type { Endpoint, NoFields } from '@/services/endpoint'
import { request } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { useCentreLoad } from './useCentreLoad'

/** Whether the features that a menu leads to are available, by the `tag` of the entry. */
export function useMenuRights(menu: () => MemberMenuEntry[]) {
  const isWanted = (tag: string) => menu().some((entry) => entry.tag === tag)

  /** The settings of an add-on. */
  const useAddon = <Data>(addon: string, settings: Endpoint<NoFields, Data, object>) =>
    useCentreLoad(() => request(settings), {
      // Both must hold: an add-on that is on but has no entry in the menu costs no request.
      when: () => appState.isOn(addon) && isWanted(addon),
    })
  const signIn = useAddon('membersignin', signStatus)
  const withdrawal = useAddon('memberwithdraw', withdrawConfig)
  const distribution = useAddon('fenxiao', fenxiaoBasics)

  const verifier = useCentreLoad(
    async () => {
      const reply = await request(checkIsVerifier)
      // The code becomes the data, so a refusal with code -1 is stored as false. That is why any
      // answered reply counts as a success below.
      return { ...reply, data: reply.code >= 0 }
    },
    { when: () => isLoggedIn() && isWanted('verifier'), succeeded: ({ answered }) => answered },
  )

  return computed(() => ({
    fenxiao: appState.isOn('fenxiao') && (distribution.data?.level ?? 0) > 0,
    memberwithdraw: withdrawal.data?.is_use === 1,
    // Until the shop says otherwise.
    membersignin: (signIn.data?.is_use ?? 1) === 1,
    verifier: verifier.data ?? false,
    memberrecommend: appState.isOn('memberrecommend'),
  }))
}
