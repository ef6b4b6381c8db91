/*
 * Sets a seed before the login it has to outlast, then switches the customer, which must drop it.
 * The cleanup removes the seed and the login even when an expectation fails.
 */
import { expect, onTestFinished, test } from 'vitest'
import { beginLogin, changeCustomer, endLogin } from '@/services/session'
import { orderSeeds } from './orderSeeds'

test('what is to be ordered outlasts a login on the way, but isn’t ordered for a salesman’s next customer', () => {
  onTestFinished(() => {
    orderSeeds.orderCreateData.remove()
    endLogin()
  })
  orderSeeds.orderCreateData.set({ sku_id: 7, num: 2 })
  beginLogin('a salesman')
  expect(orderSeeds.orderCreateData.get()).toEqual({ sku_id: 7, num: 2 })
  changeCustomer({ username: 'kangning', nickname: '康宁大药房' })
  expect(orderSeeds.orderCreateData.get()).toBeUndefined()
})
