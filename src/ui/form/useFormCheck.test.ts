/*
 * Renders a form of three rows and a place for general errors, then reads back which error shows
 * where. Errors come from `verify`, which checks the entries by rules, or from `accepted`, which
 * turns a refused answer into an error. They reach the rows through what the form provides, and an
 * input event at a row clears them. Each reading waits for the next render first.
 */
import { expect, test, vi } from 'vitest'
import { h, nextTick } from 'vue'
import { mount } from '@tests/mount'
import FormError from './form-error.vue'
import FormRow from './form-row.vue'
import { useFormCheck } from './useFormCheck'

/** A form with a phone number, an SMS code, the code of a picture, and a place for errors of the whole form. */
async function openForm() {
  const entry = { mobile: '1380000', code: '', captcha_code: 'ab12' }
  const check: Partial<ReturnType<typeof useFormCheck>> = {}
  const rows = Object.entries(entry)
  const page = mount({
    setup() {
      // `useFormCheck` provides the errors to the rows, which works only during setup. The tests
      // get its functions through this object, hence the `?.` at each call.
      Object.assign(check, useFormCheck())
      return () => [
        ...rows.map(([name, modelValue]) => h(FormRow, { key: name, name, label: name, modelValue })),
        h(FormError),
      ]
    },
  })
  /** The field of each error, or "form", and the error. */
  const errors = async () => {
    await nextTick()
    return [...page.querySelectorAll('.form-row__error, [role=alert]')].map((error) => [
      error.closest('.form-row')?.querySelector('input')?.name ?? 'form',
      error.textContent.trim(),
    ])
  }
  const type = (name: string) =>
    page.querySelector(`[name=${name}]`)?.dispatchEvent(new Event('input', { bubbles: true }))
  return { entry, check, errors, type }
}

// The rules don't follow the order of the fields: the one for `captcha_code` comes first, but
// passes. For an empty `code` the earlier rule wins, because `report` fills its record backwards
// and the first error overwrites later ones.
test('all errors of a form show at their fields until the user changes them, and the first wrong field gets the focus', async () => {
  const { entry, check, errors, type } = await openForm()
  const shown = vi.spyOn(Element.prototype, 'scrollIntoView')
  const isRight = check.verify?.(entry, [
    { name: 'captcha_code', checkType: 'required', errorMsg: '请输入验证码' },
    { name: 'mobile', checkType: 'required', errorMsg: '请输入手机号' },
    { name: 'mobile', checkType: 'phoneno', errorMsg: '请输入正确的手机号码' },
    { name: 'code', checkType: 'required', errorMsg: '请输入动态码' },
    { name: 'code', checkType: 'lengthMin', checkRule: 4, errorMsg: '动态码太短' },
  ])
  expect(isRight).toBe(false)
  expect(await errors()).toEqual([
    ['mobile', '请输入正确的手机号码'],
    ['code', '请输入动态码'],
  ])
  // `verify` doesn't wait for the focus, but that was queued before the reading of the errors and
  // is done by now.
  expect(document.activeElement).toMatchObject({ name: 'mobile' })
  const isShown = (row: unknown) => row instanceof Element && row.contains(document.activeElement)
  // `contexts` holds the element of each call: there was a single scroll, to the row that has the
  // focus.
  expect(shown.mock.contexts.map(isShown)).toEqual([true])
  type('mobile')
  expect(await errors()).toEqual([['code', '请输入动态码']])
})

// Only the wording of the message tells the place. The last one speaks of neither code, so it
// belongs to the whole form.
test.each([
  ['动态码错误', 'code'],
  ['验证码不正确', 'captcha_code'],
  ['该手机号已注册', 'form'],
])('a form refused with “%s” shows it at: %s', async (message, place) => {
  const { check, errors, type } = await openForm()
  expect(await check.accepted?.(Promise.resolve({ code: -1, message }))).toBeUndefined()
  expect(await errors()).toEqual([[place, message]])
  // While the same form is sent once more, it is neither right nor wrong.
  void check.accepted?.(new Promise<never>(() => {}))
  // That answer never comes, so the errors were cleared at the start of sending, not by a reply.
  expect(await errors()).toEqual([])
  await check.accepted?.(Promise.resolve({ code: -1, message }))
  // The whole form has no field to type in, but a change in any row clears its error too.
  type(place === 'form' ? 'mobile' : place)
  expect(await errors()).toEqual([])
  const done = { code: 0, message: '操作成功' }
  expect(await check.accepted?.(Promise.resolve(done))).toBe(done)
  expect(await errors()).toEqual([])
})
