/*
 * Drives the card shop from choosing a card and a period to the request that creates the order.
 * The first test follows the button's text while cards are swiped and periods tapped. The second
 * goes through the question about replacing a card, the payment and the reload after a payment has
 * ended. Its steps build on each other, as a payment can only be confirmed once the question, if
 * there is one, has been answered with yes.
 */
import { expect, test } from 'vitest'
import { endPayment } from '@/features/payment/paymentsUnderWay'
import { wait } from '@/platform/wait'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import CardShop from './CardShop.vue'

test('prices, periods and the button are those of the card that the customer has swiped to', async () => {
  const cards = [
    { level_id: 1, consume_discount: 98, level_name: '白银卡', charge_rule: { week: '3.90', month: '9.90' } },
    {
      level_id: 2,
      consume_discount: 95,
      level_name: '黄金卡',
      charge_rule: { month: '19.90', quarter: '49.00', year: '188.00' },
    },
    {
      level_id: 3,
      consume_discount: 90,
      level_name: '铂金卡',
      charge_type: 1,
      charge_rule: { year: '588.00' },
    },
  ]
  const { page, tap, control, shows } = openScreen(CardShop, '/otherpages/member/card_buy/card_buy', {
    'membercard/lists': cards,
    'member/info': { member_id: 7, member_level: 2, member_level_type: 1 },
  })
  const pressed = () =>
    [...page.querySelectorAll('.card-shop__period')].map((period) => period.ariaPressed === 'true')
  // The place is the scroll offset divided by the width of a slide: at a width of 300, place 2 is
  // an offset of 600. Both are set before the event, so that its listener finds them. Defining the
  // width again on a later call is allowed only because it stays 300; another value would throw.
  const swipeTo = (place: number) => {
    const track = page.querySelector('.level-carousel')
    Object.defineProperty(track?.firstElementChild, 'clientWidth', { value: 300 })
    Object.assign(track ?? {}, { scrollLeft: place * 300 })
    track?.dispatchEvent(new Event('scroll'))
  }
  // The customer's own card comes first.
  await control('立即续费￥19.90/月')
  await shows('可享9.5折优惠')
  await tap('季卡￥49.00/季')
  await control('立即续费￥49.00/季')
  expect(pressed()).toEqual([false, true, false])
  // This card has no price for a quarter, so the period chosen before can't be kept and the first
  // one, the week, is pressed instead.
  swipeTo(0)
  await control('立即开通￥3.90/周')
  await shows('可享9.8折优惠')
  expect(pressed()).toEqual([true, false])
  await tap('月卡￥9.90/月')
  await control('立即开通￥9.90/月')
  swipeTo(2)
  // The card with charge_type 1 has its own wording on the button, and its single period is
  // pressed without a tap.
  await control('充值开通￥588.00/年')
  expect(pressed()).toEqual([true])
})

// Level 9 isn't the card on sale. It only leads to a question together with member_level_type 1;
// with type 0 there is no card to replace.
test.each([
  ['without a card', { member_level_type: 0, member_level: 9 }, '立即开通', false],
  ['who extends the same card', { member_level_type: 1, member_level: 1 }, '立即续费', false],
  ['with a different card', { member_level_type: 1, member_level: 9 }, '立即开通', true],
])(
  'a customer %s reads before the payment whether a card will be replaced',
  async (_, member, action, isAsked) => {
    const { shows, tap, text, sentTo } = openScreen(
      withPopups(CardShop),
      '/otherpages/member/card_buy/card_buy',
      {
        'membercard/lists': [{ level_id: 1, level_name: '白银卡', charge_rule: { month: '9.90' } }],
        'member/info': { member_id: 7, ...member },
        'membercard/agreement': { title: '采购卡协议', content: isAsked ? '' : '<p>即时生效</p>' },
        'pay/type': { pay_type: 'wechatpay' },
        'ordercreate/create': { code: -1, message: '采购卡已下架' },
      },
    )
    await tap(`${action}￥9.90/月`)
    if (isAsked) {
      ;(await nextQuestion()).answer(false)
      // The next tap counts once this one has been dealt with.
      await wait(0)
      await tap(`${action}￥9.90/月`)
      // Neither the refusal nor the question that is open now may have led to the payment.
      expect(text()).not.toContain('支付金额')
      ;(await nextQuestion()).answer(true)
    }
    await shows('支付金额9.90元')
    // Nobody can agree to a document without a text.
    expect(text().includes('《采购卡协议》')).toBe(!isAsked)
    await tap('确认支付')
    // The list must match in length too, so exactly one order was asked for. Its refusal leaves
    // the payment without a trade number.
    await expect
      .poll(() => sentTo('ordercreate/create'))
      .toMatchObject([{ level_id: '1', period_unit: 'month' }])
    // The shop has heard of a payment, perhaps from a different tab.
    const before = sentTo('membercard/lists').length
    // The random id belongs to no payment of this screen, yet the cards must be loaded again. Only
    // requests beyond the number counted before prove that.
    endPayment(crypto.randomUUID(), true)
    await expect.poll(() => sentTo('membercard/lists').length).toBeGreaterThan(before)
  },
)
