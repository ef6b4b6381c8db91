/*
 * Drives the navigation functions against the real stack of screens and reads the result back as a
 * list of addresses, the lowest screen first. Each test starts from the home screen alone, so
 * index 1 is whatever the test opened first. The later tests cover links set by staff, return
 * addresses after a login, mini programs and phone numbers.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { left } from '@tests/left'
import { modals } from '@/platform/dialogs/dialogs'
import { formatAddress, openScreens, relaunch, topScreen } from '@/platform/screens'
import {
  diyRedirectTo,
  goBack,
  leaveTo,
  leaveToNew,
  redirectTo,
  refreshCurrentPage,
  returnRoute,
  toLogin,
} from './navigation'

const opened = () => openScreens.value.map(formatAddress)
const home = '/pages/index/index/index'
const list = '/pages/goods/list/list'

beforeEach(() => relaunch({ path: home, query: {} }))

test('redirectTo opens a screen on top, replaces the current one or all of them; tabs lose their parameters', () => {
  redirectTo(`${list}?k=1`, { a: 2 })
  redirectTo('pages/order/list/list', {}, 'redirectTo')
  // The order list took the place of the first goods list, so this finds none to return to and
  // opens a new one.
  redirectTo(list)
  refreshCurrentPage()
  expect(opened()).toEqual([home, '/pages/order/list/list', list])
  redirectTo(list, { keyword: '维C' }, 'reLaunch')
  // Refreshing keeps the address, so just the id can show that the screen is a new one.
  const { id } = topScreen.value
  refreshCurrentPage()
  expect(opened()).toEqual([`${list}?keyword=%E7%BB%B4C`])
  expect(topScreen.value.id).not.toBe(id)
  // With one screen open there is nothing to go back to, so the cart replaces it. As a tab it
  // loses `a=1`.
  goBack('pages/goods/cart/cart?a=1')
  expect(opened()).toEqual(['/pages/goods/cart/cart'])
})

test('a tab opens above other screens, or is returned to if it is open; the bottom navigation leaves nothing below', () => {
  const cart = '/pages/goods/cart/cart'
  redirectTo(list)
  redirectTo('pages/goods/cart/cart?a=1')
  expect(opened()).toEqual([home, list, cart])
  redirectTo('/otherpages/pay/result/result')
  // This tab isn't open yet, so it replaces the payment result. The cart below stays and is
  // returned to next.
  redirectTo('/pages/member/index/index', {}, 'redirectTo')
  expect(opened()).toEqual([home, list, cart, '/pages/member/index/index'])
  redirectTo(cart)
  expect(opened()).toEqual([home, list, cart])
  redirectTo('/')
  expect(opened()).toEqual([home])
  redirectTo(list)
  redirectTo(cart, {}, 'tabbar')
  expect(opened()).toEqual([cart])
})

test('a screen that is over leads back to an open one, or is replaced by a new one', () => {
  redirectTo(list, { keyword: 'D3' })
  redirectTo('/pages/goods/detail/detail', { sku_id: 1 })
  // Without parameters any open goods list matches, whatever its keyword. With `B1` the one for
  // `D3` doesn't match, so it is replaced.
  leaveTo(list)
  expect(opened()).toEqual([home, `${list}?keyword=D3`])
  leaveTo(list, { keyword: 'B1' })
  expect(opened()).toEqual([home, `${list}?keyword=B1`])
  leaveTo('/pages/order/list/list', { status: 'all' })
  expect(opened()).toEqual([home, '/pages/order/list/list?status=all'])
})

test('a list with something new in it opens afresh in the place of the open one, with the parameters of its address', () => {
  const orders = '/pages/order/list/list'
  redirectTo(orders, { status: 'waitrate' })
  // Each round starts with an order list on top and covers it with the payment. The open list is
  // found by its path alone, so a different `status` still leaves one list in the stack, not two.
  for (const address of [orders, orders, `${orders}?status=waitpay`]) {
    const before = topScreen.value
    redirectTo('/copyPage/order/payment/payment')
    leaveToNew(address)
    expect(opened()).toEqual([home, address])
    expect(topScreen.value.id).not.toBe(before.id)
  }
})

// A web address wins over `appid` and opens in the web screen, while a full address of the app
// itself is cut down to its route. `location.origin` followed by `.a.cn` is another host, as a
// slash must come right after the origin. Whoever shared the link is taken out: `scene=id-2%26m-7`
// keeps `id-2`, and a scene with nothing else in it disappears.
test.each([
  [{ wap_url: 'https://a.cn/?x=1&y=2', appid: 'wx1' }, { src: 'https://a.cn/?x=1&y=2' }],
  [{ wap_url: `${list}?keyword=5%葡萄糖` }, { keyword: '5%葡萄糖' }],
  [{ wap_url: `${location.origin}${list}?keyword=5%葡萄糖` }, { keyword: '5%葡萄糖' }],
  [{ wap_url: `${location.origin}${list}?keyword=D3&source_member=7` }, { keyword: 'D3' }],
  // People may write "http" for "https", and the other way round.
  [{ wap_url: `https://${location.host}${list}?keyword=D3` }, { keyword: 'D3' }],
  [{ wap_url: `${list}?scene=id-2%26m-7` }, { scene: 'id-2' }],
  [{ wap_url: `${list}?scene=salesman_id-15` }, {}],
  [{ wap_url: `${location.origin}/upload/a.pdf` }, { src: `${location.origin}/upload/a.pdf` }],
  [{ wap_url: `${location.origin}.a.cn${list}` }, { src: `${location.origin}.a.cn${list}` }],
  [{ wap_url: 'javascript:alert(1)' }, {}],
  [{ name: '无' }, undefined],
  [null, undefined],
])('the link %o opens a screen with %o', (link, query) => {
  diyRedirectTo(link)
  // Undefined means that the link opened no screen at all.
  expect(openScreens.value[1]?.query).toEqual(query)
})

// The address is decoded once, and its parameters once more before they are searched for web
// addresses, which is how `https%253A` is found. `5%葡萄糖` can't be decoded and is used as it
// stands. A full address is refused even on the app's own host, since it isn't a route.
test.each([
  [encodeURIComponent(`${list}?keyword=5%25`), `${list}?keyword=5%25`],
  [`${list}?keyword=5%葡萄糖`, `${list}?keyword=5%葡萄糖`],
  [encodeURIComponent('https://a.cn/pages/goods/list/list'), undefined],
  [encodeURIComponent(location.origin + list), undefined],
  ['/pages/none', undefined],
  ['/otherpages/web/web?src=https://a.cn/?x=1', undefined],
  [encodeURIComponent('/otherpages/web/web?k=1&src=%20HTTPS%3A%2F%2Fa.cn'), undefined],
  [encodeURIComponent('/otherpages/webview/webview?link=https%253A%252F%252Fa.cn'), undefined],
  ['/otherpages/webview/webview?course_id=1', '/otherpages/webview/webview?course_id=1'],
  [undefined, undefined],
])('the return address %s leads to %s', (back, route) => {
  expect(returnRoute(back)).toBe(route)
})

test('a link to a mini program opens it where that is possible, and otherwise says so', async () => {
  const link = { wap_url: '', appid: 'wx1', page: '/pages/course?id=3' }
  const launchMiniProgram = vi.fn(() => Promise.resolve())
  vi.stubGlobal('paymentService', { launchMiniProgram })
  diyRedirectTo(link)
  expect(launchMiniProgram).toHaveBeenCalledWith({ id: 'wx1', path: '/pages/course?id=3', extraData: {} })
  // `diyRedirectTo` doesn't wait for the launch, so pending promises must finish before the
  // absence of a dialog means anything.
  await new Promise((resolve) => setTimeout(resolve))
  expect(modals).toHaveLength(0)
  vi.unstubAllGlobals()
  diyRedirectTo(link)
  await expect.poll(() => modals[0]?.content).toContain('小程序')
  modals[0]?.answer(true)
  expect(opened()).toEqual([home])
})

test.each([
  ['the same record', { sku_id: '7' }, true],
  ['a different one', { sku_id: '8' }, false],
])('a login that leads back to %s finds what the screen has kept: %s', (_, query, finds) => {
  const goods = '/pages/goods/detail/detail'
  redirectTo(goods, { sku_id: 7 })
  const { id } = topScreen.value
  // The login gets the id of the current screen just when `back` equals that screen's formatted
  // address. The number 7 and the text '7' format alike, so they count as the same record.
  toLogin(formatAddress({ path: goods, query }))
  expect(returnRoute(topScreen.value.query.back)).toBe(`${goods}?sku_id=${query.sku_id}`)
  expect(topScreen.value.keeps === id).toBe(finds)
})

test('a link with a phone number dials it, whatever the link is called', () => {
  const dialled = left()
  // The address is empty and there is no `appid`, so the number is what remains to follow. It is
  // dialled without its hyphens.
  diyRedirectTo({ name: '24 小时客服', wap_url: '', mobile: '400-820-1234' })
  expect(dialled).toEqual(['tel:4008201234'])
})
