/*
 * Mounts one group of three sizes, with 大 selected and 小 disabled, once open to choice and once
 * fixed. It compares which buttons look grey, which one is pressed and which taps reach onChoose.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import SpecificationGroups from './specification-groups.vue'

const valueOf = (spec_value_name: string, disabled = false) => ({
  spec_id: '1',
  sku_id: 1,
  spec_value_name,
  image: '',
  selected: false,
  disabled,
})
const groups = [{ spec_name: '规格', value: [valueOf('大'), valueOf('中'), valueOf('小', true)] }]

test.each([
  ['can be chosen', false, '小', '中 小'],
  ['is fixed', true, '中 小', ''],
])('when the specification %s, the others look like it', (_, disabled, grey, chosen) => {
  const taps: string[] = []
  const page = mount(SpecificationGroups, {
    groups,
    disabled,
    isSelected: ({ spec_value_name }: { spec_value_name: string }) => spec_value_name === '大',
    onChoose: ({ spec_value_name }: { spec_value_name: string }) => taps.push(spec_value_name),
  })
  const values = [...page.querySelectorAll('button')]
  const namesOf = (shown: HTMLElement[]) => shown.map(({ textContent }) => textContent.trim()).join(' ')
  // The selected 大 is never grey, not even in a fixed group.
  expect(namesOf(values.filter(({ className }) => className.includes('--disabled')))).toBe(grey)
  expect(namesOf(values.filter(({ ariaPressed }) => ariaPressed === 'true'))).toBe('大')
  // The selected value is skipped. A disabled value such as 小 still reports its tap, while a fixed
  // group reports none.
  for (const value of values.slice(1)) value.click()
  expect(taps.join(' ')).toBe(chosen)
})
