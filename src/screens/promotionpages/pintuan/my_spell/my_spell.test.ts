/*
 * Follows a customer's list of group purchases from empty to one entry: the end of a payment
 * alone, without a tap or a return, has to make the list load again. It then checks that another
 * state is asked for from its first page.
 */
import { expect, test, vi } from 'vitest'
import { endPayment } from '@/features/payment/paymentsUnderWay'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import MySpell from './my_spell.vue'

const order = { id: 1, sku_name: '枸杞子 250g', pintuan_num: 3, pintuan_count: 1, pintuan_status: 2 }

test('a place in a group is listed as soon as the shop has heard of its payment', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const answers = { 'order/page': { count: 0, page_count: 1, list: [] as object[] } }
  const { shows, tap, sentTo } = openScreen(MySpell, '/promotionpages/pintuan/my_spell/my_spell', answers)
  await shows('暂无拼团订单')
  // Matching against an array also fixes its length, so this proves a single request so far.
  expect(sentTo('order/page')).toMatchObject([{ pintuan_status: '2' }])
  // The order has to be in the answer before endPayment announces it, or the reload would find
  // nothing.
  answers['order/page'].list.push(order)
  endPayment('place in a group', true)
  await shows('枸杞子 250g 3人拼单')
  await tap('拼团成功')
  await expect.poll(() => sentTo('order/page').at(-1)).toMatchObject({ pintuan_status: '3', page: '1' })
})
