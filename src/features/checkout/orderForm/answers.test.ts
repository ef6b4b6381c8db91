/*
 * Takes questions through firstAnswer, answerFault and answered, the path of an answer from the
 * preset to the shop. `ask` lays `given` over the first answer, so a case names only what the
 * customer has changed. One table covers the faults; the last test covers the presets and the item
 * that is sent.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { readAs } from '@/platform/json'
import { answered, answerFault, firstAnswer, type Answer } from './answers'
import { noQuestion } from './contract'

/** Asks a question and answers it; gives what is wrong and what the shop gets. */
function ask(controller: string, value: object = {}, given: Partial<Answer> = {}, name = '') {
  // The item stays as the shop sent it, because answered copies its fields from here and not from
  // the question that was read. That is how `id`, which noQuestion doesn't have, gets back to the
  // shop.
  const item = { id: 7, controller, name, value: { title: '资料', ...value } }
  const question = readAs(item, noQuestion)
  const answer = { ...firstAnswer(question), ...given }
  return { fault: answerFault(question, answer), sent: answered(item, question, answer) }
}

const required = { required: 1 }
const options = ['甲', '乙', '丙']

afterEach(() => vi.useRealTimers())

// An empty text returns before the format checks, so an optional identity card may be missing.
// Half a range also gives an empty text, but its start alone brings up the request. Equal ends are
// fine for dates, not for times. Signature has no request text, so even a required one can't block
// the order.
test.each<[string, Parameters<typeof ask>, string | undefined]>([
  ['a missing text', ['Text', required], '请输入资料'],
  ['blanks', ['Textarea', required, { text: ' ' }], '请输入资料'],
  ['no choice', ['Select', { ...required, options }], '请选择资料'],
  ['nothing ticked', ['Checkbox', { ...required, options }], '请至少选择一个资料'],
  ['no picture', ['Img', required], '请至少上传一张资料'],
  ['no region', ['City', required], '请选择资料'],
  ['an optional identity card', ['Text', {}, {}, 'ID_CARD'], undefined],
  ['an identity card of 16 digits', ['Text', {}, { text: '1'.repeat(16) }, 'ID_CARD'], '身份证输入不合法'],
  ['an identity card with an x', ['Text', {}, { text: `${'1'.repeat(17)}x` }, 'ID_CARD'], undefined],
  ['an identity card of 15 digits', ['Text', {}, { text: '1'.repeat(15) }, 'ID_CARD'], undefined],
  ['a missing identity card', ['Text', required, {}, 'ID_CARD'], '请输入资料'],
  ['an optional range', ['Timelimit'], undefined],
  ['half an optional range', ['Datelimit', {}, { start: '2026-03-01' }], '请选择资料'],
  ['a day', ['Datelimit', required, { start: '2026-03-01', end: '2026-03-01' }], undefined],
  [
    'days in reverse',
    ['Datelimit', {}, { start: '2026-03-02', end: '2026-03-01' }],
    '结束日期不能小于开始日期',
  ],
  ['a moment', ['Timelimit', {}, { start: '10:00', end: '10:00' }], '结束时间必须大于开始时间'],
  ['a kind from a newer shop', ['Signature', required], undefined],
])('%s', (_, question, fault) => {
  expect(ask(...question).fault).toBe(fault)
})

test('each answer is sent together with its whole question', () => {
  // Must come before the cases are built, since firstAnswer reads the clock at once. The month
  // counts from 0, so this is 2026-03-05 09:07.
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 9, 7) })
  const place = { province_id: 1, city_id: 2, district_id: '', full_address: '甲省-乙市' }
  // Here the flag is a text. '0' has to read as false, although it is truthy in JavaScript; a case
  // below expects 2020-01-01 for it.
  const current = { is_show_default: 1, is_current: '1', default: '2020-01-01' }
  const ends = { is_show_default_start: 1, is_current_start: 1, is_show_default_end: 1, default_end: '18:00' }
  // The shop gets all options back, each with its mark, not just the chosen ones.
  const choice = (...chosen: string[]) => options.map((value) => ({ value, checked: chosen.includes(value) }))
  // A radio question ignores its default and starts with the first option, so 甲 is sent although 乙
  // is the default. The address of a City goes into `val`, while `full_address` is sent empty.
  const cases: [ReturnType<typeof ask>, object][] = [
    [ask('Text', { default: 5 }), { val: '5' }],
    [ask('Radio', { ...required, options, default: '乙' }), { val: '甲', option_lists: choice('甲') }],
    [ask('Checkbox', { options, default: '乙' }), { val: '乙', option_lists: choice('乙') }],
    [
      ask('Checkbox', { options }, { chosen: ['甲', '丙'] }),
      { val: '甲,丙', option_lists: choice('甲', '丙') },
    ],
    [ask('Img', {}, { pictures: ['a.png', 'b.png'] }), { val: 'a.png,b.png', img_lists: ['a.png', 'b.png'] }],
    [ask('Select', { options, default: '丙' }), { val: '丙', option_lists: choice('丙') }],
    [ask('Date', current), { val: '2026-03-05' }],
    [ask('Date', { ...current, is_current: '0' }), { val: '2020-01-01' }],
    [ask('Date', { ...current, is_show_default: 0 }), { val: '' }],
    [ask('Time', current), { val: '09:07' }],
    [ask('Timelimit', ends), { val: '09:07 - 18:00', start_time: '09:07', end_time: '18:00' }],
    [ask('City', { default_type: 1 }, { place }), { val: '甲省-乙市', full_address: '', select_arr: '2' }],
  ]
  for (const [{ fault, sent }, expected] of cases) {
    expect(fault).toBeUndefined()
    expect(sent).toMatchObject({ id: 7, ...expected })
  }
})
