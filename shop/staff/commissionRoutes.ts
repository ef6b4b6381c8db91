/*
 * Shows what a goods item earns at each level of the sales regions, and which task rewards a
 * salesman has received. The agent sees all regions; a salesman sees those under their own and
 * must stand above the third level. Both commission lists come from the same helper, which makes
 * one row per third-level region.
 */
import { allCommissions, goodsCommissions, rewardList } from '../../src/features/staff/commissionContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { goodsById, mainSku } from '../catalogue/catalogue.ts'
import { specialOf } from '../catalogue/offers/specials.ts'
import { commissionRates, promotionTypeOf, type PromotionType } from '../goods/commissionRates.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { agent, salesmanFor } from './access.ts'
import { regions, type Region } from './positions.ts'
import { isRegionIn } from './regionSales.ts'
import { staffPageOf } from './sales.ts'
import { taskRecord } from './taskRoutes.ts'
import { rewardsOf } from './tasks.ts'

type GoodsCall = Call<{ goods_id: string; promotion_type: string; page: string; page_size: string }>

/**
 * Narrows the number to a key of the rate table. NaN, from a missing or unreadable type, isn't in
 * it and falls back to the rates of type 0.
 */
const isPromotionType = (type: number): type is PromotionType => type in commissionRates

/** What a goods item earns the salesmen of the third-level regions, and those above them. */
function commissionsIn(found: readonly Region[], { fields }: GoodsCall, withFirst: boolean) {
  const goods = goodsById(fields.goods_id)
  if (!goods) throw new Refusal('商品不存在')
  const type = Number(fields.promotion_type)
  const rates = commissionRates[isPromotionType(type) ? type : 0]
  const offer = specialOf(goods, Date.now() / 1000)
  // The offer lowers the price only if it is of the type asked for. At 1000 cents and an offer
  // rate of 0.8 the commission is worked out on 800, otherwise on 1000.
  const price = mainSku(goods).price * (offer && promotionTypeOf(offer.kind) === type ? offer.rate : 1)
  // Number drops the zeros that toFixed leaves: a rate of 0.05 reads 5% and not 5.00%. On 1000
  // cents the amount beside it is 50 cents.
  const textOf = (rate: number) => `${Number((rate * 100).toFixed(2))}%（￥${formatCents(price * rate)}）`
  const regionWith = (id?: number) => regions.find(({ region_id }) => region_id === id)
  return staffPageOf(
    found.filter(({ level }) => level === 3),
    fields,
    ({ name, pid }) => {
      // The way up goes by pid, from the third-level region to the second and from there to the
      // first. If a parent isn't found, its name is undefined and JSON leaves it out.
      const second = regionWith(pid)
      return {
        ...(withFirst && { first_name: regionWith(second?.pid)?.name, one_commission: textOf(rates[1]) }),
        second_name: second?.name,
        region_name: name,
        two_commission: textOf(rates[2]),
        three_commission: textOf(rates[3]),
      }
    },
  )
}

export const commissionRoutes = [
  on(allCommissions, (call) => {
    // Called only for its refusal; the member it returns isn't needed.
    agent(call)
    return ok(commissionsIn(regions, call, true))
  }),
  on(goodsCommissions, (call) => {
    // Level 1 also gets the first-level name and commission, level 2 doesn't. Level 3, or a
    // salesman without a region, is refused.
    const { level, region: own } = call.shop.staff.positionOf(call.salesman())
    if (level === 3 || !own) throw new Refusal('您没有查看权限')
    const found = regions.filter((region) => isRegionIn(region, own.region_id))
    return ok(commissionsIn(found, call, level === 1))
  }),

  on(rewardList, (call) => {
    const { shop, fields } = call
    // Without a month all rewards stay in. The filter runs before paging, so the pages hold only
    // matching rewards.
    const rewards = rewardsOf(shop, salesmanFor(call)).filter(
      ({ task }) => !fields.month || task.month === fields.month,
    )
    return ok(
      staffPageOf(rewards, fields, ({ task }) => {
        const { task_id, name, type_name, created_at, reward_amount } = taskRecord(task)
        return {
          name,
          created_at,
          id: task_id,
          task_type_name: type_name,
          task_time: task.month,
          money: reward_amount,
        }
      }),
    )
  }),
]
