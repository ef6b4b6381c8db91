import { fenxiaoBasics } from '../../src/features/member/contract.ts'
import { ok, on } from '../protocol.ts'

export const distributionRoutes = [on(fenxiaoBasics, () => ok({ level: 0 }))]
