import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Recharge from './list.vue'

const offerOf = (recharge_id: number, face_value: string, buy_price: string, point: number) => ({
  recharge_id,
  face_value,
  buy_price,
  point,
})

test('whichever package a customer chooses last is marked, and its gifts are named', async () => {
  const list = [offerOf(31, '500.00', '480.00', 50), offerOf(32, '1000.00', '950.00', 100)]
  const { page, text, tap } = openScreen(Recharge, '/otherpages/recharge/list/list', {
    'memberrecharge/page': { list },
  })
  const marked = () => page.querySelector('.recharge__package--chosen')?.textContent
  for (const [name, gifts] of [
    ['500元售价480.00元', '500.00元赠送：50积分'],
    ['1000元售价950.00元', '1000.00元赠送：100积分'],
    ['500元售价480.00元', '500.00元赠送：50积分'],
  ] as const) {
    await tap(name)
    await expect.poll(() => marked()?.replace(/\s/g, '')).toBe(name)
    expect(text()).toContain(`其他金额充值${gifts}`)
  }
  await tap('其他金额')
  await expect.poll(marked).toBeUndefined()
})
