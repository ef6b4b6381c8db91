/*
 * Mounts the trace of one parcel and swaps the parcel under the same component, to check that
 * nothing of the former one stays. The steps are given oldest first and must be shown the other
 * way round.
 */
import { h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { orderPackages } from '@/features/orders/contract'
import { readAs } from '@/platform/json'
import PackageTrace from './PackageTrace.vue'

const steps = [
  { remark: '已揽收', datetime: '2026-03-06 10:00:00' },
  { remark: '派送中', datetime: '2026-03-07 08:00:00' },
]
const parcels = readAs(
  [
    { express_company_name: '甲快递', delivery_no: 'A1', trace: { success: true, list: steps } },
    { express_company_name: '乙快递', delivery_no: 'B2', trace: { success: false, reason: '单号未激活' } },
    { express_company_name: '丙快递', delivery_no: 'C3', trace: { success: true, list: steps.slice(0, 1) } },
  ],
  orderPackages.data,
)

test('each parcel shows its own carrier and way, the newest step first', async () => {
  const chosen = ref(0)
  const page = mount({
    render: () => h(PackageTrace, { parcel: parcels?.[chosen.value] ?? expect.fail('no parcel') }),
  })
  const texts = async () => {
    await nextTick()
    const parts = page.querySelectorAll('dd, li, .parcel-steps__none')
    // Takes out the label of the copy button with the space before it, so `A1 复制` is read as `A1`.
    return [...parts].map(({ textContent }) => textContent.replace(/\s*复制|\s+/g, ' ').trim())
  }
  expect(await texts()).toEqual(['甲快递', 'A1', '派送中2026-03-07 08:00:00', '已揽收2026-03-06 10:00:00'])
  chosen.value = 1
  expect(await texts()).toEqual(['乙快递', 'B2', '单号未激活'])
  // Going from a failed trace to one with a single step must bring the list back.
  chosen.value = 2
  expect(await texts()).toEqual(['丙快递', 'C3', '已揽收2026-03-06 10:00:00'])
})
