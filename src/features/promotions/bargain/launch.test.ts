/*
 * Checks which buttons a bargain offers to its owner and to friends, and how its percentages are
 * rounded. Each case changes a few fields of `noBargainLaunch`, whose zeros and false values stand
 * for a friend's running bargain that the user hasn't helped yet.
 */
import { expect, test } from 'vitest'
import { noBargainLaunch } from './contract'
import { launchButtons, progress, progressP, soldShare } from './launch'

const own = { self: true, bargain_status: 1, bargain_stock: 5 }

// The succeeded case leaves `bargain_stock` and `bargain_status` at 0, so it fails if either is
// looked at before the success.
test.each([
  ['that is running', own, '不砍了，直接购买'],
  ['that must be finished before buying', { ...own, buy_type: 1 }, ''],
  ['that has succeeded, even if sold out', { self: true, status: 1 }, '低价拿更多商品 立即购买'],
  ['whose goods were bought', { ...own, status: 1, order_id: 7 }, '低价拿更多商品'],
  ['whose goods were bought before its end', { ...own, order_id: 7 }, '低价拿更多商品'],
  ['whose promotion is over', { ...own, bargain_status: 2 }, '活动已结束 更多砍价商品'],
  ['whose goods are sold out', { ...own, status: 2, bargain_stock: 0 }, '已售罄 更多砍价商品'],
  ['that has failed', { ...own, status: 2 }, '低价拿更多商品'],
  ['of a friend', {}, '帮好友砍一刀'],
  ['of a friend whom the user has helped', { cut: true }, '我也要低价拿'],
  ['of a friend, which is over', { status: 2 }, '我也要低价拿'],
])('the buttons of a bargain %s', (_, launch, texts) => {
  const buttons = launchButtons({ ...noBargainLaunch, ...launch })
  // The joined texts also check the order of the buttons; an empty string means that there are
  // none.
  expect(buttons.map(({ text }) => text).join(' ')).toBe(texts)
})

test('progress is a whole percentage, and not full before the end', () => {
  const launch = { ...noBargainLaunch, price: '100', floor_price: '70', curr_price: '80' }
  // 20 of the possible 30 are cut, 66.67 per cent, which is cut down to 66. Of the whole price of
  // 100 it is 20 per cent.
  expect([progress(launch), progressP(launch)]).toEqual([66, 20])
  expect(progressP({ price: '100', curr_price: '87.5' })).toBe(13)
  // Price and floor are equal, so there is nothing to cut; `share` gives 0 here instead of
  // dividing by 0.
  expect(progress({ ...launch, floor_price: '100', curr_price: '100' })).toBe(0)
  expect([
    soldShare({ sale_num: 30, bargain_stock: 70 }),
    soldShare({ sale_num: 0, bargain_stock: 0 }),
  ]).toEqual([30, 0])
})
