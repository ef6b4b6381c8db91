/*
 * Mounts the poster sheet with one loading state at a time and checks which parts it shows. A
 * poster that is there wins over loading, and loading wins over an earlier refusal.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@tests/mount'
import PosterSheet from './PosterSheet.vue'

/**
 * The idle state. Each case overrides only the fields that it is about.
 */
const poster = {
  needsLogin: false,
  lost: false,
  busy: false,
  data: undefined,
  failure: undefined,
  load: vi.fn(),
}

test.each([
  ['is being made', { busy: true }, ['加载中']],
  ['was refused', { failure: '海报生成失败' }, ['海报生成失败']],
  ['was refused and is being made again', { busy: true, failure: '海报生成失败' }, ['加载中']],
  ['is ready', { data: 'upload/a.png?time=1' }, ['邀请海报', '保存图片']],
  ['is replaced by the next one', { data: 'upload/a.png?time=1', busy: true }, ['邀请海报', '保存图片']],
])('a poster that %s', async (_, state, expected) => {
  const page = mount(PosterSheet, { show: true, poster: { ...poster, ...state } })
  await nextTick()
  const parts = [...page.querySelectorAll<HTMLElement>('.poster-sheet > *')]
  // Names each part by its alternative text, else its label, else its text, so images and buttons
  // can be compared in one list.
  expect(parts.map((part) => part.getAttribute('alt') ?? part.ariaLabel ?? part.textContent.trim())).toEqual(
    expected,
  )
})
