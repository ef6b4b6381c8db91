/*
 * Changes the rules under useQuantity and checks the number shown apart from the number wanted.
 */
import { ref } from 'vue'
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import type { QuantityRules } from '../quantity'
import { useQuantity } from './useQuantity'

const rulesWith = (stock: number, minBuy = 0): QuantityRules => ({
  goods: { stock, unit: '盒' },
  maxBuy: 0,
  minBuy,
})

test('the quantity follows the stock and the pack of each size, and what was wanted isn’t forgotten', () => {
  const rules = ref(rulesWith(100, 3))
  const { number, wanted, changeNum } = useQuantity(rules)
  expect(number.value).toBe(3)
  changeNum('input', 27)
  // 27 fits a stock of 90; the new pack of 10 resets the number to 10; a stock of 6 then cuts it
  // to 6.
  const quantities = [rulesWith(90, 3), rulesWith(90, 10), rulesWith(6)].map((next) => {
    rules.value = next
    return number.value
  })
  expect(quantities).toEqual([27, 10, 6])
  expect(wanted()).toBe(27)
  changeNum('+', 6)
  expect(notice.title).toBe('库存不足')
  rules.value = rulesWith(90, 3)
  // One pack of 3 less than 27 makes 24.
  changeNum('-', 27)
  expect(wanted()).toBe(24)
})
