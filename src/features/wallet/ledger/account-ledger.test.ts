/*
 * Opens the ledger screen with canned answers and checks its choices, the requests they cause and
 * how records look. `openScreen` supplies the page, ways to operate it and the fields of the
 * requests sent. Labels and requests are polled because answers and redraws come later than the
 * tap.
 */
import { h } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { openScreen } from '@tests/openScreen'
import AccountLedger from './account-ledger.vue'
import { balanceLedger, pointLedger } from './ledgers'

test('the records follow every choice of a source and a month, and later months can still be chosen', async () => {
  // Only `Date` is faked, which makes March 2026 the current month while the timers that polling
  // needs keep running.
  vi.useFakeTimers({ now: new Date(2026, 2, 5), toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const address = '/otherpages/member/point_detail/point_detail?related_id=9&from_type=signin'
  const { page, enter, tap, sentTo } = openScreen(() => h(AccountLedger, { ledger: pointLedger }), address, {
    'memberaccount/page': { list: [] },
    'memberaccount/fromType': {
      code: 0,
      point: { signin: { type_name: '签到' }, memberconsume: { type_name: '消费奖励' } },
    },
  })
  const chosen = () =>
    [page.querySelector('.moment-choice'), page.querySelector('select + [aria-hidden]')].map(
      (part) => part?.textContent,
    )
  // Before a month is chosen `date` is empty, and `trim` takes off the space it leaves: `signin`.
  // The label names the current month even then.
  const asked = () => sentTo('memberaccount/page').map(({ from_type, date }) => `${from_type} ${date}`.trim())
  await expect.poll(chosen).toEqual(['2026年03月', '签到'])
  await enter('类型', 'memberconsume')
  await expect.poll(chosen).toEqual(['2026年03月', '消费奖励'])
  // Only at first, the records are those of one order.
  expect(sentTo('memberaccount/page').map(({ related_id }) => related_id)).toEqual(['9', '0'])
  // The label that opens the picker changes with the chosen month, so it is read anew. The months
  // are in the last column.
  const choose = async (month: string) => {
    await tap(page.querySelector('.moment-choice')?.textContent ?? '')
    const wheel = [...page.querySelectorAll('.van-picker-column')].at(-1)
    const item = [...(wheel?.querySelectorAll('li') ?? [])].find(({ textContent }) => textContent === month)
    item?.click()
    await tap('确定')
  }
  await choose('01')
  await expect.poll(asked).toEqual(['signin', 'memberconsume', 'memberconsume 2026-01'])
  // February lies after the month just chosen but before the current one, so it must still be on
  // the wheel.
  await choose('02')
  await enter('类型', '0')
  await expect.poll(chosen).toEqual(['2026年02月', '全部'])
  await expect
    .poll(asked)
    .toEqual(['signin', 'memberconsume', 'memberconsume 2026-01', 'memberconsume 2026-02', '0 2026-02'])
})

test('what was received stands out from what was spent, and only records of an order lead on', async () => {
  // Divided by 1000 because records carry seconds.
  const create_time = new Date(2026, 2, 5, 9, 30).getTime() / 1000
  const { page } = openScreen(
    () => h(AccountLedger, { ledger: pointLedger }),
    '/otherpages/member/point_detail/point_detail',
    {
      'memberaccount/page': {
        list: [
          { type_name: '签到', account_data: 5, create_time, from_type: 'signin', type_tag: 4 },
          { type_name: '积分抵现', account_data: -20, create_time, from_type: 'pointcash', type_tag: 7 },
          { type_name: '积分抵现', account_data: -30, create_time, from_type: 'pointcash', type_tag: '0' },
        ],
      },
    },
  )
  const records = () =>
    [...page.querySelectorAll('.ledger-record')].map((record) => [
      record.textContent.replace(/\s+/g, ' ').trim(),
      record.querySelector('.ledger-record__amount--gained') !== null,
      record.querySelector('button') !== null,
    ])
  // The third record has the same source as the second, but its tag `'0'` is no id above 0, so
  // `leadOf` gives nothing to open. The first has an id, yet `signin` has no lead.
  await expect.poll(records).toEqual([
    ['签到2026-03-05 09:30:00+5', true, false],
    ['积分抵现2026-03-05 09:30:00-20', false, true],
    ['积分抵现2026-03-05 09:30:00-30', false, false],
  ])
})

test('a source that changes both parts of the balance is one choice', async () => {
  const [refund, order] = [{ type_name: '退款' }, { type_name: '订单' }]
  const { page } = openScreen(
    () => h(AccountLedger, { ledger: balanceLedger }),
    '/otherpages/member/balance_detail/balance_detail',
    {
      'memberaccount/page': { list: [] },
      'memberaccount/fromType': {
        code: 0,
        balance: { refund, order },
        balance_money: { order, withdraw: { type_name: '提现' } },
        point: { signin: { type_name: '签到' } },
      },
    },
  )
  const sources = () => [...page.querySelectorAll('option')].map(({ textContent }) => textContent)
  // `order` occurs in both accounts and keeps its first place when the entries are merged by key.
  // `签到` is missing since this ledger doesn't include `point`.
  await expect.poll(sources).toEqual(['全部', '退款', '订单', '提现'])
})
