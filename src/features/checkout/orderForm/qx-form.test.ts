/*
 * Drives QxForm by typing into its fields and calling its exposed `verify`, which gives false
 * while an answer has a fault and otherwise the items with their `val`. `show` keeps the items in
 * a ref, so a test can replace them as a new load of the checkout does.
 */
import { h, nextTick, ref, shallowRef } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import type { FormItem } from './contract'
import QxForm from './qx-form.vue'

const questions = (...titles: string[]): FormItem[] =>
  titles.map((title) => ({ controller: 'Text', name: '', value: { title, required: 1 } }))

function show(items: FormItem[]) {
  const data = shallowRef(items)
  const form = ref<InstanceType<typeof QxForm>>()
  const page = mount({ render: () => h(QxForm, { data: data.value, ref: form }) })
  return {
    data,
    page,
    verify: () => form.value?.verify(),
    fill(index: number, text: string) {
      const field = page.querySelectorAll('input')[index]
      if (!field) throw new Error(`no field ${index}`)
      field.value = text
      // Setting `value` from a script fires no event, so the form would miss the text without
      // this.
      field.dispatchEvent(new Event('input', { bubbles: true }))
    },
  }
}

test('answers stay when the checkout loads again, unless their question is gone', async () => {
  const { data, verify, fill } = show(questions('联系人', '部门'))
  fill(0, '王敏')
  fill(1, '采购部')
  data.value = questions('联系人', '仓库')
  await nextTick()
  // 仓库 has taken the place of 部门 but must not inherit 采购部. It starts empty and is required, so the
  // form isn't complete.
  expect(verify()).toBe(false)
  fill(1, '二号库')
  const sent = questions('联系人', '仓库').map((item, index) => ({ ...item, val: ['王敏', '二号库'][index] }))
  expect(verify()).toEqual(sent)
})

test('errors show at their questions until these are answered', async () => {
  const { page, verify, fill } = show(questions('联系人', '部门'))
  const errors = () =>
    [...page.querySelectorAll('.form-row__error')].map(({ textContent }) => textContent?.trim())
  expect(verify()).toBe(false)
  await nextTick()
  expect(errors()).toEqual(['请输入联系人', '请输入部门'])
  fill(0, '王敏')
  await nextTick()
  expect(errors()).toEqual(['请输入部门'])
})

test('a form without questions is complete', () => {
  expect(show([]).verify()).toEqual([])
})
