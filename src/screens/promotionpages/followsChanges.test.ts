/*
 * Guards against views that read their props once and then keep showing old data. Each row gives a
 * view, its first props and the next ones. The view is mounted with the first, gets every next
 * prop by itself, and finally all of them together, when the result must differ from the start.
 * Props are replaced on the mounted view, since a fresh mount would show the new data in any case.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import type { Component } from 'vue'
import BoxCounts from '@/features/games/blindBox/box-counts.vue'
import GameHead from '@/features/games/game-head.vue'
import PacketRow from '@/features/games/hongbao/packet-row.vue'
import GameResult from '@/features/games/prizeGames/GameResult.vue'
import AwardPicture from '@/features/games/prizeGames/award-picture.vue'
import { noGame } from '@/features/games/prizeGames/contract'
import { noGoods } from '@/features/goods/contract'
import { noBargainLaunch } from '@/features/promotions/bargain/contract'
import PromotionPrices from '@/features/promotions/goodsScreen/PromotionPrices.vue'
import GroupFaces from '@/features/promotions/groups/GroupFaces.vue'
import PromotionRow from '@/features/promotions/list/PromotionRow.vue'
import BookedGoods from '@/features/promotions/presale/booked-goods.vue'
import { noPresaleOrder, presaleOrder } from '@/features/promotions/presale/contract'
import PresaleTerms from '@/features/promotions/presale/presale-terms.vue'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import { mountWithProps } from '@tests/mount'
import LuckyWheel from '../otherpages/game/turntable/parts/LuckyWheel.vue'
import FailedGroup from '../otherpages/hongbao/index/parts/FailedGroup.vue'
import BaleGoods from './bale/detail/parts/BaleGoods.vue'
import BargainGoods from './bargain/launch/parts/BargainGoods.vue'
import RewardCards from './point/list/parts/RewardCards.vue'
import PresaleStages from './presale/order_detail/parts/PresaleStages.vue'

/**
 * One function is shared by both states of BookedGoods, so the order is all that differs between
 * them.
 */
const tapped = () => undefined
const allowed = { view_price: 1 }
/**
 * 2.5 hours ahead, in milliseconds, as endsAt expects.
 */
const soon = Date.now() + 9_000_000
const goods = { ...noGoods, goods_name: '枸杞子', sku_image: 'a.png', price: '9.90', sale_control: allowed }
/**
 * The price can fall by 50.00, from 90.00 to 40.00. It starts with 10.00 of that done, and the
 * changed row, at 50.00, has 40.00 done.
 */
const bargain = { ...noBargainLaunch, price: '90.00', floor_price: '40.00', curr_price: '80.00' }
const packet = { name: '红包', image: 'a.png', divide_num: 2, money: '20.00' }
/**
 * One member of three has joined, so two are missing. The changed row asks for five and therefore
 * passes 4 as missing; the two numbers have to be kept in step by hand.
 */
const group = { num: 3, member_list: [{ headimg: 'a.png' }], start_time: 1_700_000_000 }
const sums = { presale_deposit_money: '20.00', final_money: '69.00' }
/**
 * The fields go through the contract for the payment data, so the view gets them in the form it
 * would have in the app. Later fields win: a row that sets final_money to 50.00 keeps the deposit
 * of 20.00.
 */
const terms = (fields: object) => readAs({ ...sums, ...fields }, presaleOrder.payment.data)
/**
 * `show` stays true in both states, so that the result is open when its content is compared.
 */
const prize = { show: true, isWinning: true, awardType: 1 }
const row = { goods_name: '枸杞子', goods_image: 'a.png', price: '9.90', recommend_way: 0 }

// The tuple type lets rows with quite different props share one table. The next props are also
// shown without the first ones, so a row must repeat there whatever its view can't do without.
test.each<[string, Component, first: object, next: object]>([
  ['AwardPicture', AwardPicture, { type: 1 }, { type: 2 }],
  [
    'BaleGoods',
    BaleGoods,
    { goods, num: 0 },
    { goods: { ...goods, goods_name: '菊花', sku_image: 'b.png', price: '8.80' }, num: 2 },
  ],
  [
    'BargainGoods',
    BargainGoods,
    { launch: bargain, endsAt: 0 },
    { launch: { ...bargain, curr_price: '50.00', curr_num: 3 }, endsAt: soon },
  ],
  [
    'BookedGoods',
    BookedGoods,
    { order: { ...noPresaleOrder, price: '9.90', num: 1 }, tapped },
    { order: { ...noPresaleOrder, price: '8.80', num: 2 }, tapped },
  ],
  [
    'BoxCounts',
    BoxCounts,
    { box: { blindbox_name: '甲', blindbox_status: 1 }, tag: '进行中' },
    { box: { blindbox_name: '乙', blindbox_status: 2 }, tag: '已结束' },
  ],
  [
    'FailedGroup',
    FailedGroup,
    { info: { group_info: group }, missing: 2 },
    { info: { group_info: { ...group, num: 5 } }, missing: 4 },
  ],
  ['GameHead', GameHead, { title: '砸金蛋', picture: 'egg' }, { title: '刮刮乐', picture: 'cards' }],
  ['GameResult', GameResult, prize, { ...prize, awardType: 3, picture: 'b.png', text: '优惠券' }],
  [
    'GroupFaces',
    GroupFaces,
    { members: [{ member_id: 1, member_img: 'a.png' }] },
    {
      members: [{ member_id: 2, member_img: 'b.png' }],
      places: [{ picture: 'c.png', name: '空位' }],
      leader: { member_id: 2, name: '团长' },
    },
  ],
  [
    'LuckyWheel',
    LuckyWheel,
    { info: { ...noGame, status: 1, surplus_num: 0 }, currentIndex: -1, busy: false },
    { info: { ...noGame, status: 1, surplus_num: 2 }, currentIndex: 1, busy: true },
  ],
  ['PacketRow', PacketRow, { row: packet }, { row: { ...packet, image: '', money: '30.00' } }],
  [
    'PresaleStages',
    PresaleStages,
    { order: noPresaleOrder },
    { order: { ...noPresaleOrder, order_status: 1 } },
  ],
  [
    'PresaleTerms',
    PresaleTerms,
    { proposal: terms({}), agreed: true },
    {
      proposal: terms({ final_money: '50.00', promotion_presale_info: { is_deposit_back: 1 } }),
      agreed: false,
    },
  ],
  [
    'PromotionPrices',
    PromotionPrices,
    { price: '￥9.90' },
    { name: '拼团价', price: '￥8.80', usual: '￥9.90', others: [{ name: '团长价', price: '￥7.70' }] },
  ],
  [
    'PromotionRow',
    PromotionRow,
    { goods: row, content: { lines: [], price: '￥9.90' } },
    {
      goods: { ...row, goods_image: 'b.png' },
      content: { lines: ['5人团'], price: '￥8.80', foot: '返积分' },
    },
  ],
  [
    'RewardCards',
    RewardCards,
    { rewards: [{ id: 1, point: 80 }], card: () => ({ value: '￥5', notes: [] }), picture: 'a.png' },
    { rewards: [{ id: 2, point: 90 }], card: () => ({ value: '￥9', notes: ['全场券'] }), picture: 'b.png' },
  ],
])('%s shows the new data when they change', async (_, view, first, next) => {
  // A second more or less on a countdown would be a difference.
  vi.useFakeTimers({ toFake: ['Date'] })
  // Only Date stands still; real timers go on, so updates that wait for them can finish.
  // Registered as a hook, the reset also happens when an expectation fails.
  onTestFinished(() => void vi.useRealTimers())
  renewToken('token')
  // Any media query gets a yes, the same before and after the change. The stub has nothing but
  // `matches`, so a view that listens for changes of the query would need more here.
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  const show = mountWithProps(view, first)
  const before = await show(first)
  // Each step starts from the first props again, so one prop's effect can't be mistaken for
  // another's. Props that are merely repeated in `next` pass through here too, with the same
  // value.
  for (const [name, value] of Object.entries(next)) await show({ ...first, [name]: value }, name)
  // This comparison alone would be content with a single prop that is followed, which is why the
  // loop comes first.
  expect(await show(next)).not.toEqual(before)
})
