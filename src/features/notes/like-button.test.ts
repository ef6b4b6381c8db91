/*
 * Mounts the like button with notes read through the contract and checks its text: the sum of both
 * like counts (20 + 3 = 23), or nothing when the note hides it or the button is `plain`.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { notesPage } from './contract'
import LikeButton from './like-button.vue'

const likes = { initial_dianzan_num: 20, dianzan_num: 3 }

test.each([
  ['a note that shows its likes', { ...likes, is_show_dianzan_num: 1 }, false, '23'],
  ['a note that hides them', likes, false, ''],
  ['the bar below a note', { ...likes, is_show_dianzan_num: 1 }, true, ''],
])('on %s, the button to like it reads “%s”', (_, fields, plain, text) => {
  // `readAs` completes the note from the contract, where `is_show_dianzan_num` is 0 unless a case
  // sets it.
  const note = readAs({ list: [fields] }, notesPage.data)?.list[0]
  expect(mount(LikeButton, { note, plain }).textContent.trim()).toBe(text)
})
