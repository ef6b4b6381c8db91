/*
 * Mounts the payment popup with reactive props and checks what the customer can see and confirm.
 * `show` returns functions that query the page anew at each call, so they can be used again after
 * a change. Changes to `props` or clicks reach the page only with Vue's next update, so the tests
 * wait before they read it.
 */
import { h, nextTick, reactive } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { acceptedPayTypes } from './payTypes'
import QxPayment from './qx-payment.vue'

/** The popup for a payment of 88.50, for which the customer can choose between two providers. */
async function show(changes: object = {}) {
  const close = vi.fn<(isConfirmed?: true) => void>()
  const props = reactive({
    show: true,
    payMoney: '88.50',
    payTypeList: acceptedPayTypes('wechatpay,alipay'),
    payType: 'wechatpay',
    // Writes the choice back into the props, as `usePayment` does through `chosen` and `payType`.
    onChoose(type: string) {
      props.payType = type
    },
    ...changes,
  })
  // The props are spread inside the render function, so that it tracks them and renders again when
  // a test changes one.
  const page = mount({ render: () => h(QxPayment, { ...props, onClose: close }) })
  await nextTick()
  return {
    props,
    close,
    amount: () => page.querySelector('.payment__amount')?.textContent.trim(),
    providers: () =>
      [...page.querySelectorAll<HTMLElement>('[role=radio]')].map((radio) => {
        const name = radio.textContent.replace(/\s+/g, ' ').trim()
        return radio.getAttribute('aria-checked') === 'true' ? `${name} ✓` : name
      }),
    choose: (index: number) => page.querySelectorAll<HTMLElement>('[role=radio]')[index]?.click(),
    balance: () => page.querySelector<HTMLElement>('[role=switch]'),
    confirm: () => page.querySelector<HTMLButtonElement>('[type=submit]'),
  }
}

test('the customer sees which provider is chosen, and can choose a different one', async () => {
  const { providers, choose, confirm, close } = await show()
  expect(providers()).toEqual(['微 微信支付 ✓', '支 支付宝支付'])
  choose(1)
  await nextTick()
  expect(providers()).toEqual(['微 微信支付', '支 支付宝支付 ✓'])
  confirm()?.click()
  expect(close).toHaveBeenCalledExactlyOnceWith(true)
})

test('the customer can only confirm a payment once its sum includes the balance', async () => {
  // Calling `useBalance` replaces `done` with the promise's resolver, so the test decides when the
  // switch is finished.
  let done = () => {}
  const useBalance = vi.fn(() => new Promise<void>((resolve) => (done = resolve)))
  const { props, amount, providers, balance, confirm } = await show({
    balance: { isBalance: false, balanceDeduct: '88.50', useBalance },
  })
  balance()?.click()
  await nextTick()
  expect(confirm()?.disabled).toBe(true)
  // The balance of 88.50 covers the whole sum of 88.50, so 0.00 is left.
  props.payMoney = '0.00'
  done()
  await vi.waitFor(() => expect(confirm()?.disabled).toBe(false))
  expect(useBalance).toHaveBeenCalledOnce()
  expect(amount()).toBe('支付金额0.00元')
  // Nothing is left for a provider.
  expect(providers()).toEqual([])
})

test.each([
  ['88.5', '88.50'],
  [1000, '1000.00'],
])('a payment of %s is asked for as %s', async (payMoney, shown) => {
  const { amount } = await show({ payMoney })
  expect(amount()).toBe(`支付金额${shown}元`)
})

// In `usePayment`, the list is `undefined` until the pay types have loaded or failed to. The sum
// stays 88.50 here, unlike in the last test, where an empty list doesn't matter.
test.each([
  ['it isn’t known yet how', undefined],
  ['there is no way', []],
])('nothing can be confirmed while %s to pay', async (_, payTypeList) => {
  const { confirm, close } = await show({ payTypeList })
  confirm()?.click()
  expect(close).not.toHaveBeenCalled()
})

test('an order that the balance pays needs no provider', async () => {
  const { confirm, close } = await show({ payMoney: '0.00', payTypeList: [] })
  confirm()?.click()
  expect(close).toHaveBeenCalledExactlyOnceWith(true)
})
