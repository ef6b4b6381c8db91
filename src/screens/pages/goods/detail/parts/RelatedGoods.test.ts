/*
 * Mounts the related goods with a list passed in as a prop, so no request is stubbed. The cases
 * cover how names are split into lines, which price text a customer gets, and what a tap opens and
 * leaves behind for the next screen.
 */
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@tests/mount'
import { noGoods } from '@/features/goods/contract'
import { tappedGoods } from '@/features/goods/tappedGoods'
import { readAs } from '@/platform/json'
import { topScreen } from '@/platform/screens'
import { beginLogin, endLogin } from '@/services/session'
import RelatedGoods from './RelatedGoods.vue'

// A line holds two goods, so three goods give one full line and a second one with a single item.
test.each([
  [['红枣', '枸杞子'], ['红枣 枸杞子']],
  [
    ['红枣', '枸杞子', '菊花'],
    ['红枣 枸杞子', '菊花'],
  ],
])('all related goods show: %j', (names, lines) => {
  const list = names.map((goods_name, index) => readAs({ sku_id: index + 1, goods_name }, noGoods))
  const page = mount(RelatedGoods, { list })
  const shown = [...page.querySelectorAll('.related-goods')].map((line) =>
    [...line.querySelectorAll('.related-goods__name')].map(({ textContent }) => textContent).join(' '),
  )
  expect(shown).toEqual(lines)
})

test.each([
  [{ view_price: 1, is_member_by: 1 }, '￥8.00'],
  // A customer who may only look.
  [{ view_price: 1 }, '￥8.00'],
  [{ not_buy_msg: '资质审核中' }, '￥资质审核中'],
])('the price of related goods with the right %j is %s', (sale_control, price) => {
  beginLogin('a customer')
  // Runs even if the expectation fails, so that no login is left over for the next case.
  onTestFinished(endLogin)
  const page = mount(RelatedGoods, { list: [readAs({ price: '8.00', sale_control }, noGoods)] })
  expect(page.querySelector('strong')?.textContent).toBe(price)
})

test('a tap on related goods opens the size that was shown', () => {
  const list = [
    { sku_id: 31, goods_id: 3, goods_name: '红枣' },
    { sku_id: 41, goods_id: 4, goods_name: '枸杞子' },
  ].map((goods) => readAs(goods, noGoods))
  // The second button belongs to goods 4 in size 41. The address must carry the size, as the
  // string '41', and not goods_id.
  mount(RelatedGoods, { list }).querySelectorAll('button')[1]?.click()
  expect(topScreen.value).toMatchObject({ path: '/pages/goods/detail/detail', query: { sku_id: '41' } })
  // Its screen begins with what the customer has seen here.
  expect(tappedGoods(41)?.goods_name).toBe('枸杞子')
})
