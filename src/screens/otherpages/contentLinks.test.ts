/*
 * Opens four content screens at their own addresses, with canned answers, and reads what the top
 * screen would share. The title comes from the loaded content, except for the help list, whose
 * phrase is in none of the answers. The path has to equal the opened address, query included.
 */
import type { Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import HelpArticle from './help/detail/detail.vue'
import HelpList from './help/list/list.vue'
import Notice from './notice/detail/detail.vue'
import Note from './store_notes/note_detail/note_detail.vue'

test.each<[title: string, screen: Component, address: string]>([
  ['怎样下单', HelpArticle, '/otherpages/help/detail/detail?id=3'],
  ['帮助中心使你更加方便', HelpList, '/otherpages/help/list/list'],
  ['[公告]怎样下单', Notice, '/otherpages/notice/detail/detail?notice_id=3'],
  ['枸杞到货', Note, '/otherpages/store_notes/note_detail/note_detail?note_id=3'],
])('friends who get a link read “%s”, and it leads to the same thing', async (title, screen, address) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  openScreen(screen, address, {
    'help/info': { title: '怎样下单' },
    'notice/info': { title: '怎样下单' },
    'notes/detail': { note_title: '枸杞到货', note_type: 'shop_said' },
  })
  // The title depends on an answer that is still on its way, so the whole object is polled. Other
  // fields in it are ignored.
  await expect.poll(() => topScreen.value.share?.()).toMatchObject({ title, path: address })
})
