/*
 * Mounts the menu block as pictures and as texts, and compares the width and content of its
 * entries.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import DiyGraphicNav from './diy-graphic-nav.vue'

const list = [{ title: '领券', imageUrl: 'upload/a.png' }, { title: '客服' }, { imageUrl: 'upload/b.png' }]

// Five in a row take 100% / 5 = 20% each, and a `showType` of 0 falls back to four with 25%. As
// texts, the entry that only has a picture stays empty, hence the comma at the end.
test.each([
  [
    'pictures, five in a row',
    { selectedTemplate: 'imageNavigation', showType: 5 },
    '20%',
    'a.png 领券,客服,b.png ',
  ],
  ['texts, as many as usual in a row', { showType: 0 }, '25%', '领券,客服,'],
])('a menu with %s', (_, settings, width, entries) => {
  const page = mount(DiyGraphicNav, { value: readAs({ ...settings, list }, blockSettings.GraphicNav) })
  const items = [...page.querySelectorAll('li')]
  expect(items.map(({ style }) => style.width)).toEqual([width, width, width])
  const texts = items.map((item) => {
    const picture = item.querySelector('img')?.src.split('/').at(-1)
    return (picture ? `${picture} ` : '') + item.textContent.trim()
  })
  expect(texts.join()).toBe(entries)
})
