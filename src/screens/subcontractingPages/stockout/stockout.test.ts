/*
 * Tests how the shortage form treats its chosen customer, who arrives through `selectMemberInfo`,
 * and what the user has typed. One test returns to the form with a choice while the staff record
 * can't be read, the other leaves a completed form.
 */
import { expect, test } from 'vitest'
import { selectMemberInfo } from '@/features/goods/lists/handOver'
import { wait } from '@/platform/wait'
import { openScreen } from '@tests/openScreen'
import Stockout from './stockout.vue'

test('even a single customer has to be chosen for a shortage, and the other entries stay meanwhile', async () => {
  // The store outlives a screen, and a choice left in it would be taken over before the prompt
  // could be seen.
  selectMemberInfo.remove()
  const answers: Record<string, object> = {
    myTeamList: { total: 1, data: [{ member_id: 1, nickname: '济仁诊所' }] },
    'Salesman/info': { salesman_id: 15 },
  }
  const address = '/subcontractingPages/stockout/stockout'
  const { enter, shows, control, comeBack } = openScreen(Stockout, address, answers)
  await shows('客户 点击选择客户')
  await enter('商品名称', '板蓝根颗粒')
  selectMemberInfo.set({ memberId: '1', memberText: '济仁诊所' })
  // From now on the staff record fails. The salesman_id known from the first answer has to keep
  // the form in place.
  answers['Salesman/info'] = { code: -1, message: '系统繁忙' }
  comeBack()
  await shows('客户 济仁诊所')
  await wait(50)
  expect(await control('商品名称')).toMatchObject({ value: '板蓝根颗粒' })
})

test('a salesman who leaves with “返回” reports no shortage', async () => {
  selectMemberInfo.set({ memberId: '1', memberText: '济仁诊所' })
  const address = '/subcontractingPages/stockout/stockout'
  const { enter, tap, shows, sentTo } = openScreen(Stockout, address, {
    myTeamList: { total: 1, data: [{ member_id: 1, nickname: '济仁诊所' }] },
    'Salesman/info': { salesman_id: 15 },
    stockoutLog: { code: 0, data: {} },
  })
  await shows('客户 济仁诊所')
  // Together with the customer this completes the form, so a missing report can't be due to an
  // empty field.
  for (const name of ['商品名称', '商品规格', '厂家', '缺货数量']) await enter(name, '3')
  await tap('返回')
  await wait(50)
  expect(sentTo('stockoutLog')).toEqual([])
})
