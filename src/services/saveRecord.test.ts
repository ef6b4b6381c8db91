/*
 * Saves a record while every `fetch` fails, so that `saveRecord` has to judge by the list whether
 * the record has arrived. Each case gives the list a single row, and what the user entered stays
 * the same, so the outcome depends on that row and the `id`. The list is a plain function that
 * doesn't use `fetch`, which is why the count of calls covers the saving alone.
 */
import { expect, test, vi } from 'vitest'
import { endpoint, typed } from './endpoint'
import { saveRecord } from './saveRecord'

interface Address {
  name: string
  mobile: string
  is_default: number
}
const add = endpoint('/api/address/add', { fields: typed<Address>() })
const edit = endpoint('/api/address/edit', { fields: typed<Address & { id: number | string }>() })

/**
 * `is_default` is 0 on purpose: `saveRecord` accepts any saved value in the place of a 0, while
 * the other two entries have to match exactly.
 */
const wish = { name: '周康宁', mobile: '13800138000', is_default: 0 }

// The columns are the name, the expected result, the `id` of the edited record (0 for a new one)
// and the row in the list. In the second case the row has `is_default` 1 where 0 was entered, and
// still counts. In the last, all entries match, but the row's id 7 isn't the edited 8.
test.each([
  ['a new record that the list has', true, 0, { ...wish, id: 7 }],
  ['one that the shop has made the default', true, 0, { ...wish, id: 7, is_default: 1 }],
  ['one of which the list only has a part', false, 0, { ...wish, id: 7, mobile: '13900139000' }],
  ['a changed record', true, 7, { ...wish, id: 7 }],
  ['a changed record, while a different one has the same entries', false, 8, { ...wish, id: 7 }],
])('if the answer gets lost, %s counts as saved: %s', async (_, isSaved, id, row) => {
  // A rejected `fetch` stands for a lost answer. The mock is made anew for each case, so its calls
  // start from zero.
  const sent = vi.fn((_address: string, _options: RequestInit) => Promise.reject(new TypeError()))
  vi.stubGlobal('fetch', sent)
  const list = async () => ({
    code: 0,
    message: '',
    timestamp: 0,
    answered: true,
    lost: false,
    data: { list: [row], count: 1, page_count: 1 },
  })
  const reply = await saveRecord(id, add, edit, list)(wish)
  expect(reply.code === 0).toBe(isSaved)
  // The check against the list must not lead to a second request, whether it finds the record or
  // not.
  expect(sent).toHaveBeenCalledOnce()
  // The shop's base address comes before the path, hence `toContain`.
  expect(sent.mock.calls[0]?.[0]).toContain(id ? '/api/address/edit' : '/api/address/add')
})
