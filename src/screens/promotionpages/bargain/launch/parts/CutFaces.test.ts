/*
 * Mounts the row of faces with an empty list of cuts, so the count alone decides how many pictures
 * appear. Five places are shared out: one helper leaves four plus signs. With five helpers, dots
 * replace the last face.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import CutFaces from './CutFaces.vue'

test.each([
  ['one friend has helped', 1, true, 1, '++++'],
  ['four friends have helped', 4, true, 4, '+'],
  ['more friends have helped than there is room for', 5, true, 4, '●●●+'],
  ['it is over', 2, false, 2, ''],
])('when %s, a bargain shows their faces and the places for others', (_, count, runs, faces, rest) => {
  const page = document.createElement('div')
  const app = createApp(CutFaces, { cuts: [], count, runs })
  app.mount(page)
  const shown = [page.querySelectorAll('img').length, page.textContent.replace(/\s/g, '')]
  app.unmount()
  expect(shown).toEqual([faces, rest])
})
