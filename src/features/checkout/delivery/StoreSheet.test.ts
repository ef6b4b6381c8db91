/*
 * Mounts the list of stores with the first of two chosen, and checks the tick, the text of both
 * entries and what a tap on the other entry reports.
 */
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { noPickupStore } from '@/features/stores/contract'
import StoreSheet from './StoreSheet.vue'

test('only the chosen store is ticked, and a tap on a different one chooses that', async () => {
  const stores = [
    { ...noPickupStore, store_id: 1, store_name: '城北店', open_date: '08:30-20:00' },
    {
      ...noPickupStore,
      store_id: 2,
      store_name: '滨江店',
      distance: 0.5,
      full_address: '乙市',
      address: '二路',
    },
  ]
  const choose = vi.fn()
  const close = vi.fn()
  const page = mount(StoreSheet, { show: true, stores, chosen: 1, onChoose: choose, onClose: close })
  await nextTick()
  const buttons = [...page.querySelectorAll<HTMLElement>('li button')]
  expect(buttons.map((button) => button.querySelector('svg') !== null)).toEqual([true, false])
  // White space is removed first, so that the layout doesn't matter. Values missing from a store
  // leave its label with nothing after it.
  expect(buttons.map(({ textContent }) => textContent.replace(/\s+/g, ''))).toEqual([
    '城北店营业时间：08:30-20:00地址：',
    '滨江店(0.5km)营业时间：地址：乙市二路',
  ])
  buttons[1]?.click()
  expect(choose).toHaveBeenCalledExactlyOnceWith(2)
  expect(close).toHaveBeenCalledOnce()
})
