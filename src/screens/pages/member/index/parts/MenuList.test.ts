/*
 * Checks the menu's entries: their spacing, their icons and where they lead. Spacing is read from
 * a mounted list, whereas taps need an opened screen whose navigation can be observed in the top
 * screen.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { noMenuEntry, usualMemberIndex } from '@/features/member/contract'
import { mount } from '@tests/mount'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import MenuList from './MenuList.vue'

/**
 * The rules for the menu give no entries in the palace style or below a default header, so both
 * settings are needed for a layout with a menu.
 */
const looks = { ...usualMemberIndex, topStyle: 'custom', menuStyle: 'list' }

// Both "0" and an empty text mean no gap, although "0" is a truthy string.
test.each([
  ['0', false],
  ['', false],
  ['1', true],
])('with a gap of "%s", the entries of the menu lie apart: %s', (insertGap, apart) => {
  const menuList = [{ ...noMenuEntry, text: '收货地址', url: '/otherpages/member/address/address' }]
  const page = mount(MenuList, { layout: { ...looks, menuList, insertGap } })
  expect(page.querySelector('nav')?.matches('.menu-list--apart')).toBe(apart)
})

test('each entry of the menu has its icon, and leads where the shop’s staff want', async () => {
  const menuList = [
    {
      ...noMenuEntry,
      text: '待付款',
      url: '/pages/order/list/list?status=waitpay',
      img: 'upload/menu/pay.png',
    },
    { ...noMenuEntry, text: '采购指南', url: 'https://guide.example/' },
    { ...noMenuEntry, text: '营业时间 9:00–18:00', img: 'upload/menu/time.png' },
  ]
  const layout = { ...looks, menuList }
  const { page, tap } = openScreen({ render: () => h(MenuList, { layout }) }, '/pages/member/index/index', {})
  const entries = [...page.querySelectorAll('.menu-list__entry')]
  const iconOf = (entry: Element) => entry.querySelector('img')?.src.split('/').at(-1)
  // An entry with an address is a button, and one without is plain text that can't be tapped. The
  // second entry sets no picture, so it has no icon.
  expect(entries.map((entry) => [entry.tagName, iconOf(entry)])).toEqual([
    ['BUTTON', 'pay.png'],
    ['BUTTON', undefined],
    ['SPAN', 'time.png'],
  ])
  await tap('待付款')
  expect(topScreen.value).toMatchObject({ path: '/pages/order/list/list', query: { status: 'waitpay' } })
  await tap('采购指南')
  // The outside address travels inside the address of a screen of the app. Decoding twice uncovers
  // it even if it was encoded on two levels, and does no harm to this one if it was encoded once.
  expect(decodeURIComponent(decodeURIComponent(formatAddress(topScreen.value)))).toContain(
    'https://guide.example/',
  )
})
