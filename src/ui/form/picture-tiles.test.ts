/*
 * Mounts the tiles with a ref as their model and clicks their buttons, found by label or by
 * position. Removing a picture goes through the model into the next render, while sending one
 * again only reports its path.
 */
import { expect, test, vi } from 'vitest'
import { h, nextTick, ref, type Ref } from 'vue'
import { mount } from '@tests/mount'
import PictureTiles from './picture-tiles.vue'

function open(pictures: Ref<string[]>, more = {}) {
  const page = mount({
    render: () =>
      h(PictureTiles, {
        label: '照片',
        modelValue: pictures.value,
        'onUpdate:modelValue': (rest: string[]) => (pictures.value = rest),
        ...more,
      }),
  })
  return page
}

test('each uploaded picture can be removed, and the others stay', async () => {
  const pictures = ref(['a.jpg', 'b.jpg', 'c.jpg'])
  const page = open(pictures)
  // Places count from 1 among the pictures that are left: once b.jpg is gone, c.jpg is at place 2.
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

test('a picture that got lost can be sent again, and removed even if the others can’t', () => {
  const again = vi.fn()
  const page = open(ref(['a.jpg', 'b.jpg']), { lost: ['b.jpg'], fixed: true, onAgain: again })
  const buttons = [...page.querySelectorAll('button')]
  const names = buttons.map(({ ariaLabel, textContent }) => ariaLabel ?? textContent)
  // The fixed a.jpg has only a button without text. The lost b.jpg has the other two, so index 1
  // is the one that retries.
  expect(names).toEqual(['', '上传失败点击重试', '删除照片2'])
  buttons[1]?.click()
  expect(again.mock.calls).toEqual([['b.jpg']])
})
