import { h, nextTick, shallowRef } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@/platform/mount'
import { orderPackages } from '@/features/orders/contract'
import { readAs } from '@/platform/json'
import PackageTrace from './PackageTrace.vue'

const steps = [
  { remark: '已揽收', datetime: '2026-03-06 10:00:00' },
  { remark: '派送中', datetime: '2026-03-07 08:00:00' },
]
const [first = expect.fail(), second = expect.fail(), third = expect.fail()] = readAs(
  [
    { express_company_name: '甲快递', delivery_no: 'A1', trace: { success: true, list: steps } },
    { express_company_name: '乙快递', delivery_no: 'B2', trace: { success: false, reason: '单号未激活' } },
    { express_company_name: '丙快递', delivery_no: 'C3', trace: { success: true, list: steps.slice(0, 1) } },
  ],
  orderPackages.data,
)

test('each parcel shows its own carrier and way, the newest step first', async () => {
  const parcel = shallowRef(first)
  const page = mount({ render: () => h(PackageTrace, { parcel: parcel.value }) })
  const texts = async () => {
    await nextTick()
    const parts = page.querySelectorAll('dd, li, .parcel-steps__none')
    return [...parts].map(({ textContent }) => textContent.replace(/\s*复制|\s+/g, ' ').trim())
  }
  expect(await texts()).toEqual(['甲快递', 'A1', '派送中2026-03-07 08:00:00', '已揽收2026-03-06 10:00:00'])
  parcel.value = second
  expect(await texts()).toEqual(['乙快递', 'B2', '单号未激活'])
  parcel.value = third
  expect(await texts()).toEqual(['丙快递', 'C3', '已揽收2026-03-06 10:00:00'])
})
