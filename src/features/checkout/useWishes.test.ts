/*
 * Mounts the composable twice on the same screen to stand for a reload: the second mount starts
 * from nothing but what the first one kept for that screen.
 */
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@tests/mount'
import { push, relaunch } from '@/platform/screens'
import { renewToken } from '@/services/session'
import { useWishes } from './useWishes'

/** What a checkout does with the choices of its customer. */
function open() {
  let opened: ReturnType<typeof useWishes> | undefined
  mount({
    setup() {
      opened = useWishes()
      return () => undefined
    },
  })
  return opened ?? expect.fail()
}

test('after a reload, a checkout still has all that its customer has typed and chosen, except for what changes the price', () => {
  renewToken('token')
  push({ path: '/copyPage/order/payment/payment', query: {} })
  onTestFinished(() => {
    relaunch({ path: '/', query: {} })
    localStorage.clear()
  })
  const { wish } = open()
  const delivery = { delivery_type: 'store', store_id: 2 }
  wish({ buyer_message: '请尽快' })
  wish({ delivery })
  // Each `wish` keeps the merged choices with those that change the price set to undefined, so
  // this last write still holds the message and the delivery; `toEqual` ignores keys that are
  // undefined.
  wish({ is_point: 1 })
  expect(open().wishes.value).toEqual({ buyer_message: '请尽快', delivery })
})
