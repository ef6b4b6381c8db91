/*
 * Mounts note cards with sparse notes, completed by `readAs` from the contract's defaults, and
 * checks their pictures, labels and slot content.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import NoteCard from './note-card.vue'
import { notesPage } from './contract'

// Both cases have the same two paths in `cover_img`; type 0 shows just the first of them.
test.each([
  [1, ['a.png', 'b.png']],
  [0, ['a.png']],
])('a note with the cover type %i shows %j', (cover_type, names) => {
  const data = readAs(
    { list: [{ note_id: 1, cover_type, cover_img: 'upload/a.png,upload/b.png' }] },
    notesPage.data,
  )
  const page = mount(NoteCard, { note: data?.list[0] })
  // Only the last part of each address is compared, so the test doesn't depend on the host or
  // folder put before it.
  expect([...page.querySelectorAll('img')].map(({ src }) => src.split('/').at(-1))).toEqual(names)
})

test('a note has a mark for each of its labels', () => {
  // The empty part between two commas gets no mark, and a note without labels has none at all.
  const labels = ['粒大,,色正', ''].map((goods_highlights) => {
    const data = readAs({ list: [{ note_id: 1, goods_highlights }] }, notesPage.data)
    const marks = mount(NoteCard, { note: data?.list[0] }).querySelectorAll('.note-labels span')
    return [...marks].map(({ textContent }) => textContent)
  })
  expect(labels).toEqual([['粒大', '色正'], []])
})

test('a note without a date and readers can still be liked', () => {
  const data = readAs({ list: [{ note_id: 1 }] }, notesPage.data)
  const [note] = data?.list ?? []
  // The text goes into the card's default slot, which must be rendered even though the dates and
  // the flag for showing readers are 0.
  const page = mount({ render: () => note && h(NoteCard, { note }, () => '点赞') })
  expect(page.querySelector('.note-card')?.textContent).toContain('点赞')
})
