/*
 * Mounts the community card and checks when it is offered, that its button shows the code, and
 * that the popup can be closed in two ways and opened again.
 */
import { expect, test } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@tests/mount'
import CommunityCard from './community-card.vue'

const community = { qr_name: '慢病用药交流群', community_describe: '药师在线答疑', qr_img: 'upload/code.png' }

// In state 0 the card has no heading, paragraph or button at all, so the joined text is empty even
// though the name and description are given.
test.each([
  [0, ''],
  [1, '慢病用药交流群 药师在线答疑 添加'],
])('a community in state %i is offered as "%s"', (qr_state, text) => {
  const page = mount(CommunityCard, { community: { ...community, qr_state } })
  const parts = [...page.querySelectorAll('h2, p, button')].map(({ textContent }) => textContent.trim())
  expect(parts.join(' ')).toBe(text)
})

test('a customer who wants to join a community sees its code', async () => {
  const page = mount(CommunityCard, { community: { ...community, qr_state: 1 } })
  page.querySelector('button')?.click()
  await nextTick()
  expect(page.querySelector<HTMLImageElement>('[alt=社群二维码]')?.src).toContain('upload/code.png')
})

test('the code of a community closes by its × and by a tap beside it, and opens again', async () => {
  const page = mount(CommunityCard, { community: { ...community, qr_state: 1 } })
  // A closed popup may stay in the page, hidden or still fading out. Its presence alone therefore
  // doesn't mean that it is open.
  const isOpen = () => {
    const popup = page.querySelector<HTMLElement>('.prompt-popup')
    return popup !== null && popup.style.display !== 'none' && !popup.className.includes('leave')
  }
  // Both ways run on the same mounted card, so the second pass also proves that the button opens
  // the popup again after a close.
  for (const way of ['[aria-label=关闭]', '.van-overlay']) {
    page.querySelector('button')?.click()
    await expect.poll(isOpen).toBe(true)
    page.querySelector<HTMLElement>(way)?.click()
    await expect.poll(isOpen).toBe(false)
  }
})
