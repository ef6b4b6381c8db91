import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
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
  swipeTo(0)
  await control('立即开通￥3.90/周')
  await shows('可享9.8折优惠')
  expect(pressed()).toEqual([true, false])
  await tap('月卡￥9.90/月')
  await control('立即开通￥9.90/月')
  swipeTo(2)
  await control('充值开通￥588.00/年')
  expect(pressed()).toEqual([true])
})
