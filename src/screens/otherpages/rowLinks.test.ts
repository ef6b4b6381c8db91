/*
 * Opens three lists that have the same two titles and taps the second row in each, to check that
 * it leads to the details of that row and not of the first. Each case brings its own screen,
 * answers, expected text and expected address, so a further list only needs another entry in the
 * table.
 */
import type { Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import LiveList from './liveList/liveList.vue'
import NoticeList from './notice/list/list.vue'
import NoteList from './store_notes/note_list/note_list.vue'

/**
 * The offset fixes the moment, whatever the zone of the machine. The division turns milliseconds
 * into seconds.
 */
const start_time = Date.parse('2026-03-05T09:07:02+08:00') / 1000
const titles = ['春节放假', '满百包邮']
/**
 * `1 - index` gives 1 for the first notice and 0 for the second, so 置顶 is expected before 春节放假
 * only.
 */
const notices = titles.map((title, index) => ({ id: index + 1, title, is_top: 1 - index }))
const notes = titles.map((note_title, index) => ({ note_id: index + 1, note_title }))
const courses = titles.map((course_name, index) => ({ course_id: index + 1, course_name, start_time }))

test.each<[address: string, list: Component, answers: Record<string, object>, text: string, to: string]>([
  [
    '/otherpages/notice/list/list',
    NoticeList,
    { 'notice/page': { list: notices } },
    '置顶春节放假满百包邮',
    '/otherpages/notice/detail/detail?notice_id=2',
  ],
  [
    '/otherpages/store_notes/note_list/note_list',
    NoteList,
    { 'notes/group': [], 'notes/lists': { list: notes } },
    '满百包邮',
    '/otherpages/store_notes/note_detail/note_detail?note_id=2',
  ],
  [
    '/otherpages/liveList/liveList',
    LiveList,
    { 'live/page': courses },
    '满百包邮开始时间：2026-03-05 09:07:02',
    '/otherpages/webview/webview?course_id=2',
  ],
])('the second row of %s leads to its own details', async (address, list, answers, text, to) => {
  // The switches of the app are all reported as on, so no screen is held back by a setting that
  // the answers don't include.
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, shows } = openScreen(list, address, answers)
  await shows(text)
  // Rows are found by the title of the second entry, so the test doesn't depend on other buttons
  // that come before them.
  const rows = [...page.querySelectorAll('button')].filter(({ textContent }) =>
    textContent.includes('满百包邮'),
  )
  rows[0]?.click()
  expect(formatAddress(topScreen.value)).toBe(to)
})
