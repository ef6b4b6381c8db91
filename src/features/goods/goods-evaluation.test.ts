/*
 * Mounts the evaluation and star components and reads the finished DOM, so the cases fix what a
 * customer sees: the masked name, the spoken rating, the time and the pictures.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import GoodsEvaluation from './goods-evaluation.vue'
import StarRating from './star-rating.vue'

// A masked name keeps its first and last character around `***`. A single character would be both
// and give itself away, so `康` becomes `***` alone.
test.each([
  ['康宁大药房', 0, '康宁大药房'],
  ['康宁大药房', 1, '康***房'],
  ['康宁', 1, '康***宁'],
  ['康', 1, '***'],
])('%s, whose wish to stay unknown is %i, is called %s', (member_name, is_anonymous, name) => {
  const evaluation = {
    member_name,
    is_anonymous,
    member_headimg: '',
    create_time: 0,
    content: '',
    images: '',
  }
  expect(mount(GoodsEvaluation, { evaluation }).querySelector('strong')?.textContent).toBe(name)
})

test('a rating is read in stars, two points for each', () => {
  // Points are halved, so 7 gives 3.5 stars; 12 would give 6 but stops at 5.
  const names = [0, 7, 10, 12].map(
    (starCount) => mount(StarRating, { starCount }).querySelector('span')?.ariaLabel,
  )
  expect(names).toEqual(['0星', '3.5星', '5星', '5星'])
})

test('an evaluation says when it was written, and shows its pictures', () => {
  // `Date.parse` counts milliseconds, `create_time` seconds.
  const evaluation = {
    member_name: '康宁',
    is_anonymous: 0,
    member_headimg: '',
    create_time: Date.parse('2026-03-05T09:30:00+08:00') / 1000,
    content: '效期新',
    images: 'upload/a.jpg,upload/b.jpg',
  }
  const page = mount(GoodsEvaluation, { evaluation })
  expect(page.querySelector('time')?.textContent).toBe('2026-03-05 09:30:00')
  const pictures = [...page.querySelectorAll<HTMLImageElement>('.picture-strip img')]
  expect(pictures.map(({ src }) => src.replace(/.*upload\/(\w).*/, '$1'))).toEqual(['a', 'b'])
})
