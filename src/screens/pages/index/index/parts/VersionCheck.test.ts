/*
 * Mounts the version check with stubbed answers and watches whether its place holds the offer of
 * an update or the advert passed as its slot. The running version counts as 100 here. The offer
 * also depends on popupStack, which is shared by the whole app.
 */
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import { popupStack } from '@/ui/popups/openPopup'
import VersionCheck from './VersionCheck.vue'

test('version 100 is only offered a newer one, and otherwise shows the advert', async () => {
  const versions = [99, 100, 101]
  // A copy, since the stub takes one version from it per request while the render function still
  // needs the three. Requests beyond the third get 101.
  const answers = [...versions]
  vi.stubGlobal('fetch', () => {
    const version_number = answers.shift() ?? 101
    return Promise.resolve(Response.json({ code: 0, data: { version_number, title: '发现新版本' } }))
  })
  const page = mount({
    render: () =>
      versions.map(() =>
        h(
          'section',
          h(VersionCheck, () => '广告'),
        ),
      ),
  })
  // A section shows one of the two texts, or undefined while it has neither, so the poll goes on
  // until the three are settled.
  const texts = () =>
    [...page.querySelectorAll('section')].map(({ textContent }) => /广告|发现新版本/.exec(textContent)?.[0])
  await expect.poll(texts).toEqual(['广告', '广告', '发现新版本'])
  // A user who declines it sees the advert, too.
  page.querySelector<HTMLElement>('.app-update__later')?.click()
  await expect.poll(texts).toEqual(['广告', '广告', '广告'])
})

test('a new version is offered once no other popup is open', async () => {
  const data = { version_number: 101, title: '发现新版本' }
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data })))
  // A bare entry is enough to count as an open popup. It is pushed before mounting, so the check
  // finds it there from the start.
  popupStack.push({ id: 1, view: {}, props: {}, show: true, close: () => void popupStack.pop() })
  const page = mount({ render: () => [h(VersionCheck), h(VersionCheck, () => '广告')] })
  // Neither the offer nor the advert that follows it.
  await expect.poll(() => page.textContent).toBe('')
  popupStack.pop()
  await expect.poll(() => page.textContent).toContain('发现新版本')
})

test('a user can also decline a new version with the Escape key', async () => {
  const data = { version_number: 101, title: '发现新版本' }
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data })))
  const page = mount({ render: () => h(VersionCheck, () => '广告') })
  await expect.poll(() => page.textContent).toContain('发现新版本')
  const popup = page.querySelector('[role=dialog]')
  // The event doesn't bubble by default, so it is sent to the dialog itself. Declining by key must
  // lead to the advert, as the button does.
  popup?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))
  await expect.poll(() => page.textContent).toBe('广告')
})
