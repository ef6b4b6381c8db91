import { expect, test } from 'vitest'
import { mount } from '@/platform/mount'
import { noMenuEntry, usualMemberIndex } from '@/features/member/contract'
import MenuList from './MenuList.vue'

test.each([
  ['0', false],
  ['', false],
  ['1', true],
])('with a gap of "%s", the entries of the menu lie apart: %s', (insertGap, apart) => {
  const menuList = [{ ...noMenuEntry, text: '收货地址', url: '/otherpages/member/address/address' }]
  const layout = { ...usualMemberIndex, topStyle: 'custom', menuStyle: 'list', menuList, insertGap }
  const page = mount(MenuList, { layout })
  expect(page.querySelector('nav')?.matches('.menu-list--apart')).toBe(apart)
})
