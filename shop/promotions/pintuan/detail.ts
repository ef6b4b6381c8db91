/*
 * Answers the requests for a group purchase's goods and its running groups. Unlike the group
 * rebate, it uses the shared group record as it is, with nothing added.
 */
import {
  pintuanInfo,
  pintuanDetail,
  pintuanGroups,
} from '../../../src/features/promotions/pintuan/contract.ts'
import { on } from '../../protocol.ts'
import { goodsAnswers } from '../goodsRecord.ts'
import { groupRecord } from '../groups/record.ts'
import { runningGroups } from '../groups/running.ts'
import { pintuans } from './offers.ts'

const answers = goodsAnswers(pintuans, 'pintuan_id', groupRecord)

export const pintuanDetailRoutes = [
  on(pintuanDetail, answers.detail),
  on(pintuanInfo, answers.info),
  on(pintuanGroups, runningGroups(pintuans)),
]
