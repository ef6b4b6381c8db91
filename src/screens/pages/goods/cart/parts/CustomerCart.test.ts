/*
 * Drives the whole cart screen against prepared answers of the shop: ordering, deleting,
 * searching, the sum and the ticks. A test opens the screen with some lines, acts on it through
 * the helpers of openScreen, and then looks at the page, at the requests sent or at the screen on
 * top. To play a change in the shop, it replaces entries of the answers before the action that
 * makes the cart ask again. Requests and rendering take time, so most results are polled for.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { modals, notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { cart } from '@/services/cart'
import { openScreen } from '@tests/openScreen'
import CustomerCart from './CustomerCart.vue'

/**
 * Each line holds 2 units unless the fields say otherwise, so the number in “结算(…)” is twice the
 * count of ticked lines: two lines give 4.
 */
const line = (cart_id: number, goods_name: string, fields: object) => ({
  cart_id,
  sku_id: cart_id + 10,
  goods_name,
  price: '8.00',
  stock: 100,
  num: 2,
  ...fields,
})

/** Opens the cart with these lines. */
function open(...lines: ReturnType<typeof line>[]) {
  // The notice is shared by the tests, and an old title could satisfy the next test that waits for
  // one.
  onTestFinished(() => void (notice.title = ''))
  const answers: Record<string, object> = {
    'cart/goodslists': { code: 0, data: lines, bundling: [] },
    'cart/lists': lines,
    'cart/count': { code: 0, data: 4 },
    'cart/edit': { code: 0, data: 1 },
    'cart/delete': { code: 0, data: 1 },
    'Cart/calculate': { order: { goods_money: '32.00' } },
    'goodssku/recommend': { count: 0, list: [] },
  }
  // The answers are handed back so that a test can replace them while the screen is open.
  return { ...openScreen(CustomerCart, '/pages/goods/cart/cart', answers), answers }
}

/**
 * The usual price of 8.00 stays on the line and the discount brings it to zero, so this isn't a
 * line without a price: it gets past the check for unpriced lines and is stopped only if the whole
 * order costs nothing.
 */
const gift = { discount_price: '0.00', goods_min: 1, promotion_label: 'discount' }

test.each([
  [
    'goods without a price',
    [line(1, '枸杞子', {}), line(2, '菊花', { price: '0.00' })],
    '存在商品单价为0，不能结算',
  ],
  [
    'goods that the customer may not buy',
    [line(1, '枸杞子', {}), line(2, '菊花', { price: '0.00', sale_control: { not_buy_msg: '资质审核中' } })],
    '菊花：资质审核中',
  ],
  ['only gifts', [line(1, '枸杞子', gift), line(2, '菊花', gift)], '价格等于0,不能结算'],
  ['a gift beside other goods', [line(1, '枸杞子', {}), line(2, '菊花', gift)], ''],
])('goods that cost nothing can only be ordered beside others: %s', async (_, lines, reason) => {
  const { tap, control } = open(...lines)
  await control('枸杞子')
  // A line whose own price is zero starts unticked and has to be tapped before the order holds 4
  // units. Gifts are ticked from the start.
  if (lines[1]?.price === '0.00') await tap('菊花')
  await tap('结算(4)')
  if (reason) await expect.poll(() => notice.title).toBe(reason)
  else await expect.poll(() => topScreen.value.path).toBe('/copyPage/order/payment/payment')
})

test('of two sizes of the same goods, the customer changes, ticks and deletes the one that was tapped', async () => {
  const sizes = [line(1, '手套', { stock: 9 }), line(2, '手套', { stock: 8 })]
  const { page, tap, control, sentTo, shows } = open(...sizes)
  // Both sizes have the same name, so they can be told apart only by their place in the page.
  const second = (selector: string) =>
    page.querySelectorAll<HTMLElement>(selector)[1] ?? expect.fail(selector)
  await control('手套')
  await expect.poll(() => page.querySelectorAll('[aria-label=增加]').length).toBe(2)
  second('[aria-label=增加]').click()
  await expect.poll(() => sentTo('cart/edit')).toMatchObject([{ cart_id: '2', num: '3' }])
  second('article [type=checkbox]').click()
  // The first size is left, with its 2 units.
  await shows('结算(2)')
  await tap('编辑')
  // Editing has ticks of its own and begins with none, so this click ticks the second size for
  // deletion, although the same box was unticked for the order just before.
  second('article [type=checkbox]').click()
  page.querySelector<HTMLElement>('.cart-bar button')?.click()
  await expect.poll(() => modals.length).toBe(1)
  modals[0]?.answer(true)
  await expect.poll(() => sentTo('cart/delete')).toMatchObject([{ cart_id: '2' }])
})

test('what was found for other words goes, even if the next search fails', async () => {
  const { page, answers, shows, enter, text } = open(line(1, '手套', {}))
  await shows('手套')
  // The first search result is on the page by now; from here on the shop refuses the list.
  answers['cart/goodslists'] = { code: -1, message: '系统繁忙' }
  await enter('商品搜索', '枸杞子')
  page.querySelector('form')?.dispatchEvent(new Event('submit'))
  await shows('系统繁忙')
  expect(text()).not.toContain('手套')
})

test('goods that can’t be bought any more are counted apart', async () => {
  // The third line has a stock of 1 for its 2 units. It is left out of the 2 goods, of the 4 units
  // to order and of the ids sent for the sum.
  const sizes = [line(1, '手套', {}), line(2, '口罩', {}), line(3, '体温计', { stock: 1 })]
  const { shows, sentTo } = open(...sizes)
  await shows('共2件商品')
  await shows('失效商品1件')
  await shows('结算(4)')
  // Their price isn't part of the sum.
  await expect.poll(() => sentTo('Cart/calculate').at(-1)).toMatchObject({ cart_ids: '1,2' })
})

test('a customer who has emptied the cart far down is back at its top, where new goods appear', async () => {
  const { page, answers, tap, control, shows } = open(line(1, '手套', {}))
  page.className = 'screen'
  // The test looks at the call to scroll, not at a position.
  const scroll = vi.spyOn(page, 'scrollTo')
  await control('手套')
  await tap('编辑')
  page.querySelector<HTMLElement>('article [type=checkbox]')?.click()
  await nextTick()
  page.querySelector<HTMLElement>('.cart-bar button')?.click()
  await expect.poll(() => modals.length).toBe(1)
  // Both lists have to be empty before the customer confirms, because the cart is read again after
  // the deletion.
  answers['cart/lists'] = []
  answers['cart/goodslists'] = { code: 0, data: [], bundling: [] }
  modals[0]?.answer(true)
  await shows('购物车还是空的')
  expect(scroll).toHaveBeenCalledWith(0, 0)
})

const chest = { cart_id: 9, bl_id: 3, bl_name: '药箱', bl_price: '9.00', num: 2, bundlingGoods: [] }

// The package costs 2 times 9.00. Without lines the shop's calculation counts as 0, so the
// prepared 32.00 doesn't get into the sum of 18.00.
test.each([
  ['a package', [], [chest], ['共1件商品', '药箱', '购物车合计￥18.00', '结算(2)']],
  ['goods that can’t be bought any more', [line(1, '手套', { stock: 1 })], [], ['失效商品1件']],
])('a cart with only %s isn’t empty', async (_, data, bundling, texts) => {
  const { page, answers, comeBack, shows, text } = open()
  await shows('购物车还是空的')
  answers['cart/goodslists'] = { code: 0, data, bundling }
  answers['cart/lists'] = [...data, ...bundling]
  comeBack()
  for (const part of texts) await shows(part)
  expect(text()).not.toContain('购物车还是空的')
  // “全选” is ticked only if there is something to choose and all of it is ticked. Goods that can't
  // be bought give nothing to choose, so it stays unticked there.
  const isAll = page.querySelector<HTMLInputElement>('.cart-bar [type=checkbox]')?.checked
  expect(isAll).toBe(bundling.length > 0)
})

test('the sum follows a change of the quantity', async () => {
  const { answers, shows, tap } = open(line(1, '手套', {}))
  await shows('购物车合计￥32.00')
  // Saving the quantity brings a new cart list, and that makes useCartMoney ask for the sum again.
  // Both answers must therefore be in place before the tap.
  answers['cart/lists'] = [line(1, '手套', { num: 3 })]
  answers['Cart/calculate'] = { order: { goods_money: '48.00' } }
  await tap('增加')
  await shows('购物车合计￥48.00')
})

// The tick remembers the quantity it was set at. It was unticked at 2, and with 5 in the cart that
// choice no longer counts: 5 and 2 make 7.
test('goods that weren’t to be ordered are ticked again when the customer adds more of them elsewhere', async () => {
  const { answers, comeBack, shows, tap } = open(line(1, '手套', {}), line(2, '口罩', {}))
  await shows('结算(4)')
  await tap('手套')
  await shows('结算(2)')
  const lines = [line(1, '手套', { num: 5 }), line(2, '口罩', {})]
  answers['cart/goodslists'] = { code: 0, data: lines, bundling: [] }
  answers['cart/lists'] = lines
  comeBack()
  await shows('结算(7)')
})

// Ticks for the order and ticks for deletion are kept in separate maps. Editing shows the empty
// one, and “完成” brings back the other with the gloves still unticked, hence 2 before and after.
test('“all” ticks and unticks everything, and what is ticked for the order outlives a look at deleting', async () => {
  const { page, shows, tap } = open(line(1, '手套', {}), line(2, '口罩', {}))
  const isAll = () => page.querySelector<HTMLInputElement>('.cart-bar [type=checkbox]')?.checked
  await shows('结算(4)')
  expect(isAll()).toBe(true)
  await tap('手套')
  await shows('结算(2)')
  expect(isAll()).toBe(false)
  await tap('编辑')
  expect(page.querySelectorAll('article :checked').length).toBe(0)
  await tap('完成')
  await shows('结算(2)')
  await tap('全选')
  await shows('结算(4)')
  await tap('全选')
  await shows('结算(0)')
})

test('only what is ticked is ordered, packages included', async () => {
  // The seed of the order outlives the screen and would be found by later tests.
  onTestFinished(() => orderSeeds.orderCreateData.remove())
  const { answers, comeBack, shows, tap } = open()
  const lines = [line(1, '手套', {}), line(2, '口罩', {})]
  answers['cart/goodslists'] = { code: 0, data: lines, bundling: [chest] }
  answers['cart/lists'] = [...lines, chest]
  // The screen was opened empty, as open takes only lines; the package arrives with the answers
  // read on coming back. Two lines and the package make 6 units.
  comeBack()
  await shows('结算(6)')
  await tap('手套')
  await tap('结算(4)')
  await expect.poll(() => topScreen.value.path).toBe('/copyPage/order/payment/payment')
  expect(orderSeeds.orderCreateData.get()).toEqual({ cart_ids: '2,9' })
})

test('a customer can clear the goods that can’t be bought any more, and keeps the others', async () => {
  const gone = [line(2, '口罩', { stock: 0 }), line(3, '体温计', { goods_state: 0 })]
  const { tap, sentTo, shows } = open(line(1, '手套', {}), ...gone)
  await shows('失效商品2件')
  await tap('清空')
  await expect.poll(() => modals.length).toBe(1)
  modals[0]?.answer(true)
  await expect.poll(() => sentTo('cart/delete')).toMatchObject([{ cart_id: '2,3' }])
})

// The gloves are unticked at 2. Raising them to 3 has to lift the remembered quantity to 3 as
// well, or the line would count as added elsewhere and be ticked again. Lowering them to 2 and 1
// stays below it.
test('goods that weren’t to be ordered stay out when their quantity changes in the cart itself', async () => {
  const { page, answers, shows, tap, sentTo } = open(line(1, '手套', {}), line(2, '口罩', {}))
  await shows('结算(4)')
  await tap('手套')
  await shows('结算(2)')
  for (const [name, num] of [
    ['增加', 3],
    ['减少', 2],
    ['减少', 1],
  ] as const) {
    answers['cart/lists'] = [line(1, '手套', { num }), line(2, '口罩', {})]
    await tap(name)
    await expect.poll(() => sentTo('cart/edit').at(-1)).toMatchObject({ cart_id: '1', num: String(num) })
    // “结算(2)” was already there before the tap. Waiting for the new number first makes sure that
    // the check comes after the change.
    await expect.poll(() => page.querySelector('.number-box__value')?.textContent.trim()).toBe(String(num))
    await shows('结算(2)')
  }
})

test('after the shop has refused a quantity, the customer reads how many are left', async () => {
  const { answers, shows, tap } = open(line(1, '手套', { stock: 9 }))
  await shows('库存：9')
  answers['cart/edit'] = { code: -1, message: '库存不足' }
  // The stock falls from 9 to 2 behind the customer's back, and the refusal has to make the cart
  // read it again.
  answers['cart/goodslists'] = { code: 0, data: [line(1, '手套', { stock: 2 })], bundling: [] }
  await tap('增加')
  await expect.poll(() => notice.title).toBe('库存不足')
  await shows('库存：2')
})

test('words that are only typed don’t narrow the cart, even when the customer comes back to it', async () => {
  const { page, answers, shows, enter, tap, comeBack, sentTo } = open(line(1, '手套', {}))
  await shows('手套')
  const searched = () => sentTo('cart/goodslists').at(-1)?.keywords
  // Comes back with a different stock and waits until it is shown, so that the last request found
  // by searched is the one made on the return.
  const returns = async (stock: number) => {
    answers['cart/goodslists'] = { code: 0, data: [line(1, '手套', { stock })], bundling: [] }
    comeBack()
    await shows(`库存：${stock}`)
  }
  await enter('商品搜索', '枸杞')
  await returns(50)
  expect(searched()).toBe('')
  page.querySelector('form')?.dispatchEvent(new Event('submit'))
  await expect.poll(searched).toBe('枸杞')
  await shows('搜索结果合计')
  await enter('商品搜索', '枸杞子')
  await returns(40)
  // The words submitted last still apply, not the longer ones in the field.
  expect(searched()).toBe('枸杞')
  await tap('清空')
  await expect.poll(searched).toBe('')
})

test('goods that a search leaves out stay in the cart', async () => {
  const gloves = line(1, '手套', {})
  const { page, answers, shows, text, enter } = open(gloves, line(2, '口罩', {}))
  await shows('口罩')
  // Only the list for the search loses the second line; cart/lists keeps both, and cart.numOf must
  // go on counting from there.
  answers['cart/goodslists'] = { code: 0, data: [gloves], bundling: [] }
  await enter('商品搜索', '手套')
  page.querySelector('form')?.dispatchEvent(new Event('submit'))
  await shows('搜索结果合计')
  await expect.poll(text).not.toContain('口罩')
  await shows('手套')
  expect(cart.numOf({ cart_id: 2, sku_id: 12 })).toBe(2)
})

// The form isn't submitted here, so the typed words must not turn the message into one about a
// search.
test('an empty cart still says that it is empty while the customer types a search', async () => {
  const { shows, enter, text } = open()
  await shows('购物车还是空的')
  await enter('商品搜索', '枸杞')
  expect(text()).toContain('购物车还是空的')
})
