/*
 * Mounts the counts of a blind box on a bare element and checks its picture and numbers.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import BoxCounts from './box-counts.vue'

test.each([
  ['its own picture', 'own.png', /\/own\.png$/],
  ['the app’s picture if it has none', '', /\/blindbox\.svg$/],
])('a blind box shows %s, and what is left of it', (_, blindbox_images, picture) => {
  const box = {
    blindbox_name: '养生惊喜盲盒',
    blindbox_images,
    blindbox_status: 1,
    blindbox_count: 27,
    blindbox_inventory: 19,
    buy_num: 3,
  }
  const page = document.createElement('div')
  const app = createApp(BoxCounts, { box })
  app.mount(page)
  // Both are read before `unmount`, which empties the element.
  const [address, text] = [page.querySelector('img')?.src, page.textContent]
  app.unmount()
  expect(address).toMatch(picture)
  // The `s` flag lets `.*` cross line breaks between the two parts.
  expect(text).toMatch(/可拆27次，剩余19次.*已拆3次/s)
})
