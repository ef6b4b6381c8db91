import { withdrawalInfo } from '../../src/features/staff/withdrawalContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { ok, on } from '../protocol.ts'
import { staffMember } from './access.ts'
import { earningsOf } from './earnings.ts'

export const withdrawalRoutes = [
  on(withdrawalInfo, (call) => {
    const { settled, reward } = earningsOf(call.shop, staffMember(call))
    return ok({
      withdrawal_money: formatCents(call.fields.type === 'reward' ? reward : settled),
      errMsg: '',
      config: { min: 10, max: 20_000, rate: 1, salesman_words: '佣金' },
    })
  }),
]
