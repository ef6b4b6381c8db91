/*
 * Mounts the label alone. 甲类非处方药 contains the word 处方药 but must stay unmarked, and an empty label
 * must render no element at all.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import DrugLabel from './DrugLabel.vue'

test.each([
  ['处方药', ['drug-label', 'drug-label--prescription']],
  ['甲类非处方药', ['drug-label']],
  ['', undefined],
])('only medicines on prescription are marked as such: “%s”', (label, classes) => {
  const [shown] = mount(DrugLabel, { label }).children
  expect(shown && [...shown.classList]).toEqual(classes)
})
