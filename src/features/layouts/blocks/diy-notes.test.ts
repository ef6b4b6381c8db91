/*
 * Checks what the notes block shows of each note, what stands above the list and what it asks of
 * the shop. Most tests answer every fetch with a fixed list and poll, since cards only appear
 * after the load. The last one uses `openScreen` instead, whose `sentTo` gives the fields of each
 * request.
 */
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import { openScreen } from '@tests/openScreen'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import DiyNotes from './diy-notes.vue'

/**
 * Half past midnight at +08:00 is still the day before in UTC, so a date formatted in UTC would
 * show the wrong day. The reads shown are the sum of both numbers, 30 + 4 = 34.
 */
const note = {
  status: 1,
  note_type: 'goods_item',
  note_abstract: '产地直采',
  goods_highlights: '粒大',
  create_time: Date.parse('2026-03-05T00:30+08:00') / 1000,
  initial_read_num: 30,
  read_num: 4,
}
const open = { ...note, note_id: 1, note_title: '枸杞', is_show_release_time: 1, is_show_read_num: 1 }
/**
 * Lacks both `is_show` flags, so its date and reads stay hidden even when the block turns them on.
 */
const closed = { ...note, note_id: 2, note_title: '菊花' }

test.each([
  [{ notesLabel: true }, '枸杞 粒大 #单品介绍#产地直采', '菊花 粒大 #单品介绍#产地直采'],
  [{ uploadTime: true }, '枸杞 #单品介绍#产地直采 2026-03-05', '菊花 #单品介绍#产地直采'],
  [{ readNum: true }, '枸杞 #单品介绍#产地直采 阅读 34', '菊花 #单品介绍#产地直采'],
])('a block with %j shows that, except for notes that hide it', async (settings, ...texts) => {
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: { list: [open, closed] } })))
  const page = mount(DiyNotes, { value: readAs(settings, blockSettings.Notes) })
  const shown = () =>
    [...page.querySelectorAll('article')].map((card) =>
      [...card.children]
        .map(({ textContent }) => textContent.trim())
        .filter(Boolean)
        .join(' '),
    )
  await expect.poll(shown).toEqual(texts)
})

test.each([
  [{}, ''],
  [{ list: { title: '掌柜笔记' } }, '掌柜笔记'],
  [{ listMore: { title: '全部' } }, '全部'],
])('above notes with %j stands “%s”', async (settings, text) => {
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: { list: [open] } })))
  const page = mount(DiyNotes, { value: readAs(settings, blockSettings.Notes) })
  // The list must be there first: before it has loaded, a missing heading would prove nothing.
  await expect.poll(() => page.querySelector('article')).not.toBe(null)
  const parts = page.querySelectorAll('.diy-notes__head > *')
  expect([...parts].map(({ textContent }) => textContent.trim())).toEqual(text ? [text] : [])
})

test('only published notes show', async () => {
  const list = [{ ...closed, status: 0 }, open]
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: { list } })))
  const page = mount(DiyNotes, { value: readAs({}, blockSettings.Notes) })
  await expect
    .poll(() => [...page.querySelectorAll('h2 button')].map(({ textContent }) => textContent.trim()))
    .toEqual(['枸杞'])
})

// Chosen ids only count with the source “diy”: they are then sent joined by commas with a page
// size of 0. Without it they are ignored, and the size is `goodsCount` or else 3.
test.each([
  [{ goodsCount: 2 }, { page_size: '2' }],
  // The page editor keeps the notes that were chosen before.
  [{ goodsId: ['3', '5'] }, { page_size: '3' }],
  [
    { sources: 'diy', goodsId: ['3', '5'] },
    { page_size: '0', goods_id_arr: '3,5' },
  ],
])('a block of notes with %j asks the shop for %j', async (settings, fields) => {
  const value = readAs(settings, blockSettings.Notes)
  const { sentTo } = openScreen(() => h(DiyNotes, { value }), '/otherpages/diy/diy/diy?name=a', {})
  const asked = () => sentTo('notes/lists')[0]
  await expect.poll(asked).toMatchObject(fields)
  // `toMatchObject` lets extra fields pass, so this makes sure that ids are absent where none are
  // expected.
  expect(asked()?.goods_id_arr).toBe('goods_id_arr' in fields ? fields.goods_id_arr : undefined)
})
