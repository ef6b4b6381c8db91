/*
 * Drives `useRegionColumns` without a component, against a stubbed `fetch` that answers from a
 * small tree of regions. A test can queue a single different answer, after which the tree answers
 * again. Results are read from `chosen`, `columns` and `state`. Each call of `useRegionColumns`
 * has its own cache of lists, so a test never gets regions that another one loaded.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { Region } from './contract'
import { useRegionColumns } from './useRegionColumns'

/**
 * The keys are the ids of the parents. City 21 has no entry, so it gets an empty list, like a city
 * without districts.
 */
const below: Partial<Record<string, Region[]>> = {
  0: [
    { id: 1, name: '甲省' },
    { id: 2, name: '乙省' },
  ],
  1: [{ id: 11, name: '甲市' }],
  2: [
    { id: 21, name: '乙市' },
    { id: 22, name: '丙市' },
  ],
  11: [{ id: 111, name: '甲区' }],
  22: [{ id: 221, name: '丙区' }],
}

const answer = (body: object) => new Response(JSON.stringify(body))

const asked = vi.fn<(address: string, options: { body: string }) => Promise<Response>>()

beforeEach(() => {
  vi.stubGlobal('fetch', asked)
  // The reset also drops queued answers that a test didn't use up, which would otherwise reach the
  // next one.
  asked.mockReset().mockImplementation((_, { body }) => {
    const pid = new URLSearchParams(body).get('pid') ?? ''
    return Promise.resolve(answer({ code: 0, data: below[pid] ?? [] }))
  })
})

// Ids are compared as texts, so '2' finds region 2. No district is wanted here, so the first one,
// 221, is chosen.
it('preselects regions given as numbers or texts', async () => {
  const { load, chosen } = useRegionColumns()
  await load(0, ['2', 22])
  expect(chosen.value).toEqual([2, 22, 221])
})

it('stops at a region without any below it', async () => {
  const { load, chosen, columns, state } = useRegionColumns()
  await load(0, [2, 21])
  expect(chosen.value).toEqual([2, 21])
  expect(columns.value[2]).toEqual([])
  expect(state.value).toBe('ready')
})

it.each([
  [{ code: 0, data: '' }, 'ready'],
  [{ code: -1, message: '暂无数据' }, 'ready'],
  [{ code: -1, message: '', data: [] }, 'ready'],
  [{ code: -1, message: '系统繁忙', data: [] }, 'lost'],
  [{ code: 429, message: 'Too Many Requests' }, 'lost'],
])('asked for the districts of a city, the shop answers %j: %s', async (body, found) => {
  // With the choice set by hand, `load(2)` asks only for the districts of 22. Province and city
  // stay chosen either way; just the state tells a city without districts from a failed request.
  const { load, chosen, state } = useRegionColumns()
  chosen.value = [2, 22]
  asked.mockResolvedValueOnce(answer(body))
  await load(2)
  expect([state.value, chosen.value]).toEqual([found, [2, 22]])
})

it('drops an answer after a newer choice', async () => {
  const { load, chosen, columns } = useRegionColumns()
  // This caches the lists below 0, 1 and 11. Of the two choices that follow, only region 2
  // therefore sends a request, and it gets the delayed answer.
  await load()
  let answerLate = () => {}
  asked.mockReturnValueOnce(
    new Promise((resolve) => (answerLate = () => resolve(answer({ code: 0, data: below[2] })))),
  )
  chosen.value = [2]
  const late = load(1)
  chosen.value = [1]
  await load(1)
  // The second `load` has called `begin` by now, so the first one finds that it isn't the newest
  // and returns before it changes `columns` or `chosen`.
  answerLate()
  await late
  expect(chosen.value).toEqual([1, 11, 111])
  expect(columns.value[1]).toEqual(below[1])
})

it('retries a lost, refused or malformed list', async () => {
  const { load, retry, chosen, state } = useRegionColumns()
  await load()
  chosen.value = [2]
  // A refusal or a missing list can pass for a city without districts, but not for a province
  // without cities, so these leave the state at 'lost'.
  const bodies = [
    { code: -1, data: [] },
    { code: 0, data: '' },
  ]
  for (const lost of [
    Promise.reject(new TypeError()),
    ...bodies.map((body) => Promise.resolve(answer(body))),
  ]) {
    asked.mockReturnValueOnce(lost)
    await load(1, [2, 22])
    expect(state.value).toBe('lost')
  }
  // Repeats the last `load(1, [2, 22])`, with the wanted city, and the tree answers this time.
  await retry()
  expect(chosen.value).toEqual([2, 22, 221])
})
