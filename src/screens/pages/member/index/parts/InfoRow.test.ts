/*
 * Mounts one labelled row and checks that an empty value gives way to the given text, or else to
 * 暂无信息.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import InfoRow from './InfoRow.vue'

test.each([
  ['康宁大药房', undefined, '公司名称：康宁大药房'],
  ['', undefined, '公司名称：暂无信息'],
  ['', '暂未绑定', '公司名称：暂未绑定'],
])('with the value "%s" and "%s" for none, the row says "%s"', (value, none, text) => {
  const page = mount(InfoRow, { label: '公司名称', value, none })
  expect(page.textContent).toBe(text)
})
