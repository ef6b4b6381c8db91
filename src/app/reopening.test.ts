/*
 * Mounts one component at a time as a screen of its own and taps its first button to bring up a
 * dialog, then the overlay to close it. Each case does this twice on the same mounted page, so
 * state left over from the first round meets the second. All cases share one set of prepared shop
 * answers and one screen address, and differ only in component and props.
 */
import { h, type Component } from 'vue'
import { expect, test, vi } from 'vitest'
import PickRegions from '@/features/address/pick-regions.vue'
import ActivityRow from '@/features/checkout/ActivityRow.vue'
import { noChoices } from '@/features/checkout/choices'
import { ordinaryOrder } from '@/features/checkout/contract'
import AttributeRow from '@/features/goods/detail/blocks/attribute-row.vue'
import CommunityCard from '@/features/goods/detail/blocks/community-card.vue'
import GoodsServices from '@/features/goods/detail/blocks/goods-services.vue'
import { readAs } from '@/platform/json'
import OrderDiscounts from '@/screens/copyPage/order/payment/parts/OrderDiscounts.vue'
import RefundForm from '@/screens/otherpages/order/refund/parts/RefundForm.vue'
import GoodsBundlings from '@/screens/pages/goods/detail/parts/GoodsBundlings.vue'
import GoodsCoupons from '@/screens/pages/goods/detail/parts/GoodsCoupons.vue'
import GoodsReductions from '@/screens/pages/goods/detail/parts/GoodsReductions.vue'
import { appState } from '@/services/appState'
import MomentChoice from '@/ui/form/moment-choice.vue'
import FilterButton from '@/ui/lists/filter-button.vue'
import FilterDrawer from '@/ui/lists/filter-drawer.vue'
import { useFilter } from '@/ui/lists/useFilter'
import { openScreen } from '@tests/openScreen'

const promotion = { manjian: { manjian_info: { manjian_name: '满减', rule: [] } } }
const proposal = readAs({ pay_money: '1', shop_goods_list: { promotion } }, ordinaryOrder.payment.data)

/**
 * The button and the drawer are separate components that meet only in the `filter` object, so this
 * wrapper gives both the same one. It is made in `setup`, outside the returned render function, so
 * a new render doesn't replace it.
 */
const FilteredList: Component = {
  setup() {
    const filter = useFilter({ name: '' })
    return () => [h(FilterButton, { filter }), h(FilterDrawer, { filter, sections: [] })]
  },
}

test.each<[string, Component, object]>([
  ['reasons for a refund', RefundForm, { modelValue: {}, reasons: ['发错货'], busy: false, sent: false }],
  ['promotion of an order', ActivityRow, { proposal, activity: { name: '团购', text: () => '' } }],
  ['reductions of an order', OrderDiscounts, { proposal, choices: noChoices }],
  ['wheels for a date', MomentChoice, { label: '', placeholder: '', modelValue: '' }],
  ['regions', PickRegions, {}],
  ['filter of a list', FilteredList, {}],
  ['attributes of goods', AttributeRow, { attributes: [{ attr_id: 1, attr_name: '规格' }] }],
  ['promises about goods', GoodsServices, { services: [{ service_name: '正品保障', desc: '' }] }],
  ['code of a community', CommunityCard, { community: { qr_state: 1, qr_name: '药师群' } }],
  ['reductions of goods', GoodsReductions, { goodsId: 7 }],
  ['packages with goods', GoodsBundlings, { skuId: 7 }],
  ['coupons for goods', GoodsCoupons, { goodsId: 7, returnRoute: '' }],
])('the %s can be opened again after a tap outside', async (_, view, props) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page } = openScreen({ render: () => h(view, props) }, '/pages/goods/detail/detail?sku_id=7', {
    'manjian/info': { manjian_name: '满减', rule_json: [{ limit: '100.00', discount_money: '5.00' }] },
    'bundling/lists': [{ bl_id: 1, bl_name: '养生组合', bundling_goods: [] }],
    'coupon/goodsCoupon': [{ coupon_type_id: 1, coupon_name: '满减券', type: 'reward', money: '5.00' }],
  })
  // The first button of each opens it.
  const opener = await vi.waitUntil(() => page.querySelector('button'), { timeout: 10_000 })
  // A function, so that every poll looks at the page afresh. A closed dialog may stay in the page
  // with `aria-hidden=true`, and counts as gone.
  const sheet = () => page.querySelector('[role=dialog]:not([aria-hidden=true])')
  for (const time of ['at first', 'again']) {
    // The same element is clicked in both rounds, so it has to stay in the page while the dialog
    // comes and goes.
    opener.click()
    await expect.poll(sheet, { message: time }).not.toBeNull()
    // Without an overlay this does nothing, and the poll below then fails because the dialog is
    // still there.
    page.querySelector<HTMLElement>('.van-overlay')?.click()
    await expect.poll(sheet).toBeNull()
  }
})
