import { expect, test } from 'vitest'
import { readRecord } from './json'

const usual = {
  count: 4,
  colour: 'grey',
  shown: true,
  link: { url: '', mobile: '' },
  list: [{ title: '', width: 0 }],
}

test.each([
  { given: 'rubbish', read: {} },
  { given: { count: '5', colour: '', shown: '0' }, read: { count: 5, colour: '', shown: false } },
  { given: { count: '', colour: { r: 1 }, link: [], list: 'none' }, read: {} },
  { given: { count: 'NaN', link: { url: null, mobile: 400 } }, read: { link: { url: '', mobile: '400' } } },
  {
    given: { list: [null, 'x', { title: 2024, width: '690', other: 1 }] },
    read: { list: [{ title: '2024', width: 690 }] },
  },
])('reads $given as far as it makes sense', ({ given, read }) => {
  expect(readRecord(given, usual)).toEqual({ ...usual, list: [], ...read })
})
