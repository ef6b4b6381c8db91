/*
 * Opens the screens for a salesman's earnings and checks sums, states, requests and where they
 * lead. Several tests change `answers` while a screen is open and then come back to it or have a
 * payout refused, since both must make it read the shop's figures again. A payout goes from the
 * choice of months or an amount, through a request that is refused here, to a reload that must
 * keep what is still valid. The last tests cover the filter, the empty texts and the paging of the
 * list of payouts.
 */
import { expect, test } from 'vitest'
import { cashOutTime } from '@/features/staff/cashOutTime'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import CashMoney from './cashMoney.vue'
import CashOut from './cashOut.vue'
import Payouts from './list.vue'
import Reward from './reward.vue'
import Statements from './statistics.vue'

// Between the two visits, 100.00 moves from what can be withdrawn to what is being withdrawn. Both
// the sums and the state of the statement must follow.
test('a salesman who comes back from a withdrawal reads the new sums', async () => {
  const answers = {
    withdrawalMoney: { can_withdraw: '100.00', account_withdraw: '7.00', account_withdraw_apply: '0.00' },
    statistics: [
      { id: 1, type: 'order', money: '100.00', withdraw_status: 3, withdraw_status_name: '待提现' },
    ],
  }
  const { shows, comeBack } = openScreen(CashOut, '/subcontractingPages/cashOut/cashOut', answers)
  await shows('可提现额度 ￥100.00 已提现 ￥7.00 提现中 ￥0.00')
  await shows('￥100.00 待提现')
  answers.withdrawalMoney = {
    can_withdraw: '0.00',
    account_withdraw: '7.00',
    account_withdraw_apply: '100.00',
  }
  answers.statistics = [
    { id: 1, type: 'order', money: '100.00', withdraw_status: 2, withdraw_status_name: '提现中' },
  ]
  comeBack()
  await shows('可提现额度 ￥0.00 已提现 ￥7.00 提现中 ￥100.00')
  await shows('￥100.00 提现中')
})

/** The colours of the words for the state of each row. */
async function tonesOf(page: HTMLElement, count: number) {
  // Searches the page anew at each call, because a reload may replace the elements. Filled tags
  // aren't states and are left out.
  const tags = () => [...page.querySelectorAll('.status-tag:not(.status-tag--filled)')]
  // Waits for the exact number of rows, so that the colours aren't read from a half-loaded list.
  await expect.poll(() => tags().length).toBe(count)
  // `status-tag status-tag--blue` splits at the two dashes, and the second part is `blue`.
  return tags().map(({ className }) => className.split('--')[1])
}

test('a salesman tells payouts apart by their state: only money that was refused comes back', async () => {
  // A time without a zone is read as local time, and the expected 10:05:00 relies on that.
  const seconds = (time: string) => new Date(time).getTime() / 1000
  // The status is the index plus 1, so the three are waiting, approved and refused in this order.
  // Only the refused one may show a plus sign.
  const data = [
    { type: 'order_withdraw', expand_data: { month: '2026-02', transfer_type_name: '银行卡' } },
    { type: 'reward_withdraw', expand_data: { audit_time: seconds('2026-02-02T10:05') } },
    { type: 'reward_withdraw', expand_data: { audit_time: seconds('2026-01-02T10:05') } },
  ].map((payout, index) => ({
    ...payout,
    money: '20.50',
    status: index + 1,
    created_at: `2026-03-0${index + 1}`,
  }))
  const answers = { withdrawalList: { data } }
  const { shows, page, comeBack } = openScreen(Payouts, '/subcontractingPages/cashOut/list', answers)
  await shows('佣金 -￥20.50 统计时间：2026-02 申请时间：2026-03-01 提现类型：银行卡 待审核')
  await shows(
    '奖励 -￥20.50 统计时间：暂未统计 申请时间：2026-03-02 通过时间：2026-02-02 10:05:00 提现类型：已通过',
  )
  await shows(
    '奖励 +￥20.50 统计时间：暂未统计 申请时间：2026-03-03 驳回时间：2026-01-02 10:05:00 提现类型：已拒绝',
  )
  expect(await tonesOf(page, 3)).toEqual(['blue', 'green', 'red'])
  // All are approved by the time the salesman comes back.
  answers.withdrawalList = { data: data.map((payout) => ({ ...payout, status: 2 })) }
  // The status of each payout changes but the number of rows doesn't, so the colours show whether
  // the rows were really updated.
  comeBack()
  await shows('佣金 -￥20.50 统计时间：2026-02 申请时间：2026-03-01 通过时间：')
  expect(await tonesOf(page, 3)).toEqual(['green', 'green', 'green'])
})

test('a salesman tells the statements apart by their kind and state', async () => {
  // The position is the `withdraw_status`: 待提现 is 3, which also makes it an order, as 3 is odd, of
  // month 2026-04.
  const states = ['统计中', '已提现', '提现中', '待提现']
  const statements = states.map((withdraw_status_name, withdraw_status) => ({
    id: `${withdraw_status}`,
    type: withdraw_status % 2 ? 'order' : 'reward',
    money: '20.50',
    statistics_time: `2026-0${withdraw_status + 1}`,
    withdraw_status,
    withdraw_status_name,
  }))
  const answers = { 'SalesmanWithdrawal/statistics': statements }
  const { shows, page } = openScreen(Statements, '/subcontractingPages/cashOut/statistics', answers)
  await shows('奖励 ￥20.50 2026-01 统计中 查看详情 佣金 ￥20.50 2026-02 已提现 查看详情')
  await shows('奖励 ￥20.50 2026-03 提现中 查看详情 佣金 ￥20.50 2026-04 待提现 查看详情')
  const tones = await tonesOf(page, 4)
  // A set drops duplicates, so a size of 4 means that no two states share a colour.
  expect(new Set(tones).size).toBe(4)
  // As where the salesman chooses what to withdraw.
  expect(tones.at(-1)).toBe('green')
})

const config = { min: 10, max: 20_000, rate: 1 }
const account = { withdraw_type: 'bank', bank_account: '6200', realname: '林晓' }

// Ticks three months one by one, takes one back, and then lets the shop drop another while the
// payout is refused.
test('the sum of a payout is that of the months that are ticked at the moment', async () => {
  const months = ['1080.50', '89.00', '100.00'].map((money, index) => ({
    id: index + 1,
    money,
    statistics_time: `2026-0${index + 1}`,
  }))
  const answers = {
    'Withdrawal/info': { withdrawal_money: '1269.50', config },
    'SalesmanWithdrawal/statistics': months,
    'memberbankaccount/defaultinfo': account,
    withdrawalList: { data: [] },
    'Withdrawal/apply': { code: -1, message: '所选月份已申请提现' },
  }
  const { shows, tap, sentTo, control } = openScreen(
    CashMoney,
    '/subcontractingPages/cashOut/cashMoney',
    answers,
  )
  await shows('提现到 6200 本次提现金额 ￥0.00 最低提现¥10，最高提现¥20000，手续费为1%')
  // With nothing ticked, the tap must end in a notice and send nothing. The later count of one
  // request relies on this.
  await tap('提现')
  await expect.poll(() => notice.title).toBe('请选择提现数据')
  const boxes = ['2026-01 ￥1080.50', '2026-02 ￥89.00', '2026-03 ￥100.00']
  // The sum grows with each tick: 1080.50, plus 89.00 is 1169.50, plus 100.00 is 1269.50.
  for (const [index, sum] of ['1080.50', '1169.50', '1269.50'].entries()) {
    await tap(boxes[index] ?? '')
    await shows(`本次提现金额 ￥${sum}`)
  }
  // A second tap takes the month away again: 1269.50 less 1080.50 is 189.00.
  await tap('2026-01 ￥1080.50')
  await shows('本次提现金额 ￥189.00')
  expect(await control('2026-01 ￥1080.50')).toMatchObject({ checked: false })
  // The second month was paid elsewhere.
  answers['SalesmanWithdrawal/statistics'] = months.filter(({ id }) => id !== 2)
  await tap('提现')
  await expect.poll(() => sentTo('Withdrawal/apply').length).toBe(1)
  // The months go out as JSON text. The second is still among them, because the screen learns of
  // its absence only after the refusal.
  expect(JSON.parse(sentTo('Withdrawal/apply')[0]?.data ?? '')).toEqual([months[1], months[2]])
  // After the reload the second month is gone, and its tick must no longer count: 189.00 less
  // 89.00.
  await shows('本次提现金额 ￥100.00')
})

// The ticked month is on the second page. A reload of the first page alone would lose it from the
// list and from the sum.
test('a salesman whose payout is refused stays at the month that was ticked last', async () => {
  // The amount is made from the id, so ￥11.00 names the eleventh month without doubt.
  const month = (id: number) => ({ id, money: `${id}.00`, statistics_time: '2026-01' })
  // Ten rows on the first page let the list go on to a second, which has one.
  const pages: Record<string, object> = {
    1: Array.from({ length: 10 }, (_, index) => month(index + 1)),
    2: [month(11)],
  }
  const { shows, tap, sentTo, text } = openScreen(CashMoney, '/subcontractingPages/cashOut/cashMoney', {
    'Withdrawal/info': { withdrawal_money: '66.00', config },
    'SalesmanWithdrawal/statistics': ({ page = '' }) => pages[page] ?? [],
    'memberbankaccount/defaultinfo': account,
    withdrawalList: { data: [] },
    'Withdrawal/apply': { code: -1, message: '提现已暂停' },
  })
  await tap('2026-01 ￥11.00')
  await shows('本次提现金额 ￥11.00')
  const asked = () => sentTo('SalesmanWithdrawal/statistics').map(({ page }) => page)
  // Requests from the first loading are cut off below, so that only those after the refusal count.
  const before = asked().length
  // The second page doesn't wait for the first.
  pages[1] = new Promise(() => undefined)
  await tap('提现')
  // The reply for page 1 never comes. If the pages were asked for one after the other, page 2
  // would never be requested.
  await expect.poll(() => asked().slice(before)).toEqual(expect.arrayContaining(['1', '2']))
  // While the reload is still open, the tick and its sum must stay.
  expect(text()).toContain('本次提现金额￥11.00')
})

// Tries both limits: 10 is allowed and 9.99 isn't, and 100.01 is more than there is. In between,
// the note must return to the plain rule.
test('the note below the amount of a payout follows what is entered', async () => {
  const answers = {
    'Withdrawal/info': { withdrawal_money: '100.00', config },
    'memberbankaccount/defaultinfo': account,
    withdrawalList: { data: [] },
    'Withdrawal/apply': { code: -1, message: '提现已暂停' },
  }
  const address = '/subcontractingPages/cashOut/reward'
  const { shows, enter, tap, page, sentTo } = openScreen(Reward, address, answers)
  await shows('可提现奖励金额：¥100.00')
  const rule = '最小提现金额为¥10，手续费为1%'
  for (const [amount, text] of [
    ['9.99', '输入金额小于最小可提现金额¥10'],
    ['10', rule],
    ['100.01', '输入金额已超出可提现金额¥100.00'],
    ['89', rule],
  ] as const) {
    await enter('提现金额', amount)
    const status = page.querySelector('[role=status]')
    // Text and class are compared together, so the rule can't keep the look of a fault.
    expect([status?.textContent.trim(), status?.className]).toEqual([
      text,
      text === rule ? '' : 'payout-fault',
    ])
  }
  // Enters the whole 100.00, replacing the 89 from the loop.
  await tap('全部提现')
  // The rest was paid out elsewhere.
  answers['Withdrawal/info'] = { withdrawal_money: '50.00', config }
  await tap('提现')
  // The request still has the 100 that was entered before the sum changed. `applet_type` is 0
  // because the account is a bank's and not `wechatpay`.
  await expect
    .poll(() => sentTo('Withdrawal/apply'))
    .toMatchObject([{ apply_money: '100', type: 'reward_withdraw', realname: '林晓', applet_type: '0' }])
  // The refusal loads the sum again, and the note must now measure the entered 100 against the new
  // 50.00.
  await shows('可提现奖励金额：¥50.00 全部提现 输入金额已超出可提现金额¥50.00')
})

// Each case has the position of the statement, the screen it opens, part of the query and the
// stored days. Rewards pass their month in the address and store nothing; orders store the first
// and last day, such as 2026-02-01 and 2026-02-28.
test.each([
  [0, '/subcontractingPages/awardList/awardList', { month: '2026-01' }, undefined],
  [
    1,
    '/subcontractingPages/order/order',
    { needTime: 'true', salesman: '林晓', type: '2' },
    ['2026-02-01', '2026-02-28'],
  ],
  [2, '/subcontractingPages/order/order', { salesman_id: '15' }, ['2026-03-01', '2026-03-31']],
])('the statement %i leads to what was earned in its month', async (index, path, query, days) => {
  // Stored days could remain from elsewhere, and the reward case expects none.
  cashOutTime.remove()
  const { shows, page } = openScreen(Statements, '/subcontractingPages/cashOut/statistics', {
    'SalesmanWithdrawal/statistics': [
      { id: 1, type: 'reward', statistics_time: '2026-01' },
      { id: 2, type: 'order', statistics_time: '2026-02' },
      { id: 3, type: 'order', statistics_time: '2026-03' },
    ],
    'Salesman/info': { salesman_id: 15, salesman_name: '林晓' },
  })
  // Waits for the last statement, so that the button at each position is there.
  await shows('2026-03')
  const ways = [...page.querySelectorAll('article button')]
  // The buttons all have the same words, so the position picks the right one.
  ways[index]?.dispatchEvent(new Event('click'))
  await expect.poll(() => topScreen.value).toMatchObject({ path, query })
  expect(cashOutTime.get()).toEqual(days)
})

// The kind from the address must appear in the filter as if it had been chosen there. Otherwise a
// reset would have nothing to clear.
test('a salesman who sees the payouts of one kind can ask for all of them', async () => {
  const payouts = { withdrawalList: { data: [{ type: 'reward_withdraw', money: '20.50', status: 1 }] } }
  const address = '/subcontractingPages/cashOut/list?type=reward_withdraw'
  const { shows, tap, sentTo, control } = openScreen(Payouts, address, payouts)
  await shows('奖励 -￥20.50')
  expect(await control('筛选')).toMatchObject({ ariaPressed: 'true' })
  await tap('筛选')
  // Asks for both controls anew at each poll, as their state changes only after the next render.
  const kinds = () => Promise.all(['佣金', '奖励'].map(async (name) => (await control(name)).ariaPressed))
  await expect.poll(kinds).toEqual(['false', 'true'])
  await tap('重置')
  await expect.poll(kinds).toEqual(['false', 'false'])
  await tap('确定')
  // After the reset, the second request must leave the type out, although the address still names
  // it.
  await expect
    .poll(() => sentTo('withdrawalList').map(({ type }) => type))
    .toEqual(['reward_withdraw', undefined])
  expect(await control('筛选')).toMatchObject({ ariaPressed: 'false' })
})

test('an empty list of payouts says which ones there are none of', async () => {
  const answers = { withdrawalList: { data: [] } }
  const { shows, tap, sentTo } = openScreen(Payouts, '/subcontractingPages/cashOut/list', answers)
  await shows('暂无提现记录')
  for (const [tab, text] of [
    ['待审核', '暂无待审核提现记录'],
    ['已通过', '暂无已审核提现记录'],
    ['已拒绝', '暂无已拒绝提现记录'],
  ] as const) {
    await tap(tab)
    await shows(text)
  }
  // The first request, on opening, asks for status 0, which covers all states; each tab adds one
  // more.
  expect(sentTo('withdrawalList').map(({ status }) => status)).toEqual(['0', '1', '2', '3'])
})

// These payouts have no id and are equal in all fields. If the list told rows apart by their
// contents, it would drop all but one.
test('payouts of the same amount at the same time all show, even on different pages', async () => {
  const payout = { type: 'order_withdraw', money: '20.50', status: 1, created_at: '2026-03-01 09:00:00' }
  const pages: Record<string, object[]> = { 1: Array.from({ length: 10 }, () => payout), 2: [payout] }
  const { text } = openScreen(Payouts, '/subcontractingPages/cashOut/list', {
    withdrawalList: (fields) => ({ data: pages[fields.page ?? ''] ?? [] }),
  })
  // Ten rows from the first page and one from the second. The poll goes on until both have
  // arrived.
  await expect.poll(() => text().match(/-￥20\.50/g)).toHaveLength(11)
})
