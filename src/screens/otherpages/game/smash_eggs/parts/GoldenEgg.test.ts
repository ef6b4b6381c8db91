/*
 * Checks for the states 0, 1 and 2 that each `url(#…)` in the drawing names an id within it, since
 * a reference without a target would leave a part unpainted.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import GoldenEgg from './GoldenEgg.vue'

test.each([0, 1, 2])('an egg in state %i is drawn with all its colours and edges', (eggStatus) => {
  const page = mount(GoldenEgg, { eggStatus })
  const used = page.innerHTML.match(/url\([^)]*\)/g) ?? []
  expect(used).not.toEqual([])
  for (const link of used) {
    const id = /^url\(#(.*)\)$/.exec(link)?.[1] ?? ''
    expect(page.querySelector(`[id="${id}"]`), link).not.toBeNull()
  }
})
