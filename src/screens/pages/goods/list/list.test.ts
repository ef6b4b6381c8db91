/*
 * Opens the goods list by an address with different parameters and checks which requests follow
 * from taps, filters and a return to the screen. An agent's list asks goodsBreedPage and a
 * customer's asks goodssku/page. The last request is usually the one compared, since earlier ones
 * were sent before the choice. Returns are played with comeBack, after the test has changed what
 * another screen would have changed.
 */
import { expect, test } from 'vitest'
import { selectMemberInfo } from '@/features/goods/lists/handOver'
import { openScreen } from '@tests/openScreen'
import GoodsList from './list.vue'

// The two choices are sent as codes, 有 as '1' and 无 as '2'. After a reset the field is still sent,
// but empty.
test.each([
  ['有', '1'],
  ['无', '2'],
])('an agent who looks for goods with the stock "%s" finds those', async (choice, is_ifstock) => {
  const { tap, sentTo } = openScreen(GoodsList, '/pages/goods/list/list?ifAllType=true&showCommission=true', {
    goodsBreedPage: { code: 0, data: [{ sku_id: 7, goods_name: '枸杞子' }], total: 1 },
  })
  await tap('筛选')
  await tap(choice)
  await tap('确定')
  await expect.poll(() => sentTo('goodsBreedPage').at(-1)).toMatchObject({ is_ifstock })
  await tap('筛选')
  await tap('重置')
  await tap('确定')
  await expect.poll(() => sentTo('goodsBreedPage').at(-1)).toMatchObject({ is_ifstock: '' })
})

test('a list of certain goods stays with them, however it is sorted', async () => {
  const { tap, shows, sentTo } = openScreen(
    GoodsList,
    '/pages/goods/list/list?keyword=枸杞&category_id=5&brand_id=6&coupon=3&controlSales_id=8',
    { 'goodssku/page': { count: 1, list: [{ sku_id: 7, goods_name: '枸杞子' }] } },
  )
  const certain = { keyword: '枸杞', category_id: '5', brand_id: '6', coupon: '3', controlSales_id: '8' }
  await shows('枸杞子')
  // Matching against an array also compares its length, so exactly one request may have been sent
  // before the sorting.
  expect(sentTo('goodssku/page')).toMatchObject([{ ...certain, order: '', page: '1' }])
  await tap('价格')
  await expect
    .poll(() => sentTo('goodssku/page').at(-1))
    .toMatchObject({
      ...certain,
      order: 'discount_price',
    })
})

test('an agent who has picked a customer sees what that one has bought', async () => {
  const { comeBack, shows, sentTo } = openScreen(GoodsList, '/pages/goods/list/list?ifAllType=true', {
    goodsBreedPage: { code: 0, data: [{ sku_id: 7, goods_name: '枸杞子' }], total: 1 },
  })
  await shows('请选择下单客户')
  // Plays the part of the screen where a customer is picked: the choice is stored first, and the
  // list takes it over on the way back.
  selectMemberInfo.set({ memberText: '康宁大药房', memberId: '12' })
  comeBack()
  await shows('康宁大药房')
  await expect.poll(() => sentTo('goodsBreedPage').at(-1)).toMatchObject({ member_id: '12' })
  // Otherwise the next list would take it over, too.
  expect(selectMemberInfo.get()).toBe(undefined)
  // An empty choice differs from none at all: it undoes the former one, so the prompt returns and
  // member_id is sent empty.
  selectMemberInfo.set({ memberText: '', memberId: '' })
  comeBack()
  await shows('请选择下单客户')
  await expect.poll(() => sentTo('goodsBreedPage').at(-1)).toMatchObject({ member_id: '' })
})

test('a customer who comes back to a list sees how many of its goods are in the cart by now', async () => {
  const row = { cart_id: 1, sku_id: 7, num: 2 }
  const answers: Record<string, object> = {
    'goodssku/page': { count: 1, list: [{ sku_id: 7, goods_name: '枸杞子', unit: '袋' }] },
    'cart/lists': { code: 0, data: [row] },
  }
  const { page, comeBack } = openScreen(GoodsList, '/pages/goods/list/list', answers)
  const number = () => page.querySelector('.cart-button .badge')?.textContent
  await expect.poll(number).toBe('2')
  // The stubbed answers are looked up in this object, so it has to change before comeBack makes
  // the screen ask again. The badge then goes from 2 to 12.
  answers['cart/lists'] = { code: 0, data: [{ ...row, num: 12 }] }
  comeBack()
  await expect.poll(number).toBe('12')
})
