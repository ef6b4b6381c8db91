/*
 * Mounts the pool's customer card for one salesman and checks the reservation label, the footer
 * buttons and the text shown. Each test passes just the fields of its reservation to show, which
 * reads them through the contract of the pool list and returns the page with the parts to compare.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { noSalesman } from '@/features/staff/contract'
import { getPublicMemberList } from '@/features/staff/pool/contract'
import { readAs } from '@/platform/json'
import VUserList from './VUserList.vue'

const end = '2026-12-31 09:00:00'

/** Shows a customer of the pool to the salesman 15. */
function show(state: object) {
  const [info] = readAs({ list: [{ nickname: '边城药店', ...state }] }, getPublicMemberList.data)?.list ?? []
  if (!info) throw new Error('no customer')
  const salsmanInfo = { ...noSalesman, salesman_id: 15, level: 3 }
  const page = mount(VUserList, { info, salsmanInfo, showState: true })
  return {
    page,
    buttons: [...page.querySelectorAll('footer > button')].map(({ textContent }) => textContent.trim()),
    marked: page.querySelector('.pool-card__state--reserved')?.textContent.trim(),
  }
}

// The viewer is 15 with level 3, so the first row is his own unvisited customer and offers both
// cancelling and a visit. With 17 the ids differ, and the footer has no buttons.
test.each([
  [15, '林晓', ['取消预约', '填写拜访信息']],
  [17, '林佳怡', []],
])('a customer reserved by the salesman %i is marked', (appointmen_salesman_id, salesman_name, buttons) => {
  const reservation = {
    appointment_status: '已预约',
    appointmen_salesman_id,
    salesman_name,
    expire_time: end,
  }
  const card = show(reservation)
  expect(card).toMatchObject({ marked: '已预约', buttons })
  for (const text of [salesman_name, `${end} 预约到期`]) expect(card.page.textContent).toContain(text)
})

// The old id, name and time are still in the data, so the card has to go by appointment_status and
// not by whether those fields are filled.
test('nothing is left of a reservation that has ended', () => {
  const former = { appointmen_salesman_id: 15, salesman_name: '林晓', expire_time: end }
  const card = show({ appointment_status: '未预约', ...former })
  expect(card).toMatchObject({ marked: undefined, buttons: ['预约'] })
  for (const text of ['林晓', '预约到期']) expect(card.page.textContent).not.toContain(text)
})
