/*
 * Mounts the offers block of the selector with goods in various promotions and checks which
 * explanations appear. The goods pass through `readAs` and `prepareSku` first, so the component
 * gets a prepared record rather than the raw fields of the table.
 */
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin } from '@/services/session'
import { noGoodsRecord } from '../detailContract'
import { ordinary, prepareSku } from './prepareSku'
import SkuOffers from './SkuOffers.vue'

/**
 * `num` is shown behind the name, as x2, while `count` is how many of the main goods it takes, as
 * x5.
 */
const tea = {
  goods_id: 8,
  count: 5,
  num: 2,
  price: '4.90',
  unit: '盒',
  sku_name: '菊花茶',
  goods: { goods_name: '菊花茶' },
}
/**
 * The entry with `pid` 0 stands for the goods themselves. A quantity of 5 holds two full sets of
 * 2, so 2 x 3 = 6 of the tie-in are shown; a quantity of 1 holds none.
 */
const tieIn = {
  main_goods: { count: 2 },
  bundleSaleGoods: [
    { pid: 0, count: 2 },
    { pid: 1, count: 3, goods: { goods_name: '棉签' } },
  ],
}
const limited = '提示：当前商品正在参加限购 20 瓶 特价活动,超出限购数量超出部分恢复原价。'

// With 25 chosen and a limit of 20, the price splits into 20 at the discount and 5 at the full
// price.
test.each<[string, object, props: object, shown: string[], hidden: string[]]>([
  ['a discount, in a promotion', { goods_limit: 20 }, { isPromotion: true }, [limited], []],
  ['one for more than can be bought', { goods_limit: 20 }, { isPromotion: true, max: 20 }, [], [limited]],
  [
    'a discount that is used up, in a promotion',
    { is_member_discount: 1 },
    { isPromotion: true },
    ['提示：您已参加过此商品限购价格现已恢复原价！'],
    ['正在参加限购'],
  ],
  [
    'a trade-up, in a promotion',
    { get_free_goods: { getFreeGoods: [tea] } },
    { isPromotion: true },
    ['菊花茶x2', '购买主商品x5可选'],
    ['任选'],
  ],
  [
    'a discount for fewer than are chosen',
    { promotion_label: 'discount', price: '10.00', discount_price: '8.00', goods_min: 1, goods_limit: 20 },
    { quantity: 25 },
    ['您已超过限购数量20', '原价：￥10.00 x 5 特价：￥8.00 x 20'],
    ['您还可购买'],
  ],
  ['goods sold with others', { bundle_goods: tieIn }, { quantity: 5 }, ['棉签x6'], []],
  ['fewer of them than need the others', { bundle_goods: tieIn }, { quantity: 1 }, [], ['棉签']],
])('the selector explains %s', (_, fields, props, shown, hidden) => {
  beginLogin('a customer')
  // Registered before anything can fail, so that the login doesn't leak into the next case.
  onTestFinished(endLogin)
  const goods_sku_detail = readAs({ goods_id: 7, unit: '瓶', ...fields }, noGoodsRecord)
  const goods = prepareSku({ timestamp: 1000, data: { goods_sku_detail } }, ordinary)
  // The props of the case come last and override these defaults.
  const page = mount(SkuOffers, { goods, quantity: 1, isPromotion: false, ...props })
  for (const text of shown) expect(page.textContent).toContain(text)
  // Matches parts of the text, so a short fragment is enough to rule out a whole notice.
  for (const text of hidden) expect(page.textContent).not.toContain(text)
})
