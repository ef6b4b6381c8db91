/*
 * Mounts the picture choice with a ref as its model, so that what the component emits comes back
 * as its next value. One test changes the model and watches the add button; the other goes all the
 * way from the file input to the model. For that, small fakes replace the browser's image and
 * request classes. They fire their events in microtasks, so an upload ends without a network.
 */
import { Blob } from 'node:buffer'
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { supply } from '@tests/supply'
import { notice } from '@/platform/dialogs/dialogs'
import { mount } from '@tests/mount'
import PictureChoice from './picture-choice.vue'

/** Each picture can be opened, and arrives. */
class Picture {
  onload?: () => void
  /**
   * `onload` is looked up in the microtask, so it may also be set after `src`.
   */
  set src(_: string) {
    queueMicrotask(() => this.onload?.())
  }
}
/**
 * Answers with a path made of what was sent: the address after "/api/upload", the field "path" and
 * the file's name, as in "/img/img/b". The expected paths thus check all three at once.
 */
class Transfer {
  upload = {}
  response?: Blob
  onload?: () => void
  address = ''
  open = (_: string, address: string) => (this.address = address)
  send(body: FormData) {
    const file = body.get('file')
    const data = {
      pic_path:
        file instanceof File &&
        `${this.address.replace(/.*\/api\/upload/, '')}/${String(body.get('path'))}/${file.name}`,
    }
    this.response = new Blob([JSON.stringify({ code: 0, data })])
    queueMicrotask(() => this.onload?.())
  }
}

test('a counted choice says how many pictures there are, and has no more room once there are enough', async () => {
  const pictures = ref(['a', 'b'])
  const page = mount({
    render: () =>
      h(PictureChoice, {
        label: '照片',
        max: 3,
        kind: 'img',
        counted: true,
        modelValue: pictures.value,
        'onUpdate:modelValue': (paths: string[]) => (pictures.value = paths),
      }),
  })
  const room = async () => {
    await nextTick()
    return page.querySelector('[aria-label=添加图片]')?.textContent.trim()
  }
  expect(await room()).toBe('2/3')
  pictures.value = ['a', 'b', 'c']
  expect(await room()).toBeUndefined()
  page.querySelector<HTMLElement>('[aria-label=删除照片1]')?.click()
  expect(await room()).toBe('2/3')
})

// With one of three places taken, b and c fit, and d is dropped with a notice. With all three
// taken nothing is added, but the notice still shows.
test.each([
  ['some', ['a'], ['b', 'c'], ['a', '/img/img/b', '/img/img/c'], false],
  ['too many', ['a'], ['b', 'c', 'd'], ['a', '/img/img/b', '/img/img/c'], '最多上传3张图片'],
  ['more, although there are enough,', ['a', 'b', 'c'], ['d'], ['a', 'b', 'c'], '最多上传3张图片'],
])('a user who chooses %s adds as many pictures as allowed', async (_, before, names, after, says) => {
  vi.stubGlobal('Image', Picture)
  vi.stubGlobal('XMLHttpRequest', Transfer)
  supply(URL, { createObjectURL: () => '', revokeObjectURL: () => undefined })
  // The notice is shared, so one left by the row before could pass for this row's.
  notice.shown = false
  const pictures = ref(before)
  const page = document.createElement('div')
  const app = createApp({
    render: () =>
      h(PictureChoice, {
        label: '照片',
        max: 3,
        kind: 'img',
        modelValue: pictures.value,
        'onUpdate:modelValue': (paths: string[]) => (pictures.value = paths),
      }),
  })
  app.mount(page)
  onTestFinished(() => app.unmount())
  page.querySelector<HTMLElement>('.picture-tiles__add')?.click()
  await nextTick()
  const album = document.querySelector('input[type=file]')
  const files = names.map((name) => new File([name], name, { type: 'image/gif' }))
  // A plain array can't be assigned to an input's `files`, so a property of its own hides the
  // built-in one.
  if (album) Object.defineProperty(album, 'files', { value: files })
  album?.dispatchEvent(new Event('change'))
  // The upload takes several asynchronous steps, so the outcome is polled. Without a toast the
  // second value is false.
  await expect.poll(() => [pictures.value, notice.shown && notice.title]).toEqual([after, says])
})
