/*
 * Runs linkWechat against a fake shell and a fake fetch, then compares the ids posted to the shop
 * with those that WeChat gave. A request to updateMemberOpenid is recorded; any other request gets
 * the ids as its reply.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { linkWechat } from './linkWechat'

afterEach(() => {
  vi.unstubAllGlobals()
  delete window.appShell
})

test.each([
  [
    { openid: 'o1', unionid: 'u1' },
    { weapp_openid: 'o1', wx_unionid: 'u1' },
  ],
  // Empty ids would replace those that the shop knows.
  [{ openid: 'o1', unionid: '' }, { weapp_openid: 'o1' }],
  [{ openid: '', unionid: 'u1' }, { wx_unionid: 'u1' }],
  [{ openid: '', unionid: '' }, undefined],
])('of the ids at WeChat, the shop gets those that are known: %j', async (ids, expected) => {
  window.appShell = {
    versionCode: 1,
    installPackage: vi.fn(),
    restart: vi.fn(),
    wechatCode: async () => 'code',
  }
  const sent: Record<string, string>[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit) => {
    if (!address.includes('updateMemberOpenid')) return Response.json({ code: 0, data: ids })
    sent.push(Object.fromEntries(new URLSearchParams(String(body))))
    return Response.json({ code: 0 })
  })
  await linkWechat()
  // An id that wasn't sent reads as undefined, which toEqual treats like a missing key. An empty
  // list means that no update went out at all.
  expect(sent.map(({ weapp_openid, wx_unionid }) => ({ weapp_openid, wx_unionid }))).toEqual(
    expected ? [expected] : [],
  )
})
