import { test } from 'vitest'
import { openScreen } from '../../../../tests/support/openScreen'
import CashOut from './cashOut.vue'

test('a salesman who comes back from a withdrawal reads the new sums', async () => {
  const answers = {
    withdrawalMoney: { can_withdraw: '100.00', account_withdraw: '7.00', account_withdraw_apply: '0.00' },
    statistics: [
      { id: 1, type: 'order', money: '100.00', withdraw_status: 3, withdraw_status_name: '待提现' },
    ],
  }
  const { shows, comeBack } = openScreen(CashOut, '/subcontractingPages/cashOut/cashOut', answers)
  await shows('可提现额度 ￥100.00 已提现 ￥7.00 提现中 ￥0.00')
  await shows('￥100.00 待提现')
  answers.withdrawalMoney = {
    can_withdraw: '0.00',
    account_withdraw: '7.00',
    account_withdraw_apply: '100.00',
  }
  answers.statistics = [
    { id: 1, type: 'order', money: '100.00', withdraw_status: 2, withdraw_status_name: '提现中' },
  ]
  comeBack()
  await shows('可提现额度 ￥0.00 已提现 ￥7.00 提现中 ￥100.00')
  await shows('￥100.00 提现中')
})
