import { expect, onTestFinished, test } from 'vitest'
import { createApp } from 'vue'
import { mount } from '@tests/mount'
import BlockFrame from './BlockFrame.vue'

const both = { imageUrl: 'upload/a.png', title: '今日拼团' }

test.each([
  ['a picture and a title', both, false, 1, '今日拼团'],
  ['a picture that has the title on it', both, true, 1, ''],
  ['a title whose picture is missing', { ...both, imageUrl: '' }, true, 0, '今日拼团'],
])('a promotion’s heading with %s', (_, heading, picturesOnly, pictures, text) => {
  const page = document.createElement('div')
  const value = { marginTop: 0, backgroundColor: '' }
  const app = createApp(BlockFrame, { value, label: '拼团', headings: [heading], picturesOnly })
  app.mount(page)
  onTestFinished(() => app.unmount())
  const shown = page.querySelector('h2')
  expect([shown?.querySelectorAll('img').length, shown?.textContent.trim()]).toEqual([pictures, text])
})

test.each([
  ['', '#fff'],
  ['red', 'initial'],
])('on a dark block with the colour scheme “%s”, which has a light picture, texts are %s', (scheme, text) => {
  const value = { marginTop: 0, backgroundColor: '#222222' }
  const frame = mount(BlockFrame, { value, label: '拼团', headings: [], scheme }).querySelector('section')
  expect(frame?.style.getPropertyValue('--ground-text')).toBe(text)
})
