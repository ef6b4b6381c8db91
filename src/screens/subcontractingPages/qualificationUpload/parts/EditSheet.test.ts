/*
 * Mounts the sheet for one certificate, built from what the shop asks for and what the customer
 * has saved, and checks what it shows, what it saves and when it asks before closing. The tests
 * work on the real form fields and its submit event, while `onSave` and `onClose` record the
 * outcome.
 */
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { toItem, withSaved } from '@/features/qualifications/certificates'
import { memberQualifications, qualificationConfig } from '@/features/qualifications/contract'
import { modals } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import EditSheet from './EditSheet.vue'

/** Opens the details of a saved certificate. */
async function open(config: object, saved: object) {
  const record = { id: 1, identify: 'licence', name: '许可证', ...config }
  const [asked] = readAs([record], qualificationConfig.data) ?? []
  // Stops a test whose `config` can't be read, and tells TypeScript that `asked` exists from here
  // on.
  if (!asked) throw new Error('no certificate')
  // Has the same `identify` as the record above, which is what links a saved certificate to the
  // one asked for.
  const records = readAs([{ identify: 'licence', ...saved }], memberQualifications.data) ?? []
  const onSave = vi.fn()
  const onClose = vi.fn()
  mount(EditSheet, { show: true, item: withSaved(toItem(asked), records), onSave, onClose })
  await nextTick()
  return {
    onSave,
    onClose,
    // A submit event dispatched by script skips the browser's own validation, so only the sheet's
    // checks count.
    save: () => document.querySelector('form')?.dispatchEvent(new Event('submit', { cancelable: true })),
    choice: () => document.querySelector('[role=radio][aria-checked=true]')?.textContent,
  }
}

const dates = { expiration_start_date: '2026-01-01', expiration_end_date: '2099-12-31' }

// Both certificates were saved as unlimited. With `is_need_long_time` 1 that stays so, and
// `long_term` 1 is sent. With 0 the choice changes to dates, and `long_term` 0 is sent together
// with them.
test.each([
  ['needs no dates while the shop allows it', 1, {}, '长期', { long_term: 1 }],
  ['is limited once the shop wants it', 0, dates, '效期', { long_term: 0, ...dates }],
])('a certificate that was unlimited %s', async (_, is_need_long_time, saved, choice, sent) => {
  const sheet = await open({ is_need_long_time }, { long_term: 1, ...saved })
  expect(sheet.choice()).toBe(choice)
  sheet.save()
  expect(sheet.onSave).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(sent))
})

test('each further question keeps its own answer', async () => {
  const custom = [
    { key: 'agent_name', name: '受托人姓名', value: '周宁' },
    { key: 'agent_mobile', name: '受托人电话', value: '' },
  ]
  const sheet = await open({ is_need_long_time: 1, custom }, { long_term: 1, custom })
  // No card number is asked for here, so the form's only inputs are the two custom questions, in
  // their order.
  const fields = document.querySelectorAll<HTMLInputElement>('form input')
  expect([...fields].map(({ value }) => value)).toEqual(['周宁', ''])
  const [, mobile] = fields
  if (mobile) mobile.value = '13800000015'
  // Setting `value` by script fires no event, so the form learns of the new text only through this
  // one.
  mobile?.dispatchEvent(new Event('input'))
  sheet.save()
  expect(sheet.onSave).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ custom: [custom[0], { ...custom[1], value: '13800000015' }] }),
  )
})

test('a customer who closes a certificate is only asked about what would be lost', async () => {
  const sheet = await open({ is_need_long_time: 1, is_need_card_no: 1 }, { long_term: 1, card_no: 'A1' })
  const close = () => document.querySelector<HTMLElement>('.bottom-sheet__close')?.click()
  // The default is evaluated only if there is no input. It fails the test with a clear message and
  // keeps `field` from being undefined.
  const [field = expect.fail('no field')] = document.querySelectorAll<HTMLInputElement>('form input')
  const type = async (value: string) => {
    field.value = value
    field.dispatchEvent(new Event('input'))
    await nextTick()
  }
  await type('A2')
  close()
  expect(modals).toMatchObject([{ content: '填写的资质信息尚未保存，离开后需重新填写' }])
  expect(sheet.onClose).not.toHaveBeenCalled()
  // Declining keeps the sheet open and takes the question off `modals`, which the check for an
  // empty list below relies on.
  modals[0]?.answer(false)
  // With the former number, there is nothing to lose.
  await type('A1')
  // What counts is the difference from the saved number: A1 became A2 and then A1 again, so no
  // question appears and the sheet closes at once.
  close()
  expect(modals).toEqual([])
  expect(sheet.onClose).toHaveBeenCalledOnce()
})

test('a limited certificate can’t be saved without its dates', async () => {
  // Nothing has been saved, so the number is missing as well as both dates, but only the dates are
  // reported.
  const sheet = await open({ is_need_long_time: 0, is_need_card_no: 1 }, {})
  const errors = () =>
    [...document.querySelectorAll('.form-row__error')].map((each) => each.textContent.trim())
  sheet.save()
  // Polled, because the messages appear after the submit and not during it.
  await expect.poll(errors).toEqual(['请选择开始时间', '请选择结束时间'])
  expect(sheet.onSave).not.toHaveBeenCalled()
  // The errors disappear as soon as the customer enters something else.
  const [number = expect.fail('no field')] = document.querySelectorAll<HTMLInputElement>('form input')
  number.value = 'A1'
  number.dispatchEvent(new Event('input'))
  await expect.poll(errors).toEqual([])
})

// The picker has to offer years as far back as the saved dates, or it would open on a different
// year.
test('the dates of a certificate from the last century can still be chosen', async () => {
  const days = { expiration_start_date: '1998-05-04', expiration_end_date: '1999-05-03' }
  await open({ is_need_long_time: 0 }, days)
  for (const [name, year] of [
    ['开始时间', '1998'],
    ['结束时间', '1999'],
  ] as const) {
    const rows = [...document.querySelectorAll<HTMLElement>('form button')]
    // The year may stand in the label or in the text of a row, so both are searched. 1998 finds
    // the start and 1999 the end.
    rows.find(({ ariaLabel, textContent }) => `${ariaLabel}${textContent}`.includes(year))?.click()
    // The first selected item belongs to the year column, as the comparison with `year` expects.
    const picked = () =>
      document.querySelector(`[aria-label="${name}"] .van-picker-column__item--selected`)?.textContent.trim()
    await expect.poll(picked).toBe(year)
  }
})
