import { expect, test } from 'vitest'
import { mount } from '@/platform/mount'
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
