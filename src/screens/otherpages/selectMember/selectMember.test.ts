/*
 * Follows a customer's choice between two screens: the list of customers, and the form that
 * registers a shortage. They share `selectMemberInfo`, which the list fills on 确定 and the form
 * takes over and empties when it shows again. The present choice travels the other way, in the
 * query of the list's address.
 */
import { expect, test } from 'vitest'
import { selectMemberInfo } from '@/features/goods/lists/handOver'
import { topScreen } from '@/platform/screens'
import { beginLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import Stockout from '../../subcontractingPages/stockout/stockout.vue'
import SelectMember from './selectMember.vue'

const customers = [
  { member_id: 1, nickname: '济仁诊所' },
  { member_id: 2, nickname: '康宁大药房' },
]

// The taps are indexes of rows, and the first customer is chosen at the start. Tapping 0 therefore
// takes the choice back, which is handed over as empty strings, while 1 and then 0 end where they
// began.
test.each([
  ['keeps the choice', [], ['济仁诊所'], { memberId: '1', memberText: '济仁诊所' }],
  ['takes it back', [0], [], { memberId: '', memberText: '' }],
  ['chooses another customer', [1], ['康宁大药房'], { memberId: '2', memberText: '康宁大药房' }],
  ['changes back', [1, 0], ['济仁诊所'], { memberId: '1', memberText: '济仁诊所' }],
])('a salesman who opens the customers again and %s', async (_, taps, marked, result) => {
  // These spellings are the names that both screens use in the address. The form sends the same
  // ones at the end of the next test, so they can only change together.
  const chosen = new URLSearchParams({ type: 'salseman', memeber_id: '1', memeber_text: '济仁诊所' })
  const screen = openScreen(SelectMember, `/otherpages/selectMember/selectMember?${chosen}`, {
    myTeamList: { total: 2, data: customers },
  })
  await screen.shows('康宁大药房')
  const rows = [...screen.page.querySelectorAll<HTMLElement>('.customer-choice')]
  for (const index of taps) rows[index]?.click()
  // `ariaPressed` is a string, so it is compared with 'true' and not with a boolean.
  const names = () =>
    rows
      .filter(({ ariaPressed }) => ariaPressed === 'true')
      .map((row) => row.querySelector('strong')?.textContent)
  await expect.poll(names).toEqual(marked)
  await screen.tap('确定')
  expect(selectMemberInfo.get()).toEqual(result)
})

test('a shortage is registered for the customer who was chosen last', async () => {
  // The tests above leave a choice behind in the shared store, and the form would take it over as
  // soon as it opens.
  selectMemberInfo.remove()
  const screen = openScreen(Stockout, '/subcontractingPages/stockout/stockout', {
    myTeamList: { total: 2, data: customers },
    'Salesman/info': { salesman_id: 15 },
    stockoutLog: { code: -1, message: '登记已暂停' },
  })
  await screen.shows('点击选择客户')
  await screen.tap('提交')
  await screen.shows('请选择客户')
  // The choice is set directly, as if the list had been visited, and `comeBack` makes the form
  // look for it. Two rounds prove that a later choice replaces an earlier one.
  for (const { member_id, nickname } of customers) {
    selectMemberInfo.set({ memberId: String(member_id), memberText: nickname })
    screen.comeBack()
    await screen.shows(`客户 ${nickname} 商品名称`)
  }
  expect(screen.text()).not.toContain('请选择客户')
  // The next shortage may be a different customer's.
  expect(selectMemberInfo.get()).toBeUndefined()
  // Each field gets its own name as its value, so two fields that were mixed up would show in the
  // request below.
  for (const name of ['商品名称', '商品规格', '厂家', '缺货数量']) await screen.enter(name, name)
  expect(screen.text()).not.toContain('请填写完整信息')
  await screen.enter('缺货备注', '急需')
  await screen.shows('2/50')
  await screen.tap('提交')
  await expect
    .poll(() => screen.sentTo('stockoutLog'))
    .toMatchObject([
      {
        member_id: '2',
        salesman_id: '15',
        goods_name: '商品名称',
        specs: '商品规格',
        manufactor: '厂家',
        stockout_num: '缺货数量',
        reason: '急需',
      },
    ])
  // After a refusal, nothing was registered, so the salesman can simply try again.
  await expect.poll(async () => (await screen.control('提交')).matches(':disabled')).toBe(false)
  await screen.tap('提交')
  // The refusal left the form filled in, so a second tap sends another request without any new
  // input.
  await expect.poll(() => screen.sentTo('stockoutLog').length).toBe(2)
  await screen.tap('客户')
  expect(topScreen.value.query).toMatchObject({
    type: 'salseman',
    memeber_id: '2',
    memeber_text: '康宁大药房',
  })
})

test('a salesman without customers registers shortages of their own', async () => {
  // The login has to come before the screen opens, as the form takes the member from
  // 'member/info', whose ID 7 then stands in for a customer's.
  beginLogin('token')
  const screen = openScreen(Stockout, '/subcontractingPages/stockout/stockout', {
    myTeamList: { total: 0, data: [] },
    'Salesman/info': { salesman_id: 15 },
    'member/info': { member_id: 7, nickname: '林晓' },
    stockoutLog: { code: -1, message: '登记已暂停' },
  })
  for (const name of ['商品名称', '商品规格', '厂家', '缺货数量']) await screen.enter(name, name)
  // With an empty team there is nobody to choose, so the form doesn't offer the field at all.
  expect(screen.text()).not.toContain('客户')
  await screen.tap('提交')
  await expect.poll(() => screen.sentTo('stockoutLog')).toMatchObject([{ member_id: '7', salesman_id: '15' }])
})
