/*
 * Checks the evaluations of one article: which list a tab asks for, and what a single evaluation
 * shows. The requests are written as goods and `explain_type`, joined by a colon, and the
 * evaluation is read as text without white space.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Evaluate from './evaluate.vue'

test('a customer reads all evaluations of the goods, the good ones, and all again', async () => {
  const { tap, sentTo, shows } = openScreen(Evaluate, '/otherpages/goods/evaluate/evaluate?goods_id=7', {
    getgoodsevaluate: { total: 12, haoping: 9 },
    'goodsevaluate/page': { count: 1, list: [{ content: '效期新', scores: 5 }] },
  })
  const asked = () =>
    sentTo('goodsevaluate/page').map(({ goods_id, explain_type }) => `${goods_id}:${explain_type}`)
  await shows('效期新')
  await tap('好评(9)')
  // The good ones are type 1, and nothing follows the colon for all of them. Going back to all
  // asks the shop again.
  await expect.poll(asked).toEqual(['7:', '7:1'])
  await tap('全部(12)')
  await expect.poll(asked).toEqual(['7:', '7:1', '7:'])
})

// A follow-up appears with its reply and its picture only when `again_is_audit` is 1. The first
// row has none, and the second has one without that mark, so both read the same.
test.each([
  [{}, '效期新商家回复：感谢支持', 'ab'],
  // The shop hasn't approved this follow-up yet.
  [{ again_content: '还会再买', again_explain: '欢迎再来' }, '效期新商家回复：感谢支持', 'ab'],
  [
    { again_content: '还会再买', again_explain: '欢迎再来', again_is_audit: 1, again_images: 'upload/c.jpg' },
    '效期新商家回复：感谢支持追加评价还会再买商家回复：欢迎再来',
    'abc',
  ],
])('an evaluation with the follow-up %j reads "%s"', async (more, text, pictures) => {
  const images = 'upload/a.jpg,upload/b.jpg'
  const evaluation = { content: '效期新', scores: 4, explain_first: '感谢支持', images, ...more }
  const { page } = openScreen(Evaluate, '/otherpages/goods/evaluate/evaluate?goods_id=7', {
    'goodsevaluate/page': { count: 1, list: [evaluation] },
  })
  const shown = () => page.querySelector('article')?.textContent.replace(/\s/g, '')
  // Matching at the end leaves out what the article shows before the text, but a follow-up that
  // slips in after it still fails.
  await expect.poll(shown).toMatch(new RegExp(`${text}$`))
  expect(page.querySelector('.star-rating')?.ariaLabel).toBe('4星')
  const paths = [...page.querySelectorAll<HTMLImageElement>('.picture-strip img')].map(({ src }) => src)
  // Reduces a path such as "upload/a.jpg" to its letter, so "abc" checks the number and the order
  // of the pictures.
  expect(paths.map((path) => path.replace(/.*upload\/(\w).*/, '$1')).join('')).toBe(pictures)
})
