import { createApp, nextTick } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { noPickupStore } from '@/features/stores/contract'
import StoreSheet from './StoreSheet.vue'

test('only the chosen store is ticked, and a tap on a different one chooses that', async () => {
  const stores = [
    { ...noPickupStore, store_id: 1, store_name: '城北店' },
    { ...noPickupStore, store_id: 2, store_name: '滨江店' },
  ]
  const choose = vi.fn()
  const close = vi.fn()
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp(StoreSheet, { show: true, stores, chosen: 1, onChoose: choose, onClose: close })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    page.remove()
  })
  await nextTick()
  const buttons = [...page.querySelectorAll<HTMLElement>('li button')]
  expect(buttons.map((button) => button.querySelector('svg') !== null)).toEqual([true, false])
  buttons[1]?.click()
  expect(choose).toHaveBeenCalledExactlyOnceWith(2)
  expect(close).toHaveBeenCalledOnce()
})
