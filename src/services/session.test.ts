import { expect, onTestFinished, test } from 'vitest'
import { personal } from './personal'
import { changeCustomer } from './session'

test('with another customer, a salesman loses what was begun for the last one, and nothing else', () => {
  onTestFinished(() => localStorage.clear())
  const order = personal('order', '')
  const ownNote = personal('ownNote', '', ['login'])
  order.set('3 boxes')
  ownNote.set('call at noon')
  changeCustomer({ username: 'jiren', nickname: '济仁诊所' })
  expect(order.get()).toBeUndefined()
  expect(ownNote.get()).toBe('call at noon')
})
