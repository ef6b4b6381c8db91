import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import PictureTiles from './picture-tiles.vue'

test('each uploaded picture can be removed, and the others stay', async () => {
  const pictures = ref(['a.jpg', 'b.jpg', 'c.jpg'])
  const page = document.createElement('div')
  const app = createApp({
    render: () =>
      h(PictureTiles, {
        label: '照片',
        modelValue: pictures.value,
        'onUpdate:modelValue': (rest: string[]) => (pictures.value = rest),
      }),
  })
  app.mount(page)
  onTestFinished(() => app.unmount())
  for (const [place, rest] of [
    [2, ['a.jpg', 'c.jpg']],
    [2, ['a.jpg']],
    [1, []],
  ] as const) {
    page.querySelector<HTMLElement>(`[aria-label=删除照片${place}]`)?.click()
    await nextTick()
    expect(pictures.value).toEqual(rest)
  }
})
