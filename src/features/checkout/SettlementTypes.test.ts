/*
 * The choice of how to settle an order is tested together with the composable behind it. A small
 * parent plays the checkout: it passes the items down and feeds the customer's pick back as the
 * wish, from which the composable works out the settlement. The shop's list comes from a stubbed
 * fetch, so tests poll until it has arrived.
 */
import { h, nextTick, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { supply } from '@tests/supply'
import { mount } from '@tests/mount'
import { relaunch } from '@/platform/screens'
import SettlementTypes from './SettlementTypes.vue'
import { useSettlement } from './useSettlement'

/**
 * This note isn't listed even while the online payment is chosen, unlike the bank details below.
 */
const online = { id: 1, name: '在线支付', is_pay: 1, json_data: { note: '微信或支付宝' } }
const cash = { id: 18, name: '货到付款', is_pay: 0, json_data: null }
const transfer = {
  id: 19,
  name: '对公转账',
  is_pay: 0,
  json_data: { bank: '示例银行', account: '0000 1111' },
}

/** How an order is settled, as the checkout shows it. */
function show(types: object[], isShown = true) {
  relaunch({ path: '/', query: {} })
  vi.stubGlobal('fetch', async () => Response.json({ code: 0, data: types }))
  // The wish starts undefined, as for a customer who hasn't picked anything yet.
  const wished = ref<number>()
  let settled = {}
  const page = mount({
    setup() {
      const { items, settlement, businessInfo } = useSettlement(
        () => isShown,
        () => wished.value,
      )
      return () => {
        // Copied at each render, so `settled()` tells what the latest render used.
        settled = settlement.value
        return h(SettlementTypes, {
          modelValue: settlement.value.settle_type_id,
          items: items.value,
          businessInfo: businessInfo.value,
          'onUpdate:modelValue': (id: number) => (wished.value = id),
        })
      }
    },
  })
  const radios = () => [...page.querySelectorAll<HTMLElement>('[role=radio]')]
  return {
    page,
    // A function, because the variable gets a new object at each render. Passing the variable
    // itself would hand out the first, empty one for good.
    settled: () => settled,
    // Radios come first, the chosen one with a tick, then the listed details of that choice. One
    // array thus shows both the choice and what belongs to it.
    shown: () => [
      ...radios().map((radio) => {
        const isChosen = radio.getAttribute('aria-checked') === 'true'
        return `${radio.textContent.trim()}${isChosen ? ' ✓' : ''}`
      }),
      ...[...page.querySelectorAll('li')].map(({ textContent }) => textContent),
    ],
    async choose(index: number) {
      radios()[index]?.click()
      // The pick changes the wish, and the page shows it only after the next render.
      await nextTick()
    },
  }
}

test('a customer sees what each way to settle an order needs, and the order is settled that way', async () => {
  const { shown, settled, choose } = show([online, cash, transfer])
  await expect.poll(shown).toEqual(['在线支付 ✓', '货到付款', '对公转账'])
  expect(settled()).toEqual({ settle_type_id: 1, is_pay: 1 })
  await choose(2)
  expect(shown()).toEqual(['在线支付', '货到付款', '对公转账 ✓', '示例银行', '0000 1111'])
  expect(settled()).toEqual({ settle_type_id: 19, is_pay: 0 })
  await choose(1)
  expect(shown()).toEqual(['在线支付', '货到付款 ✓', '对公转账'])
  expect(settled()).toEqual({ settle_type_id: 18, is_pay: 0 })
})

test('all that a customer needs for a bank transfer can be copied at once', async () => {
  const writeText = vi.fn(() => Promise.resolve())
  supply(navigator, { clipboard: { writeText } })
  const { page, shown } = show([transfer])
  // The only settlement is chosen without a tap. Its details must be there before the button can
  // copy them.
  await expect.poll(shown).toContain('示例银行')
  page.querySelector('button')?.click()
  await expect.poll(() => writeText.mock.calls).toEqual([['示例银行 0000 1111']])
})

test('an order without a choice is paid in the app, however the shop sorts its settlements', async () => {
  // Cash comes first but has is_pay 0, so the choice falls on id 4. That id also differs from the
  // 1 used when the shop gives no list, so a fixed default would fail here.
  const { shown, settled } = show([cash, { ...online, id: 4 }], false)
  await expect.poll(settled).toEqual({ settle_type_id: 4, is_pay: 1 })
  expect(shown()).toEqual([])
})

test('while the shop can’t say how orders are settled, they are paid in the app, without an empty choice', async () => {
  relaunch({ path: '/', query: {} })
  vi.stubGlobal('fetch', async () => Response.json({ code: -1, message: '暂无数据' }))
  let found: ReturnType<typeof useSettlement> | undefined
  mount({
    setup() {
      // The wish for 19 can't be met without a list, so it must give way to the default of id 1.
      found = useSettlement(
        () => true,
        () => 19,
      )
      return () => undefined
    },
  })
  await expect.poll(() => found?.items.value).toEqual([])
  expect(found?.settlement.value).toEqual({ settle_type_id: 1, is_pay: 1 })
})
