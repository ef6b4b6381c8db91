/*
 * Mounts the form with a reactive model, picks the reasons one after the other, and checks the row
 * that names the choice, the checked radio, and that `submit` stays uncalled.
 */
import { nextTick, reactive } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import RefundForm from './RefundForm.vue'

test('the form names the reason that the customer has chosen last, and choosing doesn’t send it', async () => {
  const modelValue = reactive({ refund_reason: '', refund_remark: '' })
  const reasons = ['质量问题', '发错货']
  const submit = vi.fn()
  const page = mount(RefundForm, {
    modelValue,
    reasons,
    money: '32.80',
    busy: false,
    sent: false,
    onSubmit: submit,
  })
  const field = page.querySelector<HTMLElement>('[aria-haspopup=dialog]')
  // The class marks the placeholder, so it must go with the first choice.
  const shown = () => [field?.textContent.trim(), field?.classList.contains('form-row__empty')]
  expect(shown()).toEqual(['请选择', true])
  field?.click()
  await nextTick()
  const radios = [...page.querySelectorAll<HTMLElement>('[role=radio]')]
  for (const [index, reason] of reasons.entries()) {
    radios[index]?.click()
    await nextTick()
    expect(shown()).toEqual([reason, false])
    // The first checked radio is the one just tapped, so the former choice was cleared.
    expect(radios.findIndex((radio) => radio.getAttribute('aria-checked') === 'true')).toBe(index)
  }
  field?.click()
  expect(submit).not.toHaveBeenCalled()
})
