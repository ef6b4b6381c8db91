/*
 * Runs `useQualifications` in a component without any content and calls its functions directly.
 * The test follows the entries from loading through several changes to the submission, and checks
 * what is sent and what stays behind.
 */
import { ref } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { beginLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import { useQualifications } from './useQualifications'

const saved = { identify: 'licence', image: 'old.jpg', card_no: 'A1', long_term: 1 }

/** Opens the form of a customer who has a licence, but no permit and no letter. */
function open(answers: Record<string, object> = {}) {
  // Filled while `setup` runs, which is why it is checked after the screen has been opened.
  let form: ReturnType<typeof useQualifications> | undefined
  const setup = () => {
    form = useQualifications(ref(false))
    return () => undefined
  }
  const names = ['licence', 'permit', 'letter']
  // Not the login of another test, whose question for the member may still be open.
  beginLogin('token')
  const screen = openScreen({ setup }, '/subcontractingPages/qualificationUpload/qualificationUpload', {
    getQualificationConfig: names.map((identify, index) => ({ id: index + 1, identify, name: identify })),
    getMemberQualification: [saved],
    'member/info': { member_id: 7, staff_type: 0 },
    ...answers,
  })
  if (!form) throw new Error('no form')
  // Removes what was stored, so that the next test doesn't start with these entries.
  onTestFinished(() => localStorage.clear())
  return { ...screen, ...form }
}

test('each entry for a certificate is added to those before it, and all are sent together', async () => {
  const { enter, qualificationList, unsent, submit, sentTo } = open({
    qualificationUpload: { code: 0, data: {} },
  })
  const shown = () =>
    qualificationList.value.map(({ image, card_no, long_term }) => [image, card_no, long_term])
  await expect.poll(shown).toEqual([
    ['old.jpg', 'A1', 1],
    ['', '', 0],
    ['', '', 0],
  ])
  expect(unsent()).toBeUndefined()
  enter(3, { card_no: 'C3' })
  // Certificate 3 has no picture, neither saved nor entered, so it can't be sent.
  expect(unsent()).toBe('未上传照片的资质信息无法提交，离开后需重新填写')
  enter(1, { card_no: 'A2' })
  // Certificate 1 has a saved picture, and its change could be sent. This message goes before the
  // one about certificate 3.
  expect(unsent()).toBe('修改的资质信息尚未提交，离开后需重新填写')
  enter(2, { image: 'permit.jpg' })
  // The second entry for certificate 2 has to keep the picture from the first.
  enter(2, { card_no: 'B2' })
  enter(1, { image: 'new.jpg' })
  // A newly uploaded picture goes before both other messages.
  expect(unsent()).toBe('已上传的照片尚未提交，离开后需重新上传')
  expect(shown()).toEqual([
    ['new.jpg', 'A2', 1],
    ['permit.jpg', 'B2', 0],
    ['', 'C3', 0],
  ])
  await submit()
  const [sent] = sentTo('qualificationUpload')
  // The certificates travel as one JSON text. Two are expected, so a third one without a picture
  // would fail the check.
  expect(JSON.parse(sent?.qualifications ?? '')).toMatchObject([
    { identify: 'licence', image: 'new.jpg', card_no: 'A2' },
    { identify: 'permit', image: 'permit.jpg', card_no: 'B2' },
  ])
  expect(notice.title).toBe('提交成功')
  // A certificate without a picture wasn't sent.
  expect(unsent()).toBe('未上传照片的资质信息无法提交，离开后需重新填写')
})
