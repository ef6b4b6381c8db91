import { expect, test } from 'vitest'
import { groundStyle } from './blockLook'

test.each([
  ['a campaign', '#d8232a', '#fff', '#fff'],
  ['gold, on which red prices can’t be read', '#ffd700', 'initial', '#fff'],
  ['the usual page', '#f4f6f9', 'initial', 'initial'],
  ['a transparent block', 'transparent', undefined, undefined],
])('on the ground of %s, texts and cards have colours that can be read', (_, ground, text, card) => {
  expect(groundStyle(ground)).toEqual({
    backgroundColor: ground,
    ...(text && { '--ground-text': text, '--ground-card': card }),
  })
})
