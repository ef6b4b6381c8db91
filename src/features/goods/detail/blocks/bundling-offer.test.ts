import { nextTick } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@/platform/mount'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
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
