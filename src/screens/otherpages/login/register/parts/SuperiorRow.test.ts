/*
 * Mounts the row with a stubbed `fetch` in place of the salesman search and checks which superior
 * it hands out. In each test a ref plays the parent: the row emits a value, `update` stores it,
 * and the render function reads the ref, so the row gets it back as its new `modelValue`. The
 * first test types and taps, and the second holds back the answers to settle them out of order.
 */
import { expect, test, vi } from 'vitest'
import { h, ref } from 'vue'
import { wait } from '@/platform/wait'
import { mount } from '@tests/mount'
import SuperiorRow from './SuperiorRow.vue'
import { typedSuperior } from './registration'

const salesmen = [
  { salesman_id: 15, username: 'linxiao', nickname: '林晓' },
  { salesman_id: 16, username: 'linjiayi', nickname: '林佳怡' },
  { salesman_id: 17, username: 'heshuting', nickname: '何淑婷' },
]

test('a customer can choose any of the found salesmen, and another one afterwards', async () => {
  // Searches by nickname only, with the `key` of the form-encoded body: '林' finds 15 and 16, but
  // not 17.
  vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
    const key = new URLSearchParams(body).get('key') ?? ''
    return Response.json(salesmen.filter(({ nickname }) => nickname.includes(key)))
  })
  const superior = ref(typedSuperior())
  const update = (next: typeof superior.value) => void (superior.value = next)
  const page = mount({
    render: () => h(SuperiorRow, { modelValue: superior.value, 'onUpdate:modelValue': update }),
  })
  const field = page.querySelector('input') ?? expect.fail('no field')
  const type = (text: string) => {
    field.value = text
    field.dispatchEvent(new Event('input'))
  }
  const found = () => [...page.querySelectorAll('button')].map(({ textContent }) => textContent)
  type('林')
  await expect.poll(found).toEqual(['linxiao | 林晓', 'linjiayi | 林佳怡'])
  page.querySelectorAll('button')[1]?.click()
  await expect.poll(found).toEqual([])
  // The choice replaces the typed '林' by the username; the nickname and the id come along.
  expect(superior.value).toEqual({ inputfenxiao_name: 'linjiayi', fenxiao_name: '林佳怡', parent_id: 16 })
  // The former choice doesn't count for a new text.
  type('何')
  await expect.poll(found).toEqual(['heshuting | 何淑婷'])
  // A part of a name chooses nobody, even if a single salesman was found: the id stays 0 until the
  // tap below.
  expect(superior.value).toEqual(typedSuperior('何'))
  page.querySelector('button')?.click()
  await expect.poll(() => field.value).toBe('heshuting')
  expect(superior.value.parent_id).toBe(17)
  type('')
  await expect.poll(() => superior.value).toEqual(typedSuperior())
  expect(found()).toEqual([])
})

test('a late answer for an earlier text changes nothing', async () => {
  // One resolver for each searched text, so that the test decides when, and in which order, the
  // searches are answered.
  const answers: Record<string, (found: object[]) => void> = {}
  vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
    const found = await new Promise<object[]>((resolve) => {
      answers[new URLSearchParams(body).get('key') ?? ''] = resolve
    })
    return Response.json(found)
  })
  const superior = ref(typedSuperior())
  const update = (next: typeof superior.value) => void (superior.value = next)
  const page = mount({
    render: () => h(SuperiorRow, { modelValue: superior.value, 'onUpdate:modelValue': update }),
  })
  const field = page.querySelector('input') ?? expect.fail('no field')
  const type = async (text: string) => {
    field.value = text
    field.dispatchEvent(new Event('input'))
    // A resolver exists only once its request has been sent. Without this wait, the second text
    // could replace the first before that was searched for, and no late answer would be left to
    // test.
    await vi.waitUntil(() => answers[text])
  }
  for (const text of ['林晓', '何淑婷']) await type(text)
  // The only one found has exactly the typed nickname, so 17 is taken without a tap.
  answers['何淑婷']?.(salesmen.slice(2))
  await expect.poll(() => superior.value.parent_id).toBe(17)
  answers['林晓']?.(salesmen.slice(0, 1))
  // Nothing is expected to change, so there is nothing to poll for: a poll would pass before the
  // late answer had any effect.
  await wait(20)
  expect(superior.value).toEqual({ inputfenxiao_name: '何淑婷', fenxiao_name: '何淑婷', parent_id: 17 })
  expect(page.querySelector('button')?.textContent).toContain('何淑婷')
  // Neither does an answer that arrives after a choice.
  await type('林佳怡')
  // This button still offers 何淑婷 from the previous search, as the one for '林佳怡' hasn't been
  // answered yet.
  page.querySelector('button')?.click()
  answers['林佳怡']?.(salesmen.slice(1, 2))
  await wait(20)
  expect(superior.value).toEqual({ inputfenxiao_name: 'heshuting', fenxiao_name: '何淑婷', parent_id: 17 })
  expect(page.querySelector('button')).toBeNull()
})
