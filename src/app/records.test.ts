/*
 * Checks that components draw what they are given and keep up when it changes. For the large
 * table, `fill` turns example props, mostly taken from the contracts, into records whose values
 * depend on a seed; the test first moves a mounted component through several seeds and then varies
 * one prop at a time to see whether the look follows. The second test covers two components that
 * fetch by specification and expects a new request when that changes. Both replace `fetch` and log
 * a customer in before mounting, and log out again at the end.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, shallowRef, type Component } from 'vue'
import { mount, mountWithProps } from '@tests/mount'
import { beginLogin, endLogin } from '@/services/session'
import { cartGoodsLists, noCartLine } from '@/features/cart/contract'
import { orderEndpoints } from '@/features/checkout/contract'
import { deliveryHours } from '@/features/checkout/delivery/deliveryHours'
import { memberCoupons } from '@/features/coupons/contract'
import { fenxiaoDetail } from '@/features/distribution/contract'
import { fenxiaoOrderPage } from '@/features/distribution/orderContract'
import { noGame } from '@/features/games/prizeGames/contract'
import { noGoods } from '@/features/goods/contract'
import { noBundlingTerms, noGoodsRecord } from '@/features/goods/detailContract'
import { fenxiaoGoodsPage } from '@/features/goods/distributionContract'
import { blockSettings } from '@/features/layouts/settings'
import { noMember, usualMemberIndex } from '@/features/member/contract'
import { signInAward } from '@/features/member/rewardContract'
import { notesPage } from '@/features/notes/contract'
import { noOrder, noOrderGoods, orderPackages } from '@/features/orders/contract'
import { noPointOrder } from '@/features/orders/pointContract'
import { refundDetail } from '@/features/orders/refund/contract'
import { consumeReward } from '@/features/payment/contract'
import { bargainCuts, ownBargains } from '@/features/promotions/bargain/contract'
import { pinfanDetail } from '@/features/promotions/pinfan/contract'
import { pinfanKind } from '@/features/promotions/pinfan/groupKind'
import { pointDetail, pointOrder } from '@/features/promotions/point/contract'
import { presaleDetail } from '@/features/promotions/presale/contract'
import { noTopic } from '@/features/promotions/topic/contract'
import {
  qualificationConfig,
  qualificationsToAudit,
  unsavedQualification,
} from '@/features/qualifications/contract'
import { agentGoods } from '@/features/staff/agentContract'
import { salesmanOrderPage } from '@/features/staff/orderContract'
import { getOrderCustomer, getRegionList } from '@/features/staff/peopleContract'
import { withdrawalList } from '@/features/staff/withdrawalContract'
import { noPickupStore, noStore } from '@/features/stores/contract'
import CartSteps from '@/features/cart/cart-steps.vue'
import CheckoutBar from '@/features/checkout/CheckoutBar.vue'
import CheckoutGoods from '@/features/checkout/checkout-goods.vue'
import StoreSheet from '@/features/checkout/delivery/StoreSheet.vue'
import CheckoutDelivery from '@/features/checkout/delivery/checkout-delivery.vue'
import CouponTicket from '@/features/coupons/coupon-ticket.vue'
import FenxiaoOrder from '@/features/distribution/FenxiaoOrder.vue'
import MemberHeads from '@/features/games/hongbao/member-heads.vue'
import WinnersTicker from '@/features/games/prizeGames/WinnersTicker.vue'
import SeckillBar from '@/features/goods/cards/SeckillBar.vue'
import FenxiaoFollowButton from '@/features/goods/cards/fenxiao-follow-button.vue'
import FenxiaoGoodsCard from '@/features/goods/cards/fenxiao-goods-card.vue'
import GoodsAddCartBtn from '@/features/goods/cards/goods-add-cart-btn.vue'
import GoodsLabel from '@/features/goods/cards/goods-label.vue'
import GoodsListItem from '@/features/goods/cards/goods-list-item.vue'
import GoodsMessage from '@/features/goods/cards/goods-message.vue'
import GoodsPrice from '@/features/goods/cards/goods-price.vue'
import PricedTiles from '@/features/goods/cards/priced-tiles.vue'
import GoodsActionButton from '@/features/goods/cards/qx-goods-action-button.vue'
import GoodsActionIcon from '@/features/goods/cards/qx-goods-action-icon.vue'
import CtrlShowText from '@/features/goods/ctrl-show-text.vue'
import BundlingOffer from '@/features/goods/detail/blocks/bundling-offer.vue'
import GoodsName from '@/features/goods/detail/blocks/goods-name.vue'
import PromotionBand from '@/features/goods/detail/blocks/promotion-band.vue'
import SkuOffers from '@/features/goods/sku/SkuOffers.vue'
import StarRating from '@/features/goods/star-rating.vue'
import DiyGraphicNav from '@/features/layouts/blocks/diy-graphic-nav.vue'
import DiyTitle from '@/features/layouts/blocks/diy-title.vue'
import QuickGoodsCard from '@/features/layouts/category/QuickGoodsCard.vue'
import TopicCard from '@/features/layouts/goods/TopicCard.vue'
import OfferCard from '@/features/layouts/promotion/OfferCard.vue'
import CategoryGoodsCard from '@/features/layouts/tabs/CategoryGoodsCard.vue'
import LikeButton from '@/features/notes/like-button.vue'
import NoteCard from '@/features/notes/note-card.vue'
import NoteLabels from '@/features/notes/note-labels.vue'
import CodePicture from '@/features/orders/detail/code-picture.vue'
import DetailButtons from '@/features/orders/detail/detail-buttons.vue'
import DetailFrame from '@/features/orders/detail/detail-frame.vue'
import ExchangedItem from '@/features/orders/exchanged-item.vue'
import CardButtons from '@/features/orders/list/card-buttons.vue'
import CardFrame from '@/features/orders/list/card-frame.vue'
import OrderButtons from '@/features/orders/list/order-buttons.vue'
import OrderGoods from '@/features/orders/order-goods.vue'
import RefundGoods from '@/features/orders/refund/refund-goods.vue'
import GroupOrderCard from '@/features/promotions/groups/GroupOrderCard.vue'
import ShareBar from '@/features/promotions/list/share-bar.vue'
import PackageBar from '@/features/promotions/package-bar.vue'
import RebateRules from '@/features/promotions/pinfan/rebate-rules.vue'
import PointItemHead from '@/features/promotions/point/point-item-head.vue'
import PointLine from '@/features/promotions/point/point-line.vue'
import PresaleRules from '@/features/promotions/presale/presale-rules.vue'
import PoolCustomer from '@/features/staff/pool/pool-customer.vue'
import ReservationCard from '@/features/staff/pool/reservation-card.vue'
import AssetHead from '@/features/wallet/asset-head.vue'
import EarningsCard from '@/features/wallet/earnings-card.vue'
import LedgerRecord from '@/features/wallet/ledger/ledger-record.vue'
import PayoutCard from '@/features/wallet/payout/payout-card.vue'
import CardOffer from '@/screens/copyPage/order/payment/parts/CardOffer.vue'
import GoodsLines from '@/screens/copyPage/order/payment/parts/GoodsLines.vue'
import OrderDiscounts from '@/screens/copyPage/order/payment/parts/OrderDiscounts.vue'
import TradeUpChooser from '@/screens/copyPage/order/payment/parts/TradeUpChooser.vue'
import PrizeStrip from '@/screens/otherpages/blindBox/index/parts/PrizeStrip.vue'
import ChatCard from '@/screens/otherpages/chat/room/parts/ChatCard.vue'
import LevelProgress from '@/screens/otherpages/fenxiao/level/parts/LevelProgress.vue'
import PacketPopup from '@/screens/otherpages/hongbao/index/parts/PacketPopup.vue'
import StackedHeads from '@/screens/otherpages/hongbao/my_hongbao/parts/StackedHeads.vue'
import StoreRow from '@/screens/otherpages/index/storelist/parts/StoreRow.vue'
import HeldCoupon from '@/screens/otherpages/member/coupon/parts/HeldCoupon.vue'
import GrowthCard from '@/screens/otherpages/member/level/parts/GrowthCard.vue'
import CancellationResult from '@/screens/otherpages/member/parts/CancellationResult.vue'
import SignInDays from '@/screens/otherpages/member/signin/parts/SignInDays.vue'
import RefundCard from '@/screens/otherpages/order/activist/parts/RefundCard.vue'
import PackageTrace from '@/screens/otherpages/order/logistics/parts/PackageTrace.vue'
import RefundFacts from '@/screens/otherpages/order/refund_detail/parts/RefundFacts.vue'
import RewardBox from '@/screens/otherpages/pay/result/parts/RewardBox.vue'
import CustomerChoice from '@/screens/otherpages/selectMember/parts/CustomerChoice.vue'
import CartBar from '@/screens/pages/goods/cart/parts/CartBar.vue'
import CartLine from '@/screens/pages/goods/cart/parts/CartLine.vue'
import CartPackage from '@/screens/pages/goods/cart/parts/CartPackage.vue'
import CouponBadge from '@/screens/pages/goods/detail/parts/CouponBadge.vue'
import GoodsBundlings from '@/screens/pages/goods/detail/parts/GoodsBundlings.vue'
import MemberCardOffer from '@/screens/pages/goods/detail/parts/MemberCardOffer.vue'
import QxGoodsPromotion from '@/screens/pages/goods/detail/parts/QxGoodsPromotion.vue'
import RelatedGoods from '@/screens/pages/goods/detail/parts/RelatedGoods.vue'
import TieInGoods from '@/screens/pages/goods/detail/parts/TieInGoods.vue'
import AssetStrip from '@/screens/pages/member/index/parts/AssetStrip.vue'
import InfoRow from '@/screens/pages/member/index/parts/InfoRow.vue'
import MemberHeader from '@/screens/pages/member/index/parts/MemberHeader.vue'
import MenuList from '@/screens/pages/member/index/parts/MenuList.vue'
import BaleHead from '@/screens/promotionpages/bale/detail/parts/BaleHead.vue'
import CutFaces from '@/screens/promotionpages/bargain/launch/parts/CutFaces.vue'
import CutList from '@/screens/promotionpages/bargain/launch/parts/CutList.vue'
import OwnBargainCard from '@/screens/promotionpages/bargain/my_bargain/parts/OwnBargainCard.vue'
import ShelfHeading from '@/screens/promotionpages/point/list/parts/ShelfHeading.vue'
import CustomerLine from '@/screens/subcontractingPages/businessList/parts/CustomerLine.vue'
import SalesmanCard from '@/screens/subcontractingPages/businessList/parts/SalesmanCard.vue'
import UnbindingNotice from '@/screens/subcontractingPages/businessList/parts/UnbindingNotice.vue'
import TargetTile from '@/screens/subcontractingPages/businessMyTask/parts/TargetTile.vue'
import TaskProgress from '@/screens/subcontractingPages/businessMyTask/parts/TaskProgress.vue'
import EarningLabel from '@/screens/subcontractingPages/cashOut/parts/EarningLabel.vue'
import PayoutRecord from '@/screens/subcontractingPages/cashOut/parts/PayoutRecord.vue'
import DataTile from '@/screens/subcontractingPages/mydata/parts/DataTile.vue'
import OrderItem from '@/screens/subcontractingPages/order/parts/OrderItem.vue'
import AuditCard from '@/screens/subcontractingPages/qualificationAudit/parts/AuditCard.vue'
import QualificationCard from '@/screens/subcontractingPages/qualificationUpload/parts/QualificationCard.vue'
import RegionItem from '@/screens/subcontractingPages/region/parts/RegionItem.vue'
import ZoneGoods from '@/screens/tosubcontract/salControl/list/parts/ZoneGoods.vue'
import VarietyCard from '@/screens/tosubcontract/varieties/list/parts/VarietyCard.vue'

/**
 * The contract's example answer for a payment, used here as a pattern for `fill`. If it were
 * missing, the `?.` below would give undefined, which `fill` returns unchanged for each seed; the
 * props built from it would then look the same every time and fail the check.
 */
const proposal = orderEndpoints('', { seed: undefined, terms: {} }).payment.data
/**
 * One ordered line, passed alone to some components and inside an array to `GoodsLines`, where
 * `fill` makes as many lines of it as the seed says.
 */
const orderedLine = proposal?.shop_goods_list.goods_list[0]
/**
 * The customer's choices in the checkout, in the state where nothing is chosen. Seed 0 reproduces
 * exactly this object, as numbers become 0 and texts stay ''. Seed 2 turns it into `store_id: 2`,
 * `coupon_money: '25'`, `is_balance: 2` and so on, so the components also meet values that are
 * neither 0 nor 1.
 */
const choices = {
  delivery: { delivery_type: '', store_id: 0 },
  coupon: { coupon_id: 0, coupon_money: '' },
  is_balance: 0,
  is_point: 0,
  is_open_card: 0,
  member_card_unit: '',
}

/** A record like the example, with a different value in each field for each `seed`, and as many rows in its lists. */
function fill(example: unknown, seed: number, name = ''): unknown {
  // Only the first element serves as the pattern, and each row gets its own seed: `fill([''], 2)`
  // gives ['25', '35'], and seed 0 gives an empty list. An empty example stays empty for each
  // seed, which is why the lists in the table below hold one sample element. This check has to
  // come before the one for objects, since an array is an object too and would turn into a record
  // with the keys '0', '1' and so on.
  if (Array.isArray(example))
    return example.length ? Array.from({ length: seed }, (_, row) => fill(example[0], seed + row)) : []
  // `typeof null` is 'object' as well, and `Object.entries` would throw on it, so null falls
  // through and is returned as it is. Nested records keep the seed of their parent, and each value
  // is filled together with the name of its field, which the colours below depend on.
  if (typeof example === 'object' && example)
    return Object.fromEntries(
      Object.entries(example).map(([field, value]) => [field, fill(value, seed, field)]),
    )
  // The example's own number doesn't matter, only its type: ids, amounts and times such as
  // `endsAt` all become the seed, which may be 0.
  if (typeof example === 'number') return seed
  // Seeds 1 and 3 give true, 0 and 2 give false. Four seeds thus yield just two different values,
  // the fewest of any type filled here.
  if (typeof example === 'boolean') return seed % 2 === 1
  // Undefined, null and functions have no pattern to fill and pass through. With seed 0 a text
  // stays as the example has it, mostly '', so that seed shows a component with empty fields.
  // Numbers and booleans are dealt with above, so for them 0 counts as a seed like the others.
  if (typeof example !== 'string' || !seed) return example
  // Seed 2 makes '25', which can be read as a name as well as a price or a count. A field with
  // "color" in its name gets `rgb(2, 0, 0)` instead, because a style with an invalid colour is
  // dropped and the prop would seem to have no effect. Texts directly in a list arrive without a
  // name and so get the plain form.
  return /color/i.test(name) ? `rgb(${seed}, 0, 0)` : `${seed}5`
}

/** Each component with examples of its props, which are filled with different values, and with those that stay the same. */
test.each<[string, Component, examples: Record<string, unknown>, others?: object]>([
  [
    'CheckoutBar',
    CheckoutBar,
    { num: 0, name: '', points: 0, money: '', note: '', button: '', disabled: false, busy: false },
  ],
  ['CheckoutGoods', CheckoutGoods, { line: orderedLine, prices: [{ price: '', num: 0 }] }],
  ['FenxiaoOrder', FenxiaoOrder, { order: fenxiaoOrderPage.data?.list[0] }],
  ['SeckillBar', SeckillBar, { goods: noGoods, state: '' }],
  ['GoodsLabel', GoodsLabel, { goods: noGoods }, { kinds: ['promotion', 'code', 'group'] }],
  ['GoodsListItem', GoodsListItem, { goods: noGoods }],
  ['GoodsMessage', GoodsMessage, { goods: noGoods }],
  ['GoodsPrice', GoodsPrice, { info: noGoods }],
  ['CtrlShowText', CtrlShowText, { info: noGoods }],
  ['BundlingOffer', BundlingOffer, { bundling: noBundlingTerms }],
  ['GoodsName', GoodsName, { goods: noGoodsRecord, name: '', sold: 0 }],
  ['SkuOffers', SkuOffers, { goods: noGoodsRecord, quantity: 0, max: 0, isPromotion: false }],
  ['StarRating', StarRating, { starCount: 0 }],
  ['DiyGraphicNav', DiyGraphicNav, { value: blockSettings.GraphicNav }],
  ['DiyTitle', DiyTitle, { value: blockSettings.Title }],
  ['QuickGoodsCard', QuickGoodsCard, { goods: noGoods }],
  ['TopicCard', TopicCard, { topic: noTopic, value: blockSettings.Topic }],
  ['CategoryGoodsCard', CategoryGoodsCard, { goods: noGoods }],
  ['NoteCard', NoteCard, { note: notesPage.data?.list[0] }],
  ['NoteLabels', NoteLabels, { text: '' }],
  ['ExchangedItem', ExchangedItem, { order: noPointOrder }],
  ['OrderButtons', OrderButtons, { order: { ...noOrder, closesAt: 0 }, buttons: noOrder.action }],
  ['RefundGoods', RefundGoods, { refund: refundDetail.data }, { tapped: () => undefined }],
  [
    'GroupOrderCard',
    GroupOrderCard,
    { order: { ...pinfanKind.endpoints.orders.data?.list[0], endsAt: 0 }, amongComplete: false },
    { kind: pinfanKind },
  ],
  ['RebateRules', RebateRules, { goods: pinfanDetail.data?.goods_sku_detail }],
  ['PointItemHead', PointItemHead, { item: pointDetail.data }],
  ['PresaleRules', PresaleRules, { goods: presaleDetail.data?.goods_sku_detail }],
  ['CardOffer', CardOffer, { proposal, choices }],
  [
    'CheckoutDelivery',
    CheckoutDelivery,
    { proposal, choices, showsSingle: false },
    { hours: deliveryHours(undefined, 0), mobile: '' },
  ],
  ['PointLine', PointLine, { proposal: pointOrder.payment.data }],
  ['GoodsLines', GoodsLines, { lines: [orderedLine] }, { ticked: [] }],
  ['OrderDiscounts', OrderDiscounts, { proposal, choices }],
  ['TradeUpChooser', TradeUpChooser, { line: orderedLine }, { ticked: [] }],
  ['PrizeStrip', PrizeStrip, { goods: [{ sku_id: 0, goods_name: '', goods_image: '', price: '' }] }],
  [
    'LevelProgress',
    LevelProgress,
    { info: fenxiaoDetail.data, next: fenxiaoDetail.data?.condition.last_level },
  ],
  ['HeldCoupon', HeldCoupon, { coupon: memberCoupons.data?.list[0] }],
  ['SignInDays', SignInDays, { cycle: 0, rule: signInAward.data?.reward, streak: 0 }],
  ['RefundCard', RefundCard, { refund: refundDetail.data, busy: false }],
  ['PackageTrace', PackageTrace, { parcel: orderPackages.data?.[0] }],
  ['RewardBox', RewardBox, { reward: consumeReward.data?.value }],
  ['CartLine', CartLine, { line: noCartLine, checked: false }],
  ['CouponBadge', CouponBadge, { goods: noGoodsRecord }],
  ['QxGoodsPromotion', QxGoodsPromotion, { list: noGoodsRecord.goods_promotion }],
  ['RelatedGoods', RelatedGoods, { list: [noGoods] }],
  ['TieInGoods', TieInGoods, { goods: noGoodsRecord }],
  ['AssetStrip', AssetStrip, { member: noMember, coupons: 0 }],
  ['MemberHeader', MemberHeader, { member: noMember, layout: usualMemberIndex }],
  ['MenuList', MenuList, { layout: usualMemberIndex }],
  ['CutFaces', CutFaces, { cuts: bargainCuts.data?.list, count: 0, runs: false }],
  ['OwnBargainCard', OwnBargainCard, { bargain: { ...ownBargains.data?.list[0], endsAt: 0 } }],
  ['CustomerLine', CustomerLine, { line: noCartLine }],
  ['UnbindingNotice', UnbindingNotice, { text: '', time: '' }],
  ['PayoutRecord', PayoutRecord, { record: withdrawalList.data?.data[0] }],
  ['OrderItem', OrderItem, { item: salesmanOrderPage.data?.data[0] }],
  ['AuditCard', AuditCard, { record: qualificationsToAudit.data?.[0], disabled: false }],
  [
    'QualificationCard',
    QualificationCard,
    { item: { ...unsavedQualification, ...qualificationConfig.data?.[0] } },
  ],
  ['ZoneGoods', ZoneGoods, { goods: noGoods, stacked: false }],
  ['VarietyCard', VarietyCard, { goods: agentGoods.data?.list[0] }, { num: 1 }],
  ['OrderGoods', OrderGoods, { line: noOrderGoods, name: '' }],
  ['GoodsAddCartBtn', GoodsAddCartBtn, { item: noGoods }],
  ['WinnersTicker', WinnersTicker, { winners: noGame.draw_record }],
  ['StackedHeads', StackedHeads, { members: [{ headimg: '' }], isForming: false }],
  ['CartSteps', CartSteps, { num: 0, name: '', closed: false }],
  [
    'CouponTicket',
    CouponTicket,
    { condition: '', name: '', notes: [''], faded: false },
    { value: { type: 'reward', money: '5', discount: '' } },
  ],
  ['MemberHeads', MemberHeads, { members: [{ headimg: '' }], missing: 0, centred: false }],
  ['GoodsActionButton', GoodsActionButton, { text: '', textPrice: '', disabled: false, disabledText: '' }],
  ['OfferCard', OfferCard, { goods: noGoods, prices: [{ name: '', price: '' }], layout: 0 }],
  ['LikeButton', LikeButton, { note: notesPage.data?.list[0], plain: false }],
  ['DetailButtons', DetailButtons, { buttons: noOrder.action, busy: false }],
  ['CardButtons', CardButtons, { buttons: noOrder.action, busy: false }],
  ['PackageBar', PackageBar, { name: '', price: '', note: '', button: '', disabled: false, busy: false }],
  [
    'LedgerRecord',
    LedgerRecord,
    { name: '', remark: '', time: 0, amount: '', gained: false, leads: false },
    { icon: 'card' },
  ],
  ['StoreRow', StoreRow, { store: noStore, showDistance: false }],
  ['GrowthCard', GrowthCard, { name: '', index: 0, isOwn: false, growth: 0, ahead: { text: '', rate: 0 } }],
  ['CustomerChoice', CustomerChoice, { customer: getOrderCustomer.data?.[0], chosen: false }],
  [
    'CartBar',
    CartBar,
    { all: false, count: 0, money: '', isFound: false, hints: [''], isAction: false, busy: false },
  ],
  ['CartPackage', CartPackage, { bundle: cartGoodsLists.extra?.bundling[0], checked: false }],
  ['BaleHead', BaleHead, { offer: '', hasBegun: false, endsAt: 0 }],
  ['EarningLabel', EarningLabel, { commission: false }],
  ['DataTile', DataTile, { name: '', number: 0, leads: false }, { icon: 'card' }],
  ['RegionItem', RegionItem, { item: getRegionList.data?.[0], expanded: false }],
  ['FenxiaoGoodsCard', FenxiaoGoodsCard, { goods: fenxiaoGoodsPage.data?.list[0], earns: '', row: false }],
  ['FenxiaoFollowButton', FenxiaoFollowButton, { goods: fenxiaoGoodsPage.data?.list[0], busy: false }],
  ['RefundFacts', RefundFacts, { refund: refundDetail.data, busy: false }],
  ['StoreSheet', StoreSheet, { stores: [noPickupStore], chosen: 0 }, { show: true }],
  ['PacketPopup', PacketPopup, { head: '', lines: [''], money: '', action: '' }, { show: true }],
  ['GoodsActionIcon', GoodsActionIcon, { text: '', cornerMark: 0 }, { icon: 'cart' }],
  ['PricedTiles', PricedTiles, { tiles: [{ id: 0, picture: '', name: '', price: '', note: '' }] }],
  ['PromotionBand', PromotionBand, { tag: '', name: '' }, { endsAt: 0 }],
  ['CodePicture', CodePicture, { label: '', code: '', path: '', caption: '' }],
  ['DetailFrame', DetailFrame, { icon: '', status: '' }],
  ['CardFrame', CardFrame, { title: '', status: '' }],
  [
    'PoolCustomer',
    PoolCustomer,
    { info: { nickname: '', full_address: '' }, rows: [{ label: '', value: '' }] },
  ],
  ['ReservationCard', ReservationCard, { name: '', rows: [{ label: '', value: '' }], photos: '', ended: '' }],
  ['AssetHead', AssetHead, { title: '', total: '', figures: [{ name: '', value: '' }] }],
  [
    'EarningsCard',
    EarningsCard,
    { name: '', amount: '', figures: [{ name: '', value: '' }] },
    { withdrawal: '' },
  ],
  ['PayoutCard', PayoutCard, { amount: '', rows: [{ label: '', value: '' }], state: '', tone: '' }],
  ['ShareBar', ShareBar, { text: '', percent: 0 }],
  ['ChatCard', ChatCard, { name: '', picture: '', price: '', action: '' }],
  ['CancellationResult', CancellationResult, { title: '', text: '' }, { icon: 'clock' }],
  ['InfoRow', InfoRow, { label: '', value: '' }],
  ['CutList', CutList, { cuts: bargainCuts.data?.list, launcher: 0 }],
  ['ShelfHeading', ShelfHeading, { title: '', note: '' }],
  [
    'SalesmanCard',
    SalesmanCard,
    {
      info: { headimg: '', salesman_name: '', salesman_mobile: '' },
      money: '',
      caption: '',
      rows: [{ label: '', value: '' }],
    },
  ],
  ['TargetTile', TargetTile, { target: { name: '', fulfil_num: 0, value: 0 }, sign: '' }],
  ['TaskProgress', TaskProgress, { target: { fulfil_num: 0, value: 0 }, sign: '' }],
])('%s shows all that it gets, also after a change', async (_, view, examples, others) => {
  // The clock stands still, so a countdown or a date can't change the look between two drawings
  // and pass for the effect of a prop. Only `Date` is replaced: timers keep running, as `show` is
  // awaited and code that waits for a real timer would otherwise hang.
  vi.useFakeTimers({ toFake: ['Date'] })
  // Each media query counts as matched, whatever it asks, so the look doesn't depend on the
  // environment that runs the test. The result has no other members, so a component that listens
  // for changes of the query needs more than this.
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  // Replaces the whole `CSS` object, so during the test `supports` is its only method, and it says
  // yes to each feature.
  vi.stubGlobal('CSS', { supports: () => true })
  // No request is ever answered, so what the looks show comes from the props and not from data
  // that happens to arrive between two of them.
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  // Comes before the mounting, so that the component finds a session from its first drawing on.
  beginLogin('a customer')
  // The session and the clock are shared by all rows. The callback also runs after a failure, so
  // one broken row doesn't leave the next ones logged in with a clock that stands still.
  onTestFinished(() => {
    endLogin()
    vi.useRealTimers()
  })
  // `fill` returns unknown, and `Object()` makes that spreadable for the type checker. `others`
  // comes last and isn't filled, so it wins over an example of the same name; a prop belongs in
  // one of the two, as in both it would stay constant and fail the check below. For DataTile,
  // `filled(2)` is `{ name: '25', number: 2, leads: false, icon: 'card' }`.
  const filled = (seed: number) => ({ ...Object(fill(examples, seed)), ...others })
  // The component is mounted with seed 1, so its lists start with one row and its flags are true.
  const show = mountWithProps(view, filled(1))
  // The seeds don't simply rise: a list goes from one row to two, to none, to three and back to
  // one, so it has to grow, become empty and fill up again. The looks aren't compared here. The
  // walk ends with the props it began with.
  for (const seed of [2, 0, 3, 1]) await show(filled(seed))

  // Each prop makes a difference.
  for (const name of Object.keys(examples)) {
    // Will hold two numbers for the prop: how many different looks it caused with the other props
    // at seed 1, and how many with them at seed 2.
    const counts = []
    // A prop may be hidden by another one. With seed 1 all flags among the other props are true,
    // with seed 2 they are false, so a text such as `disabledText`, which may be drawn in one of
    // these states only, still gets its chance.
    for (const rest of [1, 2]) {
      // A set drops repeated looks, so its size is the number of different ones.
      const looks = new Set<string>()
      // Seed 0 is among them, so a component that draws a part only if a value is there shows a
      // difference between that and the other three.
      for (const seed of [0, 1, 2, 3]) {
        // The varied prop is written last and replaces the one from `rest`. For `number` of
        // DataTile with `rest` 1 and `seed` 3, the props are name '15', number 3, leads true and
        // the fixed icon. The look is turned into a string because a set compares objects by
        // identity and would count two equal looks as two.
        looks.add(JSON.stringify(await show({ ...filled(rest), [name]: filled(seed)[name] })))
      }
      // Pushed once for each `rest`, after all four seeds have been shown.
      counts.push(looks.size)
    }
    // One of the two surroundings is enough: counts of 1 and 4 pass, 1 and 1 fail. The limit can't
    // be higher, as a boolean has just two values and so reaches two looks at best. The name of
    // the prop is the message of the failure, since the row's title tells only the component. The
    // fixed props in `others` aren't checked, because the loop runs over the examples.
    expect(Math.max(...counts), name).toBeGreaterThan(1)
  }
})

// Each row brings a function for its props, because the specification reaches the two components
// differently: as the bare prop `skuId`, or as a field inside the goods. In the second case all
// other fields stay those of `noGoodsRecord`, so nothing but `sku_id` tells the component that it
// has to ask again.
test.each<[string, Component, (sku_id: number) => object]>([
  ['GoodsBundlings', GoodsBundlings, (skuId) => ({ skuId })],
  ['MemberCardOffer', MemberCardOffer, (sku_id) => ({ goods: { ...noGoodsRecord, sku_id } })],
])(
  '%s asks the shop again once the customer has chosen a different specification',
  async (_, view, propsFor) => {
    // The specifications asked for, oldest first. The type allows null because
    // `URLSearchParams.get` may return it, though the check with `has` keeps it out.
    const asked: (string | null)[] = []
    // Stands in for the shop and reads the form fields from the body. A request without a body
    // counts as one with no fields.
    vi.stubGlobal('fetch', async (_: string, { body = '' }: { body?: string }) => {
      const fields = new URLSearchParams(body)
      // Requests without the field are answered but not noted, so other calls of the component
      // can't push the specification away from the end of the list.
      if (fields.has('sku_id')) asked.push(fields.get('sku_id'))
      // Each call gets a new response, since the body of a response can be read only once. The
      // answer is the same for both specifications, so the test depends on the request that goes
      // out and not on what comes back.
      return Response.json({ code: 0, data: { member_id: 1, member_level_type: 0 } })
    })
    // The session begins before the mounting, so the component's first request is already made for
    // a logged-in customer.
    beginLogin('a customer')
    onTestFinished(endLogin)
    // The props are swapped as a whole, so a shallow ref is enough to trigger a new drawing.
    const props = shallowRef(propsFor(3))
    // The render function reads `props.value`, so a new value draws again with the same component
    // type in the same place. Vue then updates the mounted component and doesn't create a second
    // one, which means that code run only at setup wouldn't ask again.
    mount({ render: () => h(view, props.value) })
    // Polls because the request may go out some time after the mounting. Waiting for it before the
    // change matters: otherwise the component might ask for the first time with 4 already set, and
    // the test would pass without a second request. The number 3 is compared as '3', as form
    // fields are texts.
    await expect.poll(() => asked.at(-1)).toBe('3')
    props.value = propsFor(4)
    // Until a new request arrives, the last entry is still '3', so this succeeds only if the
    // change itself made the component ask.
    await expect.poll(() => asked.at(-1)).toBe('4')
  },
)
