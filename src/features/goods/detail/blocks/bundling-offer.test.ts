import { nextTick } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '@/platform/mount'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin, renewToken } from '@/services/session'
import { noBundlingTerms } from '../../detailContract'
import BundlingOffer from './bundling-offer.vue'

test('a package says what it saves, and no more of it can be chosen than are in stock', async () => {
  renewToken('token')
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
  onTestFinished(endLogin)
  const sent: object[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: { body?: string } = {}) => {
    if (address.includes('editBundling')) sent.push(Object.fromEntries(new URLSearchParams(body)))
    const bundling = [
      { cart_id: 1, bl_id: 8, num: 5 },
      { cart_id: 2, bl_id: 9, num: 3 },
    ]
    return Response.json({ code: 0, data: address.includes('goodslists') ? [] : 1, bundling })
  })
  const fields = { bl_id: 9, stock: 20, sale_control: { view_price: 1 } }
  const page = mount(BundlingOffer, { bundling: readAs(fields, noBundlingTerms) })
  page.querySelector<HTMLElement>('[aria-label=增加]')?.click()
  await nextTick()
  page.querySelector<HTMLElement>('.button')?.click()
  await expect.poll(() => sent).toMatchObject([{ id: '9', num: '5' }])
})
