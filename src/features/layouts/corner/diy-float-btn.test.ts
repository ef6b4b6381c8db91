/*
 * Checks when a customer service button follows its own link.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { openScreens, parseAddress, relaunch } from '@/platform/screens'
import DiyFloatBtn from './diy-float-btn.vue'

const home = '/pages/index/index/index'
const news = '/otherpages/notice/list/list'

// The link counts in corner 1 but not in corner 4, and an empty one is never followed.
test.each([
  [1, news, true],
  [1, '', false],
  [4, news, false],
])(
  'in corner %i, the customer service with the link “%s” follows it: %s',
  (bottomPosition, wap_url, follows) => {
    relaunch(parseAddress(home))
    // Requests never finish, so only what the click does at once is seen.
    vi.stubGlobal('fetch', () => new Promise(() => undefined))
    const list = [{ link: { name: 'KEFU', wap_url } }]
    const page = mount(DiyFloatBtn, { value: readAs({ bottomPosition, list }, blockSettings.FloatBtn) })
    const button = page.querySelector('button')
    expect(button?.textContent.trim()).toBe('客服')
    button?.click()
    // Compares paths only, so the cases that don't follow leave open what happens instead.
    expect(openScreens.value.at(-1)?.path === news).toBe(follows)
  },
)
