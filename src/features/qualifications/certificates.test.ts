/*
 * Checks how a qualification that the shop asks for is joined with the customer's saved
 * certificate, and how the result is grouped and put into words. One configuration and one record
 * of the same `identify` serve most cases, with single fields replaced. They differ in the name of
 * a question on purpose, so that a test can tell which side a value came from.
 */
import { describe, expect, it } from 'vitest'
import { readAs } from '@/platform/json'
import { qualificationConfig, type QualificationConfig, type SavedQualification } from './contract'
import {
  auditStatus,
  dateWarning,
  documentType,
  qualificationGroup,
  toItem,
  validPeriod,
  withSaved,
} from './certificates'

const config: QualificationConfig = {
  id: 1,
  identify: 'licence',
  name: '许可证',
  is_must: 1,
  content: '',
  example_photos: '',
  is_need_card_no: 1,
  is_need_long_time: 0,
  template_url: '',
  custom: [
    { key: 'agent', name: '受托人', value: '' },
    { key: 'mobile', name: '电话', value: '未填' },
  ],
}

const saved: SavedQualification = {
  identify: 'licence',
  image: 'upload/a.jpg',
  card_no: '粤AA',
  long_term: 0,
  expiration_start_date: '2024-03-01',
  expiration_end_date: '',
  custom: [{ key: 'agent', name: '旧名', value: '周宁' }],
  status: -1,
  refuse_reason: '不清晰',
  expire_prompt: 3,
}

describe('withSaved', () => {
  it('keeps the shop’s questions and fills in the answers', () => {
    // This makes `long_term` 1 at first, so the 0 expected below can only come from the record.
    const usual = toItem({ ...config, is_need_long_time: 1 })
    // Of two records with the same `identify`, the first one counts.
    const item = withSaved(usual, [saved, { ...saved, image: 'upload/later.jpg' }])
    expect({ ...item, custom: saved.custom }).toMatchObject({ ...saved, name: '许可证' })
    expect(item.custom).toEqual([
      { key: 'agent', name: '受托人', value: '周宁' },
      { key: 'mobile', name: '电话', value: '未填' },
    ])
  })

  it('ignores other records, and uses the record’s questions when there are none', () => {
    const item = toItem(config)
    // The very same object comes back, not a copy.
    expect(withSaved(item, [{ ...saved, identify: 'other' }])).toBe(item)
    expect(withSaved({ ...item, custom: undefined }, [saved]).custom).toEqual(saved.custom)
    // An empty list is still the shop's word that there are no questions. Only a missing one lets
    // the record's stand in.
    expect(withSaved({ ...item, custom: [] }, [saved]).custom).toEqual([])
  })

  // Fields that the contract doesn't name, such as `sort` and `rule`, must outlast both the
  // reading and the filling in of answers.
  it('keeps all that the shop sent with a question', () => {
    const question = { key: 'agent', name: '受托人', sort: 3, rule: { length: 8 } }
    const [sent] = readAs([{ ...config, custom: [question] }], qualificationConfig.data ?? [])
    expect(sent && withSaved(toItem(sent), [saved]).custom).toEqual([{ ...question, value: '周宁' }])
  })
})

// With 1, `long_term` starts at 1, so the user needs no end date unless they choose otherwise. The
// status -2 stands for a certificate that isn't saved yet.
it.each([0, 1])(
  'a new certificate that may have no end date (%i) begins without one',
  (is_need_long_time) => {
    expect(toItem({ ...config, is_need_long_time })).toMatchObject({
      long_term: is_need_long_time,
      status: -2,
    })
  },
)

it('always shows the required group, and the optional one unless empty', () => {
  const optional = toItem({ ...config, id: 2, is_must: 0 })
  const groupsOf = (items: Parameters<typeof qualificationGroup>[0]) =>
    qualificationGroup(items).map((group) => [group.type, group.items.length])
  expect(groupsOf([toItem(config)])).toEqual([['必传资质', 1]])
  expect(groupsOf([optional])).toEqual([
    ['必传资质', 0],
    ['非必传资质', 1],
  ])
})

it.each([
  [0, '', '待审核'],
  [1, '', '审核通过'],
  [-1, '', '审核拒绝'],
  [-1, '不清晰', '审核拒绝，不清晰'],
  [-2, '', undefined],
])('shows the audit state %i with the reason "%s"', (status, reason, text) => {
  expect(auditStatus(status, reason)?.text).toBe(text)
})

// Only null counts as a missing date. Empty texts pass, which leaves the bare dash of the third
// row.
it.each([
  [1, null, null, '长期'],
  [0, '2024-03-01', null, ''],
  [0, '', '', ' - '],
  [0, '2024-03-01', '2029-02-28', '2024-03-01 - 2029-02-28'],
])('shows the validity %i from %s to %s', (longTerm, start, end, text) => {
  expect(validPeriod(longTerm, start, end)).toBe(text)
})

// Dates are compared as text, which works because year, month and day have fixed widths. An end on
// the same day as the start or today is accepted. In the third row the end is before both, and the
// order of the dates is reported first.
it.each([
  ['2026-03-01', '', undefined],
  ['2026-03-01', '2026-03-01', undefined],
  ['2026-03-01', '2026-02-28', '结束时间早于开始时间，请核对'],
  ['2020-03-01', '2026-02-28', '证件已过期，请核对'],
])('warns on 2026-03-01 about a validity from %s to "%s": %s', (start, end, warning) => {
  const certificate = { ...saved, expiration_start_date: start, expiration_end_date: end }
  expect(dateWarning(certificate, '2026-03-01')).toBe(warning)
})

// What follows the last dot must match exactly, so capitals or a query after the extension give
// undefined.
it.each([
  ['https://shop.example/a.b/template.docx', 'docx'],
  ['https://shop.example/template.PDF', undefined],
  ['https://shop.example/template.pdf?v=2', undefined],
  ['https://shop.example/template.exe', undefined],
])('opens %s as %s', (address, type) => {
  expect(documentType(address)).toBe(type)
})
