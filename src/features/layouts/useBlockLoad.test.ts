import { expect, onTestFinished, test } from 'vitest'
import { createApp, nextTick, ref } from 'vue'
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
          return new Promise<Reply<string>>(() => undefined)
        },
        () => settings.value,
      )
      return () => ''
    },
  })
  app.mount(document.createElement('div'))
  onTestFinished(() => app.unmount())
  settings.value = { ids: ['1'] }
  await nextTick()
  expect(asked).toEqual(['1'])
  settings.value = { ids: ['1', '2'] }
  await nextTick()
  expect(asked).toEqual(['1', '1,2'])
})
