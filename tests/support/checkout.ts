import { beforeEach } from 'vitest'
import { goodsNamed, mainSku } from '../../shop/catalogue/catalogue.ts'
import type { useApp } from './app.ts'

export const checkout = '/copyPage/order/payment/payment'

/** Steps that the journeys through the ordinary checkout share. */
export function useCheckoutSteps(app: ReturnType<typeof useApp>) {
  let earlier = 0
  beforeEach(() => {
    earlier = app.shop.state.orders.all.length
  })
  const newOrders = () => app.shop.state.orders.all.slice(earlier)
  const total = () => app.page.getByText('合计：').locator('strong').innerText()

  /** Waits until the customer is asked to pay the sum that the checkout shows. */
  async function isAskedForTotal() {
    await app.page.getByText('支付金额').waitFor()
    await app.page.getByText(`支付金额${(await total()).slice(1)}元`).waitFor()
  }

  /** Opens the checkout for a goods item, as if it had been bought on its own screen. */
  async function buy(name: string, num: number, username = 'kangning') {
    const seed = JSON.stringify({ sku_id: mainSku(goodsNamed(name)).sku_id, num })
    await app.page.addInitScript((text) => localStorage.setItem('orderCreateData', text), seed)
    await app.openAs(username, checkout)
    await app.button(username === 'linxiao' ? '代客提交' : '提交订单').waitFor()
  }

  /** Waits until the answer to an order gets lost. */
  const lost = () => app.page.waitForEvent('requestfailed', (request) => request.url().endsWith('/create'))

  return { newOrders, total, isAskedForTotal, buy, lost }
}
