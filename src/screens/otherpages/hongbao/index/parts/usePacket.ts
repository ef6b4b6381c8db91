/*
 * Holds the state of one red packet's page and the actions on it. The address gives the ids,
 * `info` loads the packet, and `getLaunch` and `join` change it on the server and then load it
 * again, so the page shows the server's view. `group_id` is shared by the requests, the login
 * address and the share link, and each load replaces it.
 */
import { computed, ref } from 'vue'
import { keepSharer } from '@/features/account/inviter'
import { openLogin } from '@/features/account/openLogin'
import {
  divideHongbao,
  hongbaoInfo,
  launchHongbao,
  type HongbaoInfo,
} from '@/features/games/hongbao/contract'
import { guolv, int } from '@/features/games/hongbao/words'
import { showToast } from '@/platform/dialogs'
import { formatAddress, useScreen, useStillHere } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { busyAsLost, request, toastIfFailed } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { openPopup } from '@/ui/popups/openPopup'
import { useLoad } from '@/ui/states/useLoad'
import { isInvited, memberIn, missingMembers, readPacketQuery } from './packet'
import PacketPopup from './PacketPopup.vue'

const path = '/otherpages/hongbao/index/index'

/** A red packet: the customer opens a group for it, invites others, or joins theirs. */
export function usePacket() {
  const screen = useScreen()
  const { hongbao_id, inviter_id, ...query } = readPacketQuery(screen.query)
  keepSharer(screen.query.source_member)
  let { group_id } = query
  const ifStillHere = useStillHere()

  // Reads `group_id` at the time of the call, so a load after launching asks for the new group.
  const askInfo = () => request(hongbaoInfo, { hongbao_id, inviter_id, group_id })

  /** When the group expires, by the phone's clock. */
  const groupEnd = ref(0)
  const info = useLoad(askInfo, {
    loaded({ data, timestamp }, isFirst) {
      group_id = data.group_info?.group_id ?? 0
      // Only the difference of the two server times is used, so a wrong clock on the phone does no
      // harm: an end 600 seconds after `timestamp` becomes 600,000 ms from now.
      groupEnd.value = Date.now() + ((data.group_info?.end_time ?? 0) - timestamp) * 1000
      // Only the first load may open the invitation; otherwise a customer who declined would be
      // asked again after a reload.
      if (isFirst && isInvited(data)) void join(data)
    },
  })
  const missing = computed(() => (info.data?.group_info ? missingMembers(info.data.group_info) : 0))

  const openPacket = (props: { head?: string; lines: string[]; money?: string; action: string }) =>
    ifStillHere(() => openPopup(PacketPopup, props))

  // Uses the long id names, which `readPacketQuery` reads when there is neither `scene` nor `hid`.
  // After the login the customer lands on the same packet.
  const logIn = (rest: object) =>
    ifStillHere(() => openLogin(formatAddress({ path, query: { hongbao_id: `${hongbao_id}`, ...rest } })))

  const launch = sendOnce(() => request(launchHongbao, { hongbao_id }), {
    ask: askInfo,
    // A group in the packet's info is the sign that the launch has worked.
    isDone: ({ group_info }) => group_info !== undefined,
  })
  const { run: getLaunch, busy: isLaunching } = useAction(async () => {
    if (!isLoggedIn()) return logIn({ group_id: '' })
    const reply = busyAsLost(await launch())
    if (reply.code < 0)
      return showToast({ title: reply.answered ? '红包已被瓜分完，下次再来吧' : reply.message })
    // Set before loading, since `askInfo` sends it along.
    group_id = reply.data
    return info.load()
  })

  const divide = sendOnce(() => request(divideHongbao, { group_id }), {
    ask: askInfo,
    isDone: (state) => memberIn(state) !== undefined,
  })
  const { run: join } = useAction(async (invitation: HongbaoInfo) => {
    // These values date from before joining; `info` may change during the steps below.
    const { inviter_info, group_info, money } = invitation
    const wantsToJoin = await openPacket({
      head: inviter_info?.headimg ?? '',
      lines: [
        guolv(inviter_info ? inviter_info.nickname : (group_info?.header_nickname ?? '')),
        '邀请你加入团队',
        '瓜分现金红包',
      ],
      action: '加入队伍',
    })
    if (!wantsToJoin || !group_info) return
    if (!isLoggedIn()) return logIn({ group_id: `${group_id}`, inviter_id: `${inviter_id}` })
    const hasFailed = toastIfFailed(await divide())
    if (!hasFailed) showToast({ title: '加入成功' })
    // Someone else may have taken the last place.
    await info.load()
    // Leaves only after the reload, so a customer who was refused still sees the group as it is
    // now.
    if (hasFailed) return
    // If the new answer got lost, `missing` is still from before the customer joined.
    const left = Math.min(missingMembers(group_info) - 1, missing.value)
    if (left <= 0) {
      await openPacket({ lines: ['瓜分红包', '- 好友已集齐 -'], money: int(money), action: '立即瓜分红包' })
      return
    }
    const wantsToInvite = await openPacket({
      lines: [`你已加入${guolv(group_info.header_nickname)}的瓜分团`, `仅差${left}人即可瓜分现金红包`],
      money: int(money),
      action: '喊好友一起瓜分',
    })
    if (wantsToInvite) void openSharePopup()
  })

  async function openSharePopup() {
    const wantsPoster = await ifStillHere(() => openPopup(() => import('@/ui/popups/share-sheet.vue'), {}))
    // The viewer becomes the inviter here, not the one who invited them.
    const poster = { hongbao_id, group_id, inviter_id: info.data?.member_id ?? 0 }
    if (wantsPoster) ifStillHere(() => redirectTo('/otherpages/hongbao/poster/poster', poster))
  }

  /** The link that invites to the group, or to the packet while there is none. */
  function sharePath(source_member: number) {
    // The short names `hid`, `gid` and `id` are those that `readPacketQuery` expects in a shared
    // link.
    const group = group_id ? `&gid=${group_id}` : ''
    const sharer = source_member ? `&source_member=${source_member}` : ''
    return `${path}?hid=${hongbao_id}${group}&id=${info.data?.member_id ?? 0}${sharer}`
  }

  return { info, missing, groupEnd, getLaunch, isLaunching, join, openSharePopup, sharePath }
}
