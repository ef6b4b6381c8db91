/*
 * Opens the screen for an order of three parcels, one with steps, one whose trace failed and one
 * without a carrier, and switches between them by their names.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Logistics from './logistics.vue'

const steps = [
  { remark: '已揽收', datetime: '2026-03-06 10:00:00' },
  { remark: '派送中', datetime: '2026-03-07 08:00:00' },
]
/**
 * `parcel` is spread last, so the third keeps its `delivery_type` 2 while the others get 1. The
 * index gives the names 包裹1 to 包裹3.
 */
const parcels = [
  {
    express_company_name: '甲快递',
    express_company_image: 'upload/a.png',
    delivery_no: 'A1',
    trace: { success: true, list: steps },
  },
  { express_company_name: '乙快递', delivery_no: 'B2', trace: { success: false, reason: '单号未激活' } },
  { delivery_type: 2 },
].map((parcel, index) => ({ package_name: `包裹${index + 1}`, delivery_type: 1, ...parcel }))

test('each parcel of an order shows its own way', async () => {
  const { page, shows, tap, sentTo, text } = openScreen(
    Logistics,
    '/otherpages/order/logistics/logistics?order_id=31',
    { 'order/package': parcels },
  )
  await shows('甲快递 运单号： A1 复制 派送中 2026-03-07 08:00:00 已揽收')
  expect(page.querySelector('img')?.src).toContain('/upload/a.png')
  expect(sentTo('order/package')).toMatchObject([{ order_id: '31' }])
  await tap('包裹2')
  await shows('乙快递 运单号： B2 复制 单号未激活')
  // The steps of the first parcel must be gone.
  expect(text()).not.toContain('派送中')
  // No carrier brings the last one.
  await tap('包裹3')
  await shows('包裹3暂无物流信息')
  await tap('包裹1')
  await shows('甲快递')
})
