import { ref, type Component } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { isAnswered } from '@/features/member/doubts'
import { useDoubt } from '@/features/member/useDoubt'
import { showToast } from '@/platform/dialogs'
import { isOnTop, onShow, useScreen, useStillHere } from '@/platform/screens'
import { addonGate } from '@/services/addonGate'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { storedToken } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { openPopup } from '@/ui/popups/openPopup'
import { useLoad, type Load } from '@/ui/states/useLoad'
import { useCountdown } from '@/ui/useCountdown'
import { secondsToChange } from '../period'
import type { DrawResult, GameInfo } from './contract'
import type { Game } from './games'
import { refusalToDraw } from './rules'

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
      ifStillHere(() => redirectTo(entryRoute, {}, 'reLaunch'), 1500)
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
      /** How often the customer could draw before, which costs a chance. */
      about: { chances: 0 },
      async ask({ chances }) {
        const { code, data } = await request(game.info, { id })
        return code < 0 || !data ? undefined : data.surplus_num < chances && data
      },
    },
    { name: '抽奖', records: `/otherpages/game/record/record?id=${id}` },
  )

  /** Drawn, but nobody can tell what: that isn't the same as nothing. */
  const tellWhere = () => showToast({ title: '抽奖已完成，请到“我的中奖记录”中查看结果' })

  async function draw() {
    const { data } = info
    if (!data) return undefined
    isDrawing.value = true
    const reply = await last.send(
      { chances: data.surplus_num },
      () => request(game.lottery, { id }),
      isAnswered,
    )
    const found = reply.lost && reply.message !== '' && (await last.findOut())
    isDrawing.value = false
    if (found === undefined || (!found && refused(reply))) return undefined
    info.data = found || { ...data, surplus_num: data.surplus_num - 1 }
    if (player.data) player.data = { ...player.data, point: player.data.point - data.points }
    if (!reply.data) tellWhere()
    return reply.data
  }

  const { run: lottery, busy: isClick } = useAction(async () => {
    if (!storedToken()) return openLogin(`${game.route}?id=${id}`)
    const found = await last.findOut()
    if (found === undefined) return
    if (found) {
      info.data = found
      tellWhere()
    } else {
      const refusal = info.data && refusalToDraw(info.data, player.data, Boolean(game.checksLevel))
      if (refusal !== undefined) return showToast({ title: refusal })
      await play(draw())
    }
    // A prize may be points.
    void player.load()
  })

  let isBack = () => {}
  onShow(() => isBack())
  /** Shows what a draw has brought, on this screen; resolves once the customer has seen it. */
  async function showResult(result: DrawResult, { opening, ...prize }: Presentation) {
    if (!isOnTop(screen)) await new Promise<void>((resolve) => (isBack = resolve))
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
