/*
 * Covers the list of notes and the screen of a single note: enlarging pictures, choosing a group,
 * the buttons for each kind of note, likes, and links to goods. The tests on coming back change
 * the entries of `answers` while the screen is open, then call `comeBack` to have them loaded.
 * Likes are checked against three sources: the note's own counts, 'isDianzan' for the member's
 * state, and the answers to adding or deleting a like.
 */
import { expect, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import { openPopups } from '@tests/openPopups'
import NoteDetail from './note_detail/note_detail.vue'
import NoteList from './note_list/note_list.vue'

test('a tap on the second picture in a note enlarges that one', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const content = '<p>冷藏药品装箱前</p><img src="/a.png"><img src="/b.png">'
  const { page, shows } = openScreen(
    NoteDetail,
    '/otherpages/store_notes/note_detail/note_detail?note_id=2',
    {
      'notes/detail': { note_type: 'shop_said', note_content: content },
    },
  )
  await shows('冷藏药品装箱前')
  // The selector looks at the end of the address only, so it still matches if something is put in
  // front of the path.
  page.querySelector<HTMLElement>('img[src$="b.png"]')?.click()
  // The index counts from 0, so 1 is the second picture, and both must be in the list to leaf
  // through. The limit is far above the usual one second of a poll.
  await expect
    .poll(() => openPopups()[0]?.props, { timeout: 20_000 })
    .toMatchObject({ index: 1, urls: { length: 2 } })
})

test('the list of notes follows the chosen group, and keeps it when the user comes back', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const groups = [
    { group_id: 3, group_name: '新品推荐' },
    { group_id: 5, group_name: '经营指南' },
  ]
  const answers: Record<string, object> = { 'notes/group': groups, 'notes/lists': { list: [] } }
  const { sentTo, tap, comeBack, page } = openScreen(
    NoteList,
    '/otherpages/store_notes/note_list/note_list',
    answers,
  )
  // Only the latest request counts, because the list is asked for again after each change of
  // group.
  const asked = () => sentTo('notes/lists').at(-1)?.group_id
  const chosen = () => page.querySelector('[role=tab][aria-selected=true]')?.textContent.trim()
  // Nothing has been tapped yet, so the first group, 3, is chosen by default.
  await expect.poll(asked).toBe('3')
  await tap('经营指南')
  await expect.poll(asked).toBe('5')
  // The new names end in 2, so seeing 经营指南2 proves that the groups have loaded again. The ID is
  // still 5, and the choice has to hold on to that rather than to the name.
  answers['notes/group'] = groups.map((group) => ({ ...group, group_name: `${group.group_name}2` }))
  comeBack()
  await expect.poll(chosen).toBe('经营指南2')
  expect(asked()).toBe('5')

  // The staff have removed the group meanwhile.
  answers['notes/group'] = groups.slice(0, 1)
  comeBack()
  // Group 5 is gone, so the choice falls back to the first one that is left.
  await expect.poll(asked).toBe('3')
})

// 购买 needs both the kind 'goods_item' and some goods. In a 'shop_said' note the goods are a button
// of their own, which comes before 点赞.
test.each([
  ['goods_item', [{ sku_id: 5, goods_name: '枸杞子' }], '点赞 购买'],
  ['goods_item', [], '点赞'],
  ['shop_said', [{ sku_id: 5, goods_name: '枸杞子' }], '枸杞子 点赞'],
])('a note of the kind %s about %j has the buttons %s', async (note_type, goods_list, names) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, shows } = openScreen(
    NoteDetail,
    '/otherpages/store_notes/note_detail/note_detail?note_id=2',
    {
      'notes/detail': { note_type, goods_list, note_title: '枸杞到货', note_content: '<p>产地直采</p>' },
    },
  )
  await shows('产地直采')
  // The shop chooses whether an introduction of goods has a title. These have none.
  expect(page.querySelectorAll('h2')).toHaveLength(note_type === 'shop_said' ? 1 : 0)
  const buttons = [...page.querySelectorAll('button')]
  expect(buttons.map((each) => each.ariaLabel ?? each.textContent.trim()).join(' ')).toBe(names)
})

test('a note shows whether the member likes it, even if that has changed elsewhere, and doesn’t count a refused like', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The number shown is the sum of both counts, 20 + 3 = 23.
  const likes = { is_show_dianzan_num: 1, initial_dianzan_num: 20, dianzan_num: 3 }
  // A refused like still has the code 0. Only `data` tells the outcome, 0 for refused and 1 for
  // done, so the screen can't go by the code alone.
  const answers: Record<string, object> = {
    'notes/detail': { note_id: 2, note_type: 'shop_said', note_content: '<p>产地直采</p>', ...likes },
    isDianzan: { code: 0, data: 0 },
    'record/add': { code: 0, data: 0, message: '点赞已关闭' },
    'record/delete': { code: 0, data: 1 },
  }
  const { page, text, shows, tap, comeBack, sentTo } = openScreen(
    NoteDetail,
    '/otherpages/store_notes/note_detail/note_detail?note_id=2',
    answers,
  )
  const state = () =>
    [...page.querySelectorAll('.like-button')].map(
      (button) => `${button.ariaPressed} ${button.textContent.trim()}`,
    )
  await shows('产地直采')
  // The member's state has to be asked for before the tap, or a late answer could change the
  // button during the check.
  await expect.poll(() => sentTo('isDianzan').length).toBeGreaterThan(0)
  notice.title = ''
  await tap('点赞')
  await expect.poll(() => notice.title).toBe('点赞已关闭')
  // There are two like buttons, and only the first has a number. Both must stay unpressed, and the
  // number must not rise to 24.
  await expect.poll(state).toEqual(['false 23', 'false '])
  // The shop shows the likes of this note, but not how often it was read.
  expect(text()).not.toContain('阅读')
  answers.isDianzan = { code: 0, data: 1 }
  comeBack()
  // The member's state has changed but the counts of the note haven't, so the number remains 23.
  await expect.poll(state).toEqual(['true 23', 'true '])
  await tap('点赞')
  // Taking the like back succeeds this time and lowers the number by one, without another answer
  // for the note.
  await expect.poll(state).toEqual(['false 22', 'false '])
})

test('a like still shows if the member has tried to take it back without a connection', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { control, shows, tap, sentTo } = openScreen(
    NoteDetail,
    '/otherpages/store_notes/note_detail/note_detail?note_id=8',
    {
      'notes/detail': { note_id: 8, note_type: 'shop_said', note_content: '<p>产地直采</p>' },
      isDianzan: { code: 0, data: 1 },
      'record/delete': () => Promise.reject(new TypeError('lost')),
    },
  )
  await shows('产地直采')
  const like = await control('点赞')
  await expect.poll(() => like.ariaPressed).toBe('true')
  // The count is taken before the tap, so that the poll below can tell a new question about the
  // like from the earlier ones.
  const asked = sentTo('isDianzan').length
  notice.title = ''
  await tap('点赞')
  // After the lost request the screen asks for the state again. The button is only checked once
  // that has happened and the notice about the network has appeared.
  await expect.poll(() => sentTo('isDianzan').length).toBeGreaterThan(asked)
  await expect.poll(() => notice.title).toMatch(/网络/)
  expect(like.ariaPressed).toBe('true')
})

test('each of the goods in a note leads to its own screen', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The IDs are 5 and 6, so 菊花, the second, has to open the goods with 6.
  const goods_list = ['枸杞子', '菊花'].map((goods_name, index) => ({ sku_id: index + 5, goods_name }))
  const { tap } = openScreen(NoteDetail, '/otherpages/store_notes/note_detail/note_detail?note_id=2', {
    'notes/detail': { note_type: 'shop_said', goods_list },
  })
  await tap('菊花')
  expect(topScreen.value).toMatchObject({ path: '/pages/goods/detail/detail', query: { sku_id: '6' } })
})
