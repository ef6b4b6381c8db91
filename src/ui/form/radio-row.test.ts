/*
 * Renders two rows of choices, one with numbers and one with texts as values, on one reactive
 * form. A click goes to the input inside a label, the row emits the value, and the form's change
 * renders both rows again. The checked labels and the form are then compared.
 */
import { expect, test } from 'vitest'
import { h, nextTick, reactive } from 'vue'
import { mount } from '@tests/mount'
import RadioRow from './radio-row.vue'

test('each row of choices has its own choice, which can be changed', async () => {
  const form = reactive({ sex: 0, kind: 'shop' })
  const page = mount({
    render: () => [
      h(RadioRow<number>, {
        label: '性别',
        name: 'sex',
        choices: [
          { value: 0, text: '保密' },
          { value: 1, text: '男' },
        ],
        modelValue: form.sex,
        'onUpdate:modelValue': (sex: number) => (form.sex = sex),
      }),
      h(RadioRow<string>, {
        label: '类型',
        name: 'kind',
        choices: [
          { value: 'shop', text: '药店' },
          { value: 'clinic', text: '诊所' },
        ],
        modelValue: form.kind,
        'onUpdate:modelValue': (kind: string) => (form.kind = kind),
      }),
    ],
  })
  // Only then does a browser say that a choice has changed.
  const choose = async (text: string) => {
    const labels = [...page.querySelectorAll('label')]
    labels
      .find(({ textContent }) => textContent === text)
      ?.querySelector('input')
      ?.click()
    await nextTick()
    // One text for each row, in page order, so a row that lost its choice would shorten the list.
    return labels.filter((label) => label.querySelector(':checked')).map(({ textContent }) => textContent)
  }
  expect(await choose('男')).toEqual(['男', '药店'])
  expect(await choose('诊所')).toEqual(['男', '诊所'])
  // Going back to the first choice matters because its value is 0, which a check for truth would
  // take for no choice.
  expect(await choose('保密')).toEqual(['保密', '诊所'])
  // The value must still be the number 0, as `toEqual` tells it from the text "0".
  expect(form).toEqual({ sex: 0, kind: 'clinic' })
})
