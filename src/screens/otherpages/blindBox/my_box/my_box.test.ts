/*
 * Lists opened boxes of three activities, narrows them by status and goes on to the prizes of the
 * one that is left.
 */
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import OpenedBoxes from './parts/OpenedBoxes.vue'

test('a customer finds the blind boxes opened in each activity, even after it has ended', async () => {
  // A date and time without an offset is read as local time, and the reply counts in seconds,
  // hence the division by 1000.
  const end_time = new Date('2026-03-08T20:30').getTime() / 1000
  const box = (blindbox_id: number, blindbox_name: string, blindbox_status: number) => ({
    blindbox_id,
    blindbox_name,
    blindbox_status,
    end_time,
    buy_num: blindbox_id,
  })
  // Status -1 has no label, so the third heading is the bare name.
  const all = [box(1, '养生盲盒', 1), box(2, '店庆福袋', 2), box(3, '旧盲盒', -1)]
  const { page, tap } = openScreen(OpenedBoxes, '/otherpages/blindBox/my_box/my_box', {
    'Blindbox/myBlindbox': ({ status = '' }) => ({
      list: all.filter(({ blindbox_status }) => !status || String(blindbox_status) === status),
    }),
  })
  const names = () => [...page.querySelectorAll('h2')].map(({ textContent }) => textContent.trim())
  await expect.poll(names).toEqual(['养生盲盒 进行中', '店庆福袋 已结束', '旧盲盒'])
  expect(page.querySelector('li')?.textContent).toContain('我的次数：已拆1次结束时间：2026-03-08 20:30:00')
  await tap('已结束')
  await expect.poll(names).toEqual(['店庆福袋 已结束'])
  // After the filter one activity remains, so this button belongs to blindbox_id 2.
  await tap('我的奖品')
  const prizes = '/otherpages/blindBox/my_prize/my_prize?blindbox_id=2'
  await expect.poll(() => formatAddress(topScreen.value)).toBe(prizes)
})
