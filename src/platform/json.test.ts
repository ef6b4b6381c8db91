/*
 * Reads many kinds of input with one example record, and compares each result with what an empty
 * input would give.
 */
import { expect, test } from 'vitest'
import { anything, asSent, oneOrMore, optional, partOf, readAs } from './json'

const usual = {
  count: 4,
  colour: 'grey',
  shown: true,
  own: false,
  link: { url: '', mobile: '' },
  list: [{ title: '', width: 0 }],
  images: [''],
  ids: [0],
  words: oneOrMore({ text: '' }),
  status: asSent,
  right: optional({ text: '' }),
  update: partOf({ text: '', count: 0, right: optional({ text: '' }) }),
  raw: anything,
}
/**
 * Plain fields fall back to the example's value, but lists become empty: their example item only
 * describes items. Optional records are then absent.
 */
const nothing = {
  ...usual,
  list: [],
  images: [],
  ids: [],
  words: [],
  right: undefined,
  update: undefined,
  raw: undefined,
}

// `read` names only the fields that differ from `nothing`. An empty `count` stays 4, because ''
// isn't a number. The record { 1: 'b', 0: 'a', 4: 'c' } becomes a list in the order of its
// positions, without gaps. In the JSON text, the 19 digits of `status` become text, while the
// decimal fraction and the digits inside a string are left alone.
test.each([
  { given: 'rubbish', read: {} },
  { given: { count: '5', colour: '', shown: '0' }, read: { count: 5, colour: '', shown: false } },
  { given: { count: '', colour: { r: 1 }, shown: {}, own: [], link: [], list: 'none' }, read: {} },
  { given: { own: { id: 7 } }, read: { own: true } },
  { given: { count: 'NaN', link: { url: null, mobile: 400 } }, read: { link: { url: '', mobile: '400' } } },
  {
    given: { list: [null, 'x', { title: 2024, width: '690', other: 1 }] },
    read: { list: [{ title: '2024', width: 690 }] },
  },
  { given: { images: { 1: 'b', 0: 'a', 4: 'c' }, ids: {} }, read: { images: ['a', 'b', 'c'] } },
  { given: { images: { total: 12, data: ['a'] } }, read: { images: ['a'] } },
  { given: { images: ['a', null, 7, {}], ids: ['3', 'x', 4] }, read: { images: ['a', '7'], ids: [3, 4] } },
  {
    given: { link: '{"url":"/a"}', list: '[{"title":"b"}]' },
    read: { link: { url: '/a', mobile: '' }, list: [{ title: 'b', width: 0 }] },
  },
  {
    given: '{"raw":[0.30000000000000004,"a:1234567890123456789,\\""],"status":6222021234567890123}',
    read: { raw: [0.30000000000000004, 'a:1234567890123456789,"'], status: '6222021234567890123' },
  },
  { given: { status: '19', right: {} }, read: { status: '19', right: { text: '' } } },
  { given: { status: [19], right: [] }, read: {} },
  { given: { update: { text: 3, right: null } }, read: { update: { text: '3', right: undefined } } },
  { given: { words: { text: 3 } }, read: { words: [{ text: '3' }] } },
  { given: { words: [{ text: 'a' }, { text: 'b' }] }, read: { words: [{ text: 'a' }, { text: 'b' }] } },
  { given: { raw: { any: [1] } }, read: { raw: { any: [1] } } },
])('reads what is usable in $given', ({ given, read }) => {
  // An update must not contain `count` when none was sent: a 0 from the example would fail here.
  expect(readAs(given, usual)).toEqual({ ...nothing, ...read })
})
