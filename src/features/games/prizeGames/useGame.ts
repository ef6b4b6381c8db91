import { ref, type Component } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { showToast } from '@/platform/dialogs'
import { isOnTop, onShow, untilBack, useScreen, useStillHere } from '@/platform/screens'
import { keptInTab } from '@/platform/storage'
import { within } from '@/platform/wait'
import { addonGate } from '@/services/addonGate'
import { everyRow } from '@/services/everyRow'
import { leaveTo } from '@/services/navigation'
import { request, requestPage, toastIfFailed } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { currentCustomer, isLoggedIn, loginTime } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { openPopup } from '@/ui/popups/openPopup'
import { useLoad, type Load } from '@/ui/states/useLoad'
import { useCountdown } from '@/ui/useCountdown'
import { secondsToChange } from '../period'
import { gameRecords, type DrawResult, type GameInfo } from './contract'
import GameResult from './GameResult.vue'
import type { Game } from './games'
import { refusalToDraw } from './rules'

/**
 * The game with a draw whose result the customer hasn't seen, and the times of the prizes won there before. It is kept for the
 * tab, as a second tab may have a draw of its own under way.
 */
const unseen = keptInTab('unseenDraw', { id: 0, login: 0, times: [0] })

interface Presentation {
  picture?: string
  text?: string
  /** Shown before the result, until it emits "done". */
  opening?: Component
}

/**
 * What all games do: they load, check whether the customer can draw, and ask the shop for a prize. `play` shows the draw
 * while the answer is under way, and then the result. Without a result it stops.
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

  /** What the customer has won here. */
  const askPrizes = async () => (await everyRow((page) => requestPage(gameRecords, { id }, page))).data

  /** What a draw has won when its answer never came: the prize that wasn't there before. */
  async function findLost(): Promise<DrawResult | undefined> {
    const before = unseen.get()
    const isOurs = before?.id === id && before.login === loginTime()
    const prizes = isOurs ? await askPrizes() : undefined
    if (!before || !prizes) return undefined
    const prize = prizes.find(({ create_time }) => !before.times.includes(create_time))
    if (!prize) return void unseen.remove()
    const award = info.data?.award.find(({ award_name }) => award_name === prize.award_name)
    return { ...prize, is_winning: true, award_id: award?.award_id ?? 0 }
  }

  /** An unknown result mustn't look like a draw without a prize. */
  const tellWhere = (reason: string) => showToast({ title: `${reason}，请到“我的中奖记录”中查看结果` })

  async function draw() {
    const user = currentCustomer()
    // Asked right before the draw, as the customer may have won on a different phone, too. A slow list doesn't stop the game.
    const prizes = await within(5, askPrizes())
    const times = prizes?.map(({ create_time }) => create_time)
    // A customer who has left the screen has given up the draw.
    if (!isOnTop(screen) || user !== currentCustomer()) return undefined
    if (times) unseen.set({ id, login: loginTime(), times })
    const reply = await request(game.lottery, { id })
    if (reply.lost) {
      void info.load()
      const found = await findLost()
      if (!found) tellWhere('网络异常')
      return found
    }
    if (toastIfFailed(reply)) {
      unseen.remove()
      // The chances may have been used on a different phone.
      void info.load()
      return undefined
    }
    const { data } = info
    if (data) info.data = { ...data, surplus_num: data.surplus_num - 1 }
    if (data && player.data) player.data = { ...player.data, point: player.data.point - data.points }
    if (!reply.data) tellWhere('抽奖已完成')
    return reply.data
  }

  const { run: lottery, busy: isClick } = useAction(async () => {
    if (!isLoggedIn()) return openLogin(`${game.route}?id=${id}`)
    const lost = await findLost()
    const refusal = !lost && info.data && refusalToDraw(info.data, player.data, Boolean(game.checksLevel))
    if (typeof refusal === 'string') return showToast({ title: refusal })
    isDrawing.value = true
    const drawn = lost ? Promise.resolve(lost) : draw()
    await play(drawn.finally(() => (isDrawing.value = false)))
    // A prize may be points.
    void player.load()
  })

  /** Waits until the customer can see the result of a draw, which isn't shown again later. */
  async function reveal() {
    if (!isOnTop(screen)) await untilBack(screen)
    unseen.remove()
  }

  /** Shows what a draw has brought, on this screen; resolves once the customer has seen it. */
  async function showResult(result: DrawResult, { opening, ...prize }: Presentation) {
    await reveal()
    const { is_winning, award_type } = result
    const text = is_winning ? prize.text : info.data?.no_winning_desc
    await ifStillHere(() =>
      openPopup(GameResult, {
        ...prize,
        opening,
        text,
        isWinning: is_winning,
        awardType: award_type,
      }),
    )
    // A customer who left during the opening hasn't seen the result.
    if (opening && !isOnTop(screen)) await showResult(result, prize)
  }

  return { game, id, info, player, lottery, isClick, isDrawing, reveal, showResult }
}

export type PlayedGame = ReturnType<typeof useGame>
