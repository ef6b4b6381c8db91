/*
 * Checks that the sales chart is loaded from the configured shop address and gets the login token
 * in the hash of its URL.
 */
import { expect, onTestFinished, test } from 'vitest'
import { config } from '@/services/config'
import { openScreen } from '@tests/openScreen'
import Chart from './echarts.vue'

test('the chart of sales comes from the shop, even if the app itself is at a different address', () => {
  const { baseUrl } = config
  Object.assign(config, { baseUrl: 'https://shop.example/' })
  // config is shared, so the former address is put back.
  onTestFinished(() => void Object.assign(config, { baseUrl }))
  const { page } = openScreen(Chart, '/subcontractingPages/echarts/echarts', {})
  // The chart sits in a frame within the srcdoc of another, so that markup is parsed to reach it.
  const outside = new DOMParser().parseFromString(page.querySelector('iframe')?.srcdoc ?? '', 'text/html')
  const { origin, hash } = new URL(outside.querySelector('iframe')?.src ?? '')
  expect([origin, hash]).toEqual(['https://shop.example', '#/SaleStatistics?token=token'])
})
