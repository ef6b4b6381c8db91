/*
 * Covers the three screens for redeeming codes: the details behind a code, the field to type one
 * in, and the records of used codes. All of them are opened as a verifier, which
 * 'verify/checkisverifier' confirms with `data` 1. The field and the records both lead to the
 * details by putting the code in the query.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import Detail from './detail/detail.vue'
import Index from './index/index.vue'
import List from './list/list.vue'

beforeEach(() => {
  // Registered before each test, so the stores are emptied after it even if it fails, and no login
  // or other saved state reaches the next one.
  onTestFinished(() => {
    localStorage.clear()
    sessionStorage.clear()
  })
})

const at = (time: string) => Date.parse(`${time}+08:00`) / 1000
/**
 * Three masks at 5.00 would make 15.00, but `all` says 14.5. The expected 14.50 therefore shows
 * that the total is taken from the answer and not worked out. The price of -10.00 is expected
 * without its sign.
 */
const info = {
  item_array: [
    { name: '口罩', price: '5.00', num: 3, all: '14.5' },
    { name: '手套', price: '-10.00', num: 2, all: '20' },
  ],
  remark_array: [
    { title: '订单编号', value: 'DD31' },
    { title: '客户', value: '康宁大药房' },
  ],
  verify_type_name: '自提订单',
  is_verify: '0',
}

test('a verifier sees all that is behind a code, and after its use who has redeemed it', async () => {
  const answers: Parameters<typeof openScreen>[2] = {
    'verify/checkisverifier': { code: 0, data: 1 },
    'verify/verifyInfo': info,
    'verify/verify': { code: 0, data: {} },
  }
  const { shows, tap, sentTo, text } = openScreen(
    Detail,
    '/otherpages/verification/detail/detail?code=HX1',
    answers,
  )
  await shows('订单明细 口罩 ￥5.00 ×3 共3件商品 合计:￥14.50 手套 ￥10.00 ×2 共2件商品 合计:￥20.00')
  await shows('订单编号： DD31 复制 客户： 康宁大药房 核销明细 核销类型： 自提订单 确认使用')
  await tap('确认使用')
  // The tap only opens a question. The code is redeemed after the answer is yes.
  const question = await nextQuestion()
  const use = { is_verify: 1, verifier_name: '沈佳', verify_time: at('2026-03-05T23:30:00') }
  // The new details have to be in place before the question is answered, because the screen loads
  // them again once the code is redeemed.
  answers['verify/verifyInfo'] = { ...info, ...use }
  question.answer(true)
  await shows('核销类型： 自提订单 核销状态： 已核销 核销人员： 沈佳 核销时间： 2026-03-05 23:30:00')
  expect(text()).not.toContain('确认使用')
  // One entry in the array means that the code was sent exactly once.
  expect(sentTo('verify/verify')).toMatchObject([{ verify_code: 'HX1' }])
})

test('a typed code opens what is behind it, and leaves the field empty for the next one', async () => {
  const { control, enter, tap } = openScreen(Index, '/otherpages/verification/index/index', {
    'verify/checkisverifier': { code: 0, data: 1 },
    'verify/verifyInfo': info,
  })
  await enter('核销码', 'HX1')
  await tap('确认')
  await expect.poll(() => topScreen.value).toMatchObject({ query: { code: 'HX1' } })
  expect(await control('核销码')).toHaveProperty('value', '')
})

test('each kind of code has its own records, and a code that was used twice has two', async () => {
  const record = { verifier_name: '沈佳', item_array: [info.item_array[0]] }
  const times = ['2026-03-05T23:30:00', '2026-03-07T00:05:00'].map(at)
  const answers = {
    'verify/checkisverifier': { code: 0, data: 1 },
    'verify/getVerifyType': { pickup: { name: '自提订单' }, virtualgoods: { name: '虚拟商品' } },
  }
  const { page, shows, sentTo } = openScreen(List, '/otherpages/verification/list/list', answers)
  // The records depend on the type that was asked for, so they are made by a getter for each
  // request. It needs `sentTo`, which exists only once the screen is open, so it is added
  // afterwards.
  Object.defineProperty(answers, 'verify/lists', {
    enumerable: true,
    // The type of the latest request is used as the code, which makes it visible in the text which
    // panel got which records.
    get() {
      const verify_code = sentTo('verify/lists').at(-1)?.verify_type
      return { list: times.map((verify_time) => ({ ...record, verify_code, verify_time })), page_count: 1 }
    },
  })
  await shows('核销码：virtualgoods')
  const panels = [...page.querySelectorAll('.van-tab__panel')]
  // Both records have the same code and differ only in time. All whitespace is removed before
  // comparing, so the date and the time run together.
  const recordsOf = (type: string) =>
    `核销码：${type}核销员：沈佳口罩核销时间：2026-03-0523:30:00￥5.00×3` +
    `核销码：${type}核销员：沈佳口罩核销时间：2026-03-0700:05:00￥5.00×3没有更多了`
  await expect
    .poll(() => panels.map(({ textContent }) => textContent.replace(/\s+/g, '')))
    .toEqual([recordsOf('pickup'), recordsOf('virtualgoods')])
  panels[1]?.querySelector<HTMLElement>('.verify-record')?.click()
  expect(topScreen.value).toMatchObject({ query: { code: 'virtualgoods' } })
})
