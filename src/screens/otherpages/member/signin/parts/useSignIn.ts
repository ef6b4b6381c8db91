/*
 * Loads the member, today's state, the totals, the rules and whether sign-in is open, each on its
 * own, and derives the shown figures from them. Signing in changes the local state at once, then
 * fetches the shop's own figures again. The points for the next sign-in follow from the streak, so
 * they move on by themselves when it grows.
 */
import { computed, ref } from 'vue'
import { signStatus } from '@/features/member/contract'
import { signedToday, signIn, signInAward } from '@/features/member/rewardContract'
import { useMemberInfo } from '@/features/member/useMemberInfo'
import { accountSum } from '@/features/wallet/contract'
import { showToast } from '@/platform/dialogs'
import { useStillHere } from '@/platform/screens'
import { request, toastIfFailed } from '@/services/request'
import { timeStampTurnTime } from '@/services/time'
import { useAction } from '@/ui/form/useAction'
import { openPopup } from '@/ui/popups/openPopup'
import { useLoad } from '@/ui/states/useLoad'
import SignedPopup from './SignedPopup.vue'
import { pointsOn } from './streak'

/** The member's streak, what it has brought, and today's sign-in. */
export function useSignIn() {
  // Taken during setup, as the sign-in needs it only after waiting for the shop.
  const ifStillHere = useStillHere()
  const sumOf = (account_type: string) =>
    useLoad(() => request(accountSum, { account_type, from_type: 'signin' }))

  const member = useMemberInfo()
  /** By the shop's clock. */
  const today = ref('')
  const hasSign = useLoad(() => request(signedToday), {
    loaded({ timestamp }) {
      // Runs after each load, so the date also moves on when the state is fetched again on a later
      // day.
      today.value = timeStampTurnTime(timestamp, true)
    },
  })
  const signPoint = sumOf('point')
  const signGrowth = sumOf('growth')
  const award = useLoad(() => request(signInAward))
  const status = useLoad(() => request(signStatus))

  const signDaysSeries = computed(() => member.data?.sign_days_series ?? 0)
  // The streak includes today once the member has signed in. The day after it is therefore today
  // before the sign-in and tomorrow afterwards: a streak of 2 asks for day 3.
  const pointTomorrow = computed(() => pointsOn(award.data?.reward ?? [], signDaysSeries.value + 1))
  const totals = computed(() => [
    { name: '累计签到积分', value: Math.trunc(signPoint.data ?? 0) },
    { name: '累计签到成长值', value: Math.trunc(signGrowth.data ?? 0) },
  ])
  // Only a clear 0 closes it. While the status is loading or unknown, the shop decides.
  const isClosed = computed(() => status.data?.is_use === 0)

  const { run: sign, busy } = useAction(async () => {
    if (isClosed.value) return showToast({ title: '签到未开启' })
    if (hasSign.data) return
    const reply = await request(signIn)
    if (toastIfFailed(reply)) {
      // The member may be signed in all the same, from here or from a different phone.
      for (const changed of [hasSign, member, signPoint, signGrowth]) void changed.load()
      return
    }
    // Disables another sign-in right away, without waiting for a request.
    hasSign.data = 1
    // Until the shop's own count arrives.
    if (member.data) member.data = { ...member.data, sign_days_series: signDaysSeries.value + 1 }
    for (const changed of [member, signPoint, signGrowth]) void changed.load()
    // Must come after the streak has grown: from 2 to 3, it now gives the points of day 4. Read
    // earlier, it would repeat today's.
    const signed = { reward: reply.data, tomorrow: pointTomorrow.value }
    // If the member has left meanwhile, the sign-in still counts, but no popup opens over another
    // screen.
    ifStillHere(() => openPopup(SignedPopup, signed))
  })

  return {
    member,
    today,
    hasSign,
    totals,
    award,
    signDaysSeries,
    pointTomorrow,
    isClosed,
    sign,
    busy,
  }
}
