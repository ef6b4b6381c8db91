/*
 * Mounts the notice block with fixed lists, then with a list that changes while the block stays
 * mounted, and compares the texts on the page.
 */
import { expect, test, vi } from 'vitest'
import { h, ref } from 'vue'
import { blockSettings } from '@/features/layouts/settings'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import DiyNotice from './diy-notice.vue'

test.each([
  ['two notices', ['春节放假', '满百包邮']],
  ['a single notice', ['春节放假']],
  ['no notice', []],
])('a block with %s shows them, and takes no room for one without a text', (_, titles) => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  vi.stubGlobal('CSS', { supports: () => true })
  // Puts a notice without a text before the others, so even the last case has one entry that must
  // be left out.
  const list = ['', ...titles].map((title) => ({ title }))
  const page = mount(DiyNotice, { value: readAs({ list }, blockSettings.Notice) })
  expect([...page.querySelectorAll('.diy-notice__text')].map((text) => text.textContent)).toEqual(titles)
  // With no text left, the block renders no element at all.
  expect(page.childElementCount).toBe(titles.length ? 1 : 0)
})

test('the notices of a new layout take the place of the former ones', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  vi.stubGlobal('CSS', { supports: () => true })
  const list = ref(['春节放假'])
  const page = mount({
    // Reads the settings inside the render function, so a change of `list` hands the same block
    // new ones.
    render: () =>
      h(DiyNotice, { value: readAs({ list: list.value.map((title) => ({ title })) }, blockSettings.Notice) }),
  })
  list.value = ['照常发货', '满百包邮']
  const texts = () => [...page.querySelectorAll('.diy-notice__text')].map((text) => text.textContent)
  await expect.poll(texts).toEqual(['照常发货', '满百包邮'])
})
