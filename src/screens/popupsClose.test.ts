/*
 * Checks one rule for many popups: while a popup is shown, the back key is used up by it and asks
 * it to close. Each case mounts a component with the few props it needs, calls handleBack as the
 * platform would, and expects a single close event. The popup doesn't hide itself here, because
 * show stays true.
 */
import { expect, test, vi } from 'vitest'
import { nextTick, type Component } from 'vue'
import AgreementPopup from '@/features/account/agreements/agreement-popup.vue'
import QuantityKeypad from '@/features/cart/QuantityKeypad.vue'
import InvoiceSheet from '@/features/checkout/invoice/InvoiceSheet.vue'
import GameRules from '@/features/games/game-rules.vue'
import AgentPay from '@/features/orders/AgentPayPopup.vue'
import Payment from '@/features/payment/qx-payment.vue'
import DepositPrompt from '@/features/promotions/presale/DepositPrompt.vue'
import UploadPrompt from '@/features/qualifications/qx-login-auth.vue'
import { handleBack } from '@/platform/screens'
import { mount } from '@tests/mount'
import CouponSheet from './copyPage/order/payment/parts/CouponSheet.vue'
import BoxPrize from './otherpages/blindBox/index/parts/BoxPrize.vue'
import PacketPopup from './otherpages/hongbao/index/parts/PacketPopup.vue'
import PosterSheet from './otherpages/member/invite_friends/parts/PosterSheet.vue'
import SignedPopup from './otherpages/member/signin/parts/SignedPopup.vue'
import AmountSheet from './otherpages/recharge/list/parts/AmountSheet.vue'
import GiftPopup from './pages/member/index/parts/GiftPopup.vue'
import CutResult from './promotionpages/bargain/launch/parts/CutResult.vue'
import PointRules from './promotionpages/point/list/parts/PointRules.vue'
import PassPopup from './subcontractingPages/qualificationAudit/parts/PassPopup.vue'
import RejectPopup from './subcontractingPages/qualificationAudit/parts/RejectPopup.vue'
import ExampleSheet from './subcontractingPages/qualificationUpload/parts/ExampleSheet.vue'

// Each row has a name for the report, the component and its smallest set of props. Lists are
// mostly empty, as only closing matters. A new popup that should obey the back key can be added as
// a row.
test.each<[string, Component, object]>([
  ['an agreement', AgreementPopup, { label: '用户协议' }],
  ['the keypad for a quantity', QuantityKeypad, { quantity: 2 }],
  ['the choice of an invoice', InvoiceSheet, { types: [], contents: [], choices: {} }],
  ['the rules of a game', GameRules, { parts: [] }],
  ['the question whether somebody else pays', AgentPay, { orderId: 7 }],
  ['the ways to pay', Payment, { payMoney: 1 }],
  ['the question about a deposit', DepositPrompt, {}],
  ['the question for certificates', UploadPrompt, { title: '提示', text: '' }],
  ['the coupons for an order', CouponSheet, { coupons: [] }],
  ['the prize in a blind box', BoxPrize, { prize: {}, tradeNo: '' }],
  ['the message in a red packet', PacketPopup, { lines: [], action: '加入队伍' }],
  ['an invitation as a picture', PosterSheet, { poster: {} }],
  ['the reward for a sign-in', SignedPopup, { reward: {}, tomorrow: 0 }],
  ['the keypad for an amount', AmountSheet, {}],
  ['a gift', GiftPopup, { gift: { rewards: [] } }],
  ['what a friend has taken off a price', CutResult, { money: '1.00' }],
  ['the rules for points', PointRules, {}],
  ['the choice of a licence’s scopes', PassPopup, { scopes: [] }],
  ['the reason to reject a certificate', RejectPopup, {}],
  ['an example of a certificate', ExampleSheet, { html: '' }],
])('the back key closes %s', async (_, popup, props) => {
  // Requests never settle, so a popup that loads something stays in its first state and no late
  // answer disturbs the test.
  vi.stubGlobal('fetch', () => new Promise(() => undefined))
  // Answers every media query with no, for components that ask about the display.
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  const close = vi.fn()
  // Vue calls onClose when the component emits close. It stands after the spread, so no row can
  // replace it by accident.
  mount(popup, { show: true, ...props, onClose: close })
  // Gives the popup one update to get ready for the back key before it is pressed.
  await nextTick()
  // True means that the key was handled.
  expect(handleBack()).toBe(true)
  // Exactly once, so a popup that reports its closing twice fails too.
  expect(close).toHaveBeenCalledOnce()
})
