/*
 * Mounts the card of one bargain in each of its states, checks the wording and follows its button
 * to the next screen. An order makes a bargain count as successful, and only a failed one leads
 * back to the list to start anew.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { noBargainLaunch } from '@/features/promotions/bargain/contract'
import { formatAddress, push, topScreen } from '@/platform/screens'
import OwnBargainCard from './OwnBargainCard.vue'

/**
 * The start is written without a time zone and so read as local time, which keeps the expected
 * text the same everywhere. It is in seconds, while endsAt is in milliseconds.
 */
const bargain = {
  ...noBargainLaunch,
  launch_id: 3,
  sku_name: '护腰带 M码',
  price: '58.00',
  curr_price: '45.30',
  floor_price: '29.90',
  start_time: new Date('2026-03-05T09:07:02').getTime() / 1000,
  endsAt: Date.now() + 86_400_000,
  bargain_record: [],
}
const launch = '/promotionpages/bargain/launch/launch?id=3'

test.each([
  ['runs', {}, '正在砍价', '继续砍价', launch],
  ['has succeeded', { status: 1 }, '砍价成功', '购买商品', launch],
  ['was bought', { order_id: 7 }, '砍价成功', '查看详情', launch],
  ['has failed', { status: 2 }, '砍价失败', '重新砍价', '/promotionpages/bargain/list/list'],
])('the card of a bargain that %s says so, and leads on', async (_, fields, state, name, link) => {
  push({ path: '/promotionpages/bargain/my_bargain/my_bargain', query: {} })
  const page = mount(OwnBargainCard, { bargain: { ...bargain, ...fields } })
  for (const text of ['发起砍价 2026-03-05 09:07:02', '护腰带 M码', '已砍至45.30元', state]) {
    expect(page.textContent).toContain(text)
  }
  // The time left matters until the end, and the old price from then on.
  const runs = state === '正在砍价'
  expect(['后结束', '￥58.00'].map((text) => page.textContent.includes(text))).toEqual([runs, !runs])
  const button = page.querySelector<HTMLElement>('footer button')
  expect(button?.textContent.trim()).toBe(name)
  button?.click()
  // waitUntil throws if the address isn't reached in time, so this line is the check of the link.
  await vi.waitUntil(() => formatAddress(topScreen.value) === link)
})
