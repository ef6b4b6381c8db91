/*
 * Mounts the record with two cuts, of which the second belongs to the launcher, member 7, and so
 * gets the other wording. The rows are read before unmounting, which empties the page.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import CutList from './CutList.vue'

test('the record of a bargain tells the cut of the customer who has started it from those of friends', () => {
  const cuts = [
    { member_id: 5, nickname: '和安堂', headimg: '', money: '3.20' },
    { member_id: 7, nickname: '惠民诊所', headimg: '', money: '10.00' },
  ]
  const page = document.createElement('div')
  const app = createApp(CutList, { cuts, launcher: 7 })
  app.mount(page)
  const rows = [...page.querySelectorAll('li')].map(({ textContent }) => textContent)
  app.unmount()
  expect(rows).toEqual([
    expect.stringMatching(/好友助力，帮砍一刀.*砍掉￥3\.20/s),
    expect.stringMatching(/手气真好，狂砍一刀.*砍掉￥10\.00/s),
  ])
})
