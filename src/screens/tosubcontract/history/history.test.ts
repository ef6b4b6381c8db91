/*
 * Opens the visit history with two records and compares the start of its text, so the order of the
 * records counts too.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import History from './history.vue'

test('a salesman reads on which day and where each visit was', async () => {
  // Date.parse takes a time without a zone as local, so the visit one second before midnight
  // belongs to 2026-03-04 wherever the test runs.
  const records = [
    ['2026-03-05T09:07:02', '示例街 16 号'],
    ['2026-03-04T23:59:59', '示例大道 88 号'],
  ]
  const { text } = openScreen(History, '/tosubcontract/history/history', {
    getSignRecord: {
      list: records.map(([time = '', address]) => ({ sign_time: Date.parse(time) / 1000, address })),
    },
  })
  await expect.poll(text).toMatch(/^2026-03-05示例街16号2026-03-04示例大道88号/)
})
