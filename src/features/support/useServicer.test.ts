/*
 * Mounts `useServicer` in a bare app with a stubbed configuration, then looks at where its button
 * leads and which flags it sets. `openWith` gives every fetch the same answer and waits until that
 * has been stored; `answerOf` builds on it, presses the button and returns either the toast or the
 * new screen's address. The add-on switch in `appState` is shared, so each test sets it before
 * opening.
 */
import { createApp } from 'vue'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { formatAddress, openScreens, relaunch, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { useServicer } from './useServicer'

afterEach(() => void (appState.addonIsExit = {}))

/** On a screen of a shop with this service. */
async function openWith(data: object, pageFirst?: boolean) {
  vi.stubGlobal('fetch', () => Promise.resolve(new Response(JSON.stringify({ code: 0, data }))))
  relaunch({ path: '/pages/index/index/index', query: {} })
  // Without this, an answer stored by the case before would end the wait below at once, while
  // `kefuConfig` still held the old values.
  localStorage.removeItem('kefuConfig')
  let servicer: ReturnType<typeof useServicer> | undefined
  const app = createApp({
    setup() {
      servicer = useServicer(pageFirst)
      return () => undefined
    },
  })
  app.mount(document.createElement('div'))
  onTestFinished(() => app.unmount())
  await vi.waitUntil(() => localStorage.getItem('kefuConfig'))
  return servicer
}

/** What the service button leads to, or says. */
async function answerOf(data: object, pageFirst?: boolean) {
  const servicer = await openWith(data, pageFirst)
  // A toast left by an earlier case would otherwise pass for this one's answer.
  notice.title = ''
  servicer?.openServicer({ sku_id: 7 })
  await vi.waitUntil(() => notice.title || openScreens.value.length > 1)
  // The address of a web page is encoded twice.
  return notice.title || decodeURIComponent(decodeURIComponent(formatAddress(topScreen.value)))
}

const room = '/otherpages/chat/room/room?sku_id=7'
const webPage = (link: string) => `/otherpages/webview/webview?link=${link}`
const both = { system: 1, open: 1, open_url: 'https://a.example/' }

// With `open` 0 and no chat, `kind` is undefined, so `wechat_url` is used although `open_url` is
// filled. With `{}` that address is empty as well, which brings the toast.
test.each([
  [{ system: 0, open: 1, open_url: 'https://a.example/' }, webPage('https://a.example/')],
  [{ wechat_url: 'https://b.example/?to=a%26b' }, webPage('https://b.example/?to=a%26b')],
  [
    { open: 0, open_url: 'https://a.example/', wechat_url: 'https://b.example/' },
    webPage('https://b.example/'),
  ],
  [{}, '请打开客服功能'],
  [{ system: 1 }, room],
  [both, room],
])('a shop with %j answers the service button with %s', async (data, answer) => {
  appState.setAddonIsexit({ servicer: 1 })
  expect(await answerOf(data)).toBe(answer)
})

test('a shop’s page takes the place of its chat where the page comes first, or while the chat is off', async () => {
  appState.setAddonIsexit({ servicer: 1 })
  expect(await answerOf(both, true)).toBe(webPage('https://a.example/'))
  appState.setAddonIsexit({ servicer: 0 })
  expect(await answerOf(both)).toBe(webPage('https://a.example/'))
})

// `hasChat` follows `system`, not the kind: in the third case the add-on is off and a page is
// used, yet it is set. In the second there is no page either, so nothing is.
test.each([
  [{ system: 1, weapp: '1' }, 1, ['hasServicer', 'hasChat']],
  [{ system: 1, weapp: '1' }, 0, []],
  [{ system: 1, open: 1 }, 0, ['hasServicer', 'hasChat']],
  [{ system: 0, open: 1 }, 1, ['hasServicer']],
  [{ system: 0, weapp: '0' }, 1, ['isOff']],
])('a shop with %j, whose chat is %i, says of its service: %j', async (data, chat, expected) => {
  appState.setAddonIsexit({ servicer: chat })
  const { hasServicer, hasChat, isOff } = (await openWith(data)) ?? expect.fail('not open')
  const said = Object.entries({ hasServicer, hasChat, isOff }).filter(([, { value }]) => value)
  expect(said.map(([name]) => name)).toEqual(expected)
})
