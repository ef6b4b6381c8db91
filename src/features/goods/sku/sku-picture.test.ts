/*
 * Mounts the picture for a 250g path and expects the _MID file in the image, then the _BIG file in
 * the urls of the popup that a click opens.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { openPopups } from '@tests/openPopups'
import SkuPicture from './sku-picture.vue'

test('the picture of a size opens in a better quality', async () => {
  const page = mount(SkuPicture, { path: 'upload/250g.jpg' })
  expect(page.querySelector('img')?.src).toContain('250g_MID.jpg')
  page.querySelector('button')?.click()
  const urls = [expect.stringContaining('250g_BIG.jpg')]
  await expect.poll(() => openPopups()[0]?.props, { timeout: 20_000 }).toMatchObject({ urls })
})
