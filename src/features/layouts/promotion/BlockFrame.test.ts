/*
 * Mounts BlockFrame and checks two things that it derives from its props: whether a heading shows
 * its picture, its title or both, and which text colour the section hands on in --ground-text.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import BlockFrame from './BlockFrame.vue'

const both = { imageUrl: 'upload/a.png', title: '今日拼团' }

test.each([
  ['a picture and a title', both, false, 1, '今日拼团'],
  ['a picture that has the title on it', both, true, 1, ''],
  ['a title whose picture is missing', { ...both, imageUrl: '' }, true, 0, '今日拼团'],
])('a promotion’s heading with %s', (_, heading, picturesOnly, pictures, text) => {
  const value = { marginTop: 0, backgroundColor: '' }
  // picturesOnly drops the title only where a picture takes its place. With no imageUrl there are
  // 0 pictures, and the title is shown after all.
  const page = mount(BlockFrame, { value, label: '拼团', headings: [heading], picturesOnly })
  const shown = page.querySelector('h2')
  expect([shown?.querySelectorAll('img').length, shown?.textContent.trim()]).toEqual([pictures, text])
})

test.each([
  ['has light texts', '', '#fff'],
  ['has dark texts if a colour scheme puts a light picture there', 'red', 'initial'],
])('a block with a dark background %s', (_, scheme, text) => {
  // The background is equally dark in both cases, so the scheme alone makes the difference between
  // #fff and initial.
  const value = { marginTop: 0, backgroundColor: '#222222' }
  const frame = mount(BlockFrame, { value, label: '拼团', headings: [], scheme }).querySelector('section')
  expect(frame?.style.getPropertyValue('--ground-text')).toBe(text)
})
