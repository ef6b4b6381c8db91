/*
 * Drives the recharge screen as a customer would, with package offers from 'memberrecharge/page',
 * and checks what is marked, what is ordered and what stays in view. Every order is refused on
 * purpose, so the customer remains on the screen and can choose again within the same test. The
 * answers are looked up for each request, which lets a test change them while the screen is open.
 */
import { expect, test } from 'vitest'
import { wait } from '@/platform/wait'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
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
  // The first package comes up twice, with the other in between, so the mark has to move away and
  // back. A mark that stayed on an earlier package would show in the third round.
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
  // Another amount belongs to no package, so no element has the mark and `marked` gives undefined.
  await expect.poll(marked).toBeUndefined()
})

test('a customer who thinks twice pays for what was chosen last', async () => {
  const list = [offerOf(31, '500.00', '480.00', 50), offerOf(32, '1000.00', '950.00', 100)]
  const { tap, shows, sentTo } = openScreen(withPopups(Recharge), '/otherpages/recharge/list/list', {
    'memberrecharge/page': { list },
    'pay/type': { pay_type: 'wechatpay' },
    'ordercreate/create': { code: -1, message: '充值已暂停' },
  })
  await tap('500元售价480.00元')
  await shows('支付金额480.00元')
  // Closing the payment must forget the first package. If it didn't, the order below could still
  // carry 31 instead of 32.
  await tap('关闭')
  await tap('1000元售价950.00元')
  await shows('支付金额950.00元')
  await tap('确认支付')
  const orders = () => sentTo('ordercreate/create')
  // toMatchObject also compares the length of an array, so this proves that the closed payment for
  // 480.00 has sent no order.
  await expect.poll(orders).toMatchObject([{ recharge_id: '32' }])
  await tap('其他金额')
  for (const key of ['7', '0', '充值']) await tap(key)
  await shows('支付金额70.00元')
  await tap('确认支付')
  // The keys 7 and 0 make 70. An amount of the customer's own goes out with `recharge_id` '0' and
  // the amount as `face_value`.
  await expect.poll(() => orders().at(-1)).toMatchObject({ recharge_id: '0', face_value: '70' })
})

test('the packages stay in view if the shop is busy when the customer comes back', async () => {
  const answers: Record<string, object> = {
    'memberrecharge/page': { list: [offerOf(31, '500.00', '480.00', 50)] },
  }
  const { shows, text, comeBack, sentTo } = openScreen(Recharge, '/otherpages/recharge/list/list', answers)
  await shows('500元售价480.00元')
  answers['memberrecharge/page'] = { code: -1, message: '充值套餐更新中' }
  comeBack()
  // The first request came from opening the screen. Without waiting for a second one, the check
  // below would pass before the refusal had even been asked for.
  await expect.poll(() => sentTo('memberrecharge/page').length).toBeGreaterThan(1)
  // The app needs a moment to read the refusal.
  await wait(50)
  expect(text()).toContain('500元售价480.00元')
})
