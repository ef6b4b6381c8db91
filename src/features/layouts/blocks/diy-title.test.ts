/*
 * Checks which controls a heading shows and where they lead. The tests first build the stack of
 * open screens, because the left control depends on it: on a pushed page it goes back or follows
 * its link, and on a tab it needs a link to show at all. The screens are shared state, so tests
 * that leave them changed for others reset them.
 */
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import { openScreens, parseAddress, push, relaunch, topScreen } from '@/platform/screens'
import DiyTitle from './diy-title.vue'

const home = '/pages/index/index/index'
const diy = '/otherpages/diy/diy/diy'
const news = '/otherpages/notice/list/list'
const link = { name: '公告', wap_url: news }

// Without `leftText`, the name of the link stands in, and without a link, “返回”. A text never
// decides the destination: only the link does.
test.each([
  ['a page', {}, '返回', home],
  ['a page, in other words', { leftText: '上一页' }, '上一页', home],
  ['a page, to a link without a text', { leftLink: link }, '公告', news],
  ['a page, to a link with a text', { leftText: '动态', leftLink: link }, '动态', news],
])('on %s, the left control of a heading leads there', (_, settings, text, place) => {
  // Home lies below the page, so going back must end there.
  relaunch(parseAddress(home))
  push(parseAddress(diy))
  const page = mount(DiyTitle, { value: readAs({ title: '专区', ...settings }, blockSettings.Title) })
  const left = page.querySelector<HTMLElement>('.diy-title__left')
  expect(left?.textContent.trim()).toBe(text)
  left?.click()
  expect(openScreens.value.at(-1)?.path).toBe(place)
})

test('on a tab, a heading only has a left control with a link', () => {
  relaunch(parseAddress(home))
  // Marks the open screen as a tab. The relaunch afterwards replaces this screen and the mark with
  // it.
  Object.assign(topScreen.value, { window: { tab: true } })
  onTestFinished(() => relaunch(parseAddress('/')))
  const controls = [{ leftText: '上一页' }, { leftLink: link }].map((settings) =>
    mount(DiyTitle, { value: readAs(settings, blockSettings.Title) }).querySelector('.diy-title__left'),
  )
  expect(controls.map((control) => control?.textContent.trim())).toEqual([undefined, '公告'])
})

test('a heading has no control at its right once the staff have removed its words', () => {
  // The page editor keeps the link of that control.
  const page = mount(DiyTitle, { value: readAs({ title: '专区', rightLink: link }, blockSettings.Title) })
  expect(page.querySelector('.diy-title__right')).toBe(null)
})

test('a heading and the control beside it each lead to their own screen', () => {
  onTestFinished(() => relaunch(parseAddress('/')))
  const settings = { title: '专区', link: { wap_url: diy }, rightText: '更多', rightLink: link }
  const page = mount(DiyTitle, { value: readAs(settings, blockSettings.Title) })
  // Each control starts from home again, so the second path can't be a leftover of the first tap.
  const places = ['.diy-title__title button', '.diy-title__right'].map((control) => {
    relaunch(parseAddress(home))
    page.querySelector<HTMLElement>(control)?.click()
    return topScreen.value.path
  })
  expect(places).toEqual([diy, news])
})
