/*
 * Opens an outside address in the app's own web screen, and checks the link, the title, which is
 * the host, and the way back.
 */
import { expect, test } from 'vitest'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Web from './web.vue'

test('an outside page has a button that leads back', async () => {
  const address = 'https://example.com/a?b=1'
  // The address has a query of its own, so it is encoded to stay whole within `src`.
  const { page, tap } = openScreen(Web, `/otherpages/web/web?src=${encodeURIComponent(address)}`, {})
  await expect.poll(() => page.querySelector('a')?.getAttribute('href')).toBe(address)
  expect(topScreen.value.title).toBe('example.com')
  await tap('返回')
  await expect.poll(() => topScreen.value.path).not.toBe('/otherpages/web/web')
})
