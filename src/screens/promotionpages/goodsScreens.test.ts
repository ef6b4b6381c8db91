/*
 * Opens the goods screens of three kinds of promotion with the same goods and checks the price,
 * the delivery, the sales and the attributes that each shows. The terms of a row are laid over the
 * shared goods.
 */
import { expect, test } from 'vitest'
import type { Component } from 'vue'
import { openScreen } from '@tests/openScreen'
import GroupBuy from './groupbuy/detail/detail.vue'
import Pintuan from './pintuan/detail/detail.vue'
import Seckill from './seckill/detail/detail.vue'

const attribute = (attr_name: string, attr_value_name: string) => ({ attr_name, attr_value_name })
/**
 * sale_num and order_num differ on purpose for the checks: the group-buy shows 7 sold, the group
 * purchase 8. The flash sale runs from second 0 to 86,400, a whole day, so the hour of the test
 * doesn't matter.
 */
const goods = {
  goods_id: 5,
  sku_id: 50,
  goods_name: '枸杞子',
  goods_state: 1,
  stock: 9,
  goods_stock: 9,
  unit: '瓶',
  price: '24.60',
  sale_num: 7,
  order_num: 8,
  sale_control: { view_price: 1, is_member_by: 1 },
  goods_attr_format: [attribute('批准文号', 'Z1'), attribute('规格', '250g')],
  seckill_start_time: 0,
  seckill_end_time: 86_400,
}

test.each<[string, Component, object, ...string[]]>([
  [
    'a flash sale',
    Seckill,
    { seckill_price: '19.90' },
    '秒杀价 ￥19.90 ￥24.60 枸杞子',
    '枸杞子 商品属性 规格： 250g',
  ],
  [
    'a group-buy',
    GroupBuy,
    { groupbuy_price: '19.90', is_free_shipping: 1 },
    '团购价 ￥19.90 ￥24.60 枸杞子 快递 包邮 销量 7 瓶',
    '商品属性 规格： 250g',
  ],
  [
    'a group purchase',
    Pintuan,
    { pintuan_price: '19.90', promotion_price: '18.90', pintuan_num: 2 },
    '拼团价 ￥19.90 ￥24.60 团长价 ￥18.90 枸杞子 快递 买家承担 销量 8 瓶',
    '属性 批准文号: Z1',
  ],
])(
  'the screen of goods in %s says what they cost there, and what they are',
  async (_, screen, terms, ...texts) => {
    // The answer's timestamp and the end are taken from the same moment, which leaves 9000
    // seconds, or 2.5 hours, on the countdown.
    const now = Math.floor(Date.now() / 1000)
    const { shows, text } = openScreen(screen, '/promotionpages/goods/detail?id=7', {
      'goods/detail': {
        code: 0,
        timestamp: now,
        data: { goods_sku_detail: { ...goods, end_time: now + 9000, ...terms } },
      },
    })
    for (const part of texts) await shows(part)
    expect(text()).toContain('距结束仅剩')
  },
)
