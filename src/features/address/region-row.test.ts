/*
 * Mounts the region row to check its text and look with and without a region, then confirms its
 * sheet twice against a stubbed list of regions. `toPlace` builds the places in both tests, so the
 * expected text is the labels joined by "-".
 */
import { expect, test, vi } from 'vitest'
import { h, ref } from 'vue'
import { mount } from '@tests/mount'
import { openScreen } from '@tests/openScreen'
import { toPlace } from './place'
import RegionRow from './region-row.vue'

/** What the row says, and whether it looks as if nothing had been chosen. */
function show(names: string[], depth?: 2) {
  const modelValue = toPlace(names.map((label, index) => ({ label, value: index + 1 })))
  const page = mount(RegionRow, { label: '地区', modelValue, depth })
  const choice = page.querySelector('.form-row__choice')
  return [choice?.textContent.trim(), choice?.classList.contains('form-row__empty')]
}

test('a chosen region looks like an entry, and a missing one like an invitation', () => {
  expect(show(['浙江省', '杭州市', '西湖区'])).toEqual(['浙江省-杭州市-西湖区', false])
  // Some cities have no districts.
  expect(show(['广东省', '东莞市'])).toEqual(['广东省-东莞市', false])
  expect(show([])).toEqual(['请选择省市区县', true])
  expect(show([], 2)).toEqual(['请选择省市', true])
})

test('the sheet opens with the chosen region, so that a confirmation changes nothing', async () => {
  const region = (id: number, name: string) => ({ id, name })
  const below: Partial<Record<string, object[]>> = {
    0: [region(1, '甲省'), region(2, '乙省')],
    2: [region(21, '乙市'), region(22, '丙市')],
    22: [region(221, '丙区'), region(222, '丁区')],
  }
  // Each chosen region is the second in its list. A sheet that merely offered the first entries
  // would confirm another place and fail the last check.
  const chosen = ['乙省', '丙市', '丁区'].map((label, level) => ({ label, value: [2, 22, 222][level] ?? 0 }))
  const place = ref(toPlace(chosen))
  const update = vi.fn((next: typeof place.value) => (place.value = next))
  const row = () => h(RegionRow, { label: '地区', modelValue: place.value, 'onUpdate:modelValue': update })
  const { tap } = openScreen({ render: row }, '/otherpages/member/address_edit/address_edit', {})
  // The parent's id is read from the form-encoded body. A parent without an entry in `below` gets
  // an empty list.
  vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) =>
    Response.json({ code: 0, data: below[new URLSearchParams(body).get('pid') ?? ''] ?? [] }),
  )
  // The second round opens the sheet with the place that the first confirmation stored. The poll
  // waits for that update before the row is tapped again.
  for (let time = 1; time <= 2; time++) {
    await tap('乙省-丙市-丁区')
    await tap('确定')
    await expect.poll(() => update.mock.calls.length).toBe(time)
  }
  expect(place.value).toEqual(toPlace(chosen))
})
