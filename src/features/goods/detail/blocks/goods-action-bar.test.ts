/*
 * Renders the action bar through a small wrapper whose props come from a ref, so that one mounted
 * bar can go through several states in a row. The cart number is set directly on the shared cart
 * and put back at the end.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { mount } from '@tests/mount'
import { openScreens } from '@/platform/screens'
import { cart } from '@/services/cart'
import GoodsActionBar from './goods-action-bar.vue'

const service = { topic: {}, returnRoute: '' }
const buttons = [
  { text: '单独购买', price: '￥9.00' },
  { text: '立即开团', price: '￥7.50' },
]

test('the bar of a goods screen says what can be done, and that something is being done', async () => {
  const { cartNumber } = cart
  onTestFinished(() => void (cart.cartNumber = cartNumber))
  // Requests never get an answer, so nothing from the shop can replace the cart numbers set below.
  vi.stubGlobal('fetch', () => new Promise(() => undefined))
  const shown = ref({ isOnSale: true, isPreview: false, busy: false })
  const choose = vi.fn()
  const page = mount({
    render: () => h(GoodsActionBar, { ...shown.value, buttons, service, onChoose: choose }),
  })
  // Changes add up from call to call: `busy` set by one read is still true in the later ones.
  // Returns the text without white space and the number of enabled buttons.
  const read = async (change: Partial<typeof shown.value>) => {
    shown.value = { ...shown.value, ...change }
    await nextTick()
    const enabled = [...page.querySelectorAll('.action-button')].filter(
      (button) => !button.matches(':disabled'),
    )
    return [page.textContent.replace(/\s+/g, ''), enabled.length]
  }
  cart.cartNumber = 0
  expect(await read({})).toEqual(['首页客服购物车单独购买￥9.00立即开团￥7.50', 2])
  page.querySelector<HTMLElement>('.action-button:last-child')?.click()
  expect(choose.mock.calls).toEqual([[buttons[1]]])
  cart.cartNumber = 12
  // While busy, the prices give way and no button can be tapped. A cart number of 12 is shown,
  // whereas 0 above was left out.
  expect(await read({ busy: true })).toEqual(['首页客服12购物车单独购买立即开团', 0])
  expect(await read({ isOnSale: false })).toEqual(['该商品已下架', 0])

  // Whoever looks at goods before they are on sale stays there.
  await read({ isOnSale: true, isPreview: true })
  const before = openScreens.value.length
  // The service icon is left out; taps on the other icons mustn't open a screen during a preview.
  for (const icon of page.querySelectorAll<HTMLElement>('.action-icon'))
    if (!/客服/.test(icon.textContent)) icon.click()
  expect(openScreens.value.length).toBe(before)
})
