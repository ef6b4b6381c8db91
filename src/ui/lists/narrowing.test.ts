/*
 * Tests the rules for narrowing and sorting a list without any component: the check of a price
 * range, the order after a tap, the filter and the search words. The filter keeps what is typed
 * apart from what is applied, and the search words do the same with the text in the box and the
 * one searched for.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { priceRangeError, type Filter } from './filters'
import { tapTab, type Sorting } from './sorting'
import { useFilter } from './useFilter'
import { useSearchWords } from './useSearchWords'

test.each([
  ['', '', undefined],
  ['', '3', undefined],
  ['2.5', '10', undefined],
  ['0', '', '请输入最低价'],
  ['1.2.3', '', '请输入最低价'],
  ['', '0', '请输入最高价'],
  ['-5', '10', '筛选价格不能小于0'],
  // As texts, 9 would be above 10.
  ['9', '10', undefined],
  ['5', '5', undefined],
  ['5', '3', '最低价不能大于最高价'],
])('a price range from "%s" to "%s"', (min, max, error) => {
  // Both 0 and a text that is no number are falsy and ask for a price. -5 isn't, so it gets as far
  // as the check for negative prices.
  expect(priceRangeError(min, max)).toBe(error)
})

test('each tap on the same tab reverses the order, and a different tab starts afresh', () => {
  const price = { name: '价格', order: 'discount_price', turns: true }
  const sales = { name: '销量', order: 'sale_num' }
  const maker = { name: '厂家', order: 'manufactor', turns: true }
  const all = { name: '综合', order: '' }
  let sorting: Sorting = { order: '', sort: 'desc' }
  // Each tap starts from the result of the one before. Price goes asc, desc, asc; after sales it
  // begins with asc again, because the order in between was another. The last tab has an empty
  // order and so an empty direction.
  const taps = [price, price, price, sales, price, maker, maker, price, all].map((tab) => {
    sorting = tapTab(tab, sorting)
    return sorting.sort
  })
  expect(taps).toEqual(['asc', 'desc', 'asc', 'desc', 'asc', 'asc', 'desc', 'asc', ''])
})

test.each([
  [{ order_status: '' }, { order_status: 0 }, true],
  [{ order_status: '' }, { order_status: '' }, false],
  // Values from a screen's address are texts.
  [{ category_id: 0 }, { category_id: '0' }, false],
  [{ category_id: 0 }, { category_id: '' }, false],
  [{ category_id: 0 }, { category_id: '3' }, true],
])('a list that %o shows whole is narrowed by %o: %s', (open: Filter, first, isNarrowed) => {
  // Values are compared as texts, so 0 and "0" are the same. An empty value never narrows, even
  // where the whole list is shown by 0.
  expect(useFilter(open, { first }).isNarrowed).toBe(isNarrowed)
})

test('"重置" shows the whole list of the same days, and only "确定" applies that', () => {
  const first = { name: '济仁诊所', start_time: '' }
  const filter = useFilter({ name: '', start_time: '' }, { first, keeps: ['start_time'] })
  filter.choose({ name: '康宁大药房', start_time: '2026-03-01' })
  // The kept day is the typed one, not the applied one, which is still empty.
  filter.reset()
  expect(filter.typed).toEqual({ name: '', start_time: '2026-03-01' })
  expect(filter.values).toEqual(first)
  filter.show(false)
  // Opening copies the applied filter into the drawer, so a reset that wasn't confirmed is
  // forgotten.
  filter.open()
  expect(filter.typed).toEqual(first)
})

test('what is applied outside of the drawer leaves the rest of the filter as it was, and is in the drawer, too', () => {
  const filter = useFilter({ name: '', brand: '', start_time: '' })
  filter.take({ name: '康宁' })
  filter.take({ brand: 7 })
  const applied = { name: '康宁', brand: 7, start_time: '' }
  expect([filter.values, filter.typed]).toEqual([applied, applied])
})

test('a list is searched for words that were confirmed, and shows everything once the box is empty', async () => {
  const load = vi.fn()
  const { keyword, searched, search } = useSearchWords(load)
  const type = async (text: string) => {
    keyword.value = text
    await nextTick()
    return [searched.value, load.mock.calls.length]
  }
  expect(await type(' 康宁 ')).toEqual(['', 0])
  search()
  expect(await type('康宁大')).toEqual(['康宁', 1])
  expect(await type('')).toEqual(['', 2])
  // These words are never confirmed, so the list still shows everything and emptying the box needs
  // no third load.
  await type('济仁')
  expect(await type('')).toEqual(['', 2])
})
