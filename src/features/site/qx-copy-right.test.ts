import { expect, onTestFinished, test } from 'vitest'
import { noCopyright } from '@/assumed'
import { topScreen } from '@/platform/screens'
import { storedCopyright } from '@/services/appState'
import { mount } from '@tests/mount'
import { openScreen } from '@tests/openScreen'
import QxCopyRight from './qx-copy-right.vue'

const all = {
  logo: 'upload/logo.png',
  company_name: 'Velmaro医药商城',
  copyright_link: 'https://shop.example.com/about',
  copyright_desc: '示例-2026-0001',
}

// The numbers are the expected pictures and buttons. With 无 as the link, the logo stays (1) but
// there is nothing to tap (0).
test.each([
  ['all its facts', all, 'Velmaro医药商城示例-2026-0001', 1, 1],
  ['only a name', { company_name: 'Velmaro医药商城' }, 'Velmaro医药商城', 0, 0],
  ['only a licence', { copyright_desc: '示例-2026-0001' }, '示例-2026-0001', 0, 0],
  ['a remark instead of a link', { ...all, copyright_link: '无' }, 'Velmaro医药商城示例-2026-0001', 1, 0],
])('the footer of a shop with %s has nothing empty', (_, facts, text, pictures, buttons) => {
  // `noCopyright` comes first, so facts that a row leaves out take its values.
  storedCopyright.set({ ...noCopyright, ...facts })
  onTestFinished(storedCopyright.remove)
  const page = mount(QxCopyRight)
  expect(page.textContent.trim()).toBe(text)
  expect([page.querySelectorAll('img').length, page.querySelectorAll('button').length]).toEqual([
    pictures,
    buttons,
  ])
})

test('the footer’s link opens the whole address', async () => {
  // The address has its own `?` and `&`. Unless it is encoded as a whole, `year=2026` would be
  // split off as a separate parameter of the webview screen.
  const address = 'https://shop.example.com/about?page=licence&year=2026'
  storedCopyright.set({ ...all, copyright_link: address })
  onTestFinished(storedCopyright.remove)
  const { tap } = openScreen(QxCopyRight, '/pages/index/index/index', {})
  await tap(all.company_name)
  expect(topScreen.value.path).toBe('/otherpages/webview/webview')
  expect(decodeURIComponent(topScreen.value.query.link ?? '')).toBe(address)
})
