import { ref, type Component } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { useDoubt } from '@/features/member/useDoubt'
import { showToast } from '@/platform/dialogs'
import { isOnTop, onShow, untilBack, useScreen, useStillHere } from '@/platform/screens'
import { addonGate } from '@/services/addonGate'
import type { Reply } from '@/services/endpoint'
import { leaveTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { openPopup } from '@/ui/popups/openPopup'
import { useLoad, type Load } from '@/ui/states/useLoad'
import { useCountdown } from '@/ui/useCountdown'
import { secondsToChange } from '../period'
import { gameRecords, type DrawResult, type GameInfo } from './contract'
import type { Game } from './games'
import { refusalToDraw } from './rules'

const isRefused = ({ code, answered }: Reply) => code < 0 && answered

interface Presentation {
  picture?: string
  text?: string
  /** Shown before the result, until it emits "done". */
  opening?: Component
}

/**
 * What all games do: they load, check whether the customer can draw, and ask the shop for a prize. `play` shows how it is
 * drawn while the answer is under way, and then what it has brought; without a result it stops.
 */
export function useGame(game: Game, play: (answer: Promise<DrawResult | undefined>) => Promise<unknown>) {
  const screen = useScreen()
  const ifStillHere = useStillHere()
  const id = Number(screen.query.id) || 0

  onShow(() => void addonGate(game.addon, game.off))

  /** Loads the new day's chances, and the game as it begins or ends. */
  const { start } = useCountdown(() => void info.load())
  const info: Load<GameInfo | undefined> = useLoad(() => request(game.info, { id }), {
    succeeded: ({ code, data }) => code >= 0 && Boolean(data),
    loaded({ data, timestamp }) {
      if (data) start(secondsToChange(data, timestamp))
    },
    refused() {
      showToast({ title: '未获取到活动信息！' })
      ifStillHere(() => leaveTo(entryRoute), 1500)
    },
  })

  const player = useLoad(game.player, {
    succeeded: ({ data }) => Boolean(data),
    membersOnly: true,
  })

  /** The shop hasn't answered yet. */
  const isDrawing = ref(false)

  const last = useDoubt(
    {
      kind: `${game.addon} ${id}`,
      /** Right before: how often the customer could draw, which costs a chance, and the shop's time. */
      about: { chances: 0, time: 0 },
      async ask({ chances, time }) {
        const { code, data } = await request(game.info, { id })
        if (code < 0 || !data) return undefined
        if (data.surplus_num >= chances) return false
        const records = await request(gameRecords, { id, page: 1, page_size: 1 })
        const prize = records.data.list.find(({ create_time }) => create_time >= time)
        return { data, prize }
      },
    },
    { name: '抽奖', records: () => `/otherpages/game/record/record?id=${id}` },
  )
  type Found = Exclude<Awaited<ReturnType<typeof last.findOut>>, false | undefined>

  /** What a draw has brought whose answer got lost. Where the shop lists no prize, it may list it later. */
  function resultOf({ data, prize }: Found): DrawResult | undefined {
    info.data = data
    if (!prize) return tellWhere()
    const award = data.award.find(({ award_name }) => award_name === prize.award_name)
    return { ...prize, is_winning: true, award_id: award?.award_id ?? 0 }
  }

  /** Drawn, but nobody can tell what: that isn't the same as nothing. */
  function tellWhere() {
    last.forget()
    showToast({ title: '抽奖已完成，请到“我的中奖记录”中查看结果' })
    return undefined
  }

  async function draw() {
    // His chances may have been used on another phone. Only the newest number tells whether this draw has counted.
    const now = await request(game.info, { id })
    // Who has gone away has given it up.
    if (!isOnTop(screen)) return undefined
    const { data } = now
    if (!data) return void refused(now, true)
    info.data = data
    const about = { chances: data.surplus_num, time: now.timestamp }
    // A result stays in doubt until the customer has seen it.
    const reply = await last.send(about, () => request(game.lottery, { id }), isRefused)
    const found = reply.lost && (await last.findOut())
    if (found) return resultOf(found)
    if (found === undefined) return undefined
    if (refused(reply)) return undefined
    info.data = { ...data, surplus_num: data.surplus_num - 1 }
    if (player.data) player.data = { ...player.data, point: player.data.point - data.points }
    return reply.data ?? tellWhere()
  }

  const { run: lottery, busy: isClick } = useAction(async () => {
    if (!isLoggedIn()) return openLogin(`${game.route}?id=${id}`)
    const earlier = await last.findOut()
    if (earlier === undefined) return
    const refusal = !earlier && info.data && refusalToDraw(info.data, player.data, Boolean(game.checksLevel))
    if (typeof refusal === 'string') return showToast({ title: refusal })
    isDrawing.value = true
    const drawn = earlier ? Promise.resolve(resultOf(earlier)) : draw()
    await play(drawn.finally(() => (isDrawing.value = false)))
    if (!isOnTop(screen)) await untilBack(screen)
    if (await drawn) last.forget()
    // A prize may be points.
    void player.load()
  })

  /** Shows what a draw has brought, on this screen; resolves once the customer has seen it. */
  async function showResult(result: DrawResult, { opening, ...prize }: Presentation) {
    if (!isOnTop(screen)) await untilBack(screen)
    const { is_winning, award_type } = result
    const text = is_winning ? prize.text : info.data?.no_winning_desc
    await ifStillHere(() =>
      openPopup(() => import('./GameResult.vue'), {
        ...prize,
        opening,
        text,
        isWinning: is_winning,
        awardType: award_type,
      }),
    )
    // Who has left during the opening hasn't seen the result.
    if (opening && !isOnTop(screen)) await showResult(result, prize)
  }

  return { game, id, info, player, lottery, isClick, isDrawing, showResult }
}

export type PlayedGame = ReturnType<typeof useGame>
