/*
 * Mounts the package offer with a few fields read through `readAs`, clicks as a customer would,
 * and checks prices, quantities and refusals. The tests that reach the cart stub `fetch` and tell
 * requests apart by parts of their address. The customer's login, the cart number and the notice
 * title live outside the component, so tests restore them afterwards or clear them first.
 */
import { nextTick } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { cart } from '@/services/cart'
import { beginLogin, endLogin, renewToken } from '@/services/session'
import { noBundlingTerms } from '../../detailContract'
import BundlingOffer from './bundling-offer.vue'

test('a package says what it saves, and no more of it can be chosen than are in stock', async () => {
  renewToken('token')
  // The saving is the difference of the two prices, 100.00 - 89.90 = 10.10. With a stock of 2, one
  // tap takes the quantity from 1 to its limit.
  const fields = { goods_money: '100.00', bl_price: '89.90', stock: 2, sale_control: { view_price: 1 } }
  const page = mount(BundlingOffer, { bundling: readAs(fields, noBundlingTerms) })
  expect(page.textContent).toMatch(/套餐价:￥89\.90\s*立省￥10\.10/)
  const more = page.querySelector<HTMLButtonElement>('[aria-label=增加]')
  more?.click()
  await nextTick()
  expect([page.querySelector('input')?.value, more?.disabled]).toEqual(['2', true])
})

test('packages are added to those of their kind in the cart, whatever else is in it', async () => {
  beginLogin('a customer')
  const { cartNumber } = cart
  onTestFinished(() => {
    endLogin()
    cart.cartNumber = cartNumber
  })
  const sent: object[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: { body?: string } = {}) => {
    if (address.includes('editBundling')) sent.push(Object.fromEntries(new URLSearchParams(body)))
    // The 2 packages chosen here join the 3 with `bl_id` 9, so 5 is sent. Joining those with
    // `bl_id` 8 would give 7.
    const bundling = [
      { cart_id: 1, bl_id: 8, num: 5 },
      { cart_id: 2, bl_id: 9, num: 3 },
    ]
    // The count is 10 until an edit has been sent, so a cart number of 11 proves that it was asked
    // for afterwards.
    if (address.includes('cart/count')) return Response.json({ code: 0, data: 10 + sent.length })
    return Response.json({ code: 0, data: address.includes('goodslists') ? [] : 1, bundling })
  })
  const fields = { bl_id: 9, stock: 20, sale_control: { view_price: 1 } }
  const page = mount(BundlingOffer, { bundling: readAs(fields, noBundlingTerms) })
  page.querySelector<HTMLElement>('[aria-label=增加]')?.click()
  await nextTick()
  page.querySelector<HTMLElement>('.button')?.click()
  await expect.poll(() => sent).toMatchObject([{ id: '9', num: '5' }])
  await expect.poll(() => cart.cartNumber).toBe(11)
})

// A text in `data` is shown before `message`, while a `data` of 0 falls back to the message. With
// `popup_type` 1 the button shows its reason but stays enabled.
test.each([
  [{ view_price: 1 }, { code: -1, message: '操作失败', data: '每人限购2套' }, '加入购物车', '每人限购2套'],
  [{ view_price: 1 }, { code: -1, message: '操作失败', data: 0 }, '加入购物车', '操作失败'],
  [{ not_buy_msg: '资质审核中' }, {}, '资质审核中 disabled', ''],
  [{ not_buy_msg: '请上传资质', popup_type: 1 }, {}, '请上传资质', ''],
])(
  'a customer with %o whose package the shop answers with %o reads why',
  async (sale_control, answer, text, reason) => {
    beginLogin('a customer')
    // Without this, the title left by an earlier row could satisfy the poll before this row's
    // answer arrives.
    notice.title = ''
    onTestFinished(endLogin)
    vi.stubGlobal('fetch', async (address: string) =>
      Response.json(address.includes('editBundling') ? answer : { code: 0, data: [] }),
    )
    const page = mount(BundlingOffer, {
      bundling: readAs({ bl_id: 5, stock: 20, sale_control }, noBundlingTerms),
    })
    const button = page.querySelector<HTMLButtonElement>('.button')
    expect(`${button?.textContent.trim()}${button?.disabled ? ' disabled' : ''}`).toBe(text)
    if (!reason) return
    button?.click()
    await expect.poll(() => notice.title).toBe(reason)
  },
)
