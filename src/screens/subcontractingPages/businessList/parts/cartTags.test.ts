/*
 * Reads sent fields with `noCartLine` as the pattern and checks which tags come out, in which
 * order.
 */
import { expect, test } from 'vitest'
import { noCartLine } from '@/features/cart/contract'
import { readAs } from '@/platform/json'
import { textElements } from './cartTags'

// 换购 is expected even with an empty `getFreeGoods`: the object's presence decides, not what it
// holds.
test.each([
  [{ stock: 8, is_sale_control: { is_member_by: true, not_buy_msg: '暂无购买权限' } }, []],
  [
    { stock: 0, is_sale_control: { is_member_by: false, not_buy_msg: '暂无购买权限' } },
    ['暂无库存', '暂无购买权限'],
  ],
  [{ stock: 8, promotion_label: 'seckill', attr: { attr_country_code: 'X1' } }, ['国家码', '秒杀']],
  [{ stock: 8, promotion_label: 'discount', get_free_goods: { getFreeGoods: [] } }, ['换购', '折扣']],
  [{ stock: 8, promotion_label: 'wholesale' }, ['阶梯']],
])('a line with %j has the tags %j', (sent, tags) => {
  expect(textElements(readAs(sent, noCartLine)).map(({ content }) => content)).toEqual(tags)
})
