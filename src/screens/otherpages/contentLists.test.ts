/*
 * Runs six paged lists through the same story: a full first page, then a second page that repeats
 * the last row of the first. The fake server takes the page size from the request, so the test
 * holds for whatever size a screen asks for. What counts is the number of rows on the page in the
 * end.
 */
import type { Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { chosenStore } from '@/features/stores/chosenStore'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Zones from '../controlSales/goodsPage/index.vue'
import TopicGoods from '../promotionpages/topics/detail/detail.vue'
import Stores from './index/storelist/storelist.vue'
import Courses from './liveList/liveList.vue'
import Notices from './notice/list/list.vue'
import Notes from './store_notes/note_list/note_list.vue'

const listed = (list: object[]) => ({ list })

test.each<
  [address: string, screen: Component, path: string, row: string, answer: (rows: object[]) => object]
>([
  ['/otherpages/notice/list/list', Notices, 'notice/page', '.notice-row', listed],
  ['/otherpages/index/storelist/storelist', Stores, 'store/page', '.store-row', listed],
  ['/otherpages/store_notes/note_list/note_list', Notes, 'notes/lists', '.note-card', listed],
  [
    '/promotionpages/topics/detail/detail?topic_id=3',
    TopicGoods,
    'topicgoods/page',
    '.topic-goods__card',
    listed,
  ],
  ['/otherpages/liveList/liveList', Courses, 'live/page', '.live-course', (data) => ({ code: 0, data })],
  ['/controlSales/goodsPage/index', Zones, 'salecontrol/lists', '.zone-card', (data) => ({ data })],
])('%s goes on after its first page, and shows once what has moved to the next one', async (...list) => {
  const [address, screen, path, row, answer] = list
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The chosen store has a row of its own.
  chosenStore.remove()
  let size = 0
  const { page } = openScreen(screen, address, {
    'notes/group': { code: 0, data: [] },
    [path]: (fields) => {
      size = Number(fields.page_size)
      // With a page_size of 10, page 1 holds ids 1 to 10, and a later page holds 10 and 11. That
      // is what a customer gets when a new entry pushes the list down by one between two requests.
      const [first, count] = fields.page === '1' ? [1, size] : [size, 2]
      const ids = Array.from({ length: count }, (_, index) => first + index)
      return answer(
        ids.map((id) => ({ id, store_id: id, note_id: id, course_id: id, is_top: 1, goods_attr_format: {} })),
      )
    },
  })
  // Of 12 rows sent, 11 may show, and 11 - 10 is 1. A repeated row would give 2, and a list that
  // stops after its first page 0. Before the first request, size is 0 and the polling goes on.
  await expect.poll(() => size && page.querySelectorAll(row).length - size).toBe(1)
})
