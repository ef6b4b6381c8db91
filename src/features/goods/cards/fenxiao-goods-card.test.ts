/*
 * Mounts the card for distribution goods and checks its commission, price, picture and the screen
 * that a tap opens.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { topScreen } from '@/platform/screens'
import { fenxiaoGoodsPage } from '../distributionContract'
import FenxiaoGoodsCard from './fenxiao-goods-card.vue'

// A commission of 0.00 hides its whole part, words included, and a missing price leaves nothing
// behind.
test.each([
  [{ commission_money: '0.64', discount_price: '16.07' }, '枸杞子佣金￥0.64￥16.07'],
  [{ commission_money: '0.00', discount_price: '16.07' }, '枸杞子￥16.07'],
  [{ commission_money: '1.20' }, '枸杞子佣金￥1.20'],
])('distribution goods with %j read "%s"', (fields, text) => {
  const [goods] = readAs({ list: [{ sku_name: '枸杞子', ...fields }] }, fenxiaoGoodsPage.data)?.list ?? []
  const page = mount(FenxiaoGoodsCard, { goods, earns: '佣金 ' })
  expect(page.textContent.replace(/\s/g, '')).toBe(text)
})

// `goods_image` goes before `sku_image` here, which only fills in when the other is missing.
test.each([
  [{ goods_image: 'upload/goods.png', sku_image: 'upload/size.png' }, 'goods'],
  [{ sku_image: 'upload/size.png' }, 'size'],
])('distribution goods with %j show the picture of the %s, and open', (pictures, shown) => {
  const fields = { list: [{ sku_id: 31, goods_id: 3, sku_name: '枸杞子', ...pictures }] }
  const [goods] = readAs(fields, fenxiaoGoodsPage.data)?.list ?? []
  const page = mount(FenxiaoGoodsCard, { goods, earns: '佣金 ' })
  expect(page.querySelector('img')?.src).toContain(`upload/${shown}`)
  page.querySelector('button')?.click()
  // The number 31 must arrive as text in the query.
  expect(topScreen.value).toMatchObject({ path: '/pages/goods/detail/detail', query: { sku_id: '31' } })
})
