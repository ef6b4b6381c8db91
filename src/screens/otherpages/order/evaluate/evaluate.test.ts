/*
 * Runs the evaluation screen of order 31 from typing to the request that reaches the shop. `open`
 * sets up the replies; the tests then use the labels of the fields, which hold the name of the
 * goods, to write about one line at a time. `sentGoods` decodes what was sent, so that a test can
 * check the lines as well as the fields around them.
 */
import { nextTick } from 'vue'
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { hasEntries } from '@/ui/form/useLeaveQuestion'
import { openScreen } from '@tests/openScreen'
import Evaluate from './evaluate.vue'

// Storage outlives a test, so entries left there could turn up in the next one.
beforeEach(() => {
  onTestFinished(() => {
    localStorage.clear()
    sessionStorage.clear()
  })
})

const list = [
  { order_no: 'DD31', order_goods_id: 1, sku_id: 70, sku_name: '口罩' },
  { order_no: 'DD31', order_goods_id: 2, sku_id: 80, sku_name: '手套' },
]

/**
 * `evaluate_status` 0 opens a first evaluation and 1 an addition; `takesEvaluations` 0 is a shop
 * that has turned evaluations off.
 */
function open(evaluate_status: number, takesEvaluations = 1) {
  const answers: Parameters<typeof openScreen>[2] = {
    'order/evluateinfo': { evaluate_status, list },
    'goodsevaluate/config': { evaluate_status: takesEvaluations, evaluate_show: 1, evaluate_audit: 1 },
    'member/info': { member_id: 7, nickname: '康宁', headimg: 'face.png' },
    'goodsevaluate/add': { code: 0, data: {} },
    'goodsevaluate/again': { code: 0, data: {} },
  }
  const opened = openScreen(Evaluate, '/otherpages/order/evaluate/evaluate?order_id=31', answers)
  // `goods_evaluate` travels as a JSON string inside the form fields.
  const sentGoods = (path: string) =>
    opened.sentTo(path).map(({ goods_evaluate = '' }) => JSON.parse(goods_evaluate))
  return { ...opened, answers, sentGoods }
}

test('each of the goods gets its own stars and words, under the name of a customer who wants that', async () => {
  const { page, control, enter, tap, sentTo, sentGoods } = open(0)
  await enter('手套的评价', '有破损')
  const stars = [...page.querySelectorAll<HTMLElement>('[role=radio]')]
  // The radios of both goods are in one list, five for each, so index 6 is the second star of the
  // second goods: `scores` 2, which has the `explain_type` 2.
  stars[6]?.click()
  const isAnonymous = page.querySelector<HTMLInputElement>('[type=checkbox]')
  expect(isAnonymous?.checked).toBe(true)
  isAnonymous?.click()
  expect(await control('提交')).toHaveProperty('disabled', false)
  await tap('提交')
  await expect
    .poll(() => sentTo('goodsevaluate/add'))
    .toMatchObject([
      {
        order_id: '31',
        order_no: 'DD31',
        member_name: '康宁',
        member_headimg: 'face.png',
        is_anonymous: '0',
      },
    ])
  // The goods without a tap go along with their five stars and empty words; a first evaluation
  // needs no text.
  expect(sentGoods('goodsevaluate/add')).toMatchObject([
    [
      { order_goods_id: 1, sku_id: 70, scores: 5, explain_type: 1, content: '' },
      { order_goods_id: 2, sku_id: 80, scores: 2, explain_type: 2, content: '有破损' },
    ],
  ])
})

test('an addition to an evaluation needs words about each of the goods', async () => {
  const { enter, tap, sentGoods } = open(1)
  await enter('口罩的追评', '用完了')
  await tap('提交')
  await expect.poll(() => notice.title).toBe('商品的评价不能为空哦')
  // One empty line holds back the whole request, also the words that were written.
  expect(sentGoods('goodsevaluate/again')).toEqual([])
  await enter('手套的追评', '换了一批')
  await tap('提交')
  await expect
    .poll(() => sentGoods('goodsevaluate/again'))
    .toMatchObject([
      [
        { order_goods_id: 1, again_content: '用完了' },
        { order_goods_id: 2, again_content: '换了一批' },
      ],
    ])
})

test('an order whose goods can’t be evaluated says so', async () => {
  const { shows } = openScreen(Evaluate, '/otherpages/order/evaluate/evaluate?order_id=31', {
    'order/evluateinfo': { evaluate_status: 0, list: [] },
  })
  await shows('暂无可评价的商品')
})

test('nothing is sent to a shop that takes no evaluations', async () => {
  const { enter, tap, sentGoods } = open(0, 0)
  await enter('口罩的评价', '很好')
  await tap('提交')
  await expect.poll(() => notice.title).toBe('商家未开启商品评价功能')
  expect(sentGoods('goodsevaluate/add')).toEqual([])
})

test('an evaluation that was begun is still there when its customer comes back, and isn’t lost without a question', async () => {
  const { control, enter, tap, sentTo, comeBack } = open(0)
  await enter('手套的评价', '有破损')
  expect(hasEntries()).toBe(true)
  await comeBack()
  await nextTick()
  // A second load would replace the entries, so coming back mustn't ask for the order again.
  expect(sentTo('order/evluateinfo')).toHaveLength(1)
  expect(await control('手套的评价')).toHaveProperty('value', '有破损')
  await tap('提交')
  // Once it was sent, the customer may leave.
  await expect.poll(hasEntries).toBe(false)
})
