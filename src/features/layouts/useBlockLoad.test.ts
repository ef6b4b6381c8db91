/*
 * Mounts components that call `useBlockLoad` and changes the fields of its request, to see when it
 * asks again and what becomes of the data it had.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, nextTick, ref } from 'vue'
import { mount } from '@tests/mount'
import type { Reply } from '@/services/endpoint'
import { useBlockLoad } from './useBlockLoad'

test('a block loads again when a new layout asks for other goods, and not for the same', async () => {
  const settings = ref({ ids: ['1'] })
  const asked: string[] = []
  const app = createApp({
    setup() {
      useBlockLoad(
        ({ ids }) => {
          asked.push(ids.join())
          // The promise stays open, since this test counts requests and needs no answers.
          return new Promise<Reply<string>>(() => undefined)
        },
        () => settings.value,
      )
      return () => ''
    },
  })
  app.mount(document.createElement('div'))
  onTestFinished(() => app.unmount())
  // A new object with equal contents, as each new layout brings. Compared by identity it would
  // cause a second request.
  settings.value = { ids: ['1'] }
  await nextTick()
  expect(asked).toEqual(['1'])
  settings.value = { ids: ['1', '2'] }
  await nextTick()
  expect(asked).toEqual(['1', '1,2'])
})

test('the former goods don’t stay under a newly chosen tab, not even if its own are refused', async () => {
  const reply = { message: '', timestamp: 0, answered: true, lost: false }
  const category = ref(1)
  let load: ReturnType<typeof useBlockLoad<{ id: number }, string>> | undefined
  mount({
    setup() {
      // The refusal for 2 carries data as well, so the test also notices if refused data are
      // shown.
      const ask = ({ id }: { id: number }) =>
        Promise.resolve({ ...reply, code: id === 1 ? 0 : -1, data: `goods of ${id}` })
      load = useBlockLoad(ask, () => ({ id: category.value }))
      return () => ''
    },
  })
  await vi.waitFor(() => expect(load?.data).toBe('goods of 1'))
  category.value = 2
  await nextTick()
  expect(load?.data).toBe(undefined)
  // Until the answer is in, `data` is empty merely because the fields changed. The last check
  // counts once the refusal has been handled.
  await vi.waitFor(() => expect(load?.busy).toBe(false))
  expect(load?.data).toBe(undefined)
})
