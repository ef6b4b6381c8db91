/*
 * Feeds malformed and half-right settings to `readSettings` and checks that each field is
 * converted or falls back to its usual value.
 */
import { expect, test } from 'vitest'
import { noLink, readSettings } from './settings'

const usual = { showType: 4, textColor: 'grey', link: noLink, list: [{ title: '', imgWidth: 0 }] }

test.each([
  { given: 'rubbish', read: {} },
  { given: { showType: '5', textColor: '' }, read: { showType: 5, textColor: '' } },
  { given: { showType: '', textColor: { r: 1 }, link: [], list: 'none' }, read: {} },
  {
    given: { showType: 'NaN', link: { wap_url: null, mobile: 400 } },
    read: { link: { ...noLink, mobile: '400' } },
  },
  {
    given: { list: [null, 'x', { title: 2024, imgWidth: '690', other: 1 }] },
    read: { list: [{ title: '2024', imgWidth: 690 }] },
  },
])('reads $given as far as it makes sense', ({ given, read }) => {
  // The usual `list` only shows what an item looks like, so without a given list the result is
  // empty.
  expect(readSettings(given, usual)).toEqual({ ...usual, list: [], ...read })
})
