import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import StoreDetail from './storedetail.vue'

test.each([
  ['plain', {}, 'rgb(255, 255, 255)', 'rgb(0, 0, 0)'],
  ['white', { bgColor: '#ffffff', topNavColor: '#d8232a' }, 'rgb(255, 255, 255)', 'rgb(0, 0, 0)'],
  ['coloured', { bgColor: '#ffe7ba', topNavColor: '#d8232a' }, 'rgb(216, 35, 42)', 'rgb(255, 255, 255)'],
  ['coloured', { bgColor: '#ffe7ba' }, 'var(--color-primary)', 'rgb(255, 255, 255)'],
  ['pictured', { bgUrl: 'upload/a.png' }, 'var(--color-primary)', 'rgb(255, 255, 255)'],
])('a %s page of a store with %j has a title that can be read', async (_, global, ground, color) => {
  const { page } = openScreen(StoreDetail, '/otherpages/index/storedetail/storedetail?store_id=3', {
    'diyview/info': { value: JSON.stringify({ global: { ...global, title: '滨江提货点' }, value: [] }) },
  })
  const bar = () => page.querySelector<HTMLElement>('.navbar')
  await expect.poll(() => bar()?.textContent).toContain('滨江提货点')
  expect([bar()?.style.backgroundColor, bar()?.style.color]).toEqual([ground, color])
})
