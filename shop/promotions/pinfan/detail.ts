/*
 * Answers the requests for a group rebate's goods and its running groups. The record is the one
 * that all group offers share, with the reward and the number of winners added to it.
 */
import { pinfanInfo, pinfanDetail, pinfanGroups } from '../../../src/features/promotions/pinfan/contract.ts'
import { on } from '../../protocol.ts'
import { goodsAnswers } from '../goodsRecord.ts'
import { groupRecord } from '../groups/record.ts'
import { runningGroups } from '../groups/running.ts'
import { pinfans, rewardOf } from './offers.ts'

const answers = goodsAnswers(pinfans, 'pintuan_id', (offer, viewer, sku_id) => ({
  ...groupRecord(offer, viewer, sku_id),
  ...rewardOf(offer),
  chengtuan_num: offer.chengtuan_num,
}))

export const pinfanDetailRoutes = [
  on(pinfanDetail, answers.detail),
  on(pinfanInfo, answers.info),
  on(pinfanGroups, runningGroups(pinfans)),
]
