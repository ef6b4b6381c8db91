/*
 * Checks the colours that blocks set inline: first `groundStyle` on its own, then the words of
 * mounted blocks without a chosen colour, and last the alignment of a paragraph.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { groundStyle } from './blockLook'
import DiyGraphicNav from './diy-graphic-nav.vue'
import DiySearch from './diy-search.vue'
import DiyTextNav from './diy-text-nav.vue'
import DiyText from './diy-text.vue'
import DiyTitle from './diy-title.vue'

// Texts turn white below a lightness of 150 and cards below 235. The campaign red is below both,
// gold lies between them, and the page grey is above both. A transparent ground has no lightness,
// so neither variable is set and those of the page apply.
test.each([
  ['a campaign', '#d8232a', '#fff', '#fff'],
  ['gold, on which red prices can’t be read', '#ffd700', 'initial', '#fff'],
  ['the usual page', '#f4f6f9', 'initial', 'initial'],
  ['a transparent block', 'transparent', undefined, undefined],
])('on the ground of %s, texts and cards have colours that can be read', (_, ground, text, card) => {
  expect(groundStyle(ground)).toEqual({
    backgroundColor: ground,
    ...(text && { '--ground-text': text, '--ground-card': card }),
  })
})

/**
 * Has words but no colour, so each block must fall back on its own default.
 */
const settings = { title: '专区', list: [{ title: '专区' }] }

test.each([
  ['a paragraph', '', () => mount(DiyText, { value: readAs(settings, blockSettings.Text) })],
  ['a row of links', '', () => mount(DiyTextNav, { value: readAs(settings, blockSettings.TextNav) })],
  ['a heading', '', () => mount(DiyTitle, { value: readAs(settings, blockSettings.Title) })],
  // The staff choose no colour to hide words that are already in a picture.
  [
    'a menu',
    'transparent',
    () => mount(DiyGraphicNav, { value: readAs(settings, blockSettings.GraphicNav) }),
  ],
  ['a search box', 'transparent', () => mount(DiySearch, { value: readAs(settings, blockSettings.Search) })],
])('if the staff have chosen no colour, the words of %s have the colour “%s”', (_, colour, show) => {
  // Gathers the inline colours of all elements and drops the empty ones. An empty result means
  // that the words inherit their colour, while “transparent” means that exactly one element sets
  // it.
  const coloured = [...show().querySelectorAll<HTMLElement>('*')]
    .map(({ style }) => style.color)
    .filter(Boolean)
  expect(coloured.join()).toBe(colour)
})

test.each([
  ['center', true],
  ['left', false],
  ['', false],
])('a paragraph with the alignment “%s” is centred: %s', (textAlign, isCentred) => {
  const page = mount(DiyText, { value: readAs({ ...settings, textAlign }, blockSettings.Text) })
  expect(page.querySelector('.diy-text--center') !== null).toBe(isCentred)
})
