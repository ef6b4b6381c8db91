/*
 * Mounts two goods of an order side by side and checks that stars and words entered for one leave
 * the other alone. `show` renders the entries from a reactive list and returns helpers that act on
 * a part by its index; the result is read from the page and from the entries.
 */
import { h, nextTick, reactive } from 'vue'
import { expect, test } from 'vitest'
import { orderEvaluation } from '@/features/orders/evaluationContract'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import EvaluatedGoods from './EvaluatedGoods.vue'
import { entryFor } from './entries'

const list = [
  { order_goods_id: 7, sku_name: '口罩', sku_image: 'mask.png' },
  { order_goods_id: 8, sku_name: '手套', sku_image: 'gloves.png' },
]

/** The entries for two goods of an order. */
function show(again: boolean) {
  // The parts write into these objects, so they must be reactive for the page to follow a change.
  const entries = reactive(readAs({ list }, orderEvaluation.data)?.list.map(entryFor) ?? [])
  const page = mount({
    render: () => entries.map((entry) => h(EvaluatedGoods, { modelValue: entry, again })),
  })
  const parts = [...page.querySelectorAll('.evaluated-goods')]
  return {
    entries,
    shown: async () => {
      await nextTick()
      return parts.map((part) => {
        const texts = part.querySelectorAll('h2, .evaluated-goods__stars b, .evaluated-goods__length')
        return [...texts].map(({ textContent }) => textContent.trim()).join(' ')
      })
    },
    // `stars` counts from 1, the radios from 0.
    rate: (index: number, stars: number) =>
      parts[index]?.querySelectorAll<HTMLElement>('[role=radio]')[stars - 1]?.click(),
    write(index: number, text: string) {
      const field = parts[index]?.querySelector('textarea') ?? expect.fail('no field')
      // Setting `value` from code fires no event, so the `input` event has to follow.
      field.value = text
      field.dispatchEvent(new Event('input'))
    },
  }
}

test('each of the goods in an order has stars, a grade and words of its own', async () => {
  const { entries, shown, rate, write } = show(false)
  expect(await shown()).toEqual(['口罩 好评 0/200', '手套 好评 0/200'])
  rate(1, 1)
  write(1, '有破损')
  expect(await shown()).toEqual(['口罩 好评 0/200', '手套 差评 3/200'])
  rate(0, 3)
  rate(1, 4)
  // Three stars are 中评 and four 好评, and the 3 characters of 有破损 stay counted when the stars
  // change.
  expect(await shown()).toEqual(['口罩 中评 0/200', '手套 好评 3/200'])
  expect(entries.map(({ scores, text }) => [scores, text])).toEqual([
    [3, ''],
    [4, '有破损'],
  ])
})

test('what is added to an evaluation has no stars', async () => {
  expect(await show(true).shown()).toEqual(['口罩 0/200', '手套 0/200'])
})
