/*
 * Checks the addresses that the settings derive, once from the page's origin alone and once from a
 * build's variables. The settings are computed when their module loads, so each case has an import
 * of its own and stubs location and variables before calling it.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import type { config } from './config'

// The file reads the settings when it loads. With a different query, it loads again.
const together = import.meta.glob<{ config: typeof config }>('./config.ts', { query: '?together' })
const apart = import.meta.glob<{ config: typeof config }>('./config.ts', { query: '?apart' })

const app = 'https://m.mall.cn'
/**
 * The first address gains a final slash in `baseUrl`, the second loses its slash in `imgDomain`.
 */
const settings = { VITE_BASE_URL: 'http://shop.mall.cn', VITE_IMG_DOMAIN: 'https://pictures.mall.cn/' }

// Only the leading `http` is replaced for the chat, so `https` becomes `wss`.
test.each([
  ['on the app’s own host', together, {}, [`${app}/`, app, app, 'wss://m.mall.cn/servicer/api/chat/socket']],
  [
    'elsewhere',
    apart,
    settings,
    ['http://shop.mall.cn/', 'https://pictures.mall.cn', app, 'ws://shop.mall.cn/servicer/api/chat/socket'],
  ],
])('the shop, its pictures, the app’s links and the chat are found if the shop is %s', async (...given) => {
  const [, files, stubbed, addresses] = given
  vi.stubGlobal('location', { origin: app })
  for (const [name, value] of Object.entries(stubbed)) vi.stubEnv(name, value)
  onTestFinished(() => void vi.unstubAllEnvs())
  const load = files['./config.ts'] ?? expect.fail('no file')
  const { baseUrl, imgDomain, h5Domain, webSocket } = (await load()).config
  expect([baseUrl, imgDomain, h5Domain, webSocket]).toEqual(addresses)
})
