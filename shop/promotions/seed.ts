/**
 * Expands a small table into sample goods that carry the fields of several promotions at once. The
 * position in the table gives the ids, so a row has the same id in each promotion, and it spreads
 * the counts: the first row has `order_num` 126, the sixth 126 - 9 × 5 = 81.
 */
const goods = [
  ['阿莫西林胶囊', '0.25g×24粒', '维康制药', '12.80', '9.90'],
  ['复方感冒灵颗粒', '14g×10袋', '南岭药业', '16.50', '12.60'],
  ['健胃消食片', '0.8g×32片', '和泰药业', '11.00', '8.20'],
  ['炉甘石洗液', '100ml', '清源制药', '6.80', '4.90'],
  ['布洛芬缓释胶囊', '0.3g×20粒', '维康制药', '18.90', '14.50'],
  ['板蓝根颗粒', '10g×20袋', '南岭药业', '15.60', '11.80'],
] as const

/** The same goods in every promotion of the development shop. */
export const promotionGoods = goods.map(([name, size, maker, price, promotionPrice], index) => ({
  goods_name: `${name} ${size}`,
  goods_image: `upload/goods/${name}_${size}_${maker}.jpg`,
  price,
  pintuan_id: index + 1,
  pintuan_price: promotionPrice,
  pintuan_num: 3,
  order_num: 126 - 9 * index,
  groupbuy_id: index + 1,
  groupbuy_price: promotionPrice,
  sell_num: 320 - 17 * index,
  reward_type: 2,
  reward_type_num: '2.00',
  bargain_id: index + 1,
  floor_price: '1.00',
  sale_num: 41 + 3 * index,
  presale_id: index + 1,
  member_price: promotionPrice,
}))
