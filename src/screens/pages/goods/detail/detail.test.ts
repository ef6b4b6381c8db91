/*
 * Opens the goods screen with prepared answers of the shop and follows a customer or visitor
 * through it: choosing a size, coming back, filling the cart, logging in and ordering. Sample
 * goods come from sizeOf, whose values carry the number of the size, so a leftover of another size
 * can be recognised. Tests that need a visitor or a changed customer wrap the screen in a small
 * component that switches the session first. Answers are changed in place before the action that
 * should make the screen read them. Session, cart, notice and order seed are shared, so several
 * tests tidy up after themselves.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h } from 'vue'
import { noGoods } from '@/features/goods/contract'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { rememberTapped } from '@/features/goods/tappedGoods'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { cart } from '@/services/cart'
import { beginLogin, changeCustomer, dropLogin, endLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import { openPopups } from '@tests/openPopups'
import GoodsDetail from './detail.vue'

/** What the shop knows of a size. All of it contains its number, and so does all that the customer reads of it. */
function sizeOf(number: 3 | 4) {
  // For 3 this gives 300g, a price of 13.90, a stock of 1003 and a smallest order of 3. Both sizes
  // list each other in goods_spec_format, where sku_id leads from one to the other.
  const size = `${number}00g`
  const value = (spec_value_name: string, sku_id: number) => ({ spec_id: '1', spec_value_name, sku_id })
  return {
    sku_id: number,
    goods_id: 7,
    goods_name: '枸杞子',
    sku_name: `枸杞子 ${size}`,
    sku_image: `upload/${size}.jpg`,
    sku_images: `upload/${size}.jpg`,
    price: `1${number}.90`,
    market_price: `2${number}.90`,
    coupon_price: `1${number}.50`,
    stock: 1000 + number,
    min_buy: number,
    unit: '袋',
    yibao_type: '甲类',
    yibao_no: `YB${number}`,
    attr: { attr_specs: size },
    goods_attr_show: [{ name: '净含量', value: size }],
    sku_spec_format: [{ spec_name: '规格', spec_value_name: size }],
    goods_spec_format: [{ spec_name: '规格', value: [value('300g', 3), value('400g', 4)] }],
    sale_control: { view_price: 1, is_member_by: 1 },
  }
}

test('all that a goods screen says follows the chosen size', async () => {
  // Each feature that is asked for through isOn counts as switched on, so the commission, for one,
  // can appear.
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const answers: Record<string, object> = {
    'goodssku/detail': { goods_sku_detail: sizeOf(3) },
    'goodssku/info': sizeOf(4),
    'fenxiao/api/goods/detail': { is_commission_money: 1, commission_money: '3.05' },
    'member/info': { member_id: 7, member_level_type: 0 },
    'goodssku/recommend': { count: 0, list: [] },
  }
  const { page, shows, tap, text, sentTo } = openScreen(
    GoodsDetail,
    '/pages/goods/detail/detail?sku_id=3',
    answers,
  )
  // What the customer should read of one size. The same list serves to prove that the chosen size
  // is there and that the former one is gone.
  const facts = (number: number) => [
    `￥1${number}.90`,
    `￥2${number}.90`,
    `￥1${number}.50`,
    `YB${number}`,
    `100${number}`,
    `规格/${number}00g`,
    `净含量：${number}00g`,
    `佣金￥${number}.05`,
    `已选规格：${number}00g`,
  ]
  await shows('净含量：300g')
  expect(topScreen.value.title).toBe('枸杞子')
  // Opens the selector, which holds some of the facts, such as the stock and the chosen size.
  await tap('加入购物车')
  for (const fact of facts(3)) await shows(fact)
  // The shop's answers have to speak of the new size before it is tapped, since the tap sends the
  // requests.
  answers['goodssku/detail'] = { goods_sku_detail: sizeOf(4) }
  answers['fenxiao/api/goods/detail'] = { is_commission_money: 1, commission_money: '4.05' }
  await tap('400g')
  for (const fact of facts(4)) await shows(fact)
  // Finding the new facts isn't enough: a part that didn't follow would still show a fact of 300g.
  expect(facts(3).filter((fact) => text().includes(fact))).toEqual([])
  // Pictures aren't part of the text, so they are found by their address.
  const pictures = () => [...page.querySelectorAll('img')].filter(({ src }) => src.includes('300g')).length
  await expect.poll(pictures).toBe(0)
  // The quantity goes along to the smallest order of the new size, 4.
  expect(page.querySelector('input')?.value).toBe('4')
  for (const offers of ['bundling/lists', 'membercard/recommendcard']) {
    await expect.poll(() => sentTo(offers).at(-1)?.sku_id).toBe('4')
  }
  // share is called only now, so it has to use the size chosen last and not the one in the
  // address.
  expect(topScreen.value.share?.()).toMatchObject({
    title: '枸杞子 400g',
    path: expect.stringContaining('/pages/goods/detail/detail?sku_id=4'),
    imageUrl: expect.stringContaining('400g'),
  })
})

test('a customer who comes back to a goods screen reads what has changed meanwhile', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  /** All that the shop says about the goods, at one time or another. */
  const at = (time: string): Record<string, object> => ({
    'goodssku/detail': {
      goods_sku_detail: { ...sizeOf(3), evaluate: Number(time), goods_content: `<p>详情${time}</p>` },
    },
    'goodsevaluate/config': { evaluate_show: 1 },
    'goodsevaluate/firstinfo': [{ content: '' }, { content: `评语${time}` }],
    'coupon/goodsCoupon': [{ coupon_type_id: 1, type: 'reward', money: time, at_least: '0.00' }],
    'manjian/info': { manjian_name: `满减${time}`, rule_json: [{ limit: '100', discount_money: '5' }] },
    'bundling/lists': [{ bl_id: 1, bl_name: `组合${time}`, bundling_goods: [] }],
    'member/info': { member_id: 7, member_level_type: 0 },
    'membercard/recommendcard': { level_name: `金卡${time}`, member_price: '1.00' },
    'fenxiao/api/goods/detail': { is_commission_money: 1, commission_money: time },
    'goodssku/recommend': { count: 0, list: [] },
  })
  // The words that stand before the time in each part of the screen: “无门槛减21” comes from a coupon
  // with at_least 0.00, and “评价(21” from the number of evaluations.
  const facts = (time: string) =>
    ['详情', '评语', '无门槛减', '满减', '组合', '金卡', '佣金￥', '评价('].map((fact) => fact + time)
  const answers = at('21')
  const { page, shows, comeBack } = openScreen(GoodsDetail, '/pages/goods/detail/detail?sku_id=3', answers)
  for (const fact of facts('21')) await shows(fact)
  // The screen was given this very object, so the new values must be written into it; a different
  // object wouldn't reach the screen.
  Object.assign(answers, at('34'))
  comeBack()
  for (const fact of facts('34')) await shows(fact)
  // Stars without a word say nothing here.
  expect(page.querySelectorAll('.goods-evaluation').length).toBe(1)
  page.querySelector<HTMLElement>('.goods-evaluations__all')?.click()
  expect(topScreen.value).toMatchObject({
    path: '/otherpages/goods/evaluate/evaluate',
    query: { goods_id: '7' },
  })
})

// Goods that are not on sale lose the packages but still ask for coupons and recommendations and
// count the click. A preview asks for none of these, although its cart button is there.
test.each([
  [
    'on sale',
    '',
    {},
    '加入购物车',
    ['bundling/lists', 'coupon/goodsCoupon', 'goodssku/recommend', 'goods/modifyclicks'],
  ],
  [
    'not on sale',
    '',
    { goods_state: 0 },
    '该商品已下架',
    ['coupon/goodsCoupon', 'goodssku/recommend', 'goods/modifyclicks'],
  ],
  ['shown to the staff before their sale', '&preview=1', {}, '加入购物车', []],
])('goods that are %s only offer what can be had', async (_, more, fields, text, paths) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { shows, sentTo } = openScreen(GoodsDetail, `/pages/goods/detail/detail?sku_id=3${more}`, {
    'goodssku/detail': { goods_sku_detail: { ...sizeOf(3), ...fields } },
  })
  await shows(text)
  const all = ['bundling/lists', 'coupon/goodsCoupon', 'goodssku/recommend', 'goods/modifyclicks']
  // filter keeps the order of the list above, so the paths of the table have to stand in that
  // order too.
  expect(all.filter((path) => sentTo(path).length)).toEqual(paths)
})

// A promise that never settles holds the screen in its waiting state, where the remembered goods
// fill in. Once the shop refuses with a negative code, they have to make way for its message.
test('what a card has shown is there until the shop answers, but not beside its refusal', async () => {
  const goods = readAs(sizeOf(3), noGoods)
  for (const [answer, shown, hidden] of [
    [new Promise<object>(() => undefined), '枸杞子/袋', '商品已失效'],
    [{ code: -1, message: '商品已失效' }, '商品已失效', '枸杞子/袋'],
  ] as const) {
    // Remembered anew in each round, so that the refusal too meets goods from a card.
    rememberTapped(goods)
    const address = '/pages/goods/detail/detail?sku_id=3'
    const { shows, text } = openScreen(GoodsDetail, address, { 'goodssku/detail': answer })
    await shows(shown)
    expect(text()).not.toContain(hidden)
  }
})

test('a visitor is asked to log in, and can then put the goods into the cart', async () => {
  const asVisitor = {
    setup() {
      dropLogin()
      return () => h(GoodsDetail)
    },
  }
  const { shows, tap, text } = openScreen(asVisitor, '/pages/goods/detail/detail?sku_id=3', {
    'goodssku/detail': { goods_sku_detail: sizeOf(3) },
    'cart/goodsnum': { code: 0, data: 0 },
  })
  await shows('￥登录可见')
  await tap('加入购物车')
  // The popup that asks for the login comes in place of the selector, so no quantity may be on the
  // page yet.
  await expect.poll(() => openPopups().length).toBe(1)
  expect(text()).not.toContain('购买数量')
  // The login happens while the screen is open: the price has to appear without opening it again,
  // and the same button then leads to the selector.
  beginLogin('token')
  await shows('￥13.90')
  await tap('加入购物车')
  await shows('购买数量')
})

test('the number at the cart follows what the customer puts into it', async () => {
  // The cart is shared by the tests, so its number is kept here and put back at the end.
  const { cartNumber } = cart
  onTestFinished(() => {
    endLogin()
    cart.cartNumber = cartNumber
  })
  const answers: Record<string, object> = {
    'goodssku/detail': { goods_sku_detail: sizeOf(3) },
    'cart/goodsnum': { code: 0, data: 0 },
    'cart/add': { code: 0, data: 1 },
    'cart/lists': { code: 0, data: [] },
    'cart/count': { code: 0, data: 0 },
  }
  const { page, tap, shows, sentTo } = openScreen(GoodsDetail, '/pages/goods/detail/detail?sku_id=3', answers)
  await tap('加入购物车')
  await shows('购买数量')
  // These stand for the cart after the 3 units have gone in; they are set before the click because
  // the number is read again after it.
  answers['cart/count'] = { code: 0, data: 3 }
  answers['cart/lists'] = { code: 0, data: [{ cart_id: 1, sku_id: 3, num: 3 }] }
  page.querySelector<HTMLElement>('.goods-sku__foot button')?.click()
  // Nobody typed a quantity: the 3 is the smallest order of this size.
  await expect.poll(() => sentTo('cart/add')).toMatchObject([{ sku_id: '3', num: '3' }])
  await expect.poll(() => page.querySelector('.action-icon .badge')?.textContent).toBe('3')
})

test('a visitor who wants to buy a certain size comes back to it after the login', async () => {
  const asVisitor = {
    setup() {
      dropLogin()
      return () => h(GoodsDetail)
    },
  }
  const address = '/pages/goods/detail/detail?sku_id=3'
  const { page, shows } = openScreen(asVisitor, address, {
    'goodssku/detail': { goods_sku_detail: sizeOf(3) },
  })
  await shows('规格/300g')
  page.querySelector<HTMLElement>('.goods-rows button')?.click()
  await shows('立即购买')
  page.querySelector<HTMLElement>('.goods-sku__foot button')?.click()
  await expect.poll(() => openPopups().length).toBe(1)
  // Closing with true agrees to log in. The address goes along encoded, because its own question
  // mark and equals sign would otherwise mix with the query of the login screen.
  openPopups()[0]?.close(true)
  await expect.poll(() => topScreen.value.query.back).toBe(encodeURIComponent(address))
})

test('a salesman doesn’t see the price that a card has shown for the former customer', async () => {
  onTestFinished(endLogin)
  const forNextCustomer = {
    setup() {
      // The order matters: the card is remembered with the former customer's price of 13.90, then
      // the customer changes, and only then does the screen open.
      rememberTapped(readAs(sizeOf(3), noGoods))
      changeCustomer({ username: 'kangning', nickname: '康宁大药房' })
      return () => h(GoodsDetail)
    },
  }
  // Filled with the resolve function as soon as the promise below is created, so the test decides
  // when the shop answers.
  let answer = (_: object) => {}
  const { shows, text, sentTo } = openScreen(forNextCustomer, '/pages/goods/detail/detail?sku_id=3', {
    'goodssku/detail': new Promise<object>((resolve) => (answer = resolve)),
  })
  // The request is out but unanswered, which is the moment when a remembered price would show.
  await expect.poll(() => sentTo('goodssku/detail')).not.toEqual([])
  expect(text()).not.toContain('￥13.90')
  answer({ goods_sku_detail: { ...sizeOf(3), price: '12.50' } })
  await shows('￥12.50')
})

test('goods that the shop refuses to put into the cart show how many are left', async () => {
  onTestFinished(endLogin)
  const answers: Record<string, object> = {
    'goodssku/detail': { goods_sku_detail: sizeOf(3) },
    'cart/goodsnum': { code: 0, data: 0 },
    'cart/lists': { code: 0, data: [] },
    'cart/add': { code: -1, message: '库存不足' },
  }
  const { page, tap, shows } = openScreen(GoodsDetail, '/pages/goods/detail/detail?sku_id=3', answers)
  await tap('加入购物车')
  await shows('库存：1003')
  // An earlier notice mustn't pass for the refusal.
  notice.title = ''
  // The refusal has to make the screen read the goods again, where the stock has dropped from 1003
  // to 2.
  answers['goodssku/detail'] = { goods_sku_detail: { ...sizeOf(3), stock: 2 } }
  page.querySelector<HTMLElement>('.goods-sku__foot button')?.click()
  await expect.poll(() => notice.title).toBe('库存不足')
  await tap('加入购物车')
  await shows('库存：2')
})

test('a customer who comes back from the checkout finds the selector closed, and can’t order twice by accident', async () => {
  // The order seed and the login would otherwise reach the next test.
  onTestFinished(() => {
    orderSeeds.orderCreateData.remove()
    endLogin()
  })
  const { page, shows, comeBack } = openScreen(GoodsDetail, '/pages/goods/detail/detail?sku_id=3', {
    'goodssku/detail': { goods_sku_detail: sizeOf(3) },
  })
  await shows('规格/300g')
  page.querySelector<HTMLElement>('.goods-rows button')?.click()
  await shows('立即购买')
  page.querySelector<HTMLElement>('.goods-sku__foot button')?.click()
  await expect.poll(() => topScreen.value.path).toBe('/copyPage/order/payment/payment')
  // Buying at once passes the size and its quantity, not ids of the cart. Again 3 is the smallest
  // order.
  expect(orderSeeds.orderCreateData.get()).toEqual({ sku_id: 3, num: 3 })
  comeBack()
  // A closed selector stays in the page and is merely hidden, so its display is checked and not
  // whether it exists.
  await expect.poll(() => page.querySelector<HTMLElement>('.goods-sku')?.style.display).toBe('none')
})
