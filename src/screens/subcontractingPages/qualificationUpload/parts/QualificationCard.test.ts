/*
 * Mounts the card for a certificate in different saved states and compares its warnings and its
 * approvals as two separate lists.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { toItem, withSaved } from '@/features/qualifications/certificates'
import { memberQualifications, qualificationConfig } from '@/features/qualifications/contract'
import { readAs } from '@/platform/json'
import QualificationCard from './QualificationCard.vue'

/** Shows a certificate as it was saved. */
function show(saved: object) {
  const config = { id: 1, identify: 'licence', name: '许可证', is_must: 1, is_need_card_no: 1 }
  const [asked] = readAs([config], qualificationConfig.data) ?? []
  if (!asked) throw new Error('no certificate')
  const records = readAs([{ identify: 'licence', ...saved }], memberQualifications.data) ?? []
  const page = mount(QualificationCard, { item: withSaved(toItem(asked), records) })
  // An element that holds nothing but an asterisk is no warning, so it is dropped before
  // comparing.
  const texts = (selector: string) =>
    [...page.querySelectorAll(selector)]
      .map(({ textContent }) => textContent.trim())
      .filter((text) => text !== '*')
  return { warnings: texts('.qualification__alert'), approvals: texts('.qualification__passed') }
}

const expired = '*已过期，急需上传新证件并更新资质信息'

// An `expire_prompt` of 2 adds no warning, while 3 does, and the approval is shown in both cases.
// A refusal is joined with its reason. Status -2 shows neither.
test.each([
  ['was approved', { status: 1 }, [], ['审核通过']],
  ['was approved and ends soon', { status: 1, expire_prompt: 2 }, [], ['审核通过']],
  ['was approved and has expired', { status: 1, expire_prompt: 3 }, [expired], ['审核通过']],
  ['was refused', { status: -1, refuse_reason: '不清晰' }, ['审核拒绝，不清晰'], []],
  ['is new', { status: -2 }, [], []],
])('a certificate that %s only warns of what the customer has to do', (_, saved, warnings, approvals) => {
  // Each case comes with a picture, so none of them is about a missing upload.
  expect(show({ image: 'upload/a.jpg', ...saved })).toEqual({ warnings, approvals })
})
