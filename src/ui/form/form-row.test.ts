/*
 * Types or pastes into the fields of a form and checks what they show, what the form receives and
 * what screen readers are told. `typeInto` plays the form: it holds the value, passes it down and
 * takes what the field emits, so a corrected entry goes the whole way round before it is read.
 */
import { expect, test } from 'vitest'
import { defineComponent, h, nextTick, ref, type Component } from 'vue'
import { mount } from '@tests/mount'
import CodeBoxes from './code-boxes.vue'
import FormRow from './form-row.vue'

/** A field with this value, in which something different is typed or pasted. Returns what it shows, and what the form gets. */
async function typeInto(view: Component, props: object, before: string, typed: string) {
  const value = ref(before)
  const Form = defineComponent(
    () => () =>
      h(view, {
        ...props,
        modelValue: value.value,
        'onUpdate:modelValue': (next: string) => (value.value = next),
      }),
  )
  const page = mount(Form)
  const field = page.querySelector('input') ?? expect.fail('no field')
  field.value = typed
  field.dispatchEvent(new Event('input'))
  await nextTick()
  await nextTick()
  return { field, shown: field.value, value: value.value, page }
}

// An eleven-digit number stays as it was when a twelfth digit comes, be it at the end or at the
// beginning. The landline entry has fifteen digits and is taken as typed, with its dashes.
test.each([
  ['a digit too many', '13800000101', '138000001015', '13800000101'],
  ['a digit too many at the beginning', '13800000101', '113800000101', '13800000101'],
  ['a number with its country code', '', '+86 138-0000-0101', '13800000101'],
  ['a landline number with an extension', '13800000101', '0571-88888888-801', '0571-88888888-801'],
])('in a field for a mobile number, %s is read correctly', async (_, before, typed, number) => {
  // This is what `v-model.mobile` passes to a component.
  const props = { label: '手机号', modelModifiers: { mobile: true } }
  const { shown, value, field } = await typeInto(FormRow, props, before, typed)
  expect([shown, value]).toEqual([number, number])
  expect(field.type).toBe('tel')
})

test.each([
  [false, '0412'],
  [true, '●●●●'],
])(
  'a code can be typed at once, its message can be pasted, and if it is secret (%s) it isn’t shown',
  async (secret, text) => {
    const props = { label: '动态码', secret }
    // The message also contains the 5 of its five minutes; only the four digits of the code may
    // arrive.
    const { field, value, page } = await typeInto(CodeBoxes, props, '', '您的动态码是0412，5分钟内有效')
    expect(document.activeElement).toBe(field)
    expect(value).toBe('0412')
    expect(page.textContent).toBe(text)
    // With this, phones offer the code of a text message that has just come.
    expect(field.autocomplete === 'one-time-code').toBe(!secret)
  },
)

test('each typed digit of a secret code shows as a dot', async () => {
  const { page } = await typeInto(CodeBoxes, { label: '支付密码', length: 6, secret: true }, '', '041')
  expect(page.textContent).toBe('●●●')
})

test('of a code that is typed too long, only the first digits count', async () => {
  // The form holds 0412 before and after, so no new value from there can remove the fifth digit
  // from the field.
  const { shown, value } = await typeInto(CodeBoxes, { label: '动态码', length: 4 }, '0412', '04125')
  expect([shown, value]).toEqual(['0412', '0412'])
})

test.each([
  ['', '1'],
  ['04', '3'],
  ['0412', ''],
])('a code of which “%s” is typed marks the box for the next digit: %s', async (typed, next) => {
  const { page } = await typeInto(CodeBoxes, { label: '动态码' }, '', typed)
  const boxes = [...page.querySelectorAll('.code-boxes__box')]
  // Boxes are counted from 1: after 04 the third is marked, after 0412 none. Several marked boxes
  // would give a list such as 3,4 and fail.
  const marked = boxes.flatMap((box, place) => (box.matches('.code-boxes__box--next') ? place + 1 : []))
  expect(marked.join()).toBe(next)
})

test('a row says what is wrong with its entry, also to screen readers, until that is right', async () => {
  const error = ref('请选择日期')
  const page = mount({
    render: () =>
      h(
        FormRow,
        { label: '有效期', required: true, error: error.value, modelValue: '' },
        { default: ({ id }: { id: string }) => h('button', { id, type: 'button' }, '2026-03-01') },
      ),
  })
  const read = async () => {
    await nextTick()
    // The slot gives this button only an `id` and a type, so the aria attributes read from it come
    // from the row.
    const control = page.querySelector('button')
    // These aria attributes name ids, separated by blanks. Their texts are joined, so the label
    // and the button's own date become one name; a missing attribute gives undefined.
    const textOf = (name: string) =>
      control
        ?.getAttribute(name)
        ?.split(' ')
        .map((id) => page.querySelector(`[id="${id}"]`)?.textContent.trim())
        .join(' ')
    return [textOf('aria-labelledby'), textOf('aria-describedby'), control?.getAttribute('aria-invalid')]
  }
  expect(await read()).toEqual(['有效期 2026-03-01', '请选择日期', 'true'])
  error.value = ''
  expect(await read()).toEqual(['有效期 2026-03-01', undefined, 'false'])
  expect(page.querySelector('.form-row__error')).toBeNull()
})
