/*
 * Fires the `error` event on the banner's pictures, as a browser does when one can't be loaded,
 * and checks which text and how many pictures remain.
 */
import { nextTick } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import RewardBanner from './RewardBanner.vue'

test('if the shop lacks the picture with the heading, the heading is written', async () => {
  const page = mount(RewardBanner)
  const lose = async (name: string) => {
    page.querySelector(`img[src*=${name}]`)?.dispatchEvent(new Event('error'))
    await nextTick()
    return [page.textContent.trim(), page.querySelectorAll('img').length]
  }
  expect(await lose('reward_money')).toEqual(['', 2])
  expect(await lose('reward_head')).toEqual(['注册奖励', 1])
})
