/*
 * Answers the app's requests about the prize games: the details of an activity with its latest
 * winners, a single draw, and the prizes a member has won. Handlers look up the activity, leave
 * the rules of drawing to `draw` and shape the result for the app. Draws are shared through
 * `shop.draws.all`, so a draw made in one request shows up in the lists and remaining chances of
 * later ones.
 */
import { gameEndpoints, gameRecords } from '../../src/features/games/prizeGames/contract.ts'
import { goodsNamed, mainSku } from '../catalogue/catalogue.ts'
import { typesOf } from '../catalogue/offers/couponTypes.ts'
import { pictureOf } from '../goods/description.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { activities, type Activity, type Award } from './activities.ts'
import { chancesLeft, draw, levelNames, periodOf, statusOf } from './draws.ts'

/**
 * Without a `kind`, an activity of any game matches. With one, the id of another game is refused
 * just like an unknown id. A missing id becomes NaN, which equals no id.
 */
const activityOf = (id?: string, kind?: Activity['kind']) => {
  const activity = activities.find((other) => other.id === Number(id) && (!kind || other.kind === kind))
  if (!activity) throw new Refusal('活动不存在')
  return activity
}

/**
 * The first benefit that is set decides, so an award with both points and coupons is of type 1. An
 * award without any benefit is of type 0.
 */
const typeOf = ({ point, balance, coupons, gift }: Award) =>
  point ? 1 : balance ? 2 : coupons ? 3 : gift ? 4 : 0

/**
 * `relate_name` shows only the first coupon type, then falls back to the gift's name.
 */
const prizeOf = (award: Award) => ({
  award_type: typeOf(award),
  award_name: award.name,
  point: award.point ?? 0,
  balance: award.balance ?? '',
  relate_name: typesOf(award.coupons)[0]?.name ?? award.gift ?? '',
})

/**
 * The index is the result of `typeOf`. Type 4 needs no entry, because `slotOf` shows a gift by the
 * picture of its goods.
 */
const pictures = ['none', 'points', 'balance', 'coupon']

/**
 * The id is the place in `awards` counted from 1, the same number that the lottery route sends for
 * a win, so both depend on the order of that list. An award without a chance gets -1.
 */
const slotOf = (award: Award, index: number) => ({
  award_id: award.chance ? index + 1 : -1,
  award_name: award.name,
  award_img: award.gift
    ? pictureOf(mainSku(goodsNamed(award.gift)))
    : `pictures/${pictures[typeOf(award)]}.svg`,
})

const routesFor = (kind: Activity['kind']) => {
  const { info, lottery } = gameEndpoints(kind)
  return [
    on(info, ({ fields, shop, visitor }) => {
      const activity = activityOf(fields.id, kind)
      const { points, levels, daily, total = 0, remark, no_winning_desc, awards } = activity
      // The filter makes a new array, so the sort below doesn't reorder the shared list of draws.
      const winners = shop.draws.all.filter((other) => other.activity === activity && other.award)
      // `join_type` and `join_frequency` follow the same choice as `chancesLeft`: with a `daily`
      // of 3 they are 1 and 3, and without one they are 0 and the total.
      return ok({
        ...periodOf(activity),
        status: statusOf(activity),
        surplus_num: chancesLeft(shop, activity, visitor),
        points,
        level_id: levels?.join(',') ?? '0',
        level_name: levelNames(activity),
        join_type: daily ? 1 : 0,
        join_frequency: daily ?? total,
        remark,
        no_winning_desc,
        is_show_winner: 1,
        draw_record: winners
          .sort((one, other) => other.time - one.time)
          .slice(0, 20)
          .map(({ member, time, award }) => ({
            member_nick_name: member.nickname,
            create_time: time,
            award_name: award?.name ?? '',
          })),
        award: kind === 'turntable' ? awards.map(slotOf) : [],
      })
    }),
    on(lottery, ({ fields, shop, member }) => {
      const activity = activityOf(fields.id, kind)
      // A refusal is thrown before anything is recorded, so it costs no points. A draw that wins
      // nothing is recorded and paid for like any other.
      const award = draw(shop, activity, member())
      if (!award) return ok({ is_winning: 0 })
      return ok({ ...prizeOf(award), is_winning: 1, award_id: activity.awards.indexOf(award) + 1 })
    }),
  ]
}

export const gameRoutes = [
  ...routesFor('turntable'),
  ...routesFor('egg'),
  ...routesFor('cards'),
  on(gameRecords, ({ fields, shop, member }) => {
    const activity = activityOf(fields.id)
    const customer = member()
    // Draws without a prize are dropped before the list is cut into pages, so a page holds prizes
    // only.
    const won = shop.draws.all
      .filter((other) => other.activity === activity && other.member === customer)
      .sort((one, other) => other.time - one.time)
      .flatMap(({ award, time }) => (award ? [{ ...prizeOf(award), create_time: time }] : []))
    return ok(pageOf(won, fields))
  }),
]
