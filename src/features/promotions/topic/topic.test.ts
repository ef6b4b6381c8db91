/*
 * Checks that the end of a period shows its own day, even at 23:59:59, the last second before the
 * next one.
 */
import { expect, test } from 'vitest'
import { noTopic } from './contract'
import { topicPeriod } from './topic'

test('a campaign names its first and its last day', () => {
  const [start_time = 0, end_time = 0] = ['2026-03-05T00:00:00', '2026-03-08T23:59:59'].map(
    (time) => new Date(time).getTime() / 1000,
  )
  expect(topicPeriod({ ...noTopic, start_time, end_time })).toBe('2026-03-05~2026-03-08')
})
