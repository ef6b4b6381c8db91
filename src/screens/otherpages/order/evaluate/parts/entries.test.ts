/*
 * Checks the conversion of an entry into what the shop takes, with one row for each number of
 * stars: 1 is grade 3, 2 and 3 are grade 2, 4 and 5 are grade 1.
 */
import { expect, test } from 'vitest'
import { orderEvaluation } from '@/features/orders/evaluationContract'
import { readAs } from '@/platform/json'
import { entryFor, toEvaluation, toFollowUp } from './entries'

test.each([
  [1, 3],
  [2, 2],
  [3, 2],
  [4, 1],
  [5, 1],
])(
  'an evaluation has its text and all its pictures, and %i stars have the grade %i',
  (scores, explain_type) => {
    const list = [{ order_goods_id: 7, goods_id: 3, sku_id: 30, price: '9.90' }]
    const [line = expect.fail()] = readAs({ list }, orderEvaluation.data)?.list ?? []
    const entry = { ...entryFor(line), scores, text: '包装完好', pictures: ['a.png', 'b.png'] }
    const ids = { order_goods_id: 7, goods_id: 3, sku_id: 30 }
    expect(toEvaluation(entry)).toMatchObject({
      ...ids,
      scores,
      explain_type,
      content: '包装完好',
      images: 'a.png,b.png',
      sku_price: '9.90',
    })
    // `toEqual` would fail on a `scores` or `explain_type` here, as an addition has no stars.
    expect(toFollowUp(entry)).toEqual({ ...ids, again_content: '包装完好', again_images: 'a.png,b.png' })
  },
)
