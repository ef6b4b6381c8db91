/*
 * Feeds small records through `prepareSku` with the ordinary rules and checks what a screen gets.
 * The shop's time is fixed at 1000 seconds, so an `end_time` above it is still to come, and one at
 * or below it has passed. `readAs` turns each handful of fields into a record first.
 */
import { expect, test, vi } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoods } from '../contract'
import { priceLines } from '../priceLines'
import { noGoodsRecord } from '../detailContract'
import { ordinary, prepareSku } from './prepareSku'

const timestamp = 1000
const prepare = (goods: object) =>
  prepareSku({ timestamp, data: { goods_sku_detail: readAs(goods, noGoodsRecord) } }, ordinary)

test('goods are only marked as a presale while the presale is running', () => {
  // The end has to lie after the shop's time: 1001 leaves one second, while 1000 leaves none and
  // counts as ended.
  expect(prepare({ promotion_type: 'presale', end_time: 1001 })?.promotion_type).toBe('presale')
  expect(prepare({ promotion_type: 'presale', end_time: 1000 })).toMatchObject({
    promotion_type: '0',
    endsAt: 0,
  })
  // A presale without an end counts as ended too, unlike a discount, which stays when `end_time`
  // is 0.
  expect(prepare({ promotion_type: 'presale' })?.promotion_type).toBe('0')
})

test('a discount ends by this phone’s clock, even if that isn’t the shop’s', () => {
  vi.spyOn(Date, 'now').mockReturnValue(5_000_000)
  // 1060 - 1000 leaves 60 seconds, which are added to the phone's 5,000,000 ms.
  expect(prepare({ promotion_type: '1', end_time: 1060 })?.endsAt).toBe(5_060_000)
})

test('a discount that has ended leaves neither its price nor its limits', () => {
  const discount = { promotion_type: '1', promotion_label: 'discount', goods_limit: 20, end_time: 1000 }
  const goods = prepare({ price: '10.00', discount_price: '9.00', ...discount })
  expect(goods && priceLines(goods)).toMatchObject({ main: '￥10.00', struck: '' })
  expect(goods).toMatchObject({ show_price: '10.00', promotion_label: '', goods_limit: 0 })
  // The card from which the screen was opened doesn't know the end.
  expect(prepare({ discount_price: '9.00', ...discount, end_time: 0 })).toMatchObject({
    discount_price: '9.00',
    goods_limit: 20,
  })
})

test('a promotion that is sold out has none left, even if the ordinary goods have', () => {
  const answer = { timestamp, data: { goods_sku_detail: readAs({ stock: 50 }, noGoodsRecord) } }
  // Only undefined falls back to the record's stock. A 0 has to stay, or sold-out goods would seem
  // to have 50 left.
  expect(prepareSku(answer, { ...ordinary, stock: () => 0 })?.stock).toBe(0)
  expect(prepareSku(answer, { ...ordinary, stock: () => undefined })?.stock).toBe(50)
})

test('the values of an attribute are joined, and all pictures are shown', () => {
  const attribute = (attr_id: string, attr_value_id: string, attr_value_name: string) => ({
    attr_id,
    attr_name: '',
    attr_value_id,
    attr_value_name,
  })
  // The values of attribute 3 are joined although attribute 4 stands between them, and the first
  // occurrence keeps its place. The doubled comma would give an empty path, which is dropped.
  const goods = prepare({
    goods_attr_format: [attribute('3', '11', 'A'), attribute('4', '20', 'C'), attribute('3', '12', 'B')],
    sku_images: 'a.png,,b.png',
    goods_image: 'c.png',
    goods_spec_format: '[]',
  })
  expect(goods?.goods_attr_format.map((one) => one.attr_value_name)).toEqual(['A、B', 'C'])
  expect(goods?.slides).toEqual(['a.png', 'b.png', 'c.png'])
  // Without specifications `goods_image` isn't added, so nothing is left when `sku_images` is
  // missing.
  expect(prepare({ goods_image: 'c.png' })?.slides).toEqual([])
})

test('what the shop sends beside the record takes precedence, and goods without a unit are counted in pieces', () => {
  const relatedTo = (goods_name: string) => [readAs({ goods_name }, noGoods)]
  const goods_sku_detail = readAs(
    { promotion_label: 'discount', goods_relation: relatedTo('菊花'), unit: '盒' },
    noGoodsRecord,
  )
  const beside = { promotion_label: 'wholesale', goods_relation: relatedTo('红枣') }
  // The empty object shows the fallback to the record's own fields.
  const shown = [{}, beside].map((more) => {
    const goods = prepareSku({ timestamp, data: { goods_sku_detail, ...more } }, ordinary)
    return [goods?.promotion_label, goods?.goods_relation[0]?.goods_name, goods?.unit].join(' ')
  })
  expect(shown).toEqual(['discount 菊花 盒', 'wholesale 红枣 盒'])
  expect(prepare({})?.unit).toBe('件')
})
