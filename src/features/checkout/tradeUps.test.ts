/*
 * Checks which trade-up goods can be ticked, and which ticks still count once the order has
 * changed. Lines are built in the shop's format, ticks are made through `toggled`, and the results
 * are read from the sums and from the map by `goods_id`.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { ordinaryOrder } from './contract'
import { freeGoodsMap, stillOffered, toggled, tradeUpTotal, type TickedGoods } from './tradeUps'

const sale_control = { view_price: 1, is_member_by: 1 }
const goods = (goods_id: number, changes = {}) => ({
  goods_id,
  num: 2,
  goods_total: '9.90',
  sale_control,
  goods: { goods_name: `换购品${goods_id}` },
  ...changes,
})
/**
 * The third goods need a quantity of 10, so a line of 5 doesn't offer them.
 */
const offered = [goods(1), goods(2), goods(3, { count: 10 })]

/** Lines as the shop sends them: of several sizes of the same goods, the first one has the offer. */
function linesWith(goods_range: number, num = 5, getFreeGoods = offered) {
  const get_goods_free = { goods_range, count: 5, getFreeGoods }
  const goods_list = [
    { sku_id: 70, goods_id: 7, num, get_goods_free },
    { sku_id: 71, goods_id: 7, num, get_goods_free: null },
  ]
  const proposal = readAs({ shop_goods_list: { goods_list } }, ordinaryOrder.payment.data)
  return proposal?.shop_goods_list.goods_list ?? []
}

/** The customer taps goods by their numbers. */
const tap = (lines: ReturnType<typeof linesWith>, ...ids: number[]) =>
  ids.reduce<readonly TickedGoods[] | undefined>((ticked, id) => {
    // Only the first line is tapped. Once a tap is refused, the result stays undefined whatever
    // follows.
    const [line] = lines
    const item = line?.get_goods_free?.getFreeGoods.find(({ goods_id }) => goods_id === id)
    return ticked && line && item && toggled(item, line, ticked)
  }, [])

const idsOf = (ticked?: readonly TickedGoods[]) => ticked?.map(({ goods_id }) => goods_id)

// With a range of 1, a second tap replaces the first; with 2, a third is refused until one is
// unticked. 0 sets no limit.
test.each([
  ['any number', 0, [1, 2], [1, 2]],
  ['one', 1, [1, 2], [2]],
  ['two', 2, [1, 2, 3], undefined],
  ['one less after a second tap', 2, [1, 2, 1, 3], [2, 3]],
])('a customer may take %s of the offer', (_, range, taps, ticked) => {
  expect(idsOf(tap(linesWith(range, 10), ...taps))).toEqual(ticked)
})

test('each line has its own trade-up goods, even if a different size of the same goods offers them, too', () => {
  const [line = expect.fail()] = linesWith(1)
  const other = { ...line, sku_id: 71 }
  const [first = expect.fail(), second = expect.fail()] = line.get_goods_free?.getFreeGoods ?? []
  const atOne = toggled(first, line, [])
  // Ticking for size 71 must leave the tick of size 70 alone, though both share goods 7.
  const atBoth = toggled(first, other, atOne ?? [])
  const ticked = toggled(second, other, atBoth ?? []) ?? []
  expect(freeGoodsMap([line], ticked)).toEqual({ 7: [1] })
  expect(freeGoodsMap([line, other], ticked)).toEqual({ 7: [1, 2] })
})

// Three goods at 9.90 with 2 pieces each make 2970 cents and 6 pieces.
test.each([
  ['as they were', linesWith(0, 10), [1, 2, 3], 2970, 6],
  ['at a new price', linesWith(0, 10, [goods(1, { goods_total: '12.00' })]), [1], 1200, 2],
  ['of a smaller order', linesWith(0, 5), [1, 2], 1980, 4],
  ['that can’t be bought', linesWith(0, 5, [goods(1, { sale_control: { view_price: 1 } })]), [], 0, 0],
  ['of an order that is too small', linesWith(0, 4), [], 0, 0],
])('ticked goods %s', (_, lines, left, cents, num) => {
  // Ticked at quantity 10, then measured against the changed lines. Ticks hold no price, so 12.00
  // counts as 1200.
  const ticked = tap(linesWith(0, 10), 1, 2, 3) ?? []
  expect(idsOf(stillOffered(lines, ticked))).toEqual(left)
  expect(tradeUpTotal(lines, ticked)).toEqual({ cents, num })
  // A large enough line keeps its key even with nothing left, as `{ 7: [] }`; at quantity 4 the
  // key is absent.
  const takesPart = (lines[0]?.num ?? 0) >= 5
  expect(freeGoodsMap(lines, ticked)).toEqual(takesPart ? { 7: left } : {})
})
