/*
 * Runs the whole audit screen against prepared answers: the tests tap and type as a salesman
 * would, then look at the page and at the requests that were sent. `answers` is changed in the
 * middle of a test to decide what the next request gets, so each change has to come before the tap
 * that causes the request.
 */
import { expect, test, vi } from 'vitest'
import { modals } from '@/platform/dialogs/dialogs'
import { wait } from '@/platform/wait'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import { openPopups } from '@tests/openPopups'
import Audit from './qualificationAudit.vue'

const dates = { expiration_start_date: '2026-01-01', expiration_end_date: '2028-12-31' }
/**
 * One unlimited certificate with a number, and one with dates but no number, so both ways of
 * showing the validity appear on the page.
 */
const waiting = [
  { id: 1, identify: 'licence', name: '济仁诊所 营业执照', card_no: 'A1', long_term: 1, image: 'a.jpg' },
  { id: 2, identify: 'permit', name: '济仁诊所 许可证', image: 'b.jpg', ...dates },
]

test('a salesman decides on one certificate after another', async () => {
  const answers: Record<string, object> = {
    qualificationAudit: waiting,
    getBusinessScope: [],
    qualificationAuditPass: { code: 0, data: {} },
    qualificationAuditReject: { code: 0, data: {} },
  }
  const screen = openScreen(
    withPopups(Audit),
    '/subcontractingPages/qualificationAudit/qualificationAudit',
    answers,
  )
  await screen.shows('营业执照 证件编号：A1 有效期至：长期 拒绝 通过')
  await screen.shows('许可证 有效期至：2026-01-01 - 2028-12-31 拒绝 通过')
  // Queried again on each call, because the reload replaces the list.
  const buttons = () => [...screen.page.querySelectorAll<HTMLButtonElement>('article .button')]
  const disabled = () => buttons().map((button) => button.disabled)
  // Each certificate has two buttons, refusing before passing. Index 3 therefore passes the second
  // certificate.
  buttons()[3]?.click()
  // No scopes are on offer, so a plain question appears instead of the popup.
  const question = await vi.waitUntil(() => modals.at(-1))
  expect(disabled()).toEqual([true, true, true, true])
  let answer: (data: object) => void = () => undefined
  // The reload now waits for `answer`. This has to be in place before the question is confirmed,
  // as the reload follows the pass at once.
  answers.qualificationAudit = new Promise<object>((resolve) => (answer = resolve))
  question.answer(true)
  await expect.poll(() => screen.sentTo('AuditPass')).toMatchObject([{ id: '2', member_labels: '' }])
  // The first request came from opening the screen, the second from the reload after the pass.
  await expect.poll(() => screen.sentTo('/qualificationAudit').length).toBe(2)
  // Lets pending updates finish, so that buttons unlocked too early would be noticed below.
  await wait(0)
  // The list still has the certificate.
  expect(disabled()).toEqual([true, true, true, true])
  // Only the first certificate is left. Its two buttons are free once the reload has ended.
  answer(waiting.slice(0, 1))
  await expect.poll(disabled).toEqual([false, false])
  // The reload after the refusal finds nothing left to audit.
  answers.qualificationAudit = []
  await screen.tap('拒绝')
  await screen.enter('拒绝原因', '公章不清晰')
  await screen.tap('确定')
  await expect
    .poll(() => screen.sentTo('AuditReject'))
    .toMatchObject([{ id: '1', refuse_reason: '公章不清晰' }])
  await screen.shows('暂无可审核的资质~')
})

// Any scope on offer opens the popup, even a single one; the plain question is for an empty list
// only.
test('a certificate for a single scope still asks whether it grants that scope', async () => {
  const answers = {
    qualificationAudit: [{ id: 3, identify: 'permit', name: '许可证' }],
    getBusinessScope: [{ type_id: 5, name: '中成药' }],
    qualificationAuditPass: { code: 0, data: {} },
  }
  const address = '/subcontractingPages/qualificationAudit/qualificationAudit'
  const screen = openScreen(withPopups(Audit), address, answers)
  // Its dates are missing.
  await screen.shows('许可证 有效期至： 拒绝 通过')
  await screen.tap('通过')
  await screen.tap('中成药')
  // Scopes start out unselected, so one tap is enough to choose this one.
  expect(await screen.control('中成药')).toMatchObject({ ariaPressed: 'true' })
  await screen.tap('确定')
  // A single id is sent without a comma.
  await expect.poll(() => screen.sentTo('AuditPass')).toMatchObject([{ id: '3', member_labels: '5' }])
  expect(screen.sentTo('getBusinessScope')).toMatchObject([{ identify: 'permit' }])
})

test('a reason stays until the shop has taken it, and isn’t there for the next certificate', async () => {
  const answers: Record<string, object> = {
    qualificationAudit: waiting,
    qualificationAuditReject: { code: -1, message: '审核繁忙' },
  }
  const address = '/subcontractingPages/qualificationAudit/qualificationAudit'
  const { tap, enter, control, sentTo, shows } = openScreen(withPopups(Audit), address, answers)
  await tap('拒绝')
  await enter('拒绝原因', '公章不清晰')
  await tap('确定')
  // The lock is released only after the refused reply has been handled, so the field is read after
  // that and not while the request is still running.
  await expect.poll(async () => (await control('确定')).matches(':disabled')).toBe(false)
  expect(await control('拒绝原因')).toMatchObject({ value: '公章不清晰' })
  answers.qualificationAuditReject = { code: 0, data: {} }
  // From here on the second attempt succeeds, and the reload leaves only the second certificate.
  answers.qualificationAudit = waiting.slice(1)
  await tap('确定')
  await expect.poll(() => openPopups().length).toBe(0)
  await shows('许可证')
  // The popup closes before the reload has ended, and the lock holds until then. A tap made too
  // early would hit a disabled button.
  await expect.poll(async () => (await control('拒绝')).matches(':disabled')).toBe(false)
  await tap('拒绝')
  expect(await control('拒绝原因')).toMatchObject({ value: '' })
  const reason = { refuse_reason: '公章不清晰' }
  // Both attempts carry the same id and reason: the first got code -1, the second code 0.
  expect(sentTo('AuditReject')).toMatchObject([
    { id: '1', ...reason },
    { id: '1', ...reason },
  ])
})

test('a salesman who rejects what a colleague has just decided isn’t asked for the reason again', async () => {
  const answers: Record<string, object> = {
    qualificationAudit: waiting,
    qualificationAuditReject: { code: -1, message: '该资质已审核' },
  }
  const address = '/subcontractingPages/qualificationAudit/qualificationAudit'
  const { tap, enter, shows } = openScreen(withPopups(Audit), address, answers)
  await tap('拒绝')
  await enter('拒绝原因', '公章不清晰')
  answers.qualificationAudit = []
  await tap('确定')
  await shows('暂无可审核的资质~')
  await expect.poll(() => openPopups().length).toBe(0)
})

test('a salesman can save a certificate that is to be checked', async () => {
  const address = '/subcontractingPages/qualificationAudit/qualificationAudit'
  const { tap, control, page } = openScreen(withPopups(Audit), address, { qualificationAudit: waiting })
  await tap('查看济仁诊所 许可证')
  await control('保存图片')
  // It has to be the picture of the second certificate, not of the first. Only a part is compared,
  // because `src` gives the full address.
  expect(page.querySelector('.picture-preview img')).toMatchObject({ src: expect.stringContaining('b.jpg') })
  await tap('关闭预览')
  await expect.poll(() => openPopups().length).toBe(0)
})
