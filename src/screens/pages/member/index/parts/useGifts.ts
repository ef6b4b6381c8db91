/*
 * Asks for a waiting gift for each add-on whenever the customer centre loads, claims it at once
 * and queues its popup when the claim succeeds. If the reply to a claim is lost, the gift is
 * remembered, and the next load settles whether it was received. The two kinds of gift share all
 * of this and differ only in their endpoints and in how an answer is read.
 */
import { reactive } from 'vue'
import type { MemberInfo } from '@/features/member/contract'
import {
  birthdayGift,
  festivalGifts,
  receiveBirthdayGift,
  receiveFestivalGift,
} from '@/features/member/rewardContract'
import { appState } from '@/services/appState'
import type { Endpoint, NoFields, Reply } from '@/services/endpoint'
import { request, toastIfFailed } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { birthdayGiftOf, festivalGiftOf, type Gift } from './gifts'
import { useCentreLoad } from './useCentreLoad'

/** Receives the gifts that wait for the member, and shows them one after the other. */
export function useGifts(member: () => MemberInfo, received: () => void) {
  /** By add-on. A closed gift stays, so that its popup isn't empty while it disappears. */
  const gifts = reactive(new Map<string, Gift>())
  // The add-ons whose popups are due, in order. Only the first is open, and closing it lets the
  // next one appear.
  const open = reactive<string[]>([])

  function useGift<Data>(
    addon: string,
    config: Endpoint<NoFields, Data, object>,
    read: (data: Data) => { gift: Gift; receive: () => Promise<Reply> } | undefined,
  ) {
    /** The answer got lost, so nobody knows yet whether the member has received this gift. */
    let unsure: Gift | undefined
    const receiveOnce = sendOnce((receive: () => Promise<Reply>) => receive(), {
      ask: () => request(config),
      // A gift that is no longer offered counts as received.
      isDone: (data) => !read(data),
    })

    const { run: claim } = useAction(async (gift: Gift, receive: () => Promise<Reply>) => {
      const reply = await receiveOnce(receive)
      // This has to come before the gift is shown, as showing it clears the memory again.
      unsure = reply.lost ? gift : undefined
      if (!toastIfFailed(reply)) show(gift)
    })
    function show(gift: Gift) {
      unsure = undefined
      gifts.set(addon, gift)
      // A gift shown again replaces the earlier one of its add-on but doesn't take a second place
      // in the queue.
      if (!open.includes(addon)) open.push(addon)
      received()
    }
    useCentreLoad(() => request(config), {
      when: () => isLoggedIn() && appState.isOn(addon),
      loaded({ data }) {
        // A gift that still waits is claimed, even after a lost reply. Only when none waits any
        // more does a remembered gift count as received, and it is shown without another claim.
        const waiting = read(data)
        if (waiting) void claim(waiting.gift, waiting.receive)
        else if (unsure) show(unsure)
      },
    })
  }

  useGift('birthdaygift', birthdayGift, (record) =>
    record?.flag === 1
      ? {
          gift: birthdayGiftOf(record),
          receive: () => request(receiveBirthdayGift, { id: record.id }),
        }
      : undefined,
  )
  // Only the first festival of the list is considered; an empty list gives no record and so no
  // gift. The nickname is read when the answer arrives, not when the screen is set up.
  useGift('scenefestival', festivalGifts, ([record]) =>
    record?.flag === 1
      ? {
          gift: festivalGiftOf(record, member().nickname),
          receive: () => request(receiveFestivalGift, { festival_id: record.festival_id }),
        }
      : undefined,
  )

  return { gifts, isOpen: (addon: string) => open[0] === addon, close: () => open.shift() }
}
