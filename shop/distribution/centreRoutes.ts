/*
 * Answers the requests of the distributor centre: details, team size, levels, rates and poster.
 * Details and team size are also answered for members who are no distributors, with undefined as
 * their details, whereas rates and poster go through distributorIn, which refuses them.
 */
import * as contract from '../../src/features/distribution/contract.ts'
import { posterOf } from '../account/invitations.ts'
import { ok, on } from '../protocol.ts'
import { distributorIn } from './accountRoutes.ts'
import { infoOf } from './info.ts'
import { levelOf, levels } from './levels.ts'
import { wholeTeamOf } from './team.ts'

/** What distributors see of themselves. */
export const centreRoutes = [
  on(contract.fenxiaoDetail, ({ shop, member }) => {
    const distributor = shop.distribution.of(member())
    return ok(distributor && infoOf(shop, distributor))
  }),
  on(contract.fenxiaoTeamNumber, ({ shop, member }) => ok(wholeTeamOf(shop, member()).length)),

  on(contract.fenxiaoLevels, () => ok(levels.map(({ level_id, level_name }) => ({ level_id, level_name })))),
  on(contract.fenxiaoRates, (call) => {
    const own = levelOf(distributorIn(call))
    // A missing or unknown level falls back to the distributor's own.
    const { level_id, rates } = levels.find((level) => level.level_id === Number(call.fields.level)) ?? own
    const [one_rate, two_rate, three_rate] = rates.map(String)
    return ok({ level_id, one_rate, two_rate, three_rate })
  }),

  on(contract.fenxiaoPoster, (call) =>
    ok({ path: posterOf(distributorIn(call).member, call.origin + call.fields.page) }),
  ),
]
