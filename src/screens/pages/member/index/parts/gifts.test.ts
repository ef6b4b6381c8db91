/*
 * Checks how raw reward records become the gifts of the popup. The helpers read a record through
 * its contract, as the app does with answers, and pass it on to the function for its kind of gift,
 * so the expected texts also depend on the contracts. The rewards are then flattened to short
 * lines that are easy to compare.
 */
import { expect, test } from 'vitest'
import { birthdayGift, festivalGifts } from '@/features/member/rewardContract'
import { readAs } from '@/platform/json'
import { birthdayGiftOf, festivalGiftOf, type Gift } from './gifts'

const birthday = (record: object) => {
  // A record that the contract rejects must stop the test here, with a clear error.
  const read = readAs(record, birthdayGift.data)
  if (!read) throw new Error('no gift')
  return birthdayGiftOf(read)
}
const festival = (record: object) => {
  // The contract for festivals describes a list, so the record is wrapped and taken out again.
  const [read] = readAs([record], festivalGifts.data) ?? []
  if (!read) throw new Error('no gift')
  return festivalGiftOf(read, '康宁大药房')
}
const shown = ({ rewards }: Gift) =>
  rewards.flatMap(({ gifts }) => gifts).map(({ amount, use }) => `${amount} ${use}`)

/**
 * The trailing zeros are there to tell the ways of writing amounts apart: 5.50 becomes 5.5 as a
 * number but stays 5.50 when only an all-zero fraction is cut.
 */
const rewards = {
  point: '10.00',
  balance_type: '1',
  balance_money: '5.50',
  coupon_list: [
    { type: 'discount', discount: '8.50' },
    { type: 'reward', money: '20.00' },
  ],
}

test('a birthday gift shows its rewards', () => {
  expect(shown(birthday({ flag: 1, ...rewards }))).toEqual([
    '10积分 用于下单时抵现或兑换商品等',
    '5.5元红包 可提现红包',
    '8.50折 用于下单时抵现或兑换商品等',
    '20元优惠券 用于下单时抵现或兑换商品等',
  ])
})

test('each reward of a gift leads to where it can be seen, and the shop’s own words come first', () => {
  const gift = birthday({ flag: 1, ...rewards, blessing_content: '生日快乐' })
  // One route for each kind of reward: the two coupons share the last one.
  expect(gift.rewards.map(({ route }) => route.split('/').at(-1))).toEqual([
    'point_detail',
    'balance_detail',
    'coupon',
  ])
  expect(gift.message).toBe('生日快乐')
  expect(birthday({ flag: 1 }).message).toContain('在您生日到来之际')
})

test('a festival gift writes amounts in its own way', () => {
  // The coupon for 20 is cut off here, as it is written alike for both kinds of gift.
  expect(shown(festival({ flag: 1, award_list: rewards })).slice(0, 3)).toEqual([
    '10.00积分 用于参与活动购买商品时抵扣',
    '5.50元红包 可提现红包',
    '8.50折 用于下单时抵现或兑换商品等',
  ])
  // With type 0 the amount comes from balance, so 20.00 is shown and 9.00 is ignored.
  const award_list = { balance_type: 0, balance: '20.00', balance_money: '9.00' }
  expect(shown(festival({ award_list }))).toEqual(['20元红包 不可提现红包'])
})

test('a festival without words of its own is greeted, and a long message leaves less room for the list', () => {
  expect(festival({ activity_name: '迎新采购节', remark: '新年快乐' })).toMatchObject({
    picture: 'festival',
    title: '迎新采购节',
    greeting: 'Dear 康宁大药房',
    message: '新年快乐',
  })
  expect(festival({}).message).toBe('感谢您一直以来的支持，为回馈会员，商城xx节日，为您提供以下福利')
  // Twenty Chinese characters take 40 halves, more than the limit of 38, so the list gets the
  // smaller height.
  expect(festival({ remark: '福'.repeat(20) }).height).toBe(300)
  // Thirty-eight Latin letters take exactly 38 halves, which still counts as short.
  expect(festival({ remark: 'a'.repeat(38) }).height).toBe(360)
})
