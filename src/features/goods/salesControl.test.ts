import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import { useAppState } from '@/services/appState'
import { priceAuth } from './salesControl'

beforeEach(() => setActivePinia(createPinia()))

test.each([
  ['a guest', '', { view_price: 1 }, '￥登录可见'],
  ['a customer with the right', 'abc', { view_price: 1 }, '￥12.50'],
  ['a customer without it', 'abc', { view_price: 0, not_buy_msg: '资质认证后可见' }, '￥资质认证后可见'],
  ['a customer without a reason', 'abc', { view_price: false, not_buy_msg: '' }, '￥暂无权限-'],
  ['a customer, for goods without the record', 'abc', undefined, '￥暂无权限-'],
])('%s sees', (_, token, sale_control, shown) => {
  useAppState().setToken(token)
  expect(priceAuth({ price: '12.5', sale_control })).toBe(shown)
})
