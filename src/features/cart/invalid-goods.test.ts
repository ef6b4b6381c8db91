/*
 * These lines check how cart goods that can't be bought as they are get displayed, and what their
 * buttons hand on. Four lines differ in stock, sale state and purchase limit, and the component
 * gets them along with two spies. The session ends in the clean-up, so a failed expectation can't
 * leave the login behind.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin } from '@/services/session'
import { noCartLine } from './contract'
import InvalidGoods from './invalid-goods.vue'

test('goods that can’t be bought as they are keep their reduced price, and only those left are offered', () => {
  beginLogin('a customer')
  const sold = { price: '10.00', discount_price: '8.00', unit: '盒', num: 9 }
  const sizes = [{ spec_value_name: 'L码' }, { spec_value_name: '200只' }]
  // Each line asks for 9, more than any stock here. The third is off sale, which outweighs its
  // stock of 4.
  const lines = [
    { ...sold, cart_id: 1, sku_name: '枸杞子', stock: 4 },
    { ...sold, cart_id: 2, sku_name: '菊花', stock: 0 },
    { ...sold, cart_id: 3, sku_name: '红枣', stock: 4, goods_state: 0 },
    { ...sold, cart_id: 4, sku_name: '手套', stock: 8, sku_spec_format: sizes, is_limit: 1, max_buy: 6 },
  ].map((line) => readAs(line, noCartLine))
  const [open, take] = [vi.fn(), vi.fn()]
  const page = document.createElement('div')
  const app = createApp(InvalidGoods, { lines, open, take })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    endLogin()
  })
  const texts = [...page.querySelectorAll('.cart-item__text')].map(({ textContent }) =>
    textContent.replace(/\s/g, ''),
  )
  expect(texts).toEqual([
    '枸杞子￥8.00仅剩4盒，不足9盒改为4盒',
    '菊花￥8.00暂无库存',
    '红枣￥8.00已失效',
    '手套L码;200只￥8.00仅剩8盒，不足9盒改为6盒',
  ])
  for (const button of page.querySelectorAll('button')) button.click()
  // The line off sale calls neither spy. The last is offered 6 rather than 8, because max_buy is
  // below the stock.
  expect([open, take].map(({ mock }) => mock.calls)).toEqual([
    [[lines[0]], [lines[1]], [lines[3]]],
    [
      [lines[0], 4],
      [lines[3], 6],
    ],
  ])
})
