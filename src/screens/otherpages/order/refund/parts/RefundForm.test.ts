import { createApp, nextTick, reactive } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import RefundForm from './RefundForm.vue'

test('the form names the reason that the customer has chosen last', async () => {
  const modelValue = reactive({ refund_reason: '', refund_remark: '' })
  const page = document.body.appendChild(document.createElement('div'))
  const reasons = ['质量问题', '发错货']
  const app = createApp(RefundForm, { modelValue, reasons, money: '32.80', busy: false, sent: false })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    page.remove()
  })
  const field = page.querySelector<HTMLElement>('[aria-haspopup=dialog]')
  const shown = () => [field?.textContent.trim(), field?.classList.contains('form-row__empty')]
  expect(shown()).toEqual(['请选择', true])
  field?.click()
  await nextTick()
  const radios = [...page.querySelectorAll<HTMLElement>('[role=radio]')]
  for (const [index, reason] of reasons.entries()) {
    radios[index]?.click()
    await nextTick()
    expect(shown()).toEqual([reason, false])
    expect(radios.findIndex((radio) => radio.getAttribute('aria-checked') === 'true')).toBe(index)
  }
})
